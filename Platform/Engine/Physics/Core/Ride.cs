using System.Numerics;

namespace Engine.PhysicsCore;

/// <summary>How the kinematic bodies that touch an island move in a step, when they have a pace of their own.</summary>
internal struct Ride
{
    /// <summary>From rest to their velocities. As far as a body's velocity lies within, the body moves with them.</summary>
    public Bounds Velocities;

    public Bounds AngularVelocities;

    /// <summary>The part of their velocities that comes from turning, and turns with them.</summary>
    public Vector3 TurningVelocity;

    public Vector3 Acceleration;

    /// <summary>For how much longer than the step lasts they move on; negative when for less.</summary>
    public float ExtraSeconds;
}
