using System.Numerics;

namespace Engine.PhysicsCore;

// A kinematic body makes its way whatever lies there, and in one step that may be a metre. What it meets in between is
// struck: the contact is found where both are at that moment, and begins to push then.
internal sealed partial class PhysicsWorld
{
    /// <summary>Surfaces this close meet, in metres.</summary>
    private const float Meeting = 1e-3f;

    private const int MaximumAdvances = 48;

    /// <summary>
    /// A surface that turns farther in a step, in radians, would leave behind itself what it pushes along the tangent.
    /// </summary>
    private const float FarTurn = 0.1f;

    /// <summary>
    /// Makes sure that pairs are found with all that a body may meet in this step. One without continuous detection meets on its
    /// way only what is moved by hand, and the edges over which its round parts roll.
    /// </summary>
    private void CoverWay(Rigidbody body, float seconds, bool isAnyMovedByHand)
    {
        if (!body.IsActive || body.Jumps)
            return;
        bool meetsAll = isAnyMovedByHand || body.CollisionDetectionMode != CollisionDetectionMode.Discrete;
        foreach (Collider part in body.Parts)
        {
            if (part.Leaf == 0 || !meetsAll && part.Shape.Radius == 0)
                continue;
            Bounds way = part.Shape.Bounds;
            way.Encapsulate(body.PartAt(part, 1, seconds).Bounds);
            way.Extents += new Vector3(Rigidbody.ReachOf(part) * (1 - MathF.Cos(body.Turn.Length() / 2))); // how far the arc bends out
            if (_tree.Covers(part.Leaf, way) || !Collider.IsInReach(way.Center) || !Collider.IsInReach(way.Extents))
                continue;
            MoveInTree(part, way, body.Velocity * (seconds * TreeSteps));
        }
    }

    /// <summary>Sees to it that a body which is moved by hand leaves nothing behind itself that was in its way.</summary>
    private void FindPush(ContactPair pair, Collider part)
    {
        bool isMoverA = ReferenceEquals(part, pair.A);
        Rigidbody mover = part.Body!;
        if (!mover.IsActive)
            return;
        float turning = mover.Turn.Length() * Rigidbody.ReachOf(part);
        if (pair.ManifoldCount == 0)
        {
            FindStrike(pair, isMoverA, turning);
            return;
        }
        Rigidbody other = (isMoverA ? pair.BodyB : pair.BodyA)!;
        Vector3 ahead = isMoverA ? pair.First.Normal : -pair.First.Normal, way = mover.WayIn(_stepSeconds);
        if (Vector3.Dot(way + Vector3.Cross(mover.Turn, pair.First.Spots[0].Point - mover.SimulatedPosition), ahead) > Contacts.Margin)
            other.TakeStrike();
        else if (Vector3.Dot(way, ahead) + turning > pair.Separation())
            other.WakeUpIfAsleep();
        other.TouchesMovedMesh |= part.Shape.Kind == ShapeKind.Mesh;
        if (Vector3.Cross(mover.Turn, ahead).LengthSquared() > FarTurn * FarTurn)
            PushToEnd(pair, isMoverA, 0);
    }

    /// <summary>Finds the contact of two bodies, one of which is moved by hand, that meet on their ways through this step.</summary>
    private void FindStrike(ContactPair pair, bool isMoverA, float turning)
    {
        Rigidbody a = pair.BodyA!, b = pair.BodyB!, mover = isMoverA ? a : b;
        Vector3 way = a.WayIn(_stepSeconds) - b.WayIn(_stepSeconds);
        float longest = way.Length() + turning;
        if (!(longest > Contacts.Margin) || mover.Jumps || !Collider.IsInReach(way))
            return;

        // The gap closes at most as fast as the surfaces move towards each other: no step forward is too long.
        bool isMesh = pair.A.Shape.Kind == ShapeKind.Mesh || pair.B.Shape.Kind == ShapeKind.Mesh;
        float share = 0;
        Gap gap = default;
        for (int i = 0; i < MaximumAdvances; i++)
        {
            if (!Overlaps.TryDeepest(a.PartAt(pair.A, share, _stepSeconds), b.PartAt(pair.B, share, _stepSeconds),
                longest * (1 - share) + Meeting, out gap))
                return;
            if (gap.Distance <= Meeting)
                break;
            float approach = isMesh ? longest : Vector3.Dot(way, gap.Normal) + turning;
            share += gap.Distance / approach;
            if (!(approach > 0) || !(share < 1))
                return;
        }
        if (mover.SpeedUpAt(gap.OnA - mover.WayIn(_stepSeconds) * share) > Rigidbody.JumpSpeed)
            return;

        Shape shapeA = pair.A.Shape, shapeB = pair.B.Shape;
        pair.A.Put(a.PartAt(pair.A, share, _stepSeconds));
        pair.B.Put(b.PartAt(pair.B, share, _stepSeconds));
        pair.Refresh(a.SimulatedCenter + a.WayIn(_stepSeconds) * share, b.SimulatedCenter + b.WayIn(_stepSeconds) * share);
        pair.A.Put(shapeA);
        pair.B.Put(shapeB);
        if (pair.ManifoldCount == 0)
            return;
        PushToEnd(pair, isMoverA, share);
        (isMoverA ? b : a).TakeStrike();
    }

    /// <summary>
    /// Lets a contact begin at a share of the step. For the rest of it the surface of the moved body goes and turns on, and
    /// what it pushes has to be in front of it in the end. So it pushes as it will stand then, along the straight way there.
    /// </summary>
    private void PushToEnd(ContactPair pair, bool isMoverA, float share)
    {
        (Rigidbody mover, Rigidbody other) = isMoverA ? (pair.BodyA!, pair.BodyB!) : (pair.BodyB!, pair.BodyA!);
        float roundness = (isMoverA ? pair.B : pair.A).Shape.Radius;
        Vector3 turn = mover.Turn * (1 - share);
        Vector3 way = mover.WayIn(_stepSeconds), apart = other.SimulatedCenter - mover.SimulatedCenter - way;
        Quaternion half = Rigidbody.FromRotationVector(turn / 2), whole = half * half;
        float halfAngle = turn.Length() / 2, straight = halfAngle > 1e-3f ? MathF.Sin(halfAngle) / halfAngle : 1;
        float lead = (1 / mover.Pace - 1) * (1 - share); // the solver lets it go at its speed for the whole step
        pair.MeetsAfter = share * _stepSeconds;
        for (int i = 0; i < pair.ManifoldCount; i++)
        {
            ref Manifold manifold = ref pair[i];
            Vector3 normal = Vector3.Transform(manifold.Normal, whole);
            Vector3 rolled = (isMoverA ? manifold.Normal - normal : normal - manifold.Normal) * roundness;
            Vector3 ahead = isMoverA ? normal : -normal;
            manifold.Normal = normal;
            for (int k = 0; k < manifold.Count; k++)
            {
                ref Spot spot = ref manifold.Spots[k];
                ref Vector3 lever = ref isMoverA ? ref spot.FromA : ref spot.FromB;
                ref Vector3 otherLever = ref isMoverA ? ref spot.FromB : ref spot.FromA;
                otherLever += rolled; // another place of a round surface is touched
                Vector3 gap = apart + otherLever - Vector3.Transform(lever, whole);
                lever = Vector3.Transform(lever, half) * straight;
                spot.Separation += Vector3.Dot(gap - (way + Vector3.Cross(mover.Turn, lever)) * lead, ahead);
            }
        }
    }
}
