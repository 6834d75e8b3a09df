using System.Numerics;

namespace Engine.Navigation;

/// <summary>
/// The single steps of finding a way, for those who put paths together themselves. Only one that was made with nodes can
/// search; it is disposed once.
/// </summary>
public readonly struct NavMeshQuery(int nodes) : IDisposable
{
    private readonly PathSearch? _search = nodes > 0 ? PathSearch.Borrow(nodes) : null;

    private PathSearch Search => _search ?? throw new InvalidOperationException("This query was made without nodes: it cannot search.");

    /// <summary>The nearest point within a box of these half sizes; all zero when there is none.</summary>
    public MeshLocation MapLocation(Vector3 position, Vector3 extents, int agentTypeId, int areaMask = NavMesh.AllAreas) =>
        NavWorld.Map(position, extents, new NavMeshQueryFilter(areaMask, agentTypeId)).Location;

    public bool IsValid(PolygonId polygon) => NavWorld.Find(polygon) is not null;

    public bool IsValid(MeshLocation location) => IsValid(location.Polygon);

    /// <summary>A position that lies beside the polygon is brought onto it.</summary>
    public MeshLocation CreateLocation(Vector3 position, PolygonId polygon) =>
        NavWorld.Find(polygon) is { } found ? new MeshLocation(polygon, found.Clamp(position)) : default;

    /// <param name="costs">32 of them, or none for the configured ones.</param>
    public PathQueryStatus BeginFindPath(MeshLocation start, MeshLocation end, int areaMask, ReadOnlySpan<float> costs = default) =>
        Search.Begin(SpotOf(start), SpotOf(end), new NavMeshQueryFilter(areaMask), costs.IsEmpty ? NavMesh.AreaCosts : costs);

    public PathQueryStatus UpdateFindPath(int iterations, out int performed) => Search.Continue(iterations, out performed);

    /// <summary>A search that has not come to its end has failed.</summary>
    public PathQueryStatus EndFindPath(out int polygons)
    {
        polygons = Search.Path.Count;
        return (Search.Status & PathQueryStatus.Success) != 0 ? Search.Status : PathQueryStatus.Failure;
    }

    /// <summary>Answers how many were copied.</summary>
    public int GetPathResult(Span<PolygonId> path)
    {
        int count = Math.Min(path.Length, Search.Path.Count);
        for (int i = 0; i < count; i++)
            path[i] = Search.Path[i].Id;
        return count;
    }

    public bool GetPortalPoints(PolygonId polygon, PolygonId neighbour, out Vector3 left, out Vector3 right)
    {
        left = right = default;
        return NavWorld.Find(polygon) is { } from && NavWorld.Find(neighbour) is { } to && from.TryGetPortal(to, out left, out right);
    }

    public PolygonType GetPolygonType(PolygonId polygon) => NavWorld.Find(polygon) is { IsLink: true } ? PolygonType.OffMeshConnection : PolygonType.Ground;

    /// <summary>Polygons are kept in the world's space: both matrices change nothing.</summary>
    public Matrix4x4 PolygonWorldToLocalMatrix(PolygonId polygon) => Matrix4x4.Identity;

    public Matrix4x4 PolygonLocalToWorldMatrix(PolygonId polygon) => Matrix4x4.Identity;

    /// <summary>Moves over the ground and along its walls; all zero for a location or a target that is none.</summary>
    public MeshLocation MoveLocation(MeshLocation location, Vector3 target, int areaMask = NavMesh.AllAreas)
    {
        Spot spot = SpotOf(location);
        if (spot.Polygon is not { IsLink: false } || !Flat.IsInReach(target))
            return default;
        SurfaceWalk.Slide(ref spot, Flat.Of(target), new NavMeshQueryFilter(areaMask));
        return spot.Location;
    }

    public void Dispose() => _search?.GiveBack();

    private static Spot SpotOf(MeshLocation location) => new(NavWorld.Find(location.Polygon), location.Position);
}
