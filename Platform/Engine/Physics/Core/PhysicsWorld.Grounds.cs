using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine.PhysicsCore;

// What a script moves goes on whatever lies in its way, also where a floor or a wall leaves no room. Then the ground wins:
// bodies stay on its side, and overlap what moves until that goes away.
internal sealed partial class PhysicsWorld
{
    /// <summary>
    /// What is faster strikes, in metres a second: then the ground must not give in. At rest it does, or piles on uneven ground
    /// would rock for long.
    /// </summary>
    private const float Fast = 1;

    /// <summary>For each island: when the ground that it touches was last moved, and whether anything else presses on it.</summary>
    private readonly List<(int LastMove, bool IsPressed)> _grounds = [];

    /// <summary>The ground's contacts come last, and so have the last word; those of the oldest ground last of all.</summary>
    private void AddContacts(float seconds)
    {
        FindGrounds();
        Span<(int LastMove, bool IsPressed)> grounds = CollectionsMarshal.AsSpan(_grounds);
        foreach (ContactPair pair in _pairs)
        {
            pair.IsGround = false;
            if (!IsSolved(pair))
                continue;
            if (MovableOf(pair) is { } body)
            {
                ref (int LastMove, bool IsPressed) ground = ref grounds[pair.Island];
                int lastMove = LastMoveOf(pair);
                pair.IsGround = lastMove < pair.Since || lastMove == ground.LastMove && lastMove != int.MaxValue;
                ground.IsPressed |= !pair.IsGround || body.Velocity.LengthSquared() > Fast * Fast;
            }
            if (!pair.IsGround)
                AddContacts(pair, seconds, isFirm: false);
        }
        _solver.BeginGround();
        AddGrounds(seconds, isOldest: false);
        AddGrounds(seconds, isOldest: true);
    }

    private void AddGrounds(float seconds, bool isOldest)
    {
        foreach (ContactPair pair in _pairs)
        {
            if (!pair.IsGround)
                continue;
            (int lastMove, bool isPressed) = _grounds[pair.Island];
            if (LastMoveOf(pair) == lastMove == isOldest)
                AddContacts(pair, seconds, isPressed);
        }
    }

    private void AddContacts(ContactPair pair, float seconds, bool isFirm)
    {
        LeaveOutPassing(pair, seconds);
        int a = pair.BodyA?.SolverIndex ?? 0, b = pair.BodyB?.SolverIndex ?? 0;
        pair.FirstContact = _solver.ContactCount;
        for (int i = 0; i < pair.ManifoldCount; i++)
            _solver.AddContact(a, b, pair.Island, pair[i], seconds, isPush: pair.MeetsAfter is not null, isFirm);
    }

    /// <summary>
    /// Of all that an island touches and cannot push, the ground is what has stood still for the longest time. So is what has
    /// stood still since a body came to it.
    /// </summary>
    private void FindGrounds()
    {
        Span<int> islands = CollectionsMarshal.AsSpan(_islands);
        CollectionsMarshal.SetCount(_grounds, islands.Length);
        Span<(int LastMove, bool IsPressed)> grounds = CollectionsMarshal.AsSpan(_grounds);
        grounds.Fill((int.MaxValue, false));
        foreach (ContactPair pair in _pairs)
        {
            if (!IsSolved(pair))
                continue;
            pair.Island = RootOf(islands, (MovableOf(pair) ?? pair.BodyA!).Index);
            ref int lastMove = ref grounds[pair.Island].LastMove;
            lastMove = Math.Min(lastMove, LastMoveOf(pair));
        }
    }

    /// <summary>The body of a pair whose other side cannot be pushed; null when both can.</summary>
    private static Rigidbody? MovableOf(ContactPair pair) => (pair.BodyA, pair.BodyB) switch
    {
        ({ IsDynamic: true }, { IsDynamic: true }) => null,
        ({ IsDynamic: true } body, _) => body,
        (_, var body) => body,
    };

    /// <summary>What has a body of its own is there to be moved.</summary>
    private static int LastMoveOf(ContactPair pair)
    {
        Collider still = pair.BodyA is { IsDynamic: true } ? pair.B : pair.A;
        return still.Body is null ? still.LastMove : int.MaxValue;
    }

    /// <summary>
    /// The middle of what touches the ground does not get to its other side: from there the way out leads on. A thin board
    /// that falls flat would get there in one step, without ever being fast.
    /// </summary>
    private void KeepSide(Rigidbody body)
    {
        const float above = 1e-3f; // metres
        foreach (Collider part in body.Parts)
        {
            if (part.GroundRound != _groundRound)
                continue;
            Vector3 center = part.Shape.Center, way = body.SimulatedPosition + body.SimulatedAxes.Times(part.PartShape.Center) - center;
            for (ContactPair? pair = part.Ground; pair is not null; pair = NextOf(pair, part))
            {
                for (int i = 0; i < pair.ManifoldCount; i++)
                {
                    Vector3 outward = Seams.NormalTo(part, pair, pair[i]);
                    float approach = -Vector3.Dot(way, outward);
                    if (approach - pair[i].Separation() < part.Shape.HalfWidth / 4)
                        continue; // far from it
                    float height = part.Shape.Reach(-outward) + Vector3.Dot(center, outward) + pair[i].Separation();
                    if (approach <= 0 || approach < height || !pair.IsGround
                        || !RayCasts.Cast(pair.GroundOf(part), center, Vector3.Normalize(way), way.Length() + above, backFaces: false, out _))
                        continue;
                    Vector3 back = outward * (approach - height + above);
                    body.HoldBack(body.SimulatedPosition + back);
                    way += back;
                }
            }
        }
    }
}
