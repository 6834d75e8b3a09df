/*
 * Ties addresses to the script's own objects and answers the host's requests about them. Serve
 * creates a twin for each allocation request and returns its address; when the host sends that
 * address back, Find turns it into the object again. The other cases return null after acting on
 * what they were told, such as a loaded template, a destroyed object, a trigger or a press.
 */
using Game.Calls;
using Game.Client;
using Tulk;

namespace Game.World;

/// <summary>Everything that both sides know, and the system's requests for it.</summary>
internal static class Objects
{
    private static Twins s_twins = new();

    public static long Add(object twin) => s_twins.Add(twin);

    public static T? Find<T>(long address) where T : class => s_twins.Find<T>(address);

    /// <summary>A new game knows nothing of the last one.</summary>
    public static void Reset() => s_twins = new Twins();

    /// <summary>The address of a twin for something that the system has met; null when the call asks for none.</summary>
    public static long? Serve(MethodSigScript id, ref MessageReader message)
    {
        switch (id)
        {
            case MethodSigScript.GOAlloc:
                return Add(new SceneObject(message.Read<int>()));
            case MethodSigScript.ComAlloc:
                // Reading moves through the message in order, so the unused type must be consumed
                // before the owner's address can be read.
                message.Read<long>(); // its type
                SceneObject owner = Find<SceneObject>(message.Read<long>())!;
                // Own also records the component with its owner, so that End can give the handle
                // back once the object is destroyed.
                return Add(owner.Own(message.Read<int>()));
            case MethodSigScript.AssetPrefabAlloc:
                string key = message.ReadText();
                // This template cannot be copied yet: it joins the loaded ones only when
                // MarkLoaded runs.
                return Add(new Template(key, message.Read<int>()));
            case MethodSigScript.AssetOnLoadCallback:
                Find<Template>(message.Read<long>())?.MarkLoaded();
                return null;
            case MethodSigScript.AssetOnLoadFailed:
                string missing = message.ReadText();
                ScriptLog.Error($"The game ends, since a part of its content is missing. {missing}");
                Application.Quit(ExitCode.MissingContent);
                return null;
            case MethodSigScript.ObjectFreeNativePtr:
                s_twins.Remove(message.Read<long>());
                return null;
            case MethodSigScript.GODoEvent:
                SceneObject? changed = Find<SceneObject>(message.Read<long>());
                const byte destroyed = 2;
                if (message.Read<byte>() == destroyed)
                    changed?.End();
                return null;
            case MethodSigScript.GODoTriggerEvent:
                TellTrigger(ref message);
                return null;
            case MethodSigScript.GODoUIEvent:
                Find<SceneObject>(message.Read<long>())?.Pressed?.Invoke();
                return null;
            default:
                return null;
        }
    }

    private static void TellTrigger(ref MessageReader message)
    {
        SceneObject? trigger = Find<SceneObject>(message.Read<long>());
        bool isEntering = message.Read<byte>() == 0;
        // The other side arrives as a component, but the handlers are given the object that owns
        // it; if the address finds no component, nobody is told.
        SceneObject? other = Find<Component>(message.Read<long>())?.Owner;
        if (other != null)
            (isEntering ? trigger?.Entered : trigger?.Left)?.Invoke(other);
    }
}
