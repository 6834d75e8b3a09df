using System.Numerics;

namespace Engine.PhysicsCore;

/// <summary>What changes of a body while contacts are solved. The first of all states is that of what cannot be moved.</summary>
internal struct BodyState
{
    /// <summary>Of the centre of mass.</summary>
    public Vector3 Velocity;
    public Vector3 AngularVelocity;

    /// <summary>How far the body has come since the step began; the turn is an axis as long as the angle.</summary>
    public Vector3 Moved;
    public Vector3 Turned;
}

/// <summary>What stays the same of a body during a step.</summary>
internal struct BodyDrive
{
    public Vector3 CenterOfMass;

    /// <summary>0 for what cannot be pushed.</summary>
    public float Mass;

    /// <summary>For each world axis: 0 along those that are frozen.</summary>
    public Vector3 InverseMass;

    /// <summary>In the world.</summary>
    public Matrix3 InverseInertia;

    public Vector3 Acceleration;
    public Vector3 AngularAcceleration;
    public float Drag;
    public float AngularDrag;
    public float MaximumSpeed;
    public float MaximumAngularSpeed;
    public float MaximumPush;

    /// <summary>How far a kinematic body turns in this step: the axis, as long as the angle.</summary>
    public Vector3 Turn;

    /// <summary>Around the directions in which it is pushed by what does not give way.</summary>
    private Bounds _pushes;

    /// <summary>All that stands still by itself counts as one.</summary>
    private int? _firstMet;
    private bool _hasMetTwo;

    /// <param name="immovable">The number of the body that cannot be pushed, 0 for what has none.</param>
    /// <param name="push">The direction in which that pushes.</param>
    public void Meet(int immovable, Vector3 push)
    {
        if (_firstMet is null)
            _pushes.Center = push;
        else
            _pushes.Encapsulate(push);
        _firstMet ??= immovable;
        _hasMetTwo |= _firstMet != immovable;
    }

    /// <summary>Whether friction could hold it in the gap between what pushes it so and something else, however hard they press.</summary>
    public readonly bool IsWedged(Vector3 push)
    {
        const float square = ContactSolver.Friction * ContactSolver.Friction;
        float leastCosine = Vector3.Dot(push, _pushes.Center) - Vector3.Dot(Vector3.Abs(push), _pushes.Extents);
        return _hasMetTwo && leastCosine < (square - 1) / (square + 1);
    }
}
