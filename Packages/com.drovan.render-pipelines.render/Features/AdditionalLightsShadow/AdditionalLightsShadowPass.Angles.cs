namespace Drovan.Rendering;

/// <summary>By how much the views of lamps are widened, so that filters find something beyond their edges.</summary>
public sealed partial class AdditionalLightsShadowPass
{
    public static float GetPointLightShadowFrustumFovBiasInDegrees(int shadowSliceResolution, bool shadowFiltering)
    {
        (float bias, float forFilter) = shadowSliceResolution switch
        {
            <= 8 or > 1024 => (4f, 0f),
            <= 16 => (43f, 0f),
            <= 32 => (18.55f, 9.35f),
            <= 64 => (8.63f, 4.07f),
            <= 128 => (4.13f, 1.77f),
            <= 256 => (2.03f, 0.85f),
            <= 512 => (1f, 0.39f),
            _ => (0.5f, 0.17f),
        };
        return shadowFiltering ? bias + forFilter : bias;
    }

    /// <summary>The degrees to add to a view so that it gains a band of so many texels.</summary>
    public static float CalcGuardAngle(float frustumAngleInDegrees, float guardBandSizeInTexels, float sliceResolutionInTexels)
    {
        float half = float.DegreesToRadians(frustumAngleInDegrees / 2);
        float widened = MathF.Atan((guardBandSizeInTexels / sliceResolutionInTexels + 1) * MathF.Tan(half));
        return float.RadiansToDegrees(2 * (widened - half));
    }
}
