namespace Drovan.Rendering;

/// <summary>The characters nearest to the camera get shadow maps of their own, finer than the main light's cascades.</summary>
public sealed class InsetShadowFeature : FrameGraphRenderFeature<FrameGraphRenderFeatureData>
{
    public InsetShadowFeature() => AddPassCreator<InsetShadowCasterPassCreator>();
}

public sealed class InsetShadowCasterPassCreator : PlainPassCreator<InsetShadowCasterPass>;
