using System.Numerics;
using Engine;

namespace Drovan.Rendering;

/// <summary>The values at which grading changes nothing, and the test whether a setting has left its own.</summary>
internal static class NeutralValues
{
    private const float LeastSquaredDifference = 1e-10f;

    internal static readonly Vector4 Wheel = new(1, 1, 1, 0);
    internal static readonly Color Grey = new(0.5f, 0.5f, 0.5f);

    internal static bool IsTurned(this Vector4Parameter wheel) => Differ(wheel.Value, Wheel);

    internal static bool DiffersFrom(this ColorParameter color, Color neutral) => Differ(color.Value.ToVector4(), neutral.ToVector4());

    private static bool Differ(Vector4 a, Vector4 b) => !(Vector4.DistanceSquared(a, b) < LeastSquaredDifference);
}
