/*
 * Stores three wheels and the limits of the ranges they work on; only the wheels decide whether
 * the effect is active.
 */
using Engine;

namespace Drovan.Rendering;

/// <summary>A wheel, a colour and a brightness, for each of three ranges of luminance.</summary>
[VolumeMenu("Shadows Midtones Highlights")]
public sealed class ShadowsMidtonesHighlights : VolumeComponent
{
    public readonly Vector4Parameter shadows = new(NeutralValues.Wheel);
    public readonly Vector4Parameter midtones = new(NeutralValues.Wheel);
    public readonly Vector4Parameter highlights = new(NeutralValues.Wheel);
    public readonly FloatParameter shadowsStart = new(0, min: 0);
    public readonly FloatParameter shadowsEnd = new(0.3f, min: 0);
    public readonly FloatParameter highlightsStart = new(0.55f, min: 0);
    public readonly FloatParameter highlightsEnd = new(1, min: 0);

    /// <summary>
    /// Moving a limit such as shadowsEnd from 0.3 to 0.5 activates nothing while the wheels are
    /// neutral, because it only changes where a neutral wheel would apply.
    /// </summary>
    public bool IsActive() => shadows.IsTurned() || midtones.IsTurned() || highlights.IsTurned();

    public bool IsTileCompatible() => true;
}
