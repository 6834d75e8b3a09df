using System.Numerics;

namespace Engine.PhysicsCore;

/// <summary>
/// Everything that takes part in physics, and the steps that move it. Main thread only. The outcome of a step depends on
/// the order in which colliders joined and on nothing else: the same start gives the same end, bit for bit.
/// </summary>
internal sealed partial class PhysicsWorld
{
    /// <summary>In seconds. Shorter steps are left out and longer ones cut: speeds and ways would overflow.</summary>
    private const float ShortestStep = 1e-9f;
    private const float LongestStep = 1e12f;

    /// <summary>A script that has made no step for so many frames has stopped making them, as far as characters can tell.</summary>
    private const int FramesBetweenSteps = 100;

    private readonly BoundsTree _tree = new();
    private readonly List<Rigidbody> _bodies = [];
    private readonly List<Collider> _needPairs = [];
    private uint _lastOrder;
    private int _step = 1;
    private float _stepSeconds;
    private double _scriptSeconds;
    private int _scriptStepFrame = -FramesBetweenSteps;
    private Vector3 _gravity = Physics.Gravity;

    public static PhysicsWorld Default { get; } = new();

    public bool IsEmpty => _tree.Count == 0 && _bodies.Count == 0;

    /// <summary>
    /// The time by which characters leave what overlaps them, and the most of it that counts at once. It is that of the frames
    /// unless a script makes the steps: then several may fall into one frame, with a move for each.
    /// </summary>
    public (double Now, float Longest) CharacterTime => IsScriptStepping ? (_scriptSeconds, _stepSeconds) : (Time.Now, Time.DeltaTime);

    private bool IsScriptStepping =>
        Physics.SimulationMode == SimulationMode.Script && Time.FrameCount - _scriptStepFrame < FramesBetweenSteps;

    public void Add(Rigidbody body)
    {
        body.Index = _bodies.Count;
        _bodies.Add(body);
    }

    public void Remove(Rigidbody body)
    {
        Rigidbody last = _bodies[^1];
        _bodies[body.Index] = last;
        last.Index = body.Index;
        _bodies.RemoveAt(_bodies.Count - 1);
    }

    public void Add(Collider collider)
    {
        collider.Order = ++_lastOrder;
        collider.Leaf = _tree.Add(collider, BoundsFor(collider));
        collider.MovedBefore = collider.JoinedAt = _step;
        _needPairs.Add(collider);
    }

    /// <summary>What rested on the collider wakes up in the next step, which also reports the ends of its contacts.</summary>
    public void Remove(Collider collider)
    {
        if (collider.Leaf == 0)
            return;
        _tree.Remove(collider.Leaf);
        collider.Leaf = 0;
        collider.Order = 0;
    }

    /// <summary>The collider was moved or changed by something else than the simulation.</summary>
    public void NoteMoved(Collider collider)
    {
        collider.MovedBefore = _step;
        Bounds bounds = BoundsFor(collider);
        if (_tree.BoundsOf(collider.Leaf) == bounds)
            return;
        _tree.Move(collider.Leaf, bounds);
        _needPairs.Add(collider);
    }

    /// <summary>What is put closely above the ground would fall into it in the first step, if the two did not know of each other.</summary>
    private static Bounds BoundsFor(Collider collider)
    {
        Bounds bounds = collider.Shape.Bounds;
        if (collider.IsMobile)
            bounds.Extents += new Vector3(TreeMargin);
        return bounds;
    }

    /// <summary>A body has other colliders or is moved in another way: its colliders may now meet what they did not before.</summary>
    public void NotePartsChanged(Rigidbody body)
    {
        foreach (Collider part in body.Parts)
        {
            if (part.Leaf == 0)
                continue;
            _tree.Move(part.Leaf, BoundsFor(part));
            _needPairs.Add(part);
        }
    }

    /// <summary>Lets bodies and colliders follow the transforms that were changed since the last call.</summary>
    public void Synchronize()
    {
        List<Transform> moved = Transform.Moved;
        for (int i = 0; i < moved.Count; i++)
        {
            Transform transform = moved[i];
            if (transform.IsDestroyed)
                continue;
            _ = transform.LocalToWorld;
            foreach (Component component in transform.GameObject.ComponentList)
            {
                if (!component.HasEnabled)
                    continue;
                if (component is Rigidbody body)
                    body.OnTransformMoved();
                else if (component is Collider collider)
                    collider.Place();
            }
        }
        moved.Clear();
    }

    /// <summary>Moves everything on by some seconds and reports what touches what.</summary>
    /// <param name="seconds">The length of the step.</param>
    /// <param name="stepsLeft">How many steps the main loop still makes in this frame, with this one; 0 for a step on request.</param>
    public void Step(float seconds, int stepsLeft = 0)
    {
        if (_isStepping)
        {
            Log.Error("A physics step cannot start inside the callbacks of another one.");
            return;
        }
        if (!(seconds >= ShortestStep))
            return;
        _isStepping = true;
        _stepSeconds = seconds = MathF.Min(seconds, LongestStep);
        if (Physics.SimulationMode == SimulationMode.Script)
        {
            _scriptSeconds = (IsScriptStepping ? _scriptSeconds : Time.Now) + seconds;
            _scriptStepFrame = Time.FrameCount;
        }
        try
        {
            Synchronize();
            bool isAnyMovedByHand = false;
            foreach (Rigidbody body in _bodies)
            {
                body.Prepare(seconds, stepsLeft);
                isAnyMovedByHand |= body is { IsDynamic: false, IsActive: true };
            }
            foreach (Rigidbody body in _bodies)
                CoverWay(body, seconds, isAnyMovedByHand);
            FindPairs();
            _solver.Begin(_bodies.Count);
            if (_gravity != Physics.Gravity)
                WakeAll();
            RefreshPairs();
            JoinIslands(seconds);
            AddContacts(seconds);
            _solver.Solve(seconds);
            ReadContacts();
            SharePaces(seconds);
            MoveBodies(seconds);
            _step++;
            SendEvents();
        }
        finally
        {
            _events.Clear();
            _isStepping = false;
        }
    }

    /// <summary>What lies still under one gravity may roll or fall under another.</summary>
    private void WakeAll()
    {
        _gravity = Physics.Gravity;
        foreach (Rigidbody body in _bodies)
            body.WakeUp();
    }

    internal static void StepIn(SimulationMode mode, float seconds)
    {
        if (Physics.SimulationMode == mode)
            Default.Step(seconds, Math.Max(MainLoop.StepsLeft, 1));
    }
}
