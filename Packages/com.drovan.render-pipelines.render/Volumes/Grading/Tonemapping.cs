using Engine;

namespace Drovan.Rendering;

public enum TonemappingMode
{
    None = 0,
    OptimizedACES = 1,
    ACES = 2,
    Neutral = 3,
}

public sealed class TonemappingModeParameter(TonemappingMode value, bool isOverridden = false)
    : VolumeParameter<TonemappingMode>(value, isOverridden);

/// <summary>How light brighter than white is brought onto the screen; without it, it is cut off.</summary>
[VolumeMenu("Tonemapping")]
public sealed class Tonemapping : VolumeComponent
{
    public readonly TonemappingModeParameter mode = new(TonemappingMode.None);

    public bool IsActive() => mode.Value != TonemappingMode.None;

    public bool IsTileCompatible() => true;
}
