using System.Numerics;

namespace Engine.PhysicsCore;

/// <summary>How the kinematic bodies that touch an island move in a step, when they have a pace of their own.</summary>
internal struct Ride
{
    /// <summary>From rest to their velocities. As far as a body's velocity lies within, the body moves with them.</summary>
    public Bounds Velocities;

    /// <summary>That of the carrier itself.</summary>
    public Vector3 Velocity;

    public Bounds AngularVelocities;

    /// <summary>The part of their velocities that comes from turning, and turns with them.</summary>
    public Vector3 TurningVelocity;

    public Vector3 Acceleration;

    /// <summary>For how much longer than the step lasts they move on; negative when for less.</summary>
    public float ExtraSeconds;

    /// <summary>
    /// The speed of a body that has not caught up with its carrier when the step ends, by its weight or by friction. It goes on
    /// gaining for as long as the carrier moves on. A blow does not last.
    /// </summary>
    public readonly Vector3 CatchUp(Vector3 velocity, Vector3 acceleration)
    {
        acceleration *= MathF.Min(Physics.Gravity.Length() / MathF.Max(acceleration.Length(), 1e-9f), 1);
        Vector3 lag = Velocity - velocity;
        return velocity + Vector3.Clamp(acceleration * MathF.Max(ExtraSeconds, 0), Vector3.Min(lag, default), Vector3.Max(lag, default));
    }
}
