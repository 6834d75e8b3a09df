using System.Numerics;

namespace Engine.Navigation;

/// <summary>The world seen from above: x to the right, z upwards.</summary>
internal static class Flat
{
    internal static Vector2 Of(Vector3 point) => new(point.X, point.Z);

    internal static Vector3 Lift(Vector2 point, float height = 0) => new(point.X, height, point.Y);

    /// <summary>Above 0 when the second direction lies to the left of the first.</summary>
    internal static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;

    internal static Vector2 Left(Vector2 direction) => new(-direction.Y, direction.X);

    /// <summary>In radians, counter-clockwise from x.</summary>
    internal static float Angle(Vector2 direction) => MathF.Atan2(direction.Y, direction.X);

    internal static Vector2 Direction(float angle) => new(MathF.Cos(angle), MathF.Sin(angle));

    internal static Vector2 ClosestOnSegment(Vector2 a, Vector2 b, Vector2 point) =>
        Vector2.Lerp(a, b, Math.Clamp(Vector2.Dot(point - a, b - a) / Vector2.DistanceSquared(a, b), 0, 1));

    internal static Vector2 Limit(Vector2 vector, float length) =>
        vector.LengthSquared() > length * length ? vector * (length / vector.Length()) : vector;

    /// <summary>Beyond this places are too coarse to walk by; what is no number is out of reach too.</summary>
    internal static bool IsInReach(Vector3 point) => Vector3.LessThanAll(Vector3.Abs(point), new Vector3(1e6f));
}
