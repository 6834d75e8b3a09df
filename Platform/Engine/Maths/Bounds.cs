using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A box along the axes by its centre and half its size.</summary>
[StructLayout(LayoutKind.Sequential)]
public record struct Bounds(Vector3 Center, Vector3 Extents)
{
    public readonly Vector3 Min => Center - Extents;

    public readonly Vector3 Max => Center + Extents;

    public readonly Vector3 Size => Extents * 2;

    public static Bounds FromMinMax(Vector3 min, Vector3 max) => new((min + max) / 2, (max - min) / 2);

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

    public void Encapsulate(Vector3 point) => this = FromMinMax(Vector3.Min(Min, point), Vector3.Max(Max, point));

    public void Encapsulate(Bounds other) => this = FromMinMax(Vector3.Min(Min, other.Min), Vector3.Max(Max, other.Max));

    public readonly bool Contains(Vector3 point) => ClosestPoint(point) == point;

    /// <summary>The point itself when it lies inside.</summary>
    public readonly Vector3 ClosestPoint(Vector3 point) => Vector3.Clamp(point, Min, Max);

    public readonly bool Intersects(Bounds other) =>
        Vector3.Max(Min, other.Min) is var from && Vector3.Min(Max, other.Max) is var to && from.X <= to.X && from.Y <= to.Y && from.Z <= to.Z;

    /// <summary>The box around this one once a matrix has moved and turned it.</summary>
    public readonly Bounds Transform(in Matrix4x4 matrix)
    {
        Vector4 extents = Vector4.Abs(matrix.X) * Extents.X + Vector4.Abs(matrix.Y) * Extents.Y + Vector4.Abs(matrix.Z) * Extents.Z;
        return new Bounds(Vector3.Transform(Center, matrix), extents.AsVector3());
    }
}
