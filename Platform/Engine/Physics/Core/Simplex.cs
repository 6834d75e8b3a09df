using System.Numerics;
using System.Runtime.CompilerServices;

namespace Engine.PhysicsCore;

/// <summary>A corner of the difference of two shapes, with the points of both that it comes from.</summary>
internal struct SimplexCorner
{
    public Vector3 Difference;
    public Vector3 OnA;
    public Vector3 OnB;

    /// <summary>How much of the point closest to the origin this corner makes up.</summary>
    public float Weight;
}

/// <summary>Up to four corners, among which the point closest to the origin is looked for.</summary>
internal struct Simplex
{
    public int Count;
    public Four Corners;

    [InlineArray(4)]
    public struct Four
    {
        private SimplexCorner _first;
    }

    /// <summary>
    /// Keeps only the corners that the closest point needs and gives that point. With all four left, the origin is inside.
    /// </summary>
    public Vector3 Reduce()
    {
        switch (Count)
        {
            case 1:
                Corners[0].Weight = 1;
                return Corners[0].Difference;
            case 2:
                return ReduceSegment();
            case 3:
                return ReduceTriangle();
            default:
                return ReduceTetrahedron();
        }
    }

    public readonly void Witnesses(out Vector3 onA, out Vector3 onB)
    {
        onA = default;
        onB = default;
        for (int i = 0; i < Count; i++)
        {
            onA += Corners[i].OnA * Corners[i].Weight;
            onB += Corners[i].OnB * Corners[i].Weight;
        }
    }

    public static Vector3 ClosestOnTriangle(Vector3 point, Vector3 a, Vector3 b, Vector3 c)
    {
        Vector3 weights = TriangleWeights(a - point, b - point, c - point);
        return a * weights.X + b * weights.Y + c * weights.Z;
    }

    private Vector3 ReduceSegment()
    {
        Vector3 a = Corners[0].Difference;
        Vector3 along = Corners[1].Difference - a;
        float t = -Vector3.Dot(a, along);
        float length = along.LengthSquared();
        if (t <= 0)
            return Keep(1, new Vector4(1, 0, 0, 0));
        if (t >= length)
            return Keep(2, new Vector4(0, 1, 0, 0));
        t /= length;
        return Keep(3, new Vector4(1 - t, t, 0, 0));
    }

    private Vector3 ReduceTriangle()
    {
        Vector3 weights = TriangleWeights(Corners[0].Difference, Corners[1].Difference, Corners[2].Difference);
        return Keep(MaskOf(weights), new Vector4(weights, 0));
    }

    private Vector3 ReduceTetrahedron()
    {
        Vector3 a = Corners[0].Difference, b = Corners[1].Difference, c = Corners[2].Difference, d = Corners[3].Difference;
        float nearest = float.MaxValue;
        Vector4 best = default;
        int mask = 15;
        if (IsOutside(a, b, c, d))
        {
            Vector3 w = TriangleWeights(a, b, c);
            Consider(a * w.X + b * w.Y + c * w.Z, new Vector4(w.X, w.Y, w.Z, 0));
        }
        if (IsOutside(a, b, d, c))
        {
            Vector3 w = TriangleWeights(a, b, d);
            Consider(a * w.X + b * w.Y + d * w.Z, new Vector4(w.X, w.Y, 0, w.Z));
        }
        if (IsOutside(a, c, d, b))
        {
            Vector3 w = TriangleWeights(a, c, d);
            Consider(a * w.X + c * w.Y + d * w.Z, new Vector4(w.X, 0, w.Y, w.Z));
        }
        if (IsOutside(b, c, d, a))
        {
            Vector3 w = TriangleWeights(b, c, d);
            Consider(b * w.X + c * w.Y + d * w.Z, new Vector4(0, w.X, w.Y, w.Z));
        }
        return mask == 15 ? Vector3.Zero : Keep(mask, best);

        void Consider(Vector3 point, Vector4 weights)
        {
            float distance = point.LengthSquared();
            if (distance >= nearest)
                return;
            nearest = distance;
            best = weights;
            mask = (weights.X > 0 ? 1 : 0) | (weights.Y > 0 ? 2 : 0) | (weights.Z > 0 ? 4 : 0) | (weights.W > 0 ? 8 : 0);
        }
    }

    private Vector3 Keep(int mask, Vector4 weights)
    {
        int kept = 0;
        Vector3 closest = default;
        for (int i = 0; i < 4; i++)
        {
            if ((mask & 1 << i) == 0)
                continue;
            SimplexCorner corner = Corners[i];
            corner.Weight = weights[i];
            closest += corner.Difference * corner.Weight;
            Corners[kept++] = corner;
        }
        Count = kept;
        return closest;
    }

    private static int MaskOf(Vector3 weights) => (weights.X > 0 ? 1 : 0) | (weights.Y > 0 ? 2 : 0) | (weights.Z > 0 ? 4 : 0);

    /// <summary>Whether the origin and the fourth corner lie on different sides of a triangle's plane, or in it.</summary>
    private static bool IsOutside(Vector3 a, Vector3 b, Vector3 c, Vector3 fourth)
    {
        Vector3 normal = Vector3.Cross(b - a, c - a);
        return Vector3.Dot(-a, normal) * Vector3.Dot(fourth - a, normal) <= 0;
    }

    /// <summary>The weights that make up the point of a triangle closest to the origin; at least one is above 0.</summary>
    private static Vector3 TriangleWeights(Vector3 a, Vector3 b, Vector3 c)
    {
        Vector3 ab = b - a, ac = c - a;
        float d1 = -Vector3.Dot(ab, a), d2 = -Vector3.Dot(ac, a);
        if (d1 <= 0 && d2 <= 0)
            return Vector3.UnitX;
        float d3 = -Vector3.Dot(ab, b), d4 = -Vector3.Dot(ac, b);
        if (d3 >= 0 && d4 <= d3)
            return Vector3.UnitY;
        float vc = d1 * d4 - d3 * d2;
        if (vc <= 0 && d1 >= 0 && d3 <= 0)
        {
            float t = d1 / (d1 - d3);
            return new Vector3(1 - t, t, 0);
        }
        float d5 = -Vector3.Dot(ab, c), d6 = -Vector3.Dot(ac, c);
        if (d6 >= 0 && d5 <= d6)
            return Vector3.UnitZ;
        float vb = d5 * d2 - d1 * d6;
        if (vb <= 0 && d2 >= 0 && d6 <= 0)
        {
            float t = d2 / (d2 - d6);
            return new Vector3(1 - t, 0, t);
        }
        float va = d3 * d6 - d5 * d4;
        if (va <= 0 && d4 - d3 >= 0 && d5 - d6 >= 0)
        {
            float t = (d4 - d3) / (d4 - d3 + (d5 - d6));
            return new Vector3(0, 1 - t, t);
        }
        float scale = 1 / (va + vb + vc);
        float v = vb * scale, w = vc * scale;
        return new Vector3(1 - v - w, v, w);
    }
}
