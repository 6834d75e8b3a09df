/*
 * Sets up deferred shading from three passes and excludes DrawOpaqueFeature. Each creator brings a
 * handler that finishes its pass once it exists: the lighting pass gets its material, the G-buffer
 * pass its stencil states, the forward-only pass its queue, tags and range.
 */
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>Opaque objects are lit after all of them were drawn; those that cannot are drawn afterwards.</summary>
public sealed class DeferredFeature : FrameGraphRenderFeature<DeferredFeatureData>
{
    public DeferredFeature()
    {
        AddIncompatible<DrawOpaqueFeature>();
        AddPassCreator<DeferredPassCreator>(afterPassCreationHandler: static (pass, _) =>
            (pass as DeferredPass)?.InitStencilDeferredMaterial());
        // Zero is only the base reference; the pass sets the type of material for each state block
        // itself.
        AddPassCreator<GBufferPassCreator>(afterPassCreationHandler: static (pass, _) =>
            (pass as GBufferPass)?.SetupGBufferPass(StencilState.Default, 0));
        AddPassCreator<DrawObjectPassCreator>(afterPassCreationHandler: static (pass, renderer) =>
            (pass as DrawObjectPass)?.SetupDrawObjectPass(
                DrawObjectQueue.ForwardOnly, renderer.rendererData.forwardOnlyShaderTagIds, "Draw Opaque Only Pass", RenderQueueRange.Opaque));
    }
}

[Serializable]
public sealed class DeferredFeatureData : DrawObjectData;

public sealed class GBufferPassCreator : PlainPassCreator<GBufferPass>;

public sealed class DeferredPassCreator : PlainPassCreator<DeferredPass>;
