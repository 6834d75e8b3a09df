/*
 * Holds the settings of light in the air, with switches for shadow, noise, blur and the handling
 * of earlier frames. Many of these start as true, but they only count once volumetricLightOn is
 * set, which is all that IsActive reads.
 */
using Engine;

namespace Drovan.Rendering;

/// <summary>Light that shows in the air. Only stored.</summary>
[VolumeMenu("Volumetric Light")]
public sealed class VolumetricLight : VolumeComponent
{
    public readonly BoolParameter volumetricLightOn = new(false);
    public readonly BoolParameter enableShadow = new(true);
    public readonly BoolParameter enableNoise = new(true);
    public readonly BoolParameter enableBlur = new(false);
    public readonly BoolParameter enableTime = new(true);
    /// <summary>
    /// Has the same range as feedbackMax, and nothing here keeps the two in order, so whoever sets
    /// them must keep this one the smaller.
    /// </summary>
    public readonly FloatParameter feedbackMin = new(0.88f, min: 0, max: 1);
    public readonly FloatParameter feedbackMax = new(0.97f, min: 0, max: 1);
    public readonly BoolParameter useYCOCG = new(true);
    public readonly BoolParameter useClamp = new(true);
    public readonly BoolParameter useClipping = new(true);
    public readonly BoolParameter useOptimizations = new(true);
    public readonly BoolParameter useVarianceClip = new(true);
    public readonly FloatParameter varianceCoe = new(1, min: 0, max: 2);
    public readonly IntParameter maxStep = new(8, min: 1, max: 132);

    public bool IsActive() => volumetricLightOn.Value;
}
