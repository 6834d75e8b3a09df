using System.Numerics;

namespace Tulk.Impl;

/// <summary>The engine's paths that the script holds.</summary>
public static partial class NavMeshPathImpl
{
    public static partial void Bind();

    /// twin -> handle
    private static void NavMeshPath_Alloc(MemoryStore store) => SharedInvokeStack.Return(new NavMeshPath(NavigationCalls.ReadNewTwin(store)).managed_token);

    /// handle path -> byte `NavMeshPathStatus`
    private static void NavMeshPath_GetStatus(MemoryStore store) => SharedInvokeStack.Return((byte)NavigationCalls.ReadPath(store).Status);

    /// handle path, block for vectors -> int number written
    private static void NavMeshPath_GetCornersNonAlloc(MemoryStore store)
    {
        var path = NavigationCalls.ReadPath(store);
        Span<Vector3> room = default;
        store.Read(ref room, reverse_read: true);
        NavigationCalls.CopyOut(path.Corners, room, SharedBuffer.positions);
    }

    /// handle path -> array of vector
    private static void NavMeshPath_CalculateCorners(MemoryStore store) => SharedInvokeStack.Return(NavigationCalls.ReadPath(store).Corners);

    /// handle path
    private static void NavMeshPath_ClearCorners(MemoryStore store) => NavigationCalls.ReadPath(store).ClearCorners();
}
