using System.Numerics;

namespace Engine;

/// <summary>A box along the axes: its centre and half its size. Two vectors in memory, in this order.</summary>
public record struct Bounds(Vector3 Center, Vector3 Extents)
{
    public readonly Vector3 Min => Center - Extents;

    public readonly Vector3 Max => Center + Extents;

    public readonly Vector3 Size => Extents * 2;

    public static Bounds FromMinMax(Vector3 min, Vector3 max) => new((min + max) * 0.5f, (max - min) * 0.5f);

    /// <summary>The smallest box around some points; empty at the origin when there are none.</summary>
    public static Bounds Of(ReadOnlySpan<Vector3> points)
    {
        if (points.IsEmpty)
            return default;
        Vector3 min = points[0];
        Vector3 max = points[0];
        foreach (Vector3 point in points)
        {
            min = Vector3.Min(min, point);
            max = Vector3.Max(max, point);
        }
        return FromMinMax(min, max);
    }

    public readonly bool Contains(Vector3 point) => ClosestPoint(point) == point;

    public readonly bool Intersects(in Bounds other)
    {
        Vector3 gap = Vector3.Abs(Center - other.Center) - Extents - other.Extents;
        return gap is { X: <= 0, Y: <= 0, Z: <= 0 };
    }

    /// <summary>The point itself when it lies inside.</summary>
    public readonly Vector3 ClosestPoint(Vector3 point) => Vector3.Min(Vector3.Max(point, Min), Max);

    public readonly Bounds Including(Vector3 point) => FromMinMax(Vector3.Min(Min, point), Vector3.Max(Max, point));

    public readonly Bounds Including(in Bounds other) =>
        FromMinMax(Vector3.Min(Min, other.Min), Vector3.Max(Max, other.Max));

    /// <summary>The smallest box along the axes around this one after a transformation.</summary>
    public readonly Bounds Transformed(in Matrix4x4 matrix) => new(
        Vector3.Transform(Center, matrix),
        Extents.X * Vector3.Abs(new Vector3(matrix.M11, matrix.M12, matrix.M13))
            + Extents.Y * Vector3.Abs(new Vector3(matrix.M21, matrix.M22, matrix.M23))
            + Extents.Z * Vector3.Abs(new Vector3(matrix.M31, matrix.M32, matrix.M33)));
}
