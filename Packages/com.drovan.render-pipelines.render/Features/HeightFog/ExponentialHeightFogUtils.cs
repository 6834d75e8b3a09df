/*
 * Turns the fog settings into the vectors that the fog shaders read, and finds the direction to
 * the main light and the ambient light that fog scatters. PrepareFogRenderingData writes into pass
 * data that its caller hands in, after converting each layer and evaluating its density at the
 * camera's height. FogAmbient works apart from that and reuses its own buffers on every call, so
 * one instance must not be evaluated on two threads at once.
 */
using System.Numerics;
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>What the height fog and the volumetric fog share.</summary>
public static class ExponentialHeightFogUtils
{
    /// <summary>The fog's shaders measure in hundredths of a unit.</summary>
    internal const float StepsPerUnit = 100;

    /// <summary>A camera that is higher above a layer counts as standing there.</summary>
    private const float HighestObserver = 65536;

    internal static readonly int _ExponentialFogParameters = PropertyID.PropertyToID(nameof(_ExponentialFogParameters));
    internal static readonly int _ExponentialFogParameters2 = PropertyID.PropertyToID(nameof(_ExponentialFogParameters2));
    internal static readonly int _ExponentialFogParameters3 = PropertyID.PropertyToID(nameof(_ExponentialFogParameters3));
    internal static readonly int _AmbientLight = PropertyID.PropertyToID(nameof(_AmbientLight));

    public static void PrepareFogRenderingData(
        ExponentialHeightFog fog, ExponentialHeightFogPassData m_ExponentialHeightFogPassData, RenderingData renderingData)
    {
        ExponentialHeightFogRenderData first = fog.fogData.GetExponentialHeightFogRenderData();
        // A second layer that is switched off stays all zero, so its density at the camera comes
        // out as 0 too.
        ExponentialHeightFogRenderData second = default;
        // An offset that overflows to infinity when scaled still leaves a finite limit.
        float highest = MathF.Min(first.fogHeightOffset + HighestObserver, float.MaxValue);
        if (fog.enableSecondFog.Value)
        {
            second = fog.secondFogData.GetExponentialHeightFogRenderData();
            // The lower limit holds for both layers: offsets of 0 and -10 units give 65536 and
            // 64536 steps, so the camera is capped at 64536.
            highest = MathF.Min(highest, second.fogHeightOffset + HighestObserver);
        }
        float observer = MathF.Min(renderingData.cameraData.camera.Transform.Position.Y * StepsPerUnit, highest);

        // With offset 0, density 0.02 and falloff 0.2, a camera 50 units up is at 5000 steps: the
        // exponent is -0.0002 * 5000 = -1, which halves the density from 0.00002 to 0.00001.
        m_ExponentialHeightFogPassData.exponentialFogParameters =
            new(first.DensityAt(observer), first.fogHeightFalloff, highest, fog.startDistance.Value * StepsPerUnit);
        m_ExponentialHeightFogPassData.exponentialFogParameters2 =
            new(second.DensityAt(observer), second.fogHeightFalloff, second.fogDensity, second.fogHeightOffset);
        m_ExponentialHeightFogPassData.exponentialFogParameters3 =
            new(first.fogDensity, first.fogHeightOffset, 0, fog.cutoffDistance.Value * StepsPerUnit);
        // W is the share of the picture that the thickest fog leaves visible: a maximum opacity of
        // 0.8 gives 0.2.
        m_ExponentialHeightFogPassData.exponentialFogColorParameters =
            fog.fogColor.Value.ToVector4() with { W = 1 - fog.fogMaxOpacity.Value };
        m_ExponentialHeightFogPassData.inscatteringLightDirection = TowardsMainLight(renderingData) is { } towards
            ? new Vector4(towards, fog.directionalScatteringStartDistance.Value * StepsPerUnit)
            : Vector4.Zero;
        // The setting has no upper limit of its own, so an exponent of 5000 is cut to 1000 here.
        m_ExponentialHeightFogPassData.directionalInscatteringColor =
            fog.directionalScatteringColor.Value.ToVector4() with { W = Math.Clamp(fog.directionalScatteringExponent.Value, 0.000001f, 1000) };
    }

    /// <summary>Of unit length; none without a main light.</summary>
    internal static Vector3? TowardsMainLight(RenderingData renderingData)
    {
        ref readonly LightData lights = ref renderingData.lightData;
        // The light shines along its Z axis, so the way towards it is that axis negated.
        return lights.mainLightIndex < 0 ? null : -Vector3.Normalize(lights.visibleLights[lights.mainLightIndex].LocalToWorld.Z.AsVector3());
    }
}

/// <summary>The scene's ambient light as fog passes it on to somebody who looks down.</summary>
internal sealed class FogAmbient
{
    private readonly float[] coeffs = new float[3];
    private readonly Vector4[] packedCoeffsFog = new Vector4[SphericalHarmonicMath.PackedLength];

    internal Vector4 Evaluate(float intensity, float anisotropy)
    {
        var phase = new ZonalHarmonicsL2 { coeffs = coeffs };
        ZonalHarmonicsL2.GetCornetteShanksPhaseFunction(phase, anisotropy);
        // The probe is weighted for lit surfaces. That weighting has to come off first, because
        // the convolution below puts the fog's phase function in its place.
        SphericalHarmonicsL2 light = SphericalHarmonicMath.UndoCosineRescaling(SceneLighting.AmbientProbe);
        light = SphericalHarmonicMath.Convolve(SphericalHarmonicMath.RescaleCoefficients(light, intensity), phase);
        SphericalHarmonicMath.PackCoefficients(packedCoeffsFog, SphericalHarmonicMath.PremultiplyCoefficients(light));
        return new Vector4(SphericalHarmonicMath.EvaluateAmbientProbe(-Vector3.UnitY, packedCoeffsFog), 0);
    }
}
