using System.Numerics;

namespace Tulk.Impl;

/// <summary>The system's own path query, and its two questions about single points.</summary>
public static partial class NavMeshQuerySingletonImpl
{
    public static partial void Bind();

    /// `NavMeshPathQueryParameters`, handle result
    private static void NavMeshQuerySingleton_DoQuery(MemoryStore store)
    {
        NavMeshPathQueryParameters parameters = default;
        try
        {
            store.Read(ref parameters, empty_marker: false);
            var result = store.ReadManagedObject<NavMeshPathQueryResult>();
            if (result != null)
                NavMeshQuerySingleton.DoQuery(parameters, result);
        }
        finally
        {
            parameters.Dispose();
        }
    }

    /// vector position, vector half extents, int agent type, int area mask -> vector on the mesh, bool whether there is one
    private static void NavMeshQuerySingleton_Sample(MemoryStore store)
    {
        bool maps = NavMeshQuerySingleton.Sample(store.Read<Vector3>(), store.Read<Vector3>(), out Vector3 mapped, store.Read<int>(), store.Read<int>());
        NavigationCalls.Return(mapped, maps);
    }

    /// vector source, vector half extents, vector target, int agent type, int area mask -> vector reached, bool whether it could move
    private static void NavMeshQuerySingleton_MoveLocation(MemoryStore store)
    {
        Vector3 source = store.Read<Vector3>(), extents = store.Read<Vector3>(), target = store.Read<Vector3>();
        bool moved = NavMeshQuerySingleton.MoveLocation(source, extents, ref target, store.Read<int>(), store.Read<int>());
        NavigationCalls.Return(target, moved);
    }
}
