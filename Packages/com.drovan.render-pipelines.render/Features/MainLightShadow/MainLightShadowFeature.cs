/*
 * Gives a renderer the pass that draws the main light's shadow cascades, and carries a serialised
 * shadow switch that is on by default.
 */
namespace Drovan.Rendering;

public sealed class MainLightShadowFeature : FrameGraphRenderFeature<MainLightShadowFeatureData>
{
    public MainLightShadowFeature() => AddPassCreator<MainLightShadowPassCreator>();

    public override bool supportOnlyBackBuffer => true;
}

[Serializable]
public sealed class MainLightShadowFeatureData : FrameGraphRenderFeatureData
{
    public bool isShadowEnabled = true;
}

public sealed class MainLightShadowPassCreator : PlainPassCreator<MainLightShadowPass>;
