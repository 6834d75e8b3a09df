using System.Numerics;

namespace Engine.PhysicsCore;

/// <summary>What lies between two convex shapes A and B at their closest place.</summary>
internal struct Gap
{
    /// <summary>Between the surfaces; negative when the shapes overlap, and then the way that parts them.</summary>
    public float Distance;

    /// <summary>From A to B.</summary>
    public Vector3 Normal;

    public Vector3 OnA;
    public Vector3 OnB;

    /// <summary>
    /// Cores that are closer than this are taken as overlapping: their closest points lie too near to each other to tell
    /// a direction.
    /// </summary>
    public const float CloseCores = 1e-3f;

    /// <summary>A gap that is no wider can be a fault of rounding, in metres.</summary>
    private const float Rounding = 1e-5f;

    private const int MaximumSteps = 32;

    /// <summary>
    /// Measures the gap. Shapes that are farther apart than the maximum may get a distance that is only known to be
    /// above it. Those whose gap cannot be measured count as far apart.
    /// </summary>
    public static Gap Between(in Shape a, in Shape b, float maximum = float.MaxValue)
    {
        Gap gap = Measure(a, b, maximum);

        // Beside measures of thousands of kilometres, rounding may leave nothing to tell a direction by.
        bool isKnown = float.IsFinite(gap.Distance + Vector3.Sum(gap.OnA + gap.OnB)) && gap.Normal.LengthSquared() > 0.5f;
        return isKnown ? gap : new Gap { Distance = float.MaxValue, Normal = Vector3.UnitY, OnA = a.Center, OnB = b.Center };
    }

    private static Gap Measure(in Shape a, in Shape b, float maximum)
    {
        var simplex = default(Simplex);
        float radii = a.Radius + b.Radius;
        Vector3 apart = Approach(a, b, 0, maximum + radii, ref simplex);
        float cores = apart.Length();
        if (cores <= CloseCores)
            return Penetration.Between(a, b);

        simplex.Witnesses(out Vector3 onA, out Vector3 onB);
        Vector3 normal = -apart / cores;
        return new Gap
        {
            Distance = cores - radii,
            Normal = normal,
            OnA = onA + normal * a.Radius,
            OnB = onB - normal * b.Radius,
        };
    }

    public static bool Overlaps(in Shape a, in Shape b)
    {
        var simplex = default(Simplex);
        float reach = a.Radius + b.Radius + Rounding;
        return Approach(a, b, 0, reach, ref simplex).LengthSquared() <= reach * reach;
    }

    /// <summary>
    /// Finds the shortest vector from the core of B to that of A (the search of Gilbert, Johnson and Keerthi). Each core
    /// may be rounded by half the inflation. Gives zero for cores that overlap.
    /// </summary>
    internal static Vector3 Approach(in Shape a, in Shape b, float inflation, float maximum, ref Simplex simplex)
    {
        Vector3 closest = a.Center - b.Center;
        if (closest.LengthSquared() < 1e-12f)
            closest = Vector3.UnitX;
        float distance = float.MaxValue; // squared
        maximum += Rounding;
        simplex.Count = 0;
        for (int step = 0; step < MaximumSteps; step++)
        {
            SimplexCorner corner = Corner(a, b, -closest, inflation);
            float length = closest.LengthSquared();
            float reach = Vector3.Dot(closest, corner.Difference);
            if (simplex.Count > 0)
            {
                if (length - reach <= 1e-6f * length || Contains(simplex, corner.Difference))
                    return closest;
                if (reach > 0 && reach * reach > maximum * maximum * length)
                    return closest; // a plane between the two shows that they are farther apart than asked
            }

            Simplex before = simplex;
            simplex.Corners[simplex.Count++] = corner;
            Vector3 next = simplex.Reduce();
            float nextDistance = next.LengthSquared();
            if (simplex.Count == 4 || nextDistance < 1e-14f)
                return Vector3.Zero;
            if (!(nextDistance < distance))
            {
                simplex = before; // rounding has used up what could be gained
                return closest;
            }
            closest = next;
            distance = nextDistance;
        }
        return closest;
    }

    internal static SimplexCorner Corner(in Shape a, in Shape b, Vector3 direction, float inflation)
    {
        Vector3 onA = a.Support(direction);
        Vector3 onB = b.Support(-direction);
        Vector3 difference = onA - onB;
        if (inflation > 0)
            difference += direction * (inflation / direction.Length());
        return new SimplexCorner { Difference = difference, OnA = onA, OnB = onB };
    }

    private static bool Contains(in Simplex simplex, Vector3 difference)
    {
        for (int i = 0; i < simplex.Count; i++)
        {
            if (simplex.Corners[i].Difference == difference)
                return true;
        }
        return false;
    }
}
