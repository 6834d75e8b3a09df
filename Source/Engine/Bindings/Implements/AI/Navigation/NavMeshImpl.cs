using System.Numerics;
using Engine.Navigation;

namespace Tulk.Impl;

/// <summary>The settings of navigation, and questions to the whole mesh.</summary>
public static partial class NavMeshImpl
{
    public static partial void Bind();

    /// nothing -> float seconds
    private static void NavMesh_GetAvoidancePredictionTime(MemoryStore store) => SharedInvokeStack.Return(NavMesh.AvoidancePredictionTime);

    /// nothing -> int
    private static void NavMesh_GetPathfindingIterationsPerFrame(MemoryStore store) => SharedInvokeStack.Return(NavMesh.PathfindingIterationsPerFrame);

    /// int area -> float
    private static void NavMesh_GetAreaCost(MemoryStore store) => SharedInvokeStack.Return(NavMesh.GetAreaCost(store.Read<int>()));

    /// text name -> int area, or -1
    private static void NavMesh_GetAreaFromName(MemoryStore store) => SharedInvokeStack.Return(NavMesh.GetAreaFromName(store.ReadStringByPointer()));

    /// int area, float cost
    private static void NavMesh_SetAreaCost(MemoryStore store) => NavMesh.SetAreaCost(store.Read<int>(), store.Read<float>());

    /// float seconds
    private static void NavMesh_SetAvoidancePredictionTime(MemoryStore store) => NavMesh.AvoidancePredictionTime = store.Read<float>();

    /// int
    private static void NavMesh_SetPathfindingIterationsPerFrame(MemoryStore store) => NavMesh.PathfindingIterationsPerFrame = store.Read<int>();

    /// vector source, vector target, `NavMeshFilter` -> `NavMeshHit`, bool whether the way is blocked
    private static void NavMesh_Raycast(MemoryStore store)
    {
        bool blocked = NavMesh.Raycast(store.Read<Vector3>(), store.Read<Vector3>(), out NavMeshHit hit, ReadFilter(store));
        NavigationCalls.Return(hit, blocked);
    }

    /// vector source, vector target, `NavMeshFilter`, handle path that gets the result -> bool whether there is one
    private static void NavMesh_CalculatePath(MemoryStore store) =>
        SharedInvokeStack.Return(NavMesh.CalculatePath(store.Read<Vector3>(), store.Read<Vector3>(), ReadFilter(store), NavigationCalls.ReadPath(store)));

    /// vector position, `NavMeshFilter` -> `NavMeshHit`, bool whether there is one
    private static void NavMesh_FindClosestEdge(MemoryStore store)
    {
        bool found = NavMesh.FindClosestEdge(store.Read<Vector3>(), out NavMeshHit hit, ReadFilter(store));
        NavigationCalls.Return(hit, found);
    }

    /// vector position, float maximum distance, `NavMeshFilter` -> `NavMeshHit`, bool whether there is one
    private static void NavMesh_SamplePosition(MemoryStore store)
    {
        bool found = NavMesh.SamplePosition(store.Read<Vector3>(), out NavMeshHit hit, store.Read<float>(), ReadFilter(store));
        NavigationCalls.Return(hit, found);
    }

    private static NavMeshQueryFilter ReadFilter(MemoryStore store)
    {
        var plain = new NavMeshQueryFilter(store.Read<int>(), store.Read<int>());
        (LongPtr address, int count) = store.ReadBlockName(addressFirst: false);
        if (plain.AgentTypeId == NavMeshQueryFilter.AnyAgent || count == 0)
            return plain;

        ref NavMeshQueryFilter shared = ref SharedBuffer.navmesh_query_filter.filter;
        (shared.AreaMask, shared.AgentTypeId) = (plain.AreaMask, plain.AgentTypeId);
        Span<float> costs = ScriptMemory.View<float>(address, count);
        for (int area = 0; area < costs.Length; area++)
            shared.SetAreaCost(area, costs[area]);
        return shared;
    }
}
