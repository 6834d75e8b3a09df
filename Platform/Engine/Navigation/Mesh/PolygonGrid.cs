/*
 * Spreads the polygons of one surface over a square table of cells laid across their common
 * bounds, seen from above. The constructor enters each polygon in every cell that its bounding box
 * touches. FindNearest turns its search box into a range of cells by the same CellOf, and improves
 * the caller's best spot and squared distance in place, so one running best can pass through
 * several grids.
 */
using System.Numerics;

namespace Engine.Navigation;

/// <summary>The polygons of one surface, sorted into squares of the ground so that those near a point are found at once.</summary>
internal sealed class PolygonGrid
{
    private readonly List<Polygon>?[] _cells;
    private readonly Vector2 _origin;
    private readonly Vector2 _cellsPerMetre;
    private readonly int _side;

    internal PolygonGrid(Polygon[] polygons)
    {
        Polygons = polygons;
        // About one cell for each polygon: 10 polygons give a side of 3, so 9 cells.
        _side = Math.Max(1, (int)MathF.Sqrt(polygons.Length));
        _cells = new List<Polygon>?[_side * _side];
        // Aggregate throws on an empty sequence; the single cell stays null, and searches find
        // nothing.
        if (polygons.Length == 0)
            return;
        _origin = Flat.Of(polygons.Select(static p => p.Min).Aggregate(Vector3.Min));
        _cellsPerMetre = new Vector2(_side) / (Flat.Of(polygons.Select(static p => p.Max).Aggregate(Vector3.Max)) - _origin);
        foreach (Polygon polygon in polygons)
        {
            ((int left, int near), (int right, int far)) = (CellOf(polygon.Min), CellOf(polygon.Max));
            for (int row = near; row <= far; row++)
            {
                for (int column = left; column <= right; column++)
                    (_cells[row * _side + column] ??= []).Add(polygon);
            }
        }
    }

    internal Polygon[] Polygons { get; }

    /// <summary>Takes the nearest point within a box around a position, when it is nearer than the best so far.</summary>
    internal void FindNearest(Vector3 position, Vector3 extents, in NavMeshQueryFilter filter, ref Spot best, ref float squaredDistance)
    {
        ((int left, int near), (int right, int far)) = (CellOf(position - extents), CellOf(position + extents));
        for (int row = near; row <= far; row++)
        {
            for (int column = left; column <= right; column++)
            {
                if (_cells[row * _side + column] is not { } cell)
                    continue;
                foreach (Polygon polygon in cell)
                {
                    // The bounding box is never farther than the polygon: at a best of 0.25, a box
                    // 0.6 m away (0.36) is skipped before the dearer Clamp.
                    if (Vector3.DistanceSquared(Vector3.Clamp(position, polygon.Min, polygon.Max), position) >= squaredDistance || !filter.Allows(polygon))
                        continue;
                    Vector3 point = polygon.Clamp(position);
                    float distance = Vector3.DistanceSquared(point, position);
                    // Cells reach beyond the search box, so the point itself is checked. A polygon
                    // met again in another cell cannot beat its own distance.
                    if (distance < squaredDistance && Vector3.LessThanOrEqualAll(Vector3.Abs(point - position), extents))
                        (best, squaredDistance) = (new Spot(polygon, point), distance);
                }
            }
        }
    }

    private (int Column, int Row) CellOf(Vector3 point)
    {
        // Points outside fall into the border cells, which keeps indices valid; the far rim, which
        // scales to _side, lands in the last cell.
        Vector2 cell = Vector2.Clamp((Flat.Of(point) - _origin) * _cellsPerMetre, Vector2.Zero, new Vector2(_side - 1));
        return ((int)cell.X, (int)cell.Y);
    }
}

/// <summary>A point on a polygon; without one it is nowhere.</summary>
internal readonly record struct Spot(Polygon? Polygon, Vector3 Position)
{
    internal MeshLocation Location => Polygon is null ? default : new MeshLocation(Polygon.Id, Position);
}
