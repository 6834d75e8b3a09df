namespace Drovan.Rendering;

/// <summary>Stands where a feature is missing.</summary>
public sealed class InvalidRenderFeature : FrameGraphRenderFeature<FrameGraphRenderFeatureData>;

/// <summary>Stands where a creator is missing.</summary>
public sealed class InvalidPassCreator : RendererPassCreator<RendererBasePass>
{
    protected override RendererBasePass? CreateRendererPass(FrameGraphRendererData rendererData) => null;
}
