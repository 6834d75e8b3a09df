using System.Numerics;

namespace Engine;

/// <summary>
/// What a collision callback is told about the other side. A collider or body that was destroyed since the step
/// equals null.
/// </summary>
public readonly struct Collision
{
    /// <summary>The other collider's body; null when it belongs to none.</summary>
    public Rigidbody? Body { get; init; }

    public Collider? Collider { get; init; }

    /// <summary>The other object's velocity against this one, before the step resolved the collision.</summary>
    public Vector3 RelativeVelocity { get; init; }

    /// <summary>All that was needed to resolve the collision in this step, in newton seconds, on this object.</summary>
    public Vector3 Impulse { get; init; }

    /// <summary>Empty for an exit. The array is the engine's and changes after the callback: copy what you keep.</summary>
    public ArraySegment<ContactPoint> Contacts { get; init; }
}

/// <summary>One of the points at which two colliders touch.</summary>
public readonly record struct ContactPoint
{
    public Vector3 Point { get; init; }

    /// <summary>Towards the object that is told.</summary>
    public Vector3 Normal { get; init; }

    /// <summary>On the object that is told, in newton seconds.</summary>
    public Vector3 Impulse { get; init; }

    public Collider? ThisCollider { get; init; }

    public Collider? OtherCollider { get; init; }

    /// <summary>The gap between the surfaces in metres; negative where they overlap.</summary>
    public float Separation { get; init; }
}
