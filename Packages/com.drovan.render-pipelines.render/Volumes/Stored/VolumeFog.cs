/*
 * Holds the settings of ray-marched fog. The noise texture is a plain field that can be null,
 * while the other settings are parameters with an override flag. IsActive joins the switch with
 * the density, and the nested class lets the two blend factors be parameters too.
 */
using System.Numerics;
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>Fog that is found by walking along each ray. Only stored.</summary>
[VolumeMenu("Volume Fog")]
public sealed class VolumeFog : VolumeComponent
{
    /// <summary>Not blended between volumes.</summary>
    public Texture3D? fogNoise3D;

    public readonly BoolParameter volumetricFogEnable = new(false);
    public readonly BoolParameter volumetricFogSceneEnable = new(false);
    public readonly FloatParameter fogDiffuse = new(0);
    public readonly FloatParameter fogDensity = new(0);
    public readonly FloatParameter fogDensityInShadow = new(0);
    public readonly FloatParameter godRayThreshold = new(0);
    public readonly FloatParameter godRayDensity = new(0);
    public readonly FloatParameter depthThreshold = new(0);
    public readonly FloatParameter rayMatchingRange = new(0);
    public readonly FloatParameter fogTimming = new(0);
    public readonly FloatParameter nosieMipOffset = new(0);
    public readonly FloatParameter fogPointLightPow = new(0);
    public readonly FloatParameter fogRTScale = new(1);
    /// <summary>
    /// Starts at 0 and declares no range, so a usable step count has to be set.
    /// </summary>
    public readonly IntParameter step_MAX = new(0);
    public readonly ColorParameter fogColor = new(Color.White);
    public readonly Vector4Parameter noise3DTilling = new(Vector4.Zero);
    public readonly Vector4Parameter nosieSpeed = new(Vector4.Zero);
    public readonly Vector4Parameter groundOffset = new(Vector4.Zero);
    /// <summary>
    /// With fogDstBlend at One, additive blending squares the fog colour before adding it: fog 0.5
    /// over 0.2 gives 0.25 + 0.2 = 0.45.
    /// </summary>
    public readonly BlendModeParameter fogSrcBlend = new(BlendFactor.SrcColor);
    public readonly BlendModeParameter fogDstBlend = new(BlendFactor.One);

    /// <summary>
    /// Turning the switch on is not enough, because the density starts at 0.
    /// volumetricFogSceneEnable is not consulted.
    /// </summary>
    public bool IsActive() => volumetricFogEnable.Value && fogDensity.Value > 0;

    public sealed class BlendModeParameter(BlendFactor value, bool isOverridden = false)
        : HalfwayParameter<BlendFactor>(value, isOverridden);
}
