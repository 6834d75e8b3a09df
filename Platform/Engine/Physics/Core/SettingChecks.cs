using System.Numerics;

namespace Engine.PhysicsCore;

/// <summary>A setting counts in every step. One that no step could reckon with is refused where it is set.</summary>
internal static class SettingChecks
{
    /// <summary>Products of a few such numbers still fit a float.</summary>
    private const float Largest = 1e12f;

    public static float Amount(float value) => MathF.Abs(value) <= Largest
        ? value
        : throw new ArgumentOutOfRangeException(nameof(value), value, $"Physics reckons with numbers up to {Largest}.");

    public static Vector3 Amount(Vector3 value) => new(Amount(value.X), Amount(value.Y), Amount(value.Z));

    /// <summary>Of a speed; it may be infinite.</summary>
    public static float Limit(float value) =>
        float.IsNaN(value) ? throw new ArgumentOutOfRangeException(nameof(value), value, "A limit is a number.") : value;
}
