using System.Numerics;
using Engine;
using Engine.UI;

namespace Tulk.Impl;

/// <summary>
/// What many calls of the user interface have in common beyond <see cref="ComponentCalls"/>. The component's handle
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
