/*
 * Holds the settings of a glow and reports through IsActive whether it is wanted; with the default
 * intensity of 0 it is not.
 */
using System.Numerics;
using Engine;

namespace Drovan.Rendering;

/// <summary>A glow made of four blurs. Only stored.</summary>
[VolumeMenu("GSBloom")]
public sealed class GSBloom : VolumeComponent
{
    public readonly FloatParameter PrefilterThreshold = new(0.7f, min: 0);
    public readonly FloatParameter PrefilterScale = new(2.5f, min: 1);
    /// <summary>
    /// The four defaults add up to 1.01, so together they change the brightness very slightly.
    /// </summary>
    public readonly Vector4Parameter BloomBlurWeights = new(new Vector4(0.3f, 0.3f, 0.26f, 0.15f));
    public readonly FloatParameter BloomIntensity = new(0, min: 0);

    public bool IsActive() => BloomIntensity.Value > 0;

    public bool IsTileCompatible() => false;
}
