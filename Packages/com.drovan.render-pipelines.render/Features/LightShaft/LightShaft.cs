using System.Numerics;
using Engine;

namespace Drovan.Rendering;

/// <summary>Streaks from the main light: dark ones in the height fog, and on top of these bright ones from the picture itself.</summary>
[VolumeMenu("Light Shaft")]
public sealed class LightShaft : VolumeComponent
{
    public readonly BoolParameter enableLightShaftOcclusion = new(false);

    /// <summary>How much of the fog's light a streak takes away.</summary>
    public readonly FloatParameter occlusionMaskDarkness = new(0.5f, min: 0, max: 1);

    /// <summary>What is this far away hides nothing any more.</summary>
    public readonly FloatParameter occlusionDepthRange = new(1000, min: 0, max: 5000);

    /// <summary>Needs the occlusion, and the feature's own switch.</summary>
    public readonly BoolParameter enableLightShaftBloom = new(false);

    public readonly FloatParameter bloomScale = new(0.2f, min: 0, max: 10);
    public readonly FloatParameter bloomThreshold = new(0, min: 0, max: 1);
    public readonly FloatParameter bloomMaxBrightness = new(1, min: 0, max: 100);
    public readonly ColorParameter bloomTint = new(Color.White);
    public readonly BoolParameter useOverrideDirection = new(false);

    /// <summary>Towards the light. Counts also when there is no main light.</summary>
    public readonly Vector3Parameter lightShaftOverrideDirection = new(Vector3.Zero, interpolates: false);

    public readonly IntParameter lightShaftBlurPasses = new(3, min: 1, max: 8, interpolates: false);

    /// <summary>As a share of the way to the light.</summary>
    public readonly FloatParameter lightShaftFirstPassDistance = new(0.1f, min: 0, max: 1, interpolates: false);

    public readonly IntParameter lightShaftBlurNumSamples = new(12, min: 1, max: 32, interpolates: false);
}
