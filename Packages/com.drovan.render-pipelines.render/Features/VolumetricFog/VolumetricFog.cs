using Engine;

namespace Drovan.Rendering;

/// <summary>Pixels for each side of a cell.</summary>
public enum GridPixelSize
{
    Ultra = 4,
    High = 8,
    Medium = 16,
    Low = 32,
}

/// <summary>Slices in depth.</summary>
public enum GridSizeZ
{
    Standard = 64,
    High = 128,
}

public sealed class GridPixelSizeParameter(GridPixelSize value, bool isOverridden = false)
    : VolumeParameter<GridPixelSize>(value, isOverridden);

public sealed class GridSizeZParameter(GridSizeZ value, bool isOverridden = false) : VolumeParameter<GridSizeZ>(value, isOverridden);

/// <summary>Near the camera the height fog is lit by the lights of the scene, with their shadows.</summary>
[VolumeMenu("Volumetric Fog")]
public sealed class VolumetricFog : VolumeComponent
{
    public readonly BoolParameter enableVolumetricFog = new(false);

    /// <summary>Above 0 light mostly keeps its direction: the fog is brightest towards a lamp.</summary>
    public readonly FloatParameter scatteringDistribution = new(0.2f, min: -0.9f, max: 0.9f);

    public readonly FloatParameter extinctionScale = new(1, min: 0, max: 10);
    public readonly ColorParameter albedo = new(Color.White);
    public readonly ColorParameter emissive = new(Color.Black);
    public readonly FloatParameter startDistance = new(0, min: 0, max: 50);
    public readonly FloatParameter viewDistance = new(60, min: 10, max: 150);
    public readonly FloatParameter ambientLightIntensity = new(0.5f, min: 0, max: 1);
    public readonly FloatParameter historyWeight = new(0.95f, min: 0, max: 1);

    /// <summary>Over so many slices their thickness doubles.</summary>
    public readonly FloatParameter depthDistributionScale = new(16, min: 2, max: 32);

    public readonly GridPixelSizeParameter gridPixelSize = new(GridPixelSize.Medium);
    public readonly GridSizeZParameter gridSizeZ = new(GridSizeZ.Standard);

    /// <summary>For cells that the last frame has not seen.</summary>
    public readonly IntParameter historyMissSampleCount = new(4, min: 2, max: 16);
}
