using Engine;

namespace Drovan.Rendering;

/// <summary>One colour for the dark parts and one for the bright ones.</summary>
[VolumeMenu("Split Toning")]
public sealed class SplitToning : VolumeComponent
{
    public readonly ColorParameter shadows = new(NeutralValues.Grey);
    public readonly ColorParameter highlights = new(NeutralValues.Grey);
    public readonly FloatParameter balance = new(0, min: -100, max: 100);

    public bool IsActive() => shadows.DiffersFrom(NeutralValues.Grey) || highlights.DiffersFrom(NeutralValues.Grey);

    public bool IsTileCompatible() => true;
}
