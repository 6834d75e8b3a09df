/*
 * Stores five settings that are neutral by default, and reports the effect as active once one of
 * them has left its neutral value.
 */
using Engine;

namespace Drovan.Rendering;

/// <summary>Brightness, contrast and colour of the whole picture.</summary>
[VolumeMenu("Color Adjustments")]
public sealed class ColorAdjustments : VolumeComponent
{
    /// <summary>In stops: 1 doubles the light.</summary>
    public readonly FloatParameter postExposure = new(0);

    public readonly FloatParameter contrast = new(0, min: -100, max: 100);
    public readonly ColorParameter colorFilter = new(Color.White);
    public readonly FloatParameter hueShift = new(0, min: -180, max: 180);
    public readonly FloatParameter saturation = new(0, min: -100, max: 100);

    /// <summary>
    /// The numbers are compared exactly, but DiffersFrom ignores squared distances below 1e-10, so
    /// a filter 0.000001 off white still counts as white.
    /// </summary>
    public bool IsActive() =>
        postExposure.Value != 0 || contrast.Value != 0 || colorFilter.DiffersFrom(Color.White) || hueShift.Value != 0 || saturation.Value != 0;

    public bool IsTileCompatible() => true;
}
