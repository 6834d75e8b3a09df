using System.Numerics;

namespace Engine.PhysicsCore;

// From afar an edge seems steeper to what is round than it is where the two touch.
internal sealed partial class PhysicsWorld
{
    /// <summary>The cosine of the angle between two directions that are as good as the same.</summary>
    private const float SameDirection = 0.99999f;

    /// <summary>
    /// Finds the contact of something round with what stands still where they meet in this step, not where the step begins.
    /// Otherwise chance would say how high a ball jumps that rolls over a low edge.
    /// </summary>
    private void FindMeeting(ContactPair pair)
    {
        bool isMoverA = IsDynamic(pair.A);
        (Collider mover, Collider ground) = isMoverA ? (pair.A, pair.B) : (pair.B, pair.A);
        if (mover.Shape.Radius == 0 || IsDynamic(ground) || ground.Body is { IsActive: true })
            return;
        if (ground.Shape.Kind != ShapeKind.Mesh && pair.ManifoldCount > 0 && pair.Separation() <= 0)
            return; // they have met
        Vector3 way = WayAlong(pair, mover, mover.Body!.WayIn(_stepSeconds));
        float length = way.Length();
        if (!(length > ShortWay) || !Collider.IsInReach(way))
            return;

        Shape start = mover.Shape, moved = start;
        moved.Center += way;
        if (pair.ManifoldCount == 0 && !Overlaps.Between(moved, ground.Shape)
            || !ShapeCasts.Cast(start, ground.Shape, way / length, length, out CastHit hit) || IsKnown(pair, mover, hit.Normal))
            return;
        way *= hit.Distance / length;
        moved.Center = start.Center + way;
        mover.Put(moved);
        pair.Refresh(CenterOf(pair.A) + (isMoverA ? way : default), CenterOf(pair.B) + (isMoverA ? default : way));
        mover.Put(start);
        for (int i = 0; i < pair.ManifoldCount; i++)
        {
            ref Manifold manifold = ref pair[i];
            float closer = -Vector3.Dot(way, Seams.NormalTo(mover, pair, manifold));
            for (int k = 0; k < manifold.Count; k++)
            {
                manifold.Spots[k].Separation += closer;
                manifold.Spots[k].Point -= way;
            }
        }
    }

    /// <summary>Whether the mover meets the ground where the two already are as good as touching.</summary>
    private static bool IsKnown(ContactPair pair, Collider mover, Vector3 outward)
    {
        for (int i = 0; i < pair.ManifoldCount; i++)
        {
            if (pair[i].Separation() <= Meeting && Vector3.Dot(Seams.NormalTo(mover, pair, pair[i]), outward) > SameDirection)
                return true;
        }
        return false;
    }

    /// <summary>What is left of a way where a pair that touches does not let the mover go.</summary>
    private static Vector3 WayAlong(ContactPair pair, Collider mover, Vector3 way)
    {
        for (int i = 0; i < pair.ManifoldCount; i++)
        {
            Vector3 outward = Seams.NormalTo(mover, pair, pair[i]);
            float approach = Vector3.Dot(way, outward);
            if (approach < 0 && pair[i].Separation() <= 0)
                way -= outward * approach;
        }
        return way;
    }
}
