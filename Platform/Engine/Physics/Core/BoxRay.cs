using System.Numerics;

namespace Engine.PhysicsCore;

/// <summary>A ray prepared for tests against many boxes along the axes.</summary>
internal readonly struct BoxRay
{
    private readonly Vector3 _origin;
    private readonly Vector3 _inverse;

    public BoxRay(Vector3 origin, Vector3 direction)
    {
        _origin = origin;
        // Large instead of infinite where the ray runs along a side: a ray in the very plane of a side still counts.
        _inverse = new Vector3(Inverse(direction.X), Inverse(direction.Y), Inverse(direction.Z));
    }

    /// <summary>Where the ray enters a box, 0 from inside; infinite when it does not within the maximum.</summary>
    public float Enter(Vector3 min, Vector3 max, float maximum)
    {
        Vector3 a = (min - _origin) * _inverse;
        Vector3 b = (max - _origin) * _inverse;
        Vector3 near = Vector3.MinNative(a, b);
        Vector3 far = Vector3.MaxNative(a, b);
        float enter = MathF.Max(MathF.Max(near.X, near.Y), MathF.Max(near.Z, 0));
        float leave = MathF.Min(MathF.Min(far.X, far.Y), MathF.Min(far.Z, maximum));
        return enter <= leave ? enter : float.PositiveInfinity;
    }

    private static float Inverse(float value) => MathF.Abs(value) > 1e-30f ? 1 / value : 1e30f;
}
