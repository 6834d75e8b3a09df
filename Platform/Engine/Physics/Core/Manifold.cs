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

    public void Add(Vector3 point, float separation)
    {
        ref Spot spot = ref Spots[Count++];
        spot = default;
        spot.Point = point;
        spot.Separation = separation;
    }

    /// <summary>
    /// Fills the manifold from any number of spots: the deepest, then those that span the largest area with it.
    /// </summary>
    public void AddBest(ReadOnlySpan<Vector3> points, ReadOnlySpan<float> separations)
    {
        if (points.Length <= MaximumSpots)
        {
            for (int i = 0; i < points.Length; i++)
                Add(points[i], separations[i]);
            return;
        }

        int first = 0;
        for (int i = 1; i < points.Length; i++)
        {
            if (separations[i] < separations[first])
                first = i;
        }
        Vector3 a = points[first];
        int second = -1;
        float best = -1;
        for (int i = 0; i < points.Length; i++)
        {
            float distance = Vector3.DistanceSquared(points[i], a);
            if (i == first || distance <= best)
                continue;
            best = distance;
            second = i;
        }
        Vector3 across = Vector3.Cross(Normal, points[second] - a);
        int third = -1, fourth = -1;
        float left = 0, right = 0;
        for (int i = 0; i < points.Length; i++)
        {
            if (i == first || i == second)
                continue;
            float side = Vector3.Dot(points[i] - a, across);
            if (side > left)
            {
                left = side;
                third = i;
            }
            else if (side < right)
            {
                right = side;
                fourth = i;
            }
        }
        Add(a, separations[first]);
        Add(points[second], separations[second]);
        if (third >= 0)
            Add(points[third], separations[third]);
        if (fourth >= 0)
            Add(points[fourth], separations[fourth]);
    }

    /// <summary>Takes over the impulses of the spots that were there in the last step.</summary>
    public void Continue(in Manifold old)
    {
        const float samePlace = 0.03f * 0.03f; // metres, squared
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
