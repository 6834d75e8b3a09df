using Engine;

namespace Drovan.Rendering;

/// <summary>Blur of what lies behind a menu. Only stored.</summary>
[VolumeMenu("Dual Blur")]
public sealed class DualBlur : VolumeComponent
{
    public readonly BoolParameter enableBackgroundBlur = new(false);
    public readonly IntParameter backgroundBlurIterations = new(1, min: 1, max: 3);
    public readonly FloatParameter backgroundBlurRadius = new(3, min: 0, max: 5);

    public bool IsActive() => enableBackgroundBlur.Value;
}
