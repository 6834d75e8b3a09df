/*
 * Holds the exposure settings of a volume with their defaults, and computes nothing from them. The
 * five enums name the choices, and each has a small sealed class that closes VolumeParameter over
 * it, so that a field of Exposure can carry the choice together with its override flag. The fields
 * are readonly: a setting is changed through its parameter object, not by putting another object
 * in its place. IsActive looks at none of them.
 */
using System.Numerics;
using Engine;

namespace Drovan.Rendering;

public enum ExposureMode
{
    Fixed = 0,
    Automatic = 1,
    CurveMapping = 2,
    /// <summary>
    /// Leaves a gap at 3, so the numbers are not consecutive indexes: an array with one slot per
    /// mode would be too short for 4.
    /// </summary>
    AutomaticHistogram = 4,
}

public enum MeteringMode
{
    Average = 0,
    Spot = 1,
    CenterWeighted = 2,
    MaskWeighted = 3,
    ProceduralMask = 4,
}

public enum LuminanceSource
{
    LightingBuffer = 0,
    ColorBuffer = 1,
}

public enum TargetMidGray
{
    Grey125 = 0,
    Grey14 = 1,
    Grey18 = 2,
}

public enum AdaptationMode
{
    Fixed = 0,
    Progressive = 1,
}

public sealed class ExposureModeParameter(ExposureMode value, bool isOverridden = false)
    : VolumeParameter<ExposureMode>(value, isOverridden);

public sealed class MeteringModeParameter(MeteringMode value, bool isOverridden = false)
    : VolumeParameter<MeteringMode>(value, isOverridden);

public sealed class LuminanceSourceParameter(LuminanceSource value, bool isOverridden = false)
    : VolumeParameter<LuminanceSource>(value, isOverridden);

public sealed class TargetMidGrayParameter(TargetMidGray value, bool isOverridden = false)
    : VolumeParameter<TargetMidGray>(value, isOverridden);

public sealed class AdaptationModeParameter(AdaptationMode value, bool isOverridden = false)
    : VolumeParameter<AdaptationMode>(value, isOverridden);

/// <summary>How the eye gets used to the light. Only stored.</summary>
[VolumeMenu("Exposure")]
public sealed class Exposure : VolumeComponent
{
    public readonly ExposureModeParameter mode = new(ExposureMode.Fixed);
    public readonly MeteringModeParameter meteringMode = new(MeteringMode.CenterWeighted);
    public readonly LuminanceSourceParameter luminanceSource = new(LuminanceSource.ColorBuffer);
    public readonly FloatParameter fixedExposure = new(0);
    public readonly FloatParameter compensation = new(0);
    public readonly FloatParameter limitMin = new(-1);
    public readonly FloatParameter limitMax = new(14);
    /// <summary>
    /// Runs from the point (-10, -10) to (20, 20), so by default an input comes out unchanged: 5
    /// gives 5.
    /// </summary>
    public readonly CurveParameter curveMap = new(AnimationCurve.Linear(-10, -10, 20, 20));
    /// <summary>
    /// Lies 2 below curveMap along the whole line: 5 gives 3.
    /// </summary>
    public readonly CurveParameter limitMinCurveMap = new(AnimationCurve.Linear(-10, -12, 20, 18));
    /// <summary>
    /// Lies 2 above curveMap: 5 gives 7, so the default limits span a band 4 wide.
    /// </summary>
    public readonly CurveParameter limitMaxCurveMap = new(AnimationCurve.Linear(-10, -8, 20, 22));
    public readonly AdaptationModeParameter adaptationMode = new(AdaptationMode.Progressive);
    public readonly FloatParameter adaptationSpeedDarkToLight = new(3, min: 0.001f);
    public readonly FloatParameter adaptationSpeedLightToDark = new(1, min: 0.001f);
    public readonly TextureParameter weightTextureMask = new(null);
    public readonly FloatRangeParameter histogramPercentages = new(new Vector2(40, 90), min: 0, max: 100);
    public readonly BoolParameter histogramUseCurveRemapping = new(false);
    public readonly TargetMidGrayParameter targetMidGray = new(TargetMidGray.Grey125);
    public readonly BoolParameter centerAroundExposureTarget = new(false);
    public readonly Vector2Parameter proceduralCenter = new(new Vector2(0.5f), interpolates: false);
    public readonly Vector2Parameter proceduralRadii = new(new Vector2(0.3f), interpolates: false);
    public readonly FloatParameter maskMinIntensity = new(-30);
    public readonly FloatParameter maskMaxIntensity = new(30);
    public readonly FloatParameter proceduralSoftness = new(0.5f, min: 0, interpolates: false);

    /// <summary>
    /// No setting switches this off, so a reader has to look at the mode itself.
    /// </summary>
    public bool IsActive() => true;
}
