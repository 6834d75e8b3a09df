using System.Runtime.CompilerServices;

namespace Tulk.Impl;

/// <summary>The plain calls on the wrapper of a control's settings. Its handle comes first; a missing one ignores what is set.</summary>
internal static class WrapperCalls<TWrapper> where TWrapper : BindingObject
{
    /// <summary>Twin that the script has made; the answer is the new wrapper's handle.</summary>
    internal static void Alloc(MemoryStore store, Func<LongPtr, TWrapper> make, [CallerMemberName] string call = "")
    {
        var twin = store.Read<LongPtr>();
        if (twin == 0)
            throw new NullReferenceException(call + ": Invalid native pointer");
        SharedInvokeStack.Return(make(twin).managed_token);
    }

    internal static void Get<TValue>(MemoryStore store, Func<TWrapper, TValue> get, TValue missing = default)
        where TValue : unmanaged
    {
        var wrapper = store.ReadManagedObject<TWrapper>();
        SharedInvokeStack.Return(wrapper != null ? get(wrapper) : missing);
    }

    internal static void Set<TValue>(MemoryStore store, Action<TWrapper, TValue> set)
        where TValue : unmanaged
    {
        var wrapper = store.ReadManagedObject<TWrapper>();
        var value = store.Read<TValue>();
        if (wrapper != null)
            set(wrapper, value);
    }
}
