using Engine;

namespace Drovan.Rendering;

/// <summary>Bright things glow. Of its two passes the <see cref="Bloom"/> settings choose one; the uber pass adds the glow.</summary>
public sealed class BloomFeature : FrameGraphRenderFeature<FrameGraphRenderFeatureData>
{
    public BloomFeature()
    {
        AddPassCreator<BloomPassCreator>();
        AddPassCreator<DualKawaseBloomPassCreator>();
        AddDependency<UberPostFeature>();
    }
}

public sealed class BloomPassCreator : PlainPassCreator<BloomPass>;

public sealed class DualKawaseBloomPassCreator : PlainPassCreator<DualKawaseBloomPass>;
