/*
 * Holds the motion blur settings, with two enums and the parameter classes that let fields carry
 * them. IsActive combines two of the settings, intensity and mode.
 */
using Engine;

namespace Drovan.Rendering;

public enum MotionBlurMode
{
    CameraOnly = 0,
    CameraAndObjects = 1,
}

public enum MotionBlurQuality
{
    Low = 0,
    Medium = 1,
    High = 2,
}

public sealed class MotionBlurModeParameter(MotionBlurMode value, bool isOverridden = false)
    : VolumeParameter<MotionBlurMode>(value, isOverridden);

public sealed class MotionBlurQualityParameter(MotionBlurQuality value, bool isOverridden = false)
    : VolumeParameter<MotionBlurQuality>(value, isOverridden);

/// <summary>Blur of what moves. Only stored.</summary>
[VolumeMenu("Motion Blur")]
public sealed class MotionBlur : VolumeComponent
{
    public readonly MotionBlurModeParameter mode = new(MotionBlurMode.CameraOnly);
    public readonly MotionBlurQualityParameter quality = new(MotionBlurQuality.Low);
    public readonly FloatParameter intensity = new(0, min: 0, max: 1);
    public readonly FloatParameter clamp = new(0.05f, min: 0, max: 0.2f);

    /// <summary>
    /// Both conditions must hold: intensity 0.5 with CameraOnly gives true, but the same intensity
    /// with CameraAndObjects gives false, as does the default intensity of 0.
    /// </summary>
    public bool IsActive() => intensity.Value > 0 && mode.Value == MotionBlurMode.CameraOnly;

    public bool IsTileCompatible() => false;
}
