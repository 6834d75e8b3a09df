using System.Diagnostics;
using System.Numerics;

namespace Engine.PhysicsCore;

internal enum ShapeKind : byte
{
    Sphere,
    Capsule,
    Box,
    Triangle,
    Hull,

    /// <summary>A surface of triangles: the only kind that need not be convex.</summary>
    Mesh,
}

/// <summary>
/// A shape at its place. Convex kinds are a core (a point, a segment, a box ...) and everything within a radius of it.
/// </summary>
internal struct Shape
{
    public Vector3 Center;

    /// <summary>The axes of its rotation. Those of a triangle are its three corners, seen from the centre.</summary>
    public Matrix3 Axes;

    /// <summary>Half the size of the core along its axes. A capsule lies along y.</summary>
    public Vector3 Half;

    public float Radius;
    public ShapeKind Kind;

    /// <summary>The <see cref="ConvexHull"/> or <see cref="TriangleMesh"/> of these kinds, around the centre.</summary>
    public object? Data;

    public readonly ConvexHull Hull => (ConvexHull)Data!;

    public readonly TriangleMesh Mesh => (TriangleMesh)Data!;

    public static Shape Sphere(Vector3 center, float radius) =>
        new() { Kind = ShapeKind.Sphere, Center = center, Axes = Matrix3.Identity, Radius = radius };

    public static Shape Box(Vector3 center, Vector3 half, in Matrix3 axes) =>
        new() { Kind = ShapeKind.Box, Center = center, Half = half, Axes = axes };

    public static Shape Capsule(Vector3 from, Vector3 to, float radius)
    {
        Vector3 along = to - from;
        float length = along.Length();
        if (length < 1e-6f)
            return Sphere(from, radius);
        Vector3 y = along / length;
        Vector3 x = Directions.Perpendicular(y);
        return new Shape
        {
            Kind = ShapeKind.Capsule,
            Center = (from + to) * 0.5f,
            Axes = new Matrix3(x, y, Vector3.Cross(x, y)),
            Half = new Vector3(0, length * 0.5f, 0),
            Radius = radius,
        };
    }

    public static Shape Triangle(Vector3 a, Vector3 b, Vector3 c)
    {
        Vector3 center = (a + b + c) / 3;
        return new Shape { Kind = ShapeKind.Triangle, Center = center, Axes = new Matrix3(a - center, b - center, c - center) };
    }

    /// <summary>This shape, given in the space of a body, where the body stands.</summary>
    public readonly Shape At(Vector3 position, in Matrix3 rotation)
    {
        Shape placed = this;
        placed.Center = position + rotation.Times(Center);
        placed.Axes = rotation.Times(Axes);
        return placed;
    }

    /// <summary>Half the least width, measured along the shape's own axes.</summary>
    public readonly float HalfWidth =>
        Kind is ShapeKind.Sphere or ShapeKind.Capsule ? Radius : MathF.Min(MathF.Min(Half.X, Half.Y), Half.Z);

    /// <summary>The shape without its outermost layer, which has to be thinner than half its width. A surface stays as it is.</summary>
    public readonly Shape Inset(float depth)
    {
        Shape smaller = this;
        if (Kind is ShapeKind.Sphere or ShapeKind.Capsule)
        {
            smaller.Radius -= depth;
        }
        else if (Kind == ShapeKind.Box)
        {
            smaller.Half -= new Vector3(depth);
        }
        else if (Kind == ShapeKind.Hull && depth > 0)
        {
            float scale = 1 - depth / HalfWidth;
            smaller.Axes = new Matrix3(Axes.X * scale, Axes.Y * scale, Axes.Z * scale);
        }
        return smaller;
    }

    /// <summary>Whether two shapes are the same, but for some rounding.</summary>
    public readonly bool Equals(in Shape other, float rounding)
    {
        return Kind == other.Kind && ReferenceEquals(Data, other.Data) && MathF.Abs(Radius - other.Radius) <= rounding
            && Vector3.Distance(Center, other.Center) <= rounding && Vector3.Distance(Half, other.Half) <= rounding
            && Vector3.Distance(Axes.X, other.Axes.X) <= rounding && Vector3.Distance(Axes.Y, other.Axes.Y) <= rounding
            && Vector3.Distance(Axes.Z, other.Axes.Z) <= rounding;
    }

    /// <summary>The point of the core that lies farthest in a direction of any length.</summary>
    public readonly Vector3 Support(Vector3 direction)
    {
        switch (Kind)
        {
            case ShapeKind.Sphere:
                return Center;
            case ShapeKind.Capsule:
                return Center + Axes.Y * MathF.CopySign(Half.Y, Vector3.Dot(Axes.Y, direction));
            case ShapeKind.Box:
                return Center + Axes.Times(Vector3.CopySign(Half, Axes.TransposedTimes(direction)));
            case ShapeKind.Triangle:
            {
                Vector3 along = Axes.TransposedTimes(direction);
                if (along.X >= along.Y && along.X >= along.Z)
                    return Center + Axes.X;
                return Center + (along.Y >= along.Z ? Axes.Y : Axes.Z);
            }
            default:
                Debug.Assert(Kind == ShapeKind.Hull, "Meshes are tested triangle by triangle.");
                return Center + Axes.Times(Hull.Support(Axes.TransposedTimes(direction)));
        }
    }

    /// <summary>How far the shape reaches in a direction of unit length, seen from the origin.</summary>
    public readonly float Reach(Vector3 direction) => Vector3.Dot(Support(direction), direction) + Radius;

    public readonly Bounds Bounds
    {
        get
        {
            if (Kind == ShapeKind.Triangle)
            {
                Vector3 min = Vector3.Min(Vector3.Min(Axes.X, Axes.Y), Axes.Z);
                Vector3 max = Vector3.Max(Vector3.Max(Axes.X, Axes.Y), Axes.Z);
                return Bounds.FromMinMax(Center + min, Center + max);
            }
            Vector3 extents = Vector3.Abs(Axes.X) * Half.X + Vector3.Abs(Axes.Y) * Half.Y + Vector3.Abs(Axes.Z) * Half.Z;
            return new Bounds(Center, extents + new Vector3(Radius));
        }
    }

    /// <summary>
    /// The corners of the face that looks most in a direction of unit length, in order around it: one for a sphere, two
    /// for the side of a capsule.
    /// </summary>
    public readonly int Face(Vector3 direction, Span<Vector3> corners)
    {
        switch (Kind)
        {
            case ShapeKind.Sphere:
                corners[0] = Center + direction * Radius;
                return 1;
            case ShapeKind.Capsule:
            {
                Vector3 surface = Center + direction * Radius;
                Vector3 along = Axes.Y * Half.Y;
                float slope = Vector3.Dot(Axes.Y, direction);
                if (MathF.Abs(slope) > 0.7f)
                {
                    corners[0] = surface + along * MathF.Sign(slope);
                    return 1;
                }
                corners[0] = surface - along;
                corners[1] = surface + along;
                return 2;
            }
            case ShapeKind.Box:
            {
                Vector3 local = Axes.TransposedTimes(direction);
                Vector3 size = Vector3.Abs(local);
                Vector3 outward, u, v;
                if (size.X >= size.Y && size.X >= size.Z)
                    (outward, u, v) = (Axes.X * MathF.CopySign(Half.X, local.X), Axes.Y * Half.Y, Axes.Z * Half.Z);
                else if (size.Y >= size.Z)
                    (outward, u, v) = (Axes.Y * MathF.CopySign(Half.Y, local.Y), Axes.Z * Half.Z, Axes.X * Half.X);
                else
                    (outward, u, v) = (Axes.Z * MathF.CopySign(Half.Z, local.Z), Axes.X * Half.X, Axes.Y * Half.Y);
                Vector3 middle = Center + outward;
                corners[0] = middle - u - v;
                corners[1] = middle + u - v;
                corners[2] = middle + u + v;
                corners[3] = middle - u + v;
                return 4;
            }
            case ShapeKind.Triangle:
                corners[0] = Center + Axes.X;
                corners[1] = Center + Axes.Y;
                corners[2] = Center + Axes.Z;
                return 3;
            default:
            {
                int count = Hull.Face(Axes.TransposedTimes(direction), corners);
                for (int i = 0; i < count; i++)
                    corners[i] = Center + Axes.Times(corners[i]);
                return count;
            }
        }
    }
}
