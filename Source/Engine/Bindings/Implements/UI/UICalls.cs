using System.Numerics;
using Engine;
using Engine.UI;

namespace Tulk.Impl;

/// <summary>
/// What many calls of the user interface have in common beyond <see cref="ComponentCalls{TComponent}"/>. The component's handle
/// comes first; a missing component ignores what is set.
/// </summary>
internal static class UICalls
{
    /// <summary>The empty text for a missing component.</summary>
    internal static void GetText<TComponent>(MemoryStore store, Func<TComponent, string> get) where TComponent : Component
    {
        var component = store.ReadUnityObject<TComponent>();
        SharedInvokeStack.Return(component != null ? get(component) : "");
    }

    /// <summary>Text that stands in the message itself.</summary>
    internal static void SetText<TComponent>(MemoryStore store, Action<TComponent, string> set) where TComponent : Component
    {
        var component = store.ReadUnityObject<TComponent>();
        string text = store.ReadString();
        if (component != null)
            set(component, text);
    }

    internal static void SetPooledText<TComponent>(MemoryStore store, Action<TComponent, string> set) where TComponent : Component
    {
        var component = store.ReadUnityObject<TComponent>();
        string text = store.ReadStringByPointer(use_string_pool: true);
        if (component != null)
            set(component, text);
    }

    /// <summary>Sets another object, which must be there: such settings cannot be cleared.</summary>
    internal static void SetFound<TComponent, TObject>(MemoryStore store, Action<TComponent, TObject> set)
        where TComponent : Component
        where TObject : EngineObject
    {
        var component = store.ReadUnityObject<TComponent>();
        var value = store.ReadUnityObject<TObject>();
        if (component != null && value != null)
            set(component, value);
    }

    /// <summary>Sets another component, or none for handle 0. A handle that names none of its kind changes nothing.</summary>
    /// <param name="error">Logged in that case.</param>
    internal static void SetOrClear<TComponent, TOther>(MemoryStore store, Action<TComponent, TOther?> set, string? error = null)
        where TComponent : Component
        where TOther : Component
    {
        var component = store.ReadUnityObject<TComponent>();
        int handle = store.Read<int>();
        if (component == null)
            return;
        var wrapper = BindingObjectManager.Find<ComponentWrapper>(handle);
        TOther? other = wrapper != null ? wrapper.component as TOther : null;
        if (handle == 0 || other != null)
            set(component, other);
        else if (error is not null)
            Log.Error(error);
    }

    /// <summary>Component, callback token. Each call adds one more listener, and none is ever removed.</summary>
    internal static void Listen<TComponent, TValue>(MemoryStore store, Func<TComponent, UIEvent<TValue>> eventOf)
        where TComponent : Component
        where TValue : unmanaged
    {
        var component = store.ReadUnityObject<TComponent>();
        var callback = new ScriptCallback(store.Read<int>());
        if (component != null)
            eventOf(component).Add(callback.Invoke);
    }

    internal static void ListenToField<TField>(MemoryStore store) where TField : InputFieldBase
    {
        var field = store.ReadUnityObject<TField>();
        var value_change = new ScriptCallback(store.Read<int>());
        var end_edit = new ScriptCallback(store.Read<int>());
        var submit = new ScriptCallback(store.Read<int>());
        if (field == null)
            return;
        field.ValueChanged.Add(value_change.InvokeWithText);
        field.EditEnded.Add(end_edit.InvokeWithText);
        field.Submitted.Add(submit.InvokeWithText);
    }

    internal static void SetDirection<TControl>(MemoryStore store) where TControl : TrackControl
    {
        var control = store.ReadUnityObject<TControl>();
        var direction = store.Read<TrackDirection>();
        bool turnsRectangles = store.Read<bool>();
        if (control != null)
            control.SetDirection(direction, turnsRectangles);
    }

    /// <summary>The components are copied out first: making a twin calls the script, which may change their list.</summary>
    internal static LongPtr[] ToNativePointers(IEnumerable<Component> components) =>
        Array.ConvertAll([.. components], static component => component.ToNativePointer());

    /// <summary>Whether a screen point hits, as a camera sees it. Without a camera nothing does.</summary>
    internal static void HitTest<TComponent>(MemoryStore store, Func<TComponent, Vector2, Camera, bool> test) where TComponent : Component
    {
        var component = store.ReadUnityObject<TComponent>();
        var point = store.Read<Vector2>();
        var camera = store.ReadUnityObject<Camera>();
        SharedInvokeStack.Return(component != null && camera != null && test(component, point, camera));
    }

    /// <summary>Text, material; a handle that names no material takes the text's own away.</summary>
    internal static void SetFontMaterial<TText>(MemoryStore store) where TText : DistanceFieldText
    {
        var text = store.ReadUnityObject<TText>();
        var material = store.ReadUnityObject<Material>();
        if (text != null)
            text.FontMaterial = material;
    }
}
