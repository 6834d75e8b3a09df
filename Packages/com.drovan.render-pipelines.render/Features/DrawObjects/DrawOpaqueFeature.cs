/*
 * Adds the forward pass for opaque objects and declares itself incompatible with DeferredFeature.
 * The creator makes a bare pass, and the handler then gives it the opaque queue, the renderer's
 * forward tags and the range.
 */
using Engine.Rendering;

namespace Drovan.Rendering;

public sealed class DrawOpaqueFeature : FrameGraphRenderFeature<DrawOpaqueFeatureData>
{
    public DrawOpaqueFeature()
    {
        AddIncompatible<DeferredFeature>();
        AddPassCreator<DrawObjectPassCreator>(afterPassCreationHandler: static (pass, renderer) =>
            (pass as DrawObjectPass)?.SetupDrawObjectPass(
                DrawObjectQueue.Opaque, renderer.rendererData.forwardShaderTagIds, "Draw Opaque Pass", RenderQueueRange.Opaque));
    }

    public override bool supportOnlyBackBuffer => true;
}

[Serializable]
public sealed class DrawOpaqueFeatureData : DrawObjectData;
