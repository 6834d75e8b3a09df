using System.Numerics;
using System.Runtime.Intrinsics;

namespace Engine.PhysicsCore;

/// <summary>A ray, or a box on its way, prepared for tests against many boxes along the axes.</summary>
internal readonly struct BoxRay
{
    private readonly Vector3 _fromMin;
    private readonly Vector3 _fromMax;
    private readonly Vector3 _inverse;

    /// <param name="half">Half the size of the moving box: the others seem larger by as much.</param>
    public BoxRay(Vector3 origin, Vector3 direction, Vector3 half = default)
    {
        half += new Vector3(RoundingAt(origin.Length())); // a ray in the very plane of a side still counts
        _fromMin = origin + half;
        _fromMax = origin - half;
        // Large instead of infinite where the ray runs along a side: nought times infinity is no number.
        _inverse = new Vector3(Inverse(direction.X), Inverse(direction.Y), Inverse(direction.Z));
    }

    /// <summary>How far rounding may have moved something that is some metres from the origin. A millimetre at most counts.</summary>
    public static float RoundingAt(float distance) => MathF.Min(1e-5f + 5e-7f * distance, 1e-3f);

    /// <summary>Where the ray enters a box, 0 from inside; infinite when it does not within the maximum.</summary>
    public float Enter(Vector3 min, Vector3 max, float maximum)
    {
        Vector128<float> a = ((min - _fromMin) * _inverse).AsVector128Unsafe();
        Vector128<float> b = ((max - _fromMax) * _inverse).AsVector128Unsafe();
        // The fourth lane holds the ray's own start and end.
        Vector128<float> near = Vector128.MinNative(a, b).WithElement(3, 0);
        Vector128<float> far = Vector128.MaxNative(a, b).WithElement(3, maximum);
        near = Vector128.MaxNative(near, Vector128.Shuffle(near, Vector128.Create(2, 3, 0, 1)));
        far = Vector128.MinNative(far, Vector128.Shuffle(far, Vector128.Create(2, 3, 0, 1)));
        near = Vector128.MaxNative(near, Vector128.Shuffle(near, Vector128.Create(1, 0, 3, 2)));
        far = Vector128.MinNative(far, Vector128.Shuffle(far, Vector128.Create(1, 0, 3, 2)));
        return near.ToScalar() <= far.ToScalar() * 1.000001f ? near.ToScalar() : float.PositiveInfinity;
    }

    private static float Inverse(float value) => MathF.Abs(value) > 1e-30f ? 1 / value : 1e30f;
}
