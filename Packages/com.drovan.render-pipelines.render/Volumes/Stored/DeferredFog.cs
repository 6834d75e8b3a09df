/*
 * Stores a fog mode, a colour, a range and a density, and is active only while the density is
 * above its default of 0.
 */
using Engine;

namespace Drovan.Rendering;

/// <summary>Fog by distance, laid over the lit picture. Only stored.</summary>
[VolumeMenu("Deferred Fog")]
public sealed class DeferredFog : VolumeComponent
{
    public readonly ModeParameter fogMode = new(FogMode.Linear);
    public readonly BoolParameter excludeSkybox = new(false);
    public readonly ColorParameter fogColor = new(Color.Black);
    public readonly FloatParameter fogStart = new(0, min: 0);
    public readonly FloatParameter fogEnd = new(1, min: 0);
    public readonly FloatParameter fogDensity = new(0, min: 0, max: 1);

    /// <summary>
    /// The mode is not looked at, so Linear fog also needs a density above 0.
    /// </summary>
    public bool IsActive() => fogDensity.Value > 0;

    /// <summary>
    /// Values start at 1, so the default of the enum, 0, names no mode.
    /// </summary>
    public enum FogMode
    {
        Linear = 1,
        Exp = 2,
        Exp2 = 3,
    }

    public sealed class ModeParameter(FogMode value, bool isOverridden = false) : HalfwayParameter<FogMode>(value, isOverridden);
}
