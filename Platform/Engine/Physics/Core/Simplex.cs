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
        PreciseVector sumA = default, sumB = default;
        for (int i = 0; i < Count; i++)
        {
            sumA += (PreciseVector)Corners[i].OnA * Corners[i].Weight;
            sumB += (PreciseVector)Corners[i].OnB * Corners[i].Weight;
        }
        onA = (Vector3)sumA;
        onB = (Vector3)sumB;
    }

    public static Vector3 ClosestOnTriangle(Vector3 point, Vector3 a, Vector3 b, Vector3 c)
    {
        Weights weights = OfTriangle(a - point, b - point, c - point);
        return a * (float)weights.A + b * (float)weights.B + c * (float)weights.C;
    }

    /// <summary>How much each corner makes up of a point.</summary>
    private readonly record struct Weights(double A, double B = 0, double C = 0, double D = 0)
    {
        public double this[int corner] => corner switch
        {
            0 => A,
            1 => B,
            2 => C,
            _ => D,
        };
    }

    private Vector3 ReduceSegment()
    {
        PreciseVector a = Corners[0].Difference;
        PreciseVector along = Corners[1].Difference - a;
        double t = Math.Clamp(-PreciseVector.Dot(a, along) / Math.Max(along.LengthSquared, 1e-30), 0, 1);
        return Keep(new Weights(1 - t, t));
    }

    private Vector3 ReduceTriangle() => Keep(OfTriangle(Corners[0].Difference, Corners[1].Difference, Corners[2].Difference));

    private Vector3 ReduceTetrahedron()
    {
        PreciseVector a = Corners[0].Difference, b = Corners[1].Difference, c = Corners[2].Difference, d = Corners[3].Difference;
        double nearest = double.MaxValue;
        Weights best = default;
        if (IsOutside(a, b, c, d))
        {
            Weights w = OfTriangle(a, b, c);
            Consider(a * w.A + b * w.B + c * w.C, w);
        }
        if (IsOutside(a, b, d, c))
        {
            Weights w = OfTriangle(a, b, d);
            Consider(a * w.A + b * w.B + d * w.C, new Weights(w.A, w.B, 0, w.C));
        }
        if (IsOutside(a, c, d, b))
        {
            Weights w = OfTriangle(a, c, d);
            Consider(a * w.A + c * w.B + d * w.C, new Weights(w.A, 0, w.B, w.C));
        }
        if (IsOutside(b, c, d, a))
        {
            Weights w = OfTriangle(b, c, d);
            Consider(b * w.A + c * w.B + d * w.C, new Weights(0, w.A, w.B, w.C));
        }
        return nearest == double.MaxValue ? Vector3.Zero : Keep(best);

        void Consider(PreciseVector point, Weights weights)
        {
            if (point.LengthSquared >= nearest)
                return;
            nearest = point.LengthSquared;
            best = weights;
        }
    }

    /// <summary>Drops the corners without weight and gives the point that the others make up.</summary>
    private Vector3 Keep(Weights weights)
    {
        int count = Count;
        Count = 0;
        PreciseVector closest = default;
        for (int i = 0; i < count; i++)
        {
            if (weights[i] <= 0)
                continue;
            SimplexCorner corner = Corners[i];
            corner.Weight = (float)weights[i];
            closest += (PreciseVector)corner.Difference * weights[i];
            Corners[Count++] = corner;
        }
        return (Vector3)closest;
    }

    /// <summary>Whether the origin and the fourth corner lie on different sides of a triangle's plane, or in it.</summary>
    private static bool IsOutside(PreciseVector a, PreciseVector b, PreciseVector c, PreciseVector fourth)
    {
        PreciseVector normal = PreciseVector.Cross(b - a, c - a);
        return -PreciseVector.Dot(a, normal) * PreciseVector.Dot(fourth - a, normal) <= 0;
    }

    /// <summary>The weights that make up the point of a triangle closest to the origin; at least one is above 0.</summary>
    private static Weights OfTriangle(PreciseVector a, PreciseVector b, PreciseVector c)
    {
        PreciseVector ab = b - a, ac = c - a;
        double d1 = -PreciseVector.Dot(ab, a), d2 = -PreciseVector.Dot(ac, a);
        if (d1 <= 0 && d2 <= 0)
            return new Weights(1);
        double d3 = -PreciseVector.Dot(ab, b), d4 = -PreciseVector.Dot(ac, b);
        if (d3 >= 0 && d4 <= d3)
            return new Weights(0, 1);
        double vc = d1 * d4 - d3 * d2;
        if (vc <= 0 && d1 >= 0 && d3 <= 0)
        {
            double t = d1 / (d1 - d3);
            return new Weights(1 - t, t);
        }
        double d5 = -PreciseVector.Dot(ab, c), d6 = -PreciseVector.Dot(ac, c);
        if (d6 >= 0 && d5 <= d6)
            return new Weights(0, 0, 1);
        double vb = d5 * d2 - d1 * d6;
        if (vb <= 0 && d2 >= 0 && d6 <= 0)
        {
            double t = d2 / (d2 - d6);
            return new Weights(1 - t, 0, t);
        }
        double va = d3 * d6 - d5 * d4;
        if (va <= 0 && d4 - d3 >= 0 && d5 - d6 >= 0)
        {
            double t = (d4 - d3) / (d4 - d3 + (d5 - d6));
            return new Weights(0, 1 - t, t);
        }
        double scale = 1 / (va + vb + vc);
        double v = vb * scale, w = vc * scale;
        return new Weights(1 - v - w, v, w);
    }
}
