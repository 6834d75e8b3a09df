/*
 * Stores the settings of two kinds of blur side by side, with a mode that chooses between them.
 * The gaussian values describe a range of distances, while focus distance, aperture, focal length
 * and blades describe a camera lens. IsActive joins the chosen mode with what the device can do.
 */
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

public enum DepthOfFieldMode
{
    Off = 0,
    Gaussian = 1,
    Bokeh = 2,
}

public sealed class DepthOfFieldModeParameter(DepthOfFieldMode value, bool isOverridden = false)
    : VolumeParameter<DepthOfFieldMode>(value, isOverridden);

/// <summary>Blur of what is out of focus. Only stored.</summary>
[VolumeMenu("Depth Of Field")]
public sealed class DepthOfField : VolumeComponent
{
    public readonly DepthOfFieldModeParameter mode = new(DepthOfFieldMode.Off);
    public readonly FloatParameter gaussianStart = new(10, min: 0);
    public readonly FloatParameter gaussianEnd = new(30, min: 0);
    public readonly FloatParameter gaussianMaxRadius = new(1, min: 0.5f, max: 1.5f);
    public readonly BoolParameter highQualitySampling = new(false);
    public readonly FloatParameter focusDistance = new(10, min: 0.1f);
    public readonly FloatParameter aperture = new(5.6f, min: 1, max: 32);
    public readonly FloatParameter focalLength = new(50, min: 1, max: 300);
    /// <summary>
    /// Three is the fewest sides that a polygon can have, so the lower bound keeps the opening a
    /// real shape.
    /// </summary>
    public readonly IntParameter bladeCount = new(5, min: 3, max: 9);
    public readonly FloatParameter bladeCurvature = new(1, min: 0, max: 1);
    public readonly FloatParameter bladeRotation = new(0, min: -180, max: 180);
    public readonly BoolParameter enableTaa = new(false);
    public readonly BoolParameter blendInPerceptualSpace = new(false);
    public readonly FloatParameter taaFrameInfluence = new(0.2f, min: 0, max: 0.5f);

    /// <summary>
    /// Both modes need shader level 35, but only Gaussian needs more than one colour target. On a
    /// device at level 45 with a single target, Bokeh is active and Gaussian is not.
    /// </summary>
    public bool IsActive() =>
        mode.Value != DepthOfFieldMode.Off && GraphicsCapabilities.Current.ShaderLevel >= 35
        && (mode.Value != DepthOfFieldMode.Gaussian || GraphicsCapabilities.Current.MaxColorTargets > 1);

    public bool IsTileCompatible() => false;
}
