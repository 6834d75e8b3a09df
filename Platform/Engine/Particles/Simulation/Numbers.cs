using System.Numerics;
using System.Runtime.CompilerServices;

namespace Engine.Particles;

/// <summary>Arithmetic that has an answer for whatever a script has set.</summary>
internal static class Numbers
{
    /// <summary>What is no number becomes the lower end.</summary>
    internal static float Within(float value, float low, float high) => value > low ? MathF.Min(value, high) : low;

    /// <summary>Also false for a point so far out that its distance cannot be worked out.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    internal static bool IsFinite(Vector3 value) => value.LengthSquared() < float.MaxValue;

    /// <summary>The vector at unit length, or another one when it has no direction.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    internal static Vector3 Direction(Vector3 value, Vector3 otherwise)
    {
        float square = value.LengthSquared();
        return square is > 1e-20f and < float.MaxValue ? value / MathF.Sqrt(square) : otherwise;
    }

    internal static float Largest(Vector3 value) => MathF.Max(MathF.Abs(value.X), MathF.Max(MathF.Abs(value.Y), MathF.Abs(value.Z)));
}
