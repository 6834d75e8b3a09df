/*
 * Holds the settings of sun rays, along with the quality enum and the parameter class that carries
 * it. It has no IsActive, so a reader must judge by intensity, which starts at 0.
 */
using Engine;

namespace Drovan.Rendering;

/// <summary>Rays from the sun. Only stored.</summary>
[VolumeMenu("God Ray")]
public sealed class GodRay : VolumeComponent
{
    public readonly FloatParameter intensity = new(0, min: 0, max: 2);
    public readonly FloatParameter distanceDecay = new(0.5f, min: 0, max: 2);
    public readonly FloatParameter rayLength = new(0.4f, min: 0, max: 1);
    public readonly ColorParameter godRayColor = new(Color.White);
    public readonly IntParameter downsampleFactor = new(4, min: 1, max: 8);
    public readonly GodRayQualityParameter blurQuality = new(EGodRayQuality.High);

    public enum EGodRayQuality
    {
        /// <summary>
        /// The numbers fall as quality rises, so a greater value means a lower quality.
        /// </summary>
        Ultra = 0,
        High = 1,
        Low = 2,
    }

    public sealed class GodRayQualityParameter(EGodRayQuality value, bool isOverridden = false)
        : VolumeParameter<EGodRayQuality>(value, isOverridden);
}
