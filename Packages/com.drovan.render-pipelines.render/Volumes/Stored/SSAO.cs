/*
 * Holds the settings of a shade computed from depth, with two enums and the parameter classes that
 * carry them. Intensity works as the switch: IsActive is true only above 0, and the default is 0.
 */
using Engine;

namespace Drovan.Rendering;

public enum DepthSource
{
    Depth = 0,
    DepthNormals = 1,
}

public enum NormalQuality
{
    Low = 0,
    Medium = 1,
    High = 2,
}

public sealed class DepthSourceParameter(DepthSource value, bool isOverridden = false)
    : VolumeParameter<DepthSource>(value, isOverridden);

public sealed class NormalQualityParameter(NormalQuality value, bool isOverridden = false)
    : VolumeParameter<NormalQuality>(value, isOverridden);

/// <summary>Shade in corners, found from the depths around each pixel. Only stored.</summary>
[VolumeMenu("SSAO")]
public sealed class SSAO : VolumeComponent
{
    public readonly BoolParameter Downsample = new(false);
    public readonly BoolParameter AfterOpaque = new(false);
    /// <summary>
    /// With the default DepthNormals the source has normals of its own; NormalSamples keeps its
    /// value whichever source is chosen.
    /// </summary>
    public readonly DepthSourceParameter Source = new(DepthSource.DepthNormals);
    public readonly NormalQualityParameter NormalSamples = new(NormalQuality.Medium);
    public readonly FloatParameter Intensity = new(0, min: 0);
    public readonly FloatParameter Radius = new(0.035f, min: 0);
    public readonly FloatParameter DirectLightingStrength = new(0.25f, min: 0, max: 1);
    /// <summary>
    /// The default is also the lower bound, so the count can only go up from here.
    /// </summary>
    public readonly IntParameter SampleCount = new(4, min: 4, max: 20);

    public bool IsActive() => Intensity.Value > 0;
}
