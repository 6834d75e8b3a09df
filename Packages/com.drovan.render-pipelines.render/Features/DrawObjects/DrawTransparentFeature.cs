/*
 * Adds the forward pass for transparent objects. It shares its creator class with the opaque
 * feature, so the handler makes the difference: the Transparent queue gives the pass its sort
 * order, takes the interface layer out and keeps it from clearing.
 */
using Engine.Rendering;

namespace Drovan.Rendering;

public sealed class DrawTransparentFeature : FrameGraphRenderFeature<DrawTransparentFeatureData>
{
    /// <summary>What lies above is never drawn.</summary>
    private static readonly RenderQueueRange Queues = new(2501, 4000);

    public DrawTransparentFeature() =>
        AddPassCreator<DrawObjectPassCreator>(afterPassCreationHandler: static (pass, renderer) =>
            (pass as DrawObjectPass)?.SetupDrawObjectPass(
                DrawObjectQueue.Transparent, renderer.rendererData.forwardShaderTagIds, "Draw Transparent Pass", Queues));

    public override bool supportOnlyBackBuffer => true;
}

[Serializable]
public sealed class DrawTransparentFeatureData : DrawObjectData;
