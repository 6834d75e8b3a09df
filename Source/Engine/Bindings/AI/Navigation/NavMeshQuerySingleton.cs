/*
 * Answers path queries and two simpler lookups on the navigation mesh. DoQuery checks the request
 * with _PreDoQuery, runs the search to its end in _DoQuery, and lets _DoPostQuery turn the
 * polygons into corners through _ApplyFunnelAlgorithm and shape the inner ones. A
 * NavMeshQueryContext carries the engine query, the status and the rented corner buffer through
 * these steps, and DoQuery disposes it at the end. Sample and MoveLocation share none of that:
 * each makes a query of its own for a single lookup.
 */
using System.Buffers;
using System.Numerics;
using Engine;
using Engine.Navigation;
using static Tulk.NavMeshPathQueryResult;

namespace Tulk;

/// <summary>The system's own path query: the engine finds the polygons, and the corners are made and shaped here.</summary>
public static partial class NavMeshQuerySingleton
{
    /// <summary>
    /// The funnel uses it as a bound for a vector's component, for a squared distance and for a
    /// denominator, so a change shifts all three. As a squared distance it stands for about 0.0003
    /// units.
    /// </summary>
    public const float Epsilon = 1e-7f;
    /// <summary>
    /// Also bounds the stack that _DoPostQuery takes: 4096 polygon ids of 8 bytes are 32 KB.
    /// </summary>
    private const int NodePoolSize = 4096;

    /// <summary>The whole search runs within the call. A query that is refused changes nothing of the result but its status.</summary>
    public static void DoQuery(in NavMeshPathQueryParameters parameters, NavMeshPathQueryResult result)
    {
        if (!_PreDoQuery(parameters, out MeshLocation source, out MeshLocation target))
        {
            result.status = NavMeshPathStatus.Invalid;
            return;
        }
        // Leaves the status Invalid until the funnel sets another, so the early returns below need
        // not set it.
        result.Reset();
        (result.source, result.target) = (new NavMeshLocation(source), new NavMeshLocation(target));

        // Disposed in a finally block, not by a using declaration, because a using variable can't
        // be passed by ref.
        var context = NavMeshQueryContext.Create(NodePoolSize, parameters.max_corner_size);
        try
        {
            _DoQuery(parameters, ref context);
            if (context.Has(PathQueryStatus.Failure))
                Log.Error($"NavMeshQuerySingleton::Query : Query failed with status `{context.status}`.");
            if (!context.Has(PathQueryStatus.Success))
                return;
            // Replaces the status of the search; what else it reports besides Success is still
            // needed in _DoPostQuery.
            context.status = context.query.EndFindPath(out int polygons);
            if (!context.Has(PathQueryStatus.Success) || polygons == 0)
                return;
            context.size = polygons;
            _DoPostQuery(parameters, ref context, result);
        }
        catch (Exception error)
        {
            Log.Exception(error);
        }
        finally
        {
            context.Dispose();
        }
    }

    /// <param name="t_position">The position itself when it has no mesh near it.</param>
    public static bool Sample(Vector3 s_position, Vector3 extents, out Vector3 t_position, int agent_type_id, int area_mask)
    {
        // A lookup runs no search, so the query gets by with a node pool of 0.
        using var query = new NavMeshQuery(0);
        MeshLocation location = query.MapLocation(s_position, extents, agent_type_id, area_mask);
        bool maps = query.IsValid(location);
        t_position = maps ? location.Position : s_position;
        return maps;
    }

    /// <param name="t_position">Where to go; on success where the move has ended.</param>
    public static bool MoveLocation(Vector3 s_position, Vector3 extents, ref Vector3 t_position, int agent_type_id, int area_mask)
    {
        using var query = new NavMeshQuery(0);
        MeshLocation reached = query.MoveLocation(query.MapLocation(s_position, extents, agent_type_id, area_mask), t_position, area_mask);
        // Only the end of the move is tested. When it is refused, t_position keeps the caller's
        // target.
        if (!query.IsValid(reached))
            return false;
        t_position = reached.Position;
        return true;
    }

    /// <summary>
    /// Both ends must map to the mesh within the extents, and there must be room for two corners,
    /// the source and the target. The locations only fill the result; _DoQuery maps the ends again
    /// on the query that searches.
    /// </summary>
    private static bool _PreDoQuery(in NavMeshPathQueryParameters parameters, out MeshLocation source, out MeshLocation target)
    {
        using var query = new NavMeshQuery(0);
        (source, target) = (Map(parameters, query, parameters.source), Map(parameters, query, parameters.target));
        if (!query.IsValid(source) || !query.IsValid(target))
            Log.Error("NavMeshQuerySingleton::_PreDoQuery : The given source / target positon invalid.");
        else if (parameters.max_corner_size < 2)
            Log.Error("NavMeshQuerySingleton::_PreDoQuery : The given parameter `max_corner_size` invalid.");
        else
            return true;
        return false;
    }

    private static void _DoQuery(in NavMeshPathQueryParameters parameters, ref NavMeshQueryContext context)
    {
        NavMeshQuery query = context.query;
        context.status = query.BeginFindPath(
            Map(parameters, query, parameters.source), Map(parameters, query, parameters.target), parameters.area_mask, parameters.costs);
        // max_iterations sets the work of one round, not a limit for the search. A value of 0 or
        // less is raised to 1 so that each round can advance.
        while (context.Has(PathQueryStatus.InProgress))
            context.status = query.UpdateFindPath(Math.Max(parameters.max_iterations, 1), out _);
    }

    private static void _DoPostQuery(in NavMeshPathQueryParameters parameters, ref NavMeshQueryContext context, NavMeshPathQueryResult result)
    {
        Span<PolygonId> polygons = stackalloc PolygonId[context.size]; // no more than the pool has nodes
        if (context.query.GetPathResult(polygons) != context.size)
        {
            context.Fail(result);
            return;
        }
        int count = _ApplyFunnelAlgorithm(parameters, ref context, polygons, result);
        // A failed funnel answers 1, not 0, so the count alone does not tell failure; the corners
        // then stay empty.
        if (count == 0 || result.status == NavMeshPathStatus.Invalid || !context.Has(PathQueryStatus.Success))
            return;

        // The first and last corners go out unshaped. With a count of 4, corner 1 is shaped
        // towards 2 and corner 2 towards 3.
        result.corners.Add(context.corners[0].Convert());
        for (int i = 1; i < count - 1; i++)
            result.corners.Add(Shape(parameters, context.query, context.corners[i], context.corners[i + 1].location.Position));
        // The count is 1 when source and target coincide in one polygon; the guard keeps that
        // corner from being added twice.
        if (count >= 2)
            result.corners.Add(context.corners[count - 1].Convert());
        // At its regular end the funnel sets Complete but only adds Success to the context's
        // status, so a PartialResult from EndFindPath survives to here.
        if (context.Has(PathQueryStatus.PartialResult))
            result.status = NavMeshPathStatus.Partial;
    }

    /// <summary>Moves an inner corner away from the edge. One on a link whose straight way on is blocked ends at what blocks it.</summary>
    private static Corner Shape(in NavMeshPathQueryParameters parameters, NavMeshQuery query, UCorner corner, Vector3 next)
    {
        var filter = new NavMeshQueryFilter(parameters.area_mask, parameters.agent_type_id);
        Vector3 position = corner.location.Position;
        if (parameters.distance_to_edge > 0 && NavMesh.FindClosestEdge(position, out NavMeshHit edge, filter) && edge.Distance < parameters.distance_to_edge)
        {
            // Measured from the edge, not from the corner: with a distance of 0.5, a corner 0.2
            // away ends 0.5 from the edge, not 0.7. If something blocks the way there, it stops at
            // that point, and it stays put when the new point does not map.
            Vector3 clear = edge.Position + edge.Normal * parameters.distance_to_edge;
            MeshLocation moved = Map(parameters, query, NavMesh.Raycast(position, clear, out NavMeshHit wall, filter) ? wall.Position : clear);
            if (query.IsValid(moved))
                position = moved.Position;
        }
        // Starts from the position as moved above, while next is the following corner before its
        // own shaping. The var pattern always matches and only names the mapped hit; if that is
        // not valid, the link corner is kept.
        if (corner.mask == CornerMask.Link && NavMesh.Raycast(position, next, out NavMeshHit hit, filter)
            && Map(parameters, query, hit.Position) is var blocked && query.IsValid(blocked))
            return new Corner(blocked.Position, CornerMask.None);
        return new Corner(position, corner.mask);
    }

    private static MeshLocation Map(in NavMeshPathQueryParameters parameters, NavMeshQuery query, Vector3 position) =>
        query.MapLocation(position, parameters.extents, parameters.agent_type_id, parameters.area_mask);

    /// <summary>A corner while the path is made.</summary>
    private record struct UCorner(MeshLocation location, CornerMask mask)
    {
        public static UCorner Empty => default;

        public readonly Corner Convert() => new(location.Position, mask);
    }

    /// <summary>
    /// Handed on by ref, since a copy would lose the status and size that one step leaves for the
    /// next.
    /// </summary>
    private struct NavMeshQueryContext : IDisposable
    {
        /// <summary>The nodes of the search; after it, the polygons of the path.</summary>
        public int size;
        public NavMeshQuery query;
        public PathQueryStatus status;
        /// <summary>
        /// Rented, so it may be longer than asked for and hold old corners. Only the entries below
        /// the funnel's count belong to the path.
        /// </summary>
        public UCorner[] corners;
        public int max_corners;

        /// <summary>
        /// The buffer follows the smaller bound: 100 allowed corners rent at least 100 entries, a
        /// million only 2 * 4096 + 2 = 8194.
        /// </summary>
        public static NavMeshQueryContext Create(int size, int max_corners) => new()
        {
            size = size,
            query = new NavMeshQuery(size),
            status = PathQueryStatus.Failure,
            max_corners = max_corners,

            // Whatever the script allows, a polygon adds no more than a turn and a change of type.
            corners = ArrayPool<UCorner>.Shared.Rent(Math.Min(max_corners, 2 * size + 2)),
        };

        /// <summary>
        /// True when any of the given bits is set. A status can combine several, as Success with
        /// BufferTooSmall after an overflow, so comparing for equality would miss it.
        /// </summary>
        public readonly bool Has(PathQueryStatus bit) => (status & bit) != 0;

        public void Fail(NavMeshPathQueryResult result) => (status, result.status) = (PathQueryStatus.Failure, NavMeshPathStatus.Invalid);

        /// <summary>
        /// To be called once: a second return would let the pool give the same array to two users.
        /// </summary>
        public readonly void Dispose()
        {
            ArrayPool<UCorner>.Shared.Return(corners);
            query.Dispose();
        }
    }
}
