/*
 * Holds the settings of water on the lens in three groups: drops, drips and a splash. IsActive
 * looks at intensity alone, so the component can be active while its textures are still null, and
 * a reader must check them itself.
 */
using Engine;

namespace Drovan.Rendering;

/// <summary>Water on the lens. Only stored.</summary>
[VolumeMenu("Screen Droplets")]
public sealed class ScreenDroplets : VolumeComponent
{
    public readonly FloatParameter intensity = new(0, min: 0, max: 1);
    public readonly TextureParameter dropletsTexture = new(null);
    public readonly FloatParameter dropStrength = new(1, min: 0, max: 1);
    public readonly FloatParameter dropSize = new(1, min: 0, max: 2);
    public readonly FloatParameter dropSpeed = new(1, min: 0, max: 2);
    public readonly TextureParameter dripsTexture = new(null);
    public readonly FloatParameter dripStrength = new(1, min: 0, max: 1);
    public readonly FloatParameter dripSize = new(1, min: 0, max: 2);
    public readonly FloatParameter dripSpeed = new(1, min: 0, max: 2);
    public readonly FloatParameter splashProcess = new(0, min: 0, max: 1);
    public readonly TextureParameter splashTex = new(null);

    public bool IsActive() => intensity.Value > 0;

    /// <summary>
    /// True here, while the bloom, motion blur and Panini components answer false.
    /// </summary>
    public bool IsTileCompatible() => true;
}
