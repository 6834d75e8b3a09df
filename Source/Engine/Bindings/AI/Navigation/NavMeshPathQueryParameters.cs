using System.Buffers;
using System.Numerics;
using Engine.Navigation;

namespace Tulk;

/// <summary>What the script asks of the path query. Whoever reads one disposes it.</summary>
public struct NavMeshPathQueryParameters : IStreamWR, IDisposable
{
    public Vector3 source;
    public Vector3 target;

    /// <summary>Half the size of the box in which a point is looked for on the mesh.</summary>
    public Vector3 extents;
    public int agent_type_id;
    public int area_mask;
    public int max_iterations;
    public int max_corner_size;

    /// <summary>How far the ends of each portal are pulled towards each other: 0.5 leaves its middle.</summary>
    public float portal_weight;
    public float distance_to_edge;

    /// <summary>None for the configured costs. Areas that the script has not named cost 0.</summary>
    public float[]? costs;

    public readonly void Write(MemoryStore store) => throw new NotImplementedException("These parameters only come from the script.");

    public void Read(MemoryStore store)
    {
        this = new NavMeshPathQueryParameters
        {
            source = store.Read<Vector3>(),
            target = store.Read<Vector3>(),
            extents = store.Read<Vector3>(),
            agent_type_id = store.Read<int>(),
            area_mask = store.Read<int>(),
            max_iterations = store.Read<int>(),
            max_corner_size = store.Read<int>(),
            portal_weight = store.Read<float>(),
            distance_to_edge = store.Read<float>(),
        };
        Span<float> given = default;
        store.Read(ref given);
        if (given.IsEmpty)
            return;
        costs = ArrayPool<float>.Shared.Rent(NavMesh.AreaCount);
        Array.Clear(costs);
        given[..Math.Min(given.Length, NavMesh.AreaCount)].CopyTo(costs);
    }

    public void Dispose()
    {
        if (costs is not null)
            ArrayPool<float>.Shared.Return(costs);
        costs = null;
    }
}
