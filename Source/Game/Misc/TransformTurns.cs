using System.Numerics;
using Engine;

namespace Game;

/// <summary>Whose axes a turn is about.</summary>
public enum RotationSpace
{
    World = 0,
    Self = 1,
}

/// <summary>Turns on top of the rotation that an object has. Angles are in degrees.</summary>
internal static class TransformTurns
{
    internal static void Rotate(this Transform transform, Vector3 eulerAngles, RotationSpace space = RotationSpace.Self) =>
        Turn(transform, Rotation.FromEuler(eulerAngles), space);

    /// <param name="axis">Of unit length.</param>
    internal static void Rotate(this Transform transform, Vector3 axis, float angle, RotationSpace space = RotationSpace.Self) =>
        Turn(transform, Quaternion.CreateFromAxisAngle(axis, float.DegreesToRadians(angle)), space);

    private static void Turn(Transform transform, Quaternion turn, RotationSpace space)
    {
        if (space == RotationSpace.Self)
            transform.LocalRotation = Rotation.Normalize(transform.LocalRotation * turn);
        else
            transform.Rotation = Rotation.Normalize(turn * transform.Rotation);
    }
}
