using System.Numerics;

namespace Engine.PhysicsCore;

// What falls fast can be deep in the ground when a step ends. Where two pieces of ground meet, the shortest way out of each
// leads into the other, and they would hold it there for good.
internal sealed partial class PhysicsWorld
{
    /// <summary>The cosine of the angle between the normals of two pieces that push against each other.</summary>
    private const float Opposite = -0.9f;

    /// <summary>What two pieces together overlap by this share of its width has sunk in. The rest is only squeezed between them.</summary>
    private const float SunkenShare = 0.9f;

    /// <summary>A way leads into other ground when the cosine between it and that ground's normal is below this.</summary>
    private const float Against = -0.1f;

    /// <summary>Lets the pieces between which something has sunk push it the same way.</summary>
    private void LiftSunken(Collider mover)
    {
        for (ContactPair? pair = mover.Ground; pair is not null; pair = NextOf(pair, mover))
        {
            for (ContactPair? other = NextOf(pair, mover); other is not null; other = NextOf(other, mover))
            {
                if (!HaveSunkenBetween(pair, other, mover) || !StandTogether(pair, other, mover))
                    continue;
                Vector3 way = FindWayOut(pair, other, mover);
                if (way == default)
                    continue;
                pair.PushOut(mover, way, CenterOf(pair.A), CenterOf(pair.B));
                other.PushOut(mover, way, CenterOf(other.A), CenterOf(other.B));
            }
        }
    }

    /// <summary>What a script moves may press something against the ground, and is no part of it.</summary>
    private static bool StandTogether(ContactPair pair, ContactPair other, Collider mover)
    {
        Collider a = GroundOf(pair, mover), b = GroundOf(other, mover);
        return ReferenceEquals(a.Body, b.Body) && (a.LastMove == b.LastMove || a.LastMove < pair.Since && b.LastMove < other.Since);
    }

    private static bool HaveSunkenBetween(ContactPair pair, ContactPair other, Collider mover)
    {
        Vector3 normal = Seams.NormalTo(mover, pair, pair.First);
        if (Vector3.Dot(normal, Seams.NormalTo(mover, other, other.First)) > Opposite
            || pair.GroundOf(mover).Kind == ShapeKind.Mesh || other.GroundOf(mover).Kind == ShapeKind.Mesh)
            return false;
        float width = mover.Shape.Reach(normal) + mover.Shape.Reach(-normal);
        return pair.Separation() + other.Separation() < -SunkenShare * width;
    }

    /// <summary>
    /// Out of both pieces, along an axis of one of them, and into no other ground: where the mover came in, which is where it
    /// was the least deep a step ago. Zero when there is none.
    /// </summary>
    private Vector3 FindWayOut(ContactPair pair, ContactPair other, Collider mover)
    {
        Shape a = pair.GroundOf(mover), b = other.GroundOf(mover);
        Vector3 lastMove = mover.Body!.Velocity * _stepSeconds, best = default;
        float least = float.MaxValue;
        foreach (Vector3 axis in (ReadOnlySpan<Vector3>)[a.Axes.X, a.Axes.Y, a.Axes.Z, b.Axes.X, b.Axes.Y, b.Axes.Z])
        {
            Consider(axis);
            Consider(-axis);
        }
        return best;

        void Consider(Vector3 way)
        {
            float depth = MathF.Max(a.Reach(way), b.Reach(way)) + mover.Shape.Reach(-way) + Vector3.Dot(lastMove, way);
            if (depth >= least)
                return;
            for (ContactPair? third = mover.Ground; third is not null; third = NextOf(third, mover))
            {
                if (third != pair && third != other && Vector3.Dot(Seams.NormalTo(mover, third, third.First), way) < Against)
                    return;
            }
            best = way;
            least = depth;
        }
    }
}
