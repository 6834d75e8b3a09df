using System.Numerics;

namespace Engine;

public sealed partial class Rigidbody
{
    // Pushes since the last step: forces last for the next step, impulses work at its start.
    private Vector3 _force;
    private Vector3 _torque;
    private Vector3 _impulse;
    private Vector3 _angularImpulse;

    public void AddForce(Vector3 force, ForceMode mode = ForceMode.Force)
    {
        if (_isKinematic)
            return;
        switch (mode)
        {
            case ForceMode.Impulse:
                _impulse += force;
                break;
            case ForceMode.VelocityChange:
                _impulse += force * _mass;
                break;
            case ForceMode.Acceleration:
                _force += force * _mass;
                break;
            default:
                _force += force;
                break;
        }
        WakeUp();
    }

    public void AddRelativeForce(Vector3 force, ForceMode mode = ForceMode.Force) =>
        AddForce(Vector3.Transform(force, Rotation), mode);

    public void AddTorque(Vector3 torque, ForceMode mode = ForceMode.Force)
    {
        if (_isKinematic)
            return;
        switch (mode)
        {
            case ForceMode.Impulse:
                _angularImpulse += torque;
                break;
            case ForceMode.VelocityChange:
                _angularImpulse += WorldInertiaTimes(torque);
                break;
            case ForceMode.Acceleration:
                _torque += WorldInertiaTimes(torque);
                break;
            default:
                _torque += torque;
                break;
        }
        WakeUp();
    }

    public void AddRelativeTorque(Vector3 torque, ForceMode mode = ForceMode.Force) =>
        AddTorque(Vector3.Transform(torque, Rotation), mode);

    /// <summary>A push beside the centre of mass also turns the body.</summary>
    public void AddForceAtPosition(Vector3 force, Vector3 worldPosition, ForceMode mode = ForceMode.Force)
    {
        Vector3 push = mode is ForceMode.VelocityChange or ForceMode.Acceleration ? force * _mass : force;
        ForceMode weighed = mode is ForceMode.VelocityChange or ForceMode.Impulse ? ForceMode.Impulse : ForceMode.Force;
        AddForce(push, weighed);
        AddTorque(Vector3.Cross(worldPosition - WorldCenterOfMass, push), weighed);
    }

    /// <summary>
    /// Pushes the nearest point of the body away from a centre, less the farther it is and not at all beyond the radius;
    /// radius 0 pushes everywhere alike. The modifier lowers the centre, which throws things up.
    /// </summary>
    public void AddExplosionForce(float force, Vector3 center, float radius, float upwardsModifier = 0, ForceMode mode = ForceMode.Force)
    {
        Vector3 nearest = ClosestPointOnParts(center);
        float distance = Vector3.Distance(nearest, center);
        if (radius > 0 && distance > radius)
            return;
        Vector3 lowered = center - new Vector3(0, upwardsModifier, 0);
        Vector3 direction = nearest - lowered;
        if (direction.LengthSquared() < 1e-8f)
            direction = WorldCenterOfMass - lowered;
        if (direction.LengthSquared() < 1e-8f)
            direction = Vector3.UnitY;
        float share = radius > 0 ? 1 - distance / radius : 1;
        AddForceAtPosition(Vector3.Normalize(direction) * (force * share), nearest, mode);
    }

    /// <summary>All pushes since the last step, as the force that has the same effect over a step of that length.</summary>
    public Vector3 GetAccumulatedForce(float step) => step > 0 ? _force + _impulse / step : _force;

    public Vector3 GetAccumulatedTorque(float step) => step > 0 ? _torque + _angularImpulse / step : _torque;

    private void ForgetForces()
    {
        _force = default;
        _torque = default;
        _impulse = default;
        _angularImpulse = default;
    }
}
