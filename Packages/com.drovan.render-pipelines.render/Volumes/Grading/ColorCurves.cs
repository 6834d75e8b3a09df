/*
 * Stores eight curves behind one switch. The first four start as the straight line from (0, 0) to
 * (1, 1), which returns its input; the other four start without keys and pass 0.5, their neutral
 * level, as zeroValue.
 */
using Engine;

namespace Drovan.Rendering;

/// <summary>Curves over brightness as it is seen, over hue and over saturation. In the last four, 0.5 changes nothing.</summary>
[VolumeMenu("Color Curves")]
public sealed class ColorCurves : VolumeComponent
{
    public readonly BoolParameter isActive = new(false);
    public readonly TextureCurveParameter master = new(AnimationCurve.Linear(0, 0, 1, 1), zeroValue: 0, loops: false);
    public readonly TextureCurveParameter red = new(AnimationCurve.Linear(0, 0, 1, 1), zeroValue: 0, loops: false);
    public readonly TextureCurveParameter green = new(AnimationCurve.Linear(0, 0, 1, 1), zeroValue: 0, loops: false);
    public readonly TextureCurveParameter blue = new(AnimationCurve.Linear(0, 0, 1, 1), zeroValue: 0, loops: false);
    /// <summary>
    /// Hue is a circle, so the two curves that run over hue loop and their ends meet; those over
    /// saturation and luminance have two separate ends.
    /// </summary>
    public readonly TextureCurveParameter hueVsHue = new(new AnimationCurve(), zeroValue: 0.5f, loops: true);
    public readonly TextureCurveParameter hueVsSat = new(new AnimationCurve(), zeroValue: 0.5f, loops: true);
    public readonly TextureCurveParameter satVsSat = new(new AnimationCurve(), zeroValue: 0.5f, loops: false);
    public readonly TextureCurveParameter lumVsSat = new(new AnimationCurve(), zeroValue: 0.5f, loops: false);

    /// <summary>
    /// The curves are not inspected: an edited curve leaves this false until the switch is set.
    /// </summary>
    public bool IsActive() => isActive.Value;

    public bool IsTileCompatible() => true;
}
