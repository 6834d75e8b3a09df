using Engine;

namespace Drovan.Rendering;

/// <summary>Encodes the picture for a user interface that is blended in gamma space, when no other pass does.</summary>
public sealed class SrgbConvertFeature : FrameGraphRenderFeature<FrameGraphRenderFeatureData>
{
    public SrgbConvertFeature() => AddPassCreator<SrgbConvertPassCreator>();
}

public sealed class SrgbConvertPassCreator : PlainPassCreator<SrgbConvertPass>;
