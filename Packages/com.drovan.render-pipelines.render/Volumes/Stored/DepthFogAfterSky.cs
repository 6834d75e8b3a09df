/*
 * Stores three groups of settings behind one switch: fog by distance and height, the cube map that
 * colours it, and an inscattering term with its own colour and range. IsActive reads only the
 * switch.
 */
using Engine;

namespace Drovan.Rendering;

/// <summary>Fog by distance and height that takes its colour from a cube map. Only stored.</summary>
[VolumeMenu("Depth Fog After Sky")]
public sealed class DepthFogAfterSky : VolumeComponent
{
    public readonly BoolParameter DepthFogAfterSkyOn = new(false);
    public readonly ColorParameter fogColor = new(Color.White);
    public readonly FloatParameter fogGlobalDensity = new(1, min: 0, max: 1);
    public readonly FloatParameter fogCubeLuminance = new(1.5f, min: 0, max: 10);
    public readonly FloatParameter fogDistanceStart = new(30, min: 0, max: 500);
    public readonly FloatParameter fogDistanceEnd = new(100, min: 0, max: 500);
    /// <summary>
    /// As an exponent, 1 leaves a ramp straight; the lower bound keeps it above 0, where the ramp
    /// would become constant.
    /// </summary>
    public readonly FloatParameter fogDistancePowRate = new(1, min: 0.01f, max: 10);
    public readonly FloatParameter fogHeightStart = new(0);
    public readonly FloatParameter fogHeightRate = new(0, min: 0.01f, max: 10);
    public readonly VolumeParameter<Cubemap?> fogCubeEnvironment = new(null);
    public readonly FloatParameter fogCubeRotate = new(0, min: 0, max: 360);
    /// <summary>
    /// Each level halves the edge of a cube map, so level 7 of one with 512 texels is 4 texels wide
    /// and very soft.
    /// </summary>
    public readonly FloatParameter fogCubeMipmap = new(7, min: 0, max: 10);
    public readonly ColorParameter inscatterColor = new(Color.Clear);
    public readonly FloatParameter inscatterFogStart = new(0, min: 0, max: 500);
    public readonly FloatParameter inscatterFogHeightFallOff = new(0.01f, min: -25, max: 25);
    public readonly FloatParameter inscatterExponent = new(1.5f, min: 0.1f, max: 10);

    /// <summary>
    /// True even with a density of 0 or no cube map, so a reader has to allow for a null
    /// fogCubeEnvironment.
    /// </summary>
    public bool IsActive() => DepthFogAfterSkyOn.Value;
}
