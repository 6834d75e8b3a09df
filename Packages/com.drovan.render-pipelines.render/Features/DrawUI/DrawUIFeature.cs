using Engine;

namespace Drovan.Rendering;

/// <summary>
/// Draws the layer "UI" over the finished picture, in a renderer that is marked as one for the user interface. Every
/// renderer that has the feature leaves that layer out of its transparent objects.
/// </summary>
public sealed class DrawUIFeature : FrameGraphRenderFeature<FrameGraphRenderFeatureData>
{
    public DrawUIFeature()
    {
        AddPassCreator<DrawUIPassCreator>();
        AddPassCreator<UIFinalPassCreator>();
    }

    public override bool supportOnlyBackBuffer => true;
}

public sealed class DrawUIPassCreator : RendererPassCreator<DrawUIPass>
{
    /// <summary>Without a layer of that name it is the last one.</summary>
    protected override DrawUIPass CreateRendererPass(FrameGraphRendererData rendererData) =>
        new(rendererData.forwardShaderTagIds, "Draw UI Pass", 1 << (Layers.FromName("UI") & 31), isPreviewRenderer: false);
}

public sealed class UIFinalPassCreator : RendererPassCreator<UIFinalPass>
{
    protected override UIFinalPass CreateRendererPass(FrameGraphRendererData rendererData) => new(isPreviewRenderer: false);
}
