using System.Numerics;
using System.Runtime.CompilerServices;

namespace Engine.PhysicsCore;

/// <summary>A place where two shapes touch, and what it took to keep them apart there.</summary>
internal struct Spot
{
    /// <summary>In the world, halfway between the surfaces.</summary>
    public Vector3 Point;

    /// <summary>Negative where the shapes overlap.</summary>
    public float Separation;

    /// <summary>Seen from the centres of mass of both bodies, to find the spot again in the next step.</summary>
    public Vector3 FromA;
    public Vector3 FromB;

    /// <summary>Along the normal, in newton seconds, for one part of a step: the start value of the next part.</summary>
    public float Impulse;

    /// <summary>Along the normal, over the whole last step.</summary>
    public float StepImpulse;
}

/// <summary>Up to four spots of two shapes that share a normal.</summary>
internal struct Manifold
{
    public const int MaximumSpots = 4;

    /// <summary>From A to B.</summary>
    public Vector3 Normal;

    public int Count;
    public Four Spots;

    /// <summary>Of a mesh: the triangle that is touched most deeply.</summary>
    public int Triangle;

    /// <summary>On B in newton seconds, for one part of a step, at the middle of the spots.</summary>
    public Vector3 Friction;

    /// <summary>About the normal, on B.</summary>
    public float Twist;

    [InlineArray(MaximumSpots)]
    public struct Four
    {
        private Spot _first;
    }

    /// <summary>The smallest separation of all spots.</summary>
    public readonly float Separation()
    {
        float separation = float.MaxValue;
        for (int i = 0; i < Count; i++)
            separation = MathF.Min(separation, Spots[i].Separation);
        return separation;
    }

    public void Add(Vector3 point, float separation)
    {
        ref Spot spot = ref Spots[Count++];
        spot = default;
        spot.Point = point;
        spot.Separation = separation;
    }

    /// <summary>
    /// Fills the manifold from any number of spots: the first that overlaps, then those that span the largest area with it. Which
    /// one is the deepest changes with the slightest tilt, and would make piles sway. On uneven ground those that overlap carry,
    /// and the others are only there in case the shapes tilt. So the former all stay, as far as there is room. On one face they
    /// would come and go with the slightest tilt.
    /// </summary>
    public void AddBest(ReadOnlySpan<Vector3> points, ReadOnlySpan<float> separations, bool isUneven)
    {
        if (points.Length <= MaximumSpots)
        {
            for (int i = 0; i < points.Length; i++)
                Add(points[i], separations[i]);
            return;
        }

        const float rounding = 1e-4f; // metres
        int carrying = 0;
        foreach (float separation in separations)
            carrying += isUneven && separation <= rounding ? 1 : 0;
        for (int i = 0; i < points.Length && carrying is > 0 and <= MaximumSpots; i++)
        {
            if (separations[i] <= rounding)
                Add(points[i], separations[i]);
        }

        float highest = carrying > MaximumSpots ? rounding : float.MaxValue;
        while (Count < MaximumSpots)
        {
            int best = -1;
            float most = Count == 0 ? float.MinValue : 1e-8f;
            for (int i = 0; i < points.Length; i++)
            {
                float gain = Count == 0 ? -MathF.Max(separations[i], 0) : AreaWith(points[i]);
                if (separations[i] > highest || gain <= most)
                    continue;
                most = gain;
                best = i;
            }
            if (best < 0)
                return; // the others lie between those that are there
            Add(points[best], separations[best]);
        }
    }

    /// <summary>What a further spot adds to the area between the spots; to their distance while there is only one.</summary>
    private readonly float AreaWith(Vector3 point)
    {
        Vector3 a = Spots[0].Point;
        if (Count == 1)
            return Vector3.DistanceSquared(a, point);
        Vector3 b = Spots[1].Point;
        float beyondAB = Vector3.Dot(Vector3.Cross(point - a, b - a), Normal);
        if (Count == 2)
            return MathF.Abs(beyondAB);
        Vector3 c = Spots[2].Point;
        float beyondBC = Vector3.Dot(Vector3.Cross(point - b, c - b), Normal);
        float beyondCA = Vector3.Dot(Vector3.Cross(point - c, a - c), Normal);
        return Vector3.Dot(Vector3.Cross(b - a, c - a), Normal) >= 0
            ? MathF.Max(MathF.Max(beyondAB, beyondBC), beyondCA)
            : -MathF.Min(MathF.Min(beyondAB, beyondBC), beyondCA);
    }

    /// <summary>Takes over the impulses of the spots that were there in the last step.</summary>
    public void Continue(in Manifold old)
    {
        const float samePlace = 0.03f * 0.03f; // metres, squared
        const float sameDirection = 0.95f;
        if (Vector3.Dot(Normal, old.Normal) < sameDirection)
            return; // what pressed sideways does not throw anything up
        int taken = 0;
        for (int i = 0; i < Count; i++)
        {
            ref Spot spot = ref Spots[i];
            float nearest = samePlace;
            int match = -1;
            for (int k = 0; k < old.Count; k++)
            {
                if ((taken & 1 << k) != 0)
                    continue;
                // Things slide over each other: a spot may rest on one of the bodies only.
                float distance = MathF.Min(
                    Vector3.DistanceSquared(old.Spots[k].FromA, spot.FromA),
                    Vector3.DistanceSquared(old.Spots[k].FromB, spot.FromB));
                if (distance >= nearest)
                    continue;
                nearest = distance;
                match = k;
            }
            if (match < 0)
                continue;
            taken |= 1 << match;
            spot.Impulse = old.Spots[match].Impulse;
        }
        if (taken == 0)
            return;
        Friction = old.Friction - Normal * Vector3.Dot(old.Friction, Normal);
        Twist = old.Twist;
    }
}
