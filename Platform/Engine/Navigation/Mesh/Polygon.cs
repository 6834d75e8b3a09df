using System.Numerics;

namespace Engine.Navigation;

/// <summary>
/// A flat, convex piece of walkable ground whose corners run counter-clockwise seen from above; or a link, which has two
/// corners and the ground under each as its neighbour.
/// </summary>
internal sealed class Polygon
{
    private readonly Vector2 _slope;

    internal Polygon(Vector3[] corners, int area, int agentType)
    {
        (Corners, Area, AgentType) = (corners, area, agentType);
        Neighbours = new Polygon?[corners.Length];
        Inwards = new Vector2[corners.Length];
        (Min, Max) = (corners.Aggregate(Vector3.Min), corners.Aggregate(Vector3.Max));
        if (IsLink)
            return;

        Vector3 normal = default;
        for (int edge = 0; edge < corners.Length; edge++)
        {
            Inwards[edge] = Vector2.Normalize(Flat.Left(Flat.Of(EndOf(edge) - corners[edge])));
            normal += Vector3.Cross(corners[edge] - corners[0], EndOf(edge) - corners[0]);
        }
        _slope = -Flat.Of(normal) / normal.Y;
    }

    internal Vector3[] Corners { get; }

    /// <summary>Behind the edge that begins at the corner of the same index; null at a wall.</summary>
    internal Polygon?[] Neighbours { get; }

    /// <summary>The unit normal of each edge.</summary>
    internal Vector2[] Inwards { get; }

    internal Vector3 Min { get; }

    internal Vector3 Max { get; }

    internal int Area { get; }

    internal int AgentType { get; }

    /// <summary>The links that can be entered from here.</summary>
    internal List<Polygon>? Links { get; set; }

    /// <summary>Not valid before it has joined the world, and after it has left.</summary>
    internal PolygonId Id { get; set; }

    /// <summary>The number of the last walk over neighbours that came by.</summary>
    internal int Visit { get; set; }

    internal bool IsLink => Corners.Length == 2;

    internal bool IsGone => Id.IsNull;

    internal Vector3 Up => Vector3.Normalize(Flat.Lift(-_slope, 1));

    internal Vector3 EndOf(int edge) => Corners[edge + 1 == Corners.Length ? 0 : edge + 1];

    /// <summary>How far a point lies on the inner side of an edge.</summary>
    internal float Depth(int edge, Vector2 point) => Vector2.Dot(point - Flat.Of(Corners[edge]), Inwards[edge]);

    internal Vector3 Lift(Vector2 point) => Flat.Lift(point, Corners[0].Y + Vector2.Dot(point - Flat.Of(Corners[0]), _slope));

    /// <summary>The point of it above or below another, or else the nearest of its rim; of a link the nearer end.</summary>
    internal Vector3 Clamp(Vector3 position)
    {
        if (IsLink)
            return Vector3.DistanceSquared(position, Corners[0]) <= Vector3.DistanceSquared(position, Corners[1]) ? Corners[0] : Corners[1];

        Vector2 point = Flat.Of(position), closest = point;
        float nearest = float.MaxValue;
        for (int edge = 0; edge < Corners.Length; edge++)
        {
            if (Depth(edge, point) >= 0)
                continue;
            Vector2 onEdge = Flat.ClosestOnSegment(Flat.Of(Corners[edge]), Flat.Of(EndOf(edge)), point);
            float distance = Vector2.DistanceSquared(onEdge, point);
            if (distance < nearest)
                (nearest, closest) = (distance, onEdge);
        }
        return Lift(closest);
    }

    /// <summary>The ends of the opening into the next polygon, as who walks through sees them; a single point at a link.</summary>
    internal bool TryGetPortal(Polygon next, out Vector3 left, out Vector3 right)
    {
        (Polygon from, Polygon to) = next.IsLink ? (next, this) : (this, next);
        for (int edge = 0; edge < from.Neighbours.Length; edge++)
        {
            if (from.Neighbours[edge] != to)
                continue;
            right = from.Corners[edge];
            left = from.IsLink ? right : from.EndOf(edge);
            return true;
        }
        left = right = default;
        return false;
    }
}
