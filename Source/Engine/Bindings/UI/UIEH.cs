using Engine;
using Engine.UI;

namespace Tulk.Events;

/// <summary>
/// Reports user-interface events to the script. It chooses them for each object as a set of 18 bits, in groups that have
/// a component each.
/// </summary>
public static class UIEH
{
    /// <summary>The bits of a group, and the number of the lowest.</summary>
    public readonly struct Item(int mask, int offset)
    {
        public readonly int mask = mask;
        public readonly int inv_mask = ~mask;
        public readonly int offset = offset;
    }

    public static readonly Item[] items =
    [
        new(0xF, 0), // drags
        new(0x70, 4), // presses
        new(0x380, 7), // hovering
        new(0x1C00, 10), // move, drop, scroll
        new(0x6000, 13), // submit, cancel
        new(0x38000, 15), // selection
    ];

    /// <summary>What the event carries that the script is being told of; null outside of one.</summary>
    public static BaseEventData? data_inst;

    internal static T Delivered<T>() where T : BaseEventData =>
        data_inst as T ?? throw new NullReferenceException().WithCause($"the call is made outside of a GODoUIEvent that carries {typeof(T).Name}");

    /// <summary>
    /// Exchanges the components of an object. The script alone knows which set an object has; a bit that means nothing
    /// fails the call at its place.
    /// </summary>
    public static void UpdateListener(GameObject? go, int from, int to)
    {
        for (int group = 0; from != 0; group++)
        {
            if (TakeListener(group, ref from) is { } type)
                EngineObject.DestroyImmediate(go!.GetComponent(type));
        }
        for (int group = 0; to != 0; group++)
        {
            if (TakeListener(group, ref to) is { } type)
                go!.AddComponent(type);
        }
    }

    /// <summary>Tells the script of an event, which it can ask about until the call returns. Events may lie in one another.</summary>
    public static void P<T>(GameObject go, T data, int index) where T : BaseEventData
    {
        BaseEventData? outer = data_inst;
        data_inst = data;
        try
        {
            LongPtr target = go.ToNativePointer();
            MemoryStore store = SharedInvokeStack.BeforePush();
            store.Write(MethodSigScript.GODoUIEvent);
            store.Write(target);
            store.Write((byte)index);
            InvokerForScript.PushInvoke();
        }
        catch (Exception error)
        {
            Log.Exception(error);
        }
        finally
        {
            data_inst = outer;
        }
    }

    /// <summary>The component class for a group's part of a set, which is taken out of it.</summary>
    private static Type? TakeListener(int group, ref int set)
    {
        Item item = items[group];
        Type? type = UIEventUtility.type_map[group][(set & item.mask) >> item.offset];
        set &= item.inv_mask;
        return type;
    }
}
