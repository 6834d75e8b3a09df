/*
 * Holds the settings of an ambient shade with their defaults and ranges. There is no IsActive
 * here, so a reader must test enable itself, which starts as false.
 */
using Engine;

namespace Drovan.Rendering;

/// <summary>Shade in corners, found from the horizon of each pixel. Only stored.</summary>
[VolumeMenu("GTAO")]
public sealed class GTAO : VolumeComponent
{
    public readonly BoolParameter enable = new(false);
    public readonly BoolParameter downsample = new(false);
    public readonly FloatParameter fadeoutDistance = new(20, min: 0, max: 200);
    public readonly FloatParameter falloffEnd = new(2, min: 0, max: 5);
    public readonly IntParameter numAngles = new(2, min: 1, max: 16);
    public readonly FloatParameter thicknessBlend = new(0.5f, min: 0, max: 1);
    /// <summary>
    /// The upper bound is 0.5 and not 1, unlike thicknessBlend.
    /// </summary>
    public readonly FloatParameter blendWeight = new(0.1f, min: 0, max: 0.5f);
    public readonly FloatParameter directLightingStrength = new(0.25f, min: 0, max: 1);
}
