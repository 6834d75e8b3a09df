/*
 * Scales a light probe's coefficients, nine for each colour channel, and packs them for shaders. A
 * phase function from ZonalHarmonicsL2 goes into Convolve, which filters the probe band by band;
 * UndoCosineRescaling and PremultiplyCoefficients take basis factors out or put them in, and these
 * three share Multiply. PackCoefficients lays a probe out as seven vectors, which
 * EvaluateAmbientProbe reads in the same order, so the packing and the two SHEvalLinear methods
 * must change together.
 */
using System.Numerics;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>A function that is the same all around an axis: one coefficient for each of the bands 0, 1 and 2.</summary>
public struct ZonalHarmonicsL2
{
    public float[] coeffs;

    /// <summary>
    /// With these constants the factors in Convolve come out as about 1, g and g squared for an
    /// anisotropy g: 0.5 scales the bands by 1, 0.5 and 0.25, and 0 keeps only the constant term.
    /// </summary>
    public static ZonalHarmonicsL2 GetHenyeyGreensteinPhaseFunction(float anisotropy) =>
        new() { coeffs = [0.28209478f, 0.48860252f * anisotropy, 0.63078314f * anisotropy * anisotropy] };

    /// <summary>Writes into the caller's array.</summary>
    public static void GetCornetteShanksPhaseFunction(ZonalHarmonicsL2 zh, float anisotropy)
    {
        float squared = anisotropy * anisotropy;
        zh.coeffs[0] = 0.282095f;
        // The divisor is at least 2, so a finite anisotropy cannot divide by zero. At 0 this band
        // vanishes, but the next becomes 0.126157 / 2, about 0.063.
        zh.coeffs[1] = 0.293162f * anisotropy * (squared + 4) / (squared + 2);
        zh.coeffs[2] = (1.44179f * squared + 0.126157f + 0.324403f * squared * squared) / (squared + 2);
    }
}

/// <summary>Turns light probes into what a medium sees, and into the seven vectors that shaders read.</summary>
public static class SphericalHarmonicMath
{
    public const int PackedLength = 7;

    // The factors of the basis functions: with the cosine lobe of a surface (c), and without (k).
    private const float c0 = 0.282094806432724f;
    private const float c1 = 0.3257350027561188f;
    private const float c2 = 0.2731371223926544f;
    private const float c3 = 0.07884789258241653f;
    private const float c4 = 0.1365685611963272f;
    private const float k0 = 0.282094806432724f;
    private const float k1 = 0.48860251903533936f;
    private const float k2 = 1.0925484895706177f;
    private const float k3 = 0.31539157032966614f;
    private const float k4 = 0.5462742447853088f;

    /// <summary>
    /// Entry i belongs to coefficient i. The signs are those of ks, so applying both tables cancels
    /// them and leaves k / c: 1 for band 0, 1.5 for band 1 and 4 for band 2.
    /// </summary>
    private static readonly float[] invNormConsts = [1 / c0, -1 / c1, 1 / c1, -1 / c1, 1 / c2, -1 / c2, 1 / c3, -1 / c2, 1 / c4];
    private static readonly float[] ks = [k0, -k1, k1, -k1, k2, -k2, k3, -k2, k4];

    public static SphericalHarmonicsL2 Convolve(SphericalHarmonicsL2 sh, ZonalHarmonicsL2 zh)
    {
        Span<float> factors = stackalloc float[SphericalHarmonicsL2.CoefficientCount];
        // A band covers 2 * band + 1 coefficients from index band * band: 0, then 1 to 3, then 4
        // to 8.
        for (int band = 0; band <= 2; band++)
            factors.Slice(band * band, 2 * band + 1).Fill(MathF.Sqrt(4 * MathF.PI / (2 * band + 1)) * zh.coeffs[band]);
        return Multiply(sh, factors);
    }

    public static SphericalHarmonicsL2 UndoCosineRescaling(SphericalHarmonicsL2 sh) => Multiply(sh, invNormConsts);

    public static SphericalHarmonicsL2 PremultiplyCoefficients(SphericalHarmonicsL2 sh) => Multiply(sh, ks);

    public static SphericalHarmonicsL2 RescaleCoefficients(SphericalHarmonicsL2 sh, float scalar)
    {
        foreach (ref float coefficient in sh)
            coefficient *= scalar;
        return sh;
    }

    /// <summary>For each channel the linear terms with the constant, for each four quadratic terms, and the last term of all three.</summary>
    public static void PackCoefficients(Span<Vector4> packedCoeffs, SphericalHarmonicsL2 sh)
    {
        for (int channel = 0; channel < SphericalHarmonicsL2.ChannelCount; channel++)
        {
            // Coefficient 6 belongs to 3 * z * z - 1: its -1 joins the constant here, its 3 goes
            // into the next vector.
            packedCoeffs[channel] = new Vector4(sh[channel, 3], sh[channel, 1], sh[channel, 2], sh[channel, 0] - sh[channel, 6]);
            packedCoeffs[3 + channel] = new Vector4(sh[channel, 4], sh[channel, 5], 3 * sh[channel, 6], sh[channel, 7]);
        }
        packedCoeffs[6] = new Vector4(sh[0, 8], sh[1, 8], sh[2, 8], 1);
    }

    public static Vector3 SHEvalLinearL0L1(Vector3 N, Vector4 shAr, Vector4 shAg, Vector4 shAb) => Dots(new Vector4(N, 1), shAr, shAg, shAb);

    public static Vector3 SHEvalLinearL2(Vector3 N, Vector4 shBr, Vector4 shBg, Vector4 shBb, Vector4 shC) =>
        Dots(new Vector4(N.X * N.Y, N.Y * N.Z, N.Z * N.Z, N.Z * N.X), shBr, shBg, shBb) + shC.AsVector3() * (N.X * N.X - N.Y * N.Y);

    /// <summary>
    /// The direction must have unit length, or the constant and quadratic parts no longer fit
    /// together. For (0, 0, 1) they give sh0 + sh2 - sh6 and 3 * sh6, in sum sh0 + sh2 + 2 * sh6.
    /// </summary>
    public static Vector3 EvaluateAmbientProbe(Vector3 direction, ReadOnlySpan<Vector4> packedCoeffs) =>
        SHEvalLinearL0L1(direction, packedCoeffs[0], packedCoeffs[1], packedCoeffs[2])
        + SHEvalLinearL2(direction, packedCoeffs[3], packedCoeffs[4], packedCoeffs[5], packedCoeffs[6]);

    private static Vector3 Dots(Vector4 terms, Vector4 red, Vector4 green, Vector4 blue) =>
        new(Vector4.Dot(red, terms), Vector4.Dot(green, terms), Vector4.Dot(blue, terms));

    private static SphericalHarmonicsL2 Multiply(SphericalHarmonicsL2 sh, ReadOnlySpan<float> factors)
    {
        for (int channel = 0; channel < SphericalHarmonicsL2.ChannelCount; channel++)
        {
            for (int i = 0; i < factors.Length; i++)
                sh[channel, i] *= factors[i];
        }
        return sh;
    }
}
