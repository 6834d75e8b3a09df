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
}
