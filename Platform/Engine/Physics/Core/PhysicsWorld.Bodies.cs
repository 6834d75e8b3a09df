using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine.PhysicsCore;

internal sealed partial class PhysicsWorld
{
    /// <summary>Bodies that touch each other fall asleep together, once all have rested for this many seconds.</summary>
    public const float TimeToSleep = 0.5f;

    /// <summary>How far a collider's box in the tree reaches beyond it, and how many steps of its movement it covers.</summary>
    private const float TreeMargin = 0.04f;
    private const float TreeSteps = 3;

    /// <summary>
    /// A fast body grazes what it meets at a flatter angle than this sine, and is followed round so many such surfaces in a
    /// step. The shapes that are moved for it are smaller by up to the inset, in metres.
    /// </summary>
    private const float Grazing = 0.4f;
    private const int MaximumTurns = 4;
    private const float MaximumInset = 0.01f;

    private readonly List<int> _islands = [];
    private readonly List<float> _islandRest = [];

    /// <summary>Wakes sleeping bodies that an awake one touches, directly or through others, and lets resting islands sleep.</summary>
    private void JoinIslands(float seconds)
    {
        int count = _bodies.Count;
        CollectionsMarshal.SetCount(_islands, count);
        CollectionsMarshal.SetCount(_islandRest, count);
        Span<int> islands = CollectionsMarshal.AsSpan(_islands);
        Span<float> rest = CollectionsMarshal.AsSpan(_islandRest);
        for (int i = 0; i < count; i++)
        {
            islands[i] = i;
            rest[i] = float.MaxValue;
        }
        foreach (ContactPair pair in _pairs)
        {
            if (pair.ManifoldCount == 0 || pair.BodyA is not { IsDynamic: true } a || pair.BodyB is not { IsDynamic: true } b)
                continue;
            int rootA = RootOf(islands, a.Index), rootB = RootOf(islands, b.Index);
            islands[Math.Max(rootA, rootB)] = Math.Min(rootA, rootB);
        }

        // The least rested body speaks for its island; one that sleeps has rested for good.
        for (int i = 0; i < count; i++)
        {
            Rigidbody body = _bodies[i];
            if (body.IsDynamic && !body.IsSleeping)
                rest[RootOf(islands, i)] = MathF.Min(rest[RootOf(islands, i)], body.RestingTime);
        }
        for (int i = 0; i < count; i++)
        {
            Rigidbody body = _bodies[i];
            if (body.IsDynamic)
            {
                float islandRest = rest[RootOf(islands, i)];
                if (islandRest == float.MaxValue)
                    continue;
                if (islandRest >= TimeToSleep)
                {
                    body.Sleep();
                    continue;
                }
                if (body.IsSleeping)
                    body.WakeUp();
                else if (islandRest < 0)
                    body.GoAlong();
            }
            if (body.IsActive)
                body.Join(_solver, Physics.Gravity, seconds);
        }
    }

    private static int RootOf(Span<int> islands, int index)
    {
        while (islands[index] != index)
        {
            islands[index] = islands[islands[index]];
            index = islands[index];
        }
        return index;
    }

    /// <summary>Only now is it known what touches: whatever has pushed does, in the step in which it did.</summary>
    private void ReadContacts()
    {
        foreach (ContactPair pair in _pairs)
        {
            bool isSolved = IsSolved(pair);
            for (int i = 0; isSolved && i < pair.ManifoldCount; i++)
                _solver.Read(pair.FirstContact + i, ref pair[i], hasMet: pair.MeetsAfter is not null);
            if (pair.Meets == true || isSolved && pair.HasPushed())
                ReportTouch(pair, true);
            else if (pair.Meets == false)
                ReportTouch(pair, false);
            pair.Meets = null;
        }
    }

    private static bool IsSolved(ContactPair pair) =>
        pair.ManifoldCount > 0 && (pair.BodyA is { IsDynamic: true, IsSleeping: false } || pair.BodyB is { IsDynamic: true, IsSleeping: false });

    /// <summary>What a kinematic body carries or pushes keeps its pace, with the whole island.</summary>
    private void SharePaces(float seconds)
    {
        if (!_bodies.Exists(static body => body.Pace != 1))
            return;
        Span<int> islands = CollectionsMarshal.AsSpan(_islands);
        foreach (ContactPair pair in _pairs)
        {
            if (pair.BodyA is not { } a || pair.BodyB is not { } b || a.IsDynamic == b.IsDynamic)
                continue;
            (Rigidbody carrier, Rigidbody load) = a.IsDynamic ? (b, a) : (a, b);
            if (carrier.Pace == 1 || !carrier.IsActive || pair.ManifoldCount == 0)
                continue;
            Rigidbody root = _bodies[RootOf(islands, load.Index)];
            root.Ride = carrier.AddTo(root.Ride, load, seconds, pair.MeetsAfter ?? 0);
        }
        foreach (Rigidbody body in _bodies)
            body.Ride = _bodies[RootOf(islands, body.Index)].Ride;
    }

    private void MoveBodies(float seconds)
    {
        // What is moved by hand goes first: a fast body is stopped by what stands in its way when the step ends.
        int deepest = Math.Max(MoveBodies(seconds, areDynamic: false), MoveBodies(seconds, areDynamic: true));

        // Outer bodies first: their transforms carry the inner ones along, which then go to their own place.
        for (int depth = 0; depth <= deepest; depth++)
        {
            foreach (Rigidbody body in _bodies)
            {
                if (body.SolverIndex != 0 && body.Depth == depth)
                    body.WritePose();
            }
        }
        Transform.Moved.RemoveAll(static t => IsInPlace(t));
    }

    /// <summary>Gives the greatest depth of those that moved.</summary>
    private int MoveBodies(float seconds, bool areDynamic)
    {
        int deepest = 0;
        foreach (Rigidbody body in _bodies)
        {
            if (body.SolverIndex == 0 || body.IsDynamic != areDynamic)
                continue;
            Vector3 start = body.SimulatedPosition;
            body.End(_solver.StateOf(body.SolverIndex), seconds);
            if (areDynamic && body.CollisionDetectionMode != CollisionDetectionMode.Discrete)
                StopAtFirstHit(body, start);
            if (areDynamic)
                KeepSide(body);
            body.MoveParts();
            FollowInTree(body, seconds);
            deepest = Math.Max(deepest, body.Depth);
        }
        return deepest;
    }

    /// <summary>Whether the simulation itself has moved everything on a transform's object.</summary>
    private static bool IsInPlace(Transform transform)
    {
        foreach (Component component in transform.GameObject.ComponentList)
        {
            if (component is Rigidbody { SolverIndex: 0 } || component is Collider collider && collider.Body is not { SolverIndex: > 0 })
                return false;
        }
        return true;
    }

    private void FollowInTree(Rigidbody body, float seconds)
    {
        Vector3 ahead = body.Velocity * (seconds * TreeSteps);
        foreach (Collider part in body.Parts)
        {
            Bounds bounds = part.Shape.Bounds;
            if (part.Leaf != 0 && _tree.Covers(part.Leaf, bounds))
                continue;
            if (!part.CanTakePart)
            {
                Remove(part);
                continue;
            }
            if (part.Leaf == 0)
                Add(part); // it has come back from beyond the world
            MoveInTree(part, bounds, ahead);
        }
    }

    private void MoveInTree(Collider part, Bounds bounds, Vector3 ahead)
    {
        bounds.Extents += new Vector3(TreeMargin);
        if (Collider.IsInReach(ahead))
            bounds.Encapsulate(bounds with { Center = bounds.Center + ahead });
        _tree.Move(part.Leaf, bounds);
        _needPairs.Add(part);
    }

    /// <summary>
    /// Keeps a fast body from passing through something within the step: its colliders are moved along the way it took, and
    /// it stays where the first of them would touch. The next step then finds the contact. What it only grazes does not
    /// stop it: contacts turn its way aside before it gets through.
    /// </summary>
    private void StopAtFirstHit(Rigidbody body, Vector3 start)
    {
        Vector3 left = body.SimulatedPosition - start;
        float size = float.MaxValue;
        foreach (Collider part in body.Parts)
            size = MathF.Min(size, part.Shape.HalfWidth);
        float shallow = size * 0.5f;
        if (left.LengthSquared() < shallow * shallow || !Collider.IsInReach(left))
            return; // too slow to pass through anything, or gone beyond everything

        // What the body rests on lies in its way by a little. So slightly smaller shapes are moved.
        float inset = MathF.Min(MaximumInset, shallow);
        Vector3 place = start;
        for (int turns = 0; turns < MaximumTurns; turns++)
        {
            float length = left.Length();
            if (!(length > 0))
                return;
            Vector3 direction = left / length;
            if (!SweepParts(body, place - start, direction, length, inset, out CastHit hit))
                return;
            float approach = -Vector3.Dot(direction, hit.Normal);
            float depth = (length - hit.Distance) * approach;
            if (approach > Grazing || depth > shallow)
            {
                body.HoldBack(place + direction * hit.Distance + hit.Normal * inset);
                return;
            }
            place += direction * hit.Distance;
            left = direction * (length - hit.Distance) + hit.Normal * (depth + 1e-3f * length); // not quite along it, or it is hit again
        }
        body.HoldBack(place);
    }

    /// <summary>The first hit of a body's colliders, made smaller all round, on their way from somewhere beside their place.</summary>
    private bool SweepParts(Rigidbody body, Vector3 offset, Vector3 direction, float maximum, float inset, out CastHit first)
    {
        first = new CastHit { Distance = maximum };
        bool isHit = false;
        foreach (Collider part in body.Parts)
        {
            if (part.Leaf == 0 || part.IsTrigger)
                continue;
            var sweep = new ColliderSweep
            {
                Mover = part,
                Shape = part.Shape.Inset(inset),
                Direction = direction,
                IgnoresBodies = body.CollisionDetectionMode == CollisionDetectionMode.Continuous,
                IgnoresMovers = true,
                IgnoresMovingMeshes = body.IsStruck || !body.TouchesMovedMesh,
            };
            sweep.Shape.Center += offset;
            if (SweepFirst(sweep, first.Distance, out CastHit hit) is null)
                continue;
            first = hit;
            isHit = true;
        }
        return isHit;
    }
}
