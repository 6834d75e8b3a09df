using System.Numerics;

namespace Engine.PhysicsCore;

internal static class Directions
{
    /// <summary>Some direction at a right angle to a given one; both are of unit length.</summary>
    public static Vector3 Perpendicular(Vector3 direction)
    {
        Vector3 size = Vector3.Abs(direction);
        Vector3 other = size.X <= size.Y && size.X <= size.Z ? Vector3.UnitX : size.Y <= size.Z ? Vector3.UnitY : Vector3.UnitZ;
        return Vector3.Normalize(Vector3.Cross(direction, other));
    }

    public static Vector3 NormalizeOr(Vector3 vector, Vector3 otherwise)
    {
        float length = vector.Length();
        return length > 1e-12f ? vector / length : otherwise;
    }
}
