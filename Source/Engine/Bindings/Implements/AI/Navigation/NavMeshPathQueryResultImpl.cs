using System.Runtime.InteropServices;
using Engine.Navigation;

namespace Tulk.Impl;

/// <summary>The results of the system's own path query. A missing one reads as one that was never used.</summary>
public static partial class NavMeshPathQueryResultImpl
{
    public static partial void Bind();

    /// twin -> handle
    private static void NavMeshPathQueryResult_Alloc(MemoryStore store) =>
        SharedInvokeStack.Return(new NavMeshPathQueryResult(NavigationCalls.ReadNewTwin(store)).managed_token);

    /// handle result -> `NavMeshLocation`
    private static void NavMeshPathQueryResult_GetSource(MemoryStore store) => Get(store, static result => result.source);

    /// handle result -> `NavMeshLocation`
    private static void NavMeshPathQueryResult_GetTarget(MemoryStore store) => Get(store, static result => result.target);

    /// handle result -> byte `NavMeshPathStatus`
    private static void NavMeshPathQueryResult_GetStatus(MemoryStore store) => Get(store, static result => (byte)result.status, (byte)NavMeshPathStatus.Invalid);

    /// handle result, block for `Corner` records -> int number written
    private static void NavMeshPathQueryResult_GetCornersNonAlloc(MemoryStore store)
    {
        var result = store.ReadManagedObject<NavMeshPathQueryResult>();
        Span<NavMeshPathQueryResult.Corner> room = default;
        store.Read(ref room, reverse_read: true);
        NavigationCalls.CopyOut(result != null ? CollectionsMarshal.AsSpan(result.corners) : [], room, SharedBuffer.corners);
    }

    /// handle result
    private static void NavMeshPathQueryResult_Reset(MemoryStore store)
    {
        var result = store.ReadManagedObject<NavMeshPathQueryResult>();
        if (result != null)
            result.Reset();
    }

    private static void Get<T>(MemoryStore store, Func<NavMeshPathQueryResult, T> get, T missing = default) where T : unmanaged
    {
        var result = store.ReadManagedObject<NavMeshPathQueryResult>();
        SharedInvokeStack.Return(result != null ? get(result) : missing);
    }
}
