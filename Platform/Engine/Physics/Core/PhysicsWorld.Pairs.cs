/*
 * Keeps the list of collider pairs whose bounds overlap and brings each up to date in a step.
 * FindPairs adds pairs for the colliders in _needPairs; RefreshPairs drops those that no longer
 * belong together and hands the rest to RefreshPair, which renews contacts, wakes bodies and
 * reports triggers through ReportTouch. _pairs stays sorted by key, and _pairKeys holds the keys
 * of the listed pairs so that none is added twice. A dropped pair waits in _endedPairs until
 * SendEvents has told its exit and puts it into _freePairs.
 */
using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine.PhysicsCore;

internal sealed partial class PhysicsWorld
{
    /// <summary>Contacts begin when surfaces meet or push each other, and end when the gap is wider than this: a trembling one stays one.</summary>
    private const float EndOfTouch = 0.01f;

    private readonly ContactSolver _solver = new();
    private readonly HashSet<ulong> _pairKeys = [];
    private readonly Stack<ContactPair> _freePairs = [];
    private readonly List<ContactPair> _newPairs = [];
    private readonly List<Collider> _near = [];
    private List<ContactPair> _pairs = [];
    private List<ContactPair> _pairsBefore = [];
    private bool _isStepping;

    private void FindPairs()
    {
        foreach (Collider collider in _needPairs)
        {
            if (collider.Leaf == 0)
                continue;
            _near.Clear();
            _tree.Overlap(_tree.BoundsOf(collider.Leaf), _near);
            foreach (Collider other in _near)
            {
                // CanMeet goes first: a key added for a pair that is not listed would keep that
                // pair out later.
                if (!CanMeet(collider, other) || !_pairKeys.Add(ContactPair.KeyOf(collider, other)))
                    continue;
                ContactPair pair = _freePairs.Count > 0 ? _freePairs.Pop() : new ContactPair();
                pair.Reuse(collider, other);
                _newPairs.Add(pair);
            }
        }
        _needPairs.Clear();
        if (_newPairs.Count == 0)
            return;

        // Once sorted, the new pairs can be merged with the old in one pass: 3 and 7 put into 2
        // and 5 give 2, 3, 5, 7. So the order does not depend on which collider was looked at
        // first.
        _newPairs.Sort(static (a, b) => a.Key.CompareTo(b.Key));
        (_pairs, _pairsBefore) = (_pairsBefore, _pairs);
        _pairs.Clear();
        int next = 0;
        foreach (ContactPair pair in _pairsBefore)
        {
            while (next < _newPairs.Count && _newPairs[next].Key < pair.Key)
                _pairs.Add(_newPairs[next++]);
            _pairs.Add(pair);
        }
        while (next < _newPairs.Count)
            _pairs.Add(_newPairs[next++]);
        _newPairs.Clear();
    }

    /// <summary>Apart from all masks: two things that stand still by themselves never begin to touch.</summary>
    private static bool CanMeet(Collider a, Collider b) =>
        !ReferenceEquals(a, b) && (a.IsMobile || b.IsMobile) && (a.Body is null || !ReferenceEquals(a.Body, b.Body));

    private void RefreshPairs()
    {
        ForgetGrounds();
        // Closes the gaps in place: kept never passes i, so no pair is overwritten before it has
        // been read.
        int kept = 0;
        Span<ContactPair> pairs = CollectionsMarshal.AsSpan(_pairs);
        for (int i = 0; i < pairs.Length; i++)
        {
            ContactPair pair = pairs[i];
            if (!IsCurrent(pair))
            {
                // Still with the bodies of the last refresh: those are the ones that touched.
                EndTouch(pair);
                _pairKeys.Remove(pair.Key);
                _endedPairs.Add(pair);
                continue;
            }
            pairs[kept++] = pair;
            pair.BodyA = pair.A.Body;
            pair.BodyB = pair.B.Body;
            try
            {
                RefreshPair(pair);
            }
            catch (Exception error)
            {
                pair.ManifoldCount = 0; // these two pass through each other; all others go on
                Log.Exception(error, pair.A);
            }
        }
        CollectionsMarshal.SetCount(_pairs, kept);
        MendSeams();
    }

    /// <summary>
    /// The key holds A's Order in its upper 32 bits and B's in the lower; a collider whose Order
    /// has changed since makes the pair stale.
    /// </summary>
    private bool IsCurrent(ContactPair pair) =>
        pair.A.Order == (uint)(pair.Key >> 32) && pair.B.Order == (uint)pair.Key
        && _tree.Overlap(pair.A.Leaf, pair.B.Leaf) && CanMeet(pair.A, pair.B);

    private void RefreshPair(ContactPair pair)
    {
        Collider a = pair.A, b = pair.B;
        bool isTrigger = a.IsTrigger || b.IsTrigger;
        bool wasAllowed = pair.IsAllowed;
        pair.IsAllowed = CollisionFilter.Allows(a, b);
        // IsTrigger still has its old value here, so a pair that changes kind gets the exit that
        // matches its enter.
        if (!pair.IsAllowed || pair.IsTrigger != isTrigger)
            EndTouch(pair);
        if (!pair.IsAllowed)
            return;

        // When nothing has changed and both rest, the former contacts and trigger state stay as
        // they are.
        bool isActive = !wasAllowed || pair.IsTrigger != isTrigger || IsActive(a) || IsActive(b);
        pair.IsTrigger = isTrigger;
        if (isTrigger)
        {
            ReportTouch(pair, isActive ? Overlaps.Between(a.Shape, b.Shape) : pair.IsTouching);
            return;
        }
        if (!IsDynamic(a) && !IsDynamic(b) || !isActive)
            return;

        Collider? moved = a.Body is { IsDynamic: false } ? a : b.Body is { IsDynamic: false } ? b : null;
        if (moved is not null)
            TurnAlong(pair, moved);
        pair.MeetsAfter = null;
        pair.Refresh(CenterOf(a), CenterOf(b));
        // Since keeps the step in which manifolds first appeared. For an overlap made by a script
        // it is 0, so that the test of the last move against Since in AddContacts does not make
        // that collider the ground.
        if (pair.ManifoldCount == 0)
            pair.Since = ContactPair.Apart;
        else if (pair.Since == ContactPair.Apart)
            pair.Since = IsPutInto(pair) ? 0 : _step;
        // Only after Since is set: this can change the separations that IsPutInto reads.
        FindMeeting(pair);
        bool wasTouching = pair.IsTouching;
        // A gap of 0.005 keeps a touch going but does not begin one.
        bool isTouching = pair.Separation() <= (wasTouching ? EndOfTouch : 0);
        pair.Meets = isTouching;
        if (moved is not null)
            FindPush(pair, moved);
        if (pair.MeetsAfter is null)
            NoteGround(pair);
        if (!isTouching && !wasTouching)
            return;
        if (!isTouching)
        {
            a.Body?.DoubtRest(); // the one may have rested on the other
            b.Body?.DoubtRest();
        }
        else if (!IsDynamic(a))
        {
            // B is dynamic here, as a pair without a dynamic side has returned above.
            WakeUp(b.Body!, a.Body);
        }
        else if (!IsDynamic(b))
        {
            WakeUp(a.Body!, b.Body);
        }
    }

    /// <summary>Whether a script has put one into the other, or has let them meet there: deeper than their speeds would have brought them.</summary>
    private bool IsPutInto(ContactPair pair)
    {
        Vector3 velocity = (pair.BodyA?.Velocity ?? default) - (pair.BodyB?.Velocity ?? default);
        // At a relative speed of 2 and steps of 0.02 seconds, 0.01 + 0.04 = 0.05 metres are
        // allowed; an overlap of 0.06 was put there.
        return pair.Separation() < -EndOfTouch - velocity.Length() * _stepSeconds;
    }

    /// <summary>What is moved by hand wakes what it comes to. What a body carries or pushes does not rest, however slow it is.</summary>
    private static void WakeUp(Rigidbody body, Rigidbody? mover)
    {
        if (mover is { IsActive: true })
            body.WakeUp();
        else
            body.WakeUpIfAsleep();
    }

    /// <summary>What lies on a turntable is found again where that has taken it, and friction holds it there from the start.</summary>
    private static void TurnAlong(ContactPair pair, Collider table)
    {
        if (table.Body!.TurnBefore == default)
            return;
        bool isA = ReferenceEquals(table, pair.A);
        Quaternion turn = Rigidbody.FromRotationVector(table.Body.TurnBefore);
        for (int i = 0; i < pair.ManifoldCount; i++)
        {
            ref Manifold manifold = ref pair[i];
            manifold.Friction = Vector3.Transform(manifold.Friction, turn);
            for (int k = 0; k < manifold.Count; k++)
            {
                ref Spot spot = ref manifold.Spots[k];
                // Only the table's own side turns with it; the place on the other collider stays.
                ref Vector3 place = ref isA ? ref spot.FromA : ref spot.FromB;
                place = Vector3.Transform(place, turn);
            }
        }
    }

    private bool IsActive(Collider collider) => collider.MovedBefore == _step || collider.Body is { IsActive: true };

    private static bool IsDynamic(Collider collider) => collider.Body is { IsDynamic: true };

    private static Vector3 CenterOf(Collider collider) => collider.Body?.SimulatedCenter ?? default;

    private void EndTouch(ContactPair pair)
    {
        // Before the early return, so that the next manifolds count as new in any case.
        pair.Since = ContactPair.Apart;
        if (!pair.IsTouching && pair.ManifoldCount == 0)
            return;
        // Emptied before the report, so that an exit carries no contacts.
        pair.ManifoldCount = 0;
        ReportTouch(pair, false);
        pair.BodyA?.DoubtRest();
        pair.BodyB?.DoubtRest();
    }
}
