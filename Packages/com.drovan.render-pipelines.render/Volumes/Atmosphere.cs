using Engine;

namespace Drovan.Rendering;

/// <summary>A sky worked out from the air. Only its switch is there yet.</summary>
[VolumeMenu("Atmosphere")]
public sealed class Atmosphere : VolumeComponent
{
    public readonly BoolParameter enable = new(false);

    public bool IsActive() => enable.Value;
}
