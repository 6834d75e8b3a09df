using System.Numerics;

namespace Engine;

/// <summary>A character controller met a collider while it moved.</summary>
public readonly record struct ControllerHit
{
    public CharacterController? Controller { get; init; }

    public Collider? Collider { get; init; }

    /// <summary>How far the controller had come in this part of its move, in metres.</summary>
    public float MoveLength { get; init; }

    public Vector3 Point { get; init; }

    public Vector3 Normal { get; init; }

    public Vector3 MoveDirection { get; init; }
}
