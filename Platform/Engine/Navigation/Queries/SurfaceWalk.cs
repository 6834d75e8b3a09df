using System.Numerics;

namespace Engine.Navigation;

/// <summary>Queries that go from polygon to polygon over the ground. Ground that the filter does not allow is a wall to them.</summary>
internal static class SurfaceWalk
{
    /// <summary>In metres: what lies so near to an edge lies on it.</summary>
    private const float OnEdge = 1e-4f;

    /// <summary>In metres: more than rounding can put a spot beyond an edge of its own polygon.</summary>
    private const float Behind = 0.01f;

    private static readonly List<Polygon> Waiting = [];
    private static int _visit;

    /// <summary>Goes straight towards a target until a wall is in the way. Answers the wall's normal, or null on arrival.</summary>
    /// <param name="passed">Gets each polygon that is entered.</param>
    internal static Vector2? Go(ref Spot spot, Vector2 target, in NavMeshQueryFilter filter, List<Polygon>? passed = null)
    {
        Polygon polygon = spot.Polygon!;
        Vector2 start = Flat.Of(spot.Position);
        _visit++;
        while (true)
        {
            polygon.Visit = _visit;
            (int exit, float share, Polygon? next) = FindExit(polygon, start, target, filter);
            if (next is null)
            {
                spot = new Spot(polygon, polygon.Clamp(Flat.Lift(exit < 0 ? target : Vector2.Lerp(start, target, share))));
                return exit < 0 ? null : polygon.Inwards[exit];
            }
            passed?.Add(next);
            polygon = next;
        }
    }

    /// <summary>Goes towards a target, and along the walls that it meets as long as that leads nearer.</summary>
    internal static void Slide(ref Spot spot, Vector2 target, in NavMeshQueryFilter filter, List<Polygon>? passed = null)
    {
        const int mostTurns = 4;
        Vector2 aim = target;
        for (int turn = 0; turn < mostTurns && Go(ref spot, aim, filter, passed) is { } wall; turn++)
            aim = target - wall * MathF.Min(Vector2.Dot(target - Flat.Of(spot.Position), wall), 0);
    }

    /// <summary>The normal points into the ground, also from a spot on the wall; in a corner it halves the angle.</summary>
    internal static bool TryFindWall(Spot spot, in NavMeshQueryFilter filter, out Spot wall, out Vector2 normal)
    {
        Vector2 point = Flat.Of(spot.Position), touching = default;
        float nearest = float.MaxValue;
        (wall, normal) = (default, default);
        Waiting.Add(spot.Polygon!);
        spot.Polygon!.Visit = ++_visit;
        for (int i = 0; i < Waiting.Count; i++)
        {
            Polygon polygon = Waiting[i];
            for (int edge = 0; edge < polygon.Corners.Length; edge++)
            {
                Vector2 closest = Flat.ClosestOnSegment(Flat.Of(polygon.Corners[edge]), Flat.Of(polygon.EndOf(edge)), point);
                float distance = Vector2.Distance(closest, point);

                // An edge that is seen from behind lies around a corner, perhaps on the storey above.
                if (distance > nearest + OnEdge || polygon.Depth(edge, point) < -Behind)
                    continue;
                if (polygon.Neighbours[edge] is { } next && filter.Allows(next))
                {
                    if (next.Visit != _visit)
                        Waiting.Add(next);
                    next.Visit = _visit;
                    continue;
                }
                if (distance < OnEdge)
                    touching += polygon.Inwards[edge];
                if (distance < nearest)
                    (nearest, wall, normal) = (distance, new Spot(polygon, polygon.Lift(closest)), distance < OnEdge ? polygon.Inwards[edge] : (point - closest) / distance);
            }
        }
        Waiting.Clear();
        if (touching.LengthSquared() > OnEdge)
            normal = Vector2.Normalize(touching);
        return wall.Polygon is not null;
    }

    /// <summary>The edge through which a line leaves a polygon, or -1. Through a corner it takes the edge that leads on.</summary>
    private static (int Edge, float Share, Polygon? Next) FindExit(Polygon polygon, Vector2 start, Vector2 target, in NavMeshQueryFilter filter)
    {
        (int Edge, float Share, Polygon? Next) exit = (-1, float.MaxValue, null);
        float first = float.MaxValue;
        for (int edge = 0; edge < polygon.Corners.Length; edge++)
        {
            float beyond = -polygon.Depth(edge, target), before = polygon.Depth(edge, start);
            if (beyond <= OnEdge || before + beyond <= 0)
                continue;
            Polygon? next = polygon.Neighbours[edge] is { } other && other.Visit != _visit && filter.Allows(other) ? other : null;
            float share = MathF.Max(before, 0) / (before + beyond), rank = next is null ? share + OnEdge / (before + beyond) : share;
            if (rank < first)
                (first, exit) = (rank, (edge, share, next));
        }
        return exit;
    }
}
