using Engine;

namespace Tulk.Impl;

/// <summary>
/// The plain calls on a component: one setting is read or written. The handle comes first; a missing component, or one of
/// another kind, has the value that the call gives for it and ignores what is set. Binding classes import it for their kind.
/// </summary>
internal static class ComponentCalls<TComponent> where TComponent : Component
{
    internal static void Get<TValue>(MemoryStore store, Func<TComponent, TValue> get, TValue missing = default)
        where TValue : unmanaged
    {
        var component = store.ReadUnityObject<TComponent>();
        SharedInvokeStack.Return(component != null ? get(component) : missing);
    }

    internal static void Set<TValue>(MemoryStore store, Action<TComponent, TValue> set)
        where TValue : unmanaged
    {
        var component = store.ReadUnityObject<TComponent>();
        var value = store.Read<TValue>();
        if (component != null)
            set(component, value);
    }

    /// <summary>A question with one argument.</summary>
    internal static void Ask<TArgument, TValue>(MemoryStore store, Func<TComponent, TArgument, TValue> ask)
        where TArgument : unmanaged
        where TValue : unmanaged
    {
        var component = store.ReadUnityObject<TComponent>();
        var argument = store.Read<TArgument>();
        SharedInvokeStack.Return(component != null ? ask(component, argument) : default);
    }

    internal static void Act(MemoryStore store, Action<TComponent> act)
    {
        var component = store.ReadUnityObject<TComponent>();
        if (component != null)
            act(component);
    }
}
