using System.Numerics;

namespace Engine.PhysicsCore;

/// <summary>
/// Where the ground is made of several colliders, what moves over it comes upon sides and edges that the next piece hides.
/// They must not stop it.
/// </summary>
internal sealed partial class PhysicsWorld
{
    private readonly List<Collider> _onSeveralGrounds = [];

    private void NoteGround(ContactPair pair)
    {
        if (pair.ManifoldCount == 0)
            return;
        pair.NextOfA = NoteGround(pair, pair.A, pair.BodyB);
        pair.NextOfB = NoteGround(pair, pair.B, pair.BodyA);
    }

    /// <summary>Gives the pair that was noted before. Of bodies that can be pushed, only the parts of one stay side by side.</summary>
    private ContactPair? NoteGround(ContactPair pair, Collider mover, Rigidbody? ground)
    {
        if (ground is { IsDynamic: true, Parts.Count: 1 } || !IsDynamic(mover) || mover.Shape.Kind == ShapeKind.Mesh)
            return null;
        ContactPair? before = mover.GroundStep == _step ? mover.Ground : null;
        if (before is not null && NextOf(before, mover) is null)
            _onSeveralGrounds.Add(mover);
        mover.Ground = pair;
        mover.GroundStep = _step;
        return before;
    }

    private void DropSeams()
    {
        foreach (Collider mover in _onSeveralGrounds)
        {
            for (ContactPair? pair = mover.Ground; pair is not null; pair = NextOf(pair, mover))
            {
                int count = pair.ManifoldCount;
                for (ContactPair? next = mover.Ground; next is not null; next = NextOf(next, mover))
                {
                    if (!ReferenceEquals(pair, next) && AreOneGround(pair, next, mover))
                        Seams.Drop(mover, pair, next);
                }
                if (pair.ManifoldCount < count && pair.Meets == true)
                    pair.Meets = pair.Separation() <= (pair.IsTouching ? EndOfTouch : 0);
            }
        }
        _onSeveralGrounds.Clear();
    }

    private static ContactPair? NextOf(ContactPair pair, Collider mover) => ReferenceEquals(pair.A, mover) ? pair.NextOfA : pair.NextOfB;

    private static bool AreOneGround(ContactPair pair, ContactPair other, Collider mover)
    {
        Rigidbody? a = ReferenceEquals(pair.A, mover) ? pair.BodyB : pair.BodyA;
        Rigidbody? b = ReferenceEquals(other.A, mover) ? other.BodyB : other.BodyA;
        return ReferenceEquals(a, b) || a is not { IsDynamic: true } && b is not { IsDynamic: true };
    }
}
