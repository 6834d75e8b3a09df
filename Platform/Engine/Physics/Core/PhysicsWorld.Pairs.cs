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
        int kept = 0;
        Span<ContactPair> pairs = CollectionsMarshal.AsSpan(_pairs);
        for (int i = 0; i < pairs.Length; i++)
        {
            ContactPair pair = pairs[i];
            if (!IsCurrent(pair))
            {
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
        DropSeams();
    }

    private bool IsCurrent(ContactPair pair) =>
        pair.A.Order == (uint)(pair.Key >> 32) && pair.B.Order == (uint)pair.Key
        && _tree.Overlap(pair.A.Leaf, pair.B.Leaf) && CanMeet(pair.A, pair.B);

    private void RefreshPair(ContactPair pair)
    {
        Collider a = pair.A, b = pair.B;
        bool isTrigger = a.IsTrigger || b.IsTrigger;
        bool wasAllowed = pair.IsAllowed;
        pair.IsAllowed = CollisionFilter.Allows(a, b);
        if (!pair.IsAllowed || pair.IsTrigger != isTrigger)
            EndTouch(pair);
        if (!pair.IsAllowed)
            return;

        pair.IsTrigger = isTrigger;
        bool isActive = !wasAllowed || IsActive(a) || IsActive(b);
        if (isTrigger)
        {
            ReportTouch(pair, isActive ? Overlaps.Between(a.Shape, b.Shape) : pair.IsTouching);
            return;
        }
        if (!IsDynamic(a) && !IsDynamic(b) || !isActive)
            return;

        pair.Refresh(CenterOf(a), CenterOf(b));
        NoteGround(pair);
        bool wasTouching = pair.IsTouching;
        bool isTouching = pair.Separation() <= (wasTouching ? EndOfTouch : 0);
        pair.Meets = isTouching;
        if (!isTouching && !wasTouching)
            return;
        // What is moved by hand wakes what it comes to or leaves; what falls does so through its island.
        if (!IsDynamic(a))
            b.Body!.WakeUpIfAsleep();
        else if (!IsDynamic(b))
            a.Body!.WakeUpIfAsleep();
    }

    private bool IsActive(Collider collider) => collider.MovedBefore == _step || collider.Body is { IsActive: true };

    private static bool IsDynamic(Collider collider) => collider.Body is { IsDynamic: true };

    private static Vector3 CenterOf(Collider collider) => collider.Body?.SimulatedPosition ?? default;

    private void EndTouch(ContactPair pair)
    {
        if (!pair.IsTouching && pair.ManifoldCount == 0)
            return;
        pair.ManifoldCount = 0;
        ReportTouch(pair, false);
        pair.BodyA?.WakeUpIfAsleep();
        pair.BodyB?.WakeUpIfAsleep();
    }
}
