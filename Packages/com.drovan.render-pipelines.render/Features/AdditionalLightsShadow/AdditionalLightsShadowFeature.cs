namespace Drovan.Rendering;

/// <summary>Spot and point lights throw shadows, through one atlas for each camera.</summary>
public sealed class AdditionalLightsShadowFeature : FrameGraphRenderFeature<FrameGraphRenderFeatureData>
{
    public AdditionalLightsShadowFeature()
    {
        AddPassCreator<AdditionalLightsShadowPassCreator>();
        AddDependency<AdditionalLightsFeature>();
    }

    public override bool supportOnlyBackBuffer => true;
}

public sealed class AdditionalLightsShadowPassCreator : PlainPassCreator<AdditionalLightsShadowPass>;
