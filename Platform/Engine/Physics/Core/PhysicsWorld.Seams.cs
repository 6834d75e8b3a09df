namespace Engine.PhysicsCore;

internal sealed partial class PhysicsWorld
{
    /// <summary>What touches ground of more than one collider in this step.</summary>
    private readonly List<Collider> _onSeveralGrounds = [];

    /// <summary>Tells the grounds of this step from those of the one before, also when that has failed.</summary>
    private int _groundRound;

    private void ForgetGrounds()
    {
        _groundRound++;
        _onSeveralGrounds.Clear();
    }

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
        ContactPair? before = mover.GroundRound == _groundRound ? mover.Ground : null;
        if (before is not null && NextOf(before, mover) is null)
            _onSeveralGrounds.Add(mover);
        mover.Ground = pair;
        mover.GroundRound = _groundRound;
        return before;
    }

    private void MendSeams()
    {
        foreach (Collider mover in _onSeveralGrounds)
        {
            LiftSunken(mover);
            for (ContactPair? pair = mover.Ground; pair is not null; pair = NextOf(pair, mover))
            {
                int count = pair.ManifoldCount;
                for (ContactPair? other = mover.Ground; other is not null; other = NextOf(other, mover))
                {
                    if (!ReferenceEquals(pair, other) && AreOneGround(pair, other, mover))
                        Seams.Mend(mover, pair, other);
                }
                if (pair.ManifoldCount < count && pair.Meets == true)
                    pair.Meets = pair.Separation() <= (pair.IsTouching ? EndOfTouch : 0);
            }
        }
    }

    private static ContactPair? NextOf(ContactPair pair, Collider mover) => ReferenceEquals(pair.A, mover) ? pair.NextOfA : pair.NextOfB;

    private static bool AreOneGround(ContactPair pair, ContactPair other, Collider mover)
    {
        Rigidbody? a = GroundOf(pair, mover).Body, b = GroundOf(other, mover).Body;
        return ReferenceEquals(a, b) || a is not { IsDynamic: true } && b is not { IsDynamic: true };
    }

    private static Collider GroundOf(ContactPair pair, Collider mover) => ReferenceEquals(pair.A, mover) ? pair.B : pair.A;
}
