using System.Numerics;
using System.Runtime.CompilerServices;

namespace Engine.Rendering;

/// <summary>
/// Light from all directions, as nine numbers for each of red, green and blue: what a surface gets is their sum, weighted
/// by 1, y, z, x, xy, yz, 3zz - 1, xz and xx - yy of its normal.
/// </summary>
[InlineArray(ChannelCount * CoefficientCount)]
public struct SphericalHarmonicsL2
{
    public const int ChannelCount = 3;
    public const int CoefficientCount = 9;

    private float _first;

    public float this[int channel, int coefficient]
    {
        readonly get => this[Place(channel, coefficient)];
        set => this[Place(channel, coefficient)] = value;
    }

    /// <summary>Colours from above, from the sides and from below, with everything between.</summary>
    public static SphericalHarmonicsL2 FromGradient(Vector3 sky, Vector3 equator, Vector3 ground)
    {
        Vector3 tilt = (sky - ground) / 2;
        Vector3 bend = (sky + ground) / 2 - equator;
        var probe = new SphericalHarmonicsL2();
        for (int channel = 0; channel < ChannelCount; channel++)
        {
            probe[channel, 0] = equator[channel] + bend[channel] / 3;
            probe[channel, 1] = tilt[channel];
            probe[channel, 6] = -bend[channel] / 6;
            probe[channel, 8] = -bend[channel] / 2;
        }
        return probe;
    }

    /// <summary>What a surface with this normal gets.</summary>
    public readonly Vector3 Evaluate(Vector3 normal)
    {
        (float x, float y, float z) = (normal.X, normal.Y, normal.Z);
        ReadOnlySpan<float> weights = [1, y, z, x, x * y, y * z, 3 * z * z - 1, x * z, x * x - y * y];
        Vector3 sum = default;
        for (int channel = 0; channel < ChannelCount; channel++)
        {
            for (int i = 0; i < CoefficientCount; i++)
                sum[channel] += this[channel, i] * weights[i];
        }
        return sum;
    }

    private static int Place(int channel, int coefficient)
    {
        ArgumentOutOfRangeException.ThrowIfGreaterThanOrEqual((uint)coefficient, (uint)CoefficientCount);
        return channel * CoefficientCount + coefficient;
    }
}
