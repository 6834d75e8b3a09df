using Engine;

namespace Drovan.Rendering;

/// <summary>Fog that thins out with height, in one layer or two. Distances are in units of the scene.</summary>
[VolumeMenu("Exponential Height Fog")]
public sealed class ExponentialHeightFog : VolumeComponent
{
    public readonly BoolParameter enableExponentialHeightFog = new(false);

    /// <summary>Its alpha is not used.</summary>
    public readonly ColorParameter fogColor = new(new Color(0.5f, 0.5f, 0.5f));

    public readonly FloatParameter fogMaxOpacity = new(1, min: 0, max: 1);
    public readonly FloatParameter startDistance = new(0, min: 0);

    /// <summary>What is farther away gets no fog at all; 0 for no such limit.</summary>
    public readonly FloatParameter cutoffDistance = new(0, min: 0);

    /// <summary>How much of the scene's ambient light is added to the colour.</summary>
    public readonly FloatParameter ambientLightIntensity = new(0.5f, min: 0, max: 1);

    public readonly ExponentialHeightFogData fogData = new(0, 0.02f, 0.2f);
    public readonly BoolParameter enableSecondFog = new(false);
    public readonly ExponentialHeightFogData secondFogData = new(0, 0, 0.2f);

    /// <summary>The higher, the smaller the glow around the main light.</summary>
    public readonly FloatParameter directionalScatteringExponent = new(4, min: 2);

    public readonly FloatParameter directionalScatteringStartDistance = new(1000, min: 0);
    public readonly ColorParameter directionalScatteringColor = new(Color.Black);

    public bool IsActive() => enableExponentialHeightFog.Value;
}
