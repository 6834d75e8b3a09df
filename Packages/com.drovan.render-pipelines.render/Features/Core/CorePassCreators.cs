/*
 * Gives every core pass a creator type of its own, so that a feature can name the pass as the type
 * argument of AddPassCreator. The plain creators take their behaviour from PlainPassCreator, while
 * InvalidPassCreator overrides creation itself and yields no pass.
 */
namespace Drovan.Rendering;

public sealed class CopyColorPassCreator : PlainPassCreator<CopyColorPass>;

public sealed class CopyDepthPassCreator : PlainPassCreator<CopyDepthPass>;

public sealed class DeferredPassCreator : PlainPassCreator<DeferredPass>;

public sealed class DepthPrepassCreator : PlainPassCreator<DepthPrepass>;

public sealed class DrawObjectPassCreator : PlainPassCreator<DrawObjectPass>;

public sealed class DrawSkyBoxPassCreator : PlainPassCreator<DrawSkyBoxPass>;

public sealed class FinalBlitPassCreator : PlainPassCreator<FinalBlitPass>;

public sealed class GBufferPassCreator : PlainPassCreator<GBufferPass>;

public sealed class MainLightShadowPassCreator : PlainPassCreator<MainLightShadowPass>;

public sealed class RenderObjectPassCreator : PlainPassCreator<RenderObjectPass>;

public sealed class UpscalePassCreator : PlainPassCreator<UpscalePass>;

/// <summary>Stands where a creator is missing.</summary>
public sealed class InvalidPassCreator : RendererPassCreator<RendererBasePass>
{
    /// <summary>
    /// A null result means that no pass comes of this creator, so callers have to allow for it.
    /// </summary>
    protected override RendererBasePass? CreateRendererPass(FrameGraphRendererData rendererData) => null;
}
