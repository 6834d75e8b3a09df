/*
 * Declares which passes belong to each renderer feature. The constructors do the work: they
 * register pass creators with the base class and name the features that cannot be used together.
 * Several features share DrawObjectPass, so they add a handler that runs once the pass has been
 * created and tells it which objects to draw. Features that override supportOnlyBackBuffer answer
 * true; the others keep the answer of the base class.
 */
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>Copies of the opaque picture and of the depth, for shaders that read them. Cannot be switched off.</summary>
public sealed class CopyColorDepthFeature : FrameGraphRenderFeature<FrameGraphRenderFeatureData>
{
    public CopyColorDepthFeature()
    {
        AddPassCreator<CopyColorPassCreator>();
        AddPassCreator<CopyDepthPassCreator>();
    }

    public override bool isActive
    {
        // The getter ignores what the setter stores, so after setting false a caller still reads
        // true.
        get => true;
        set => base.isActive = value;
    }

    public override bool supportOnlyBackBuffer => true;
}

/// <summary>Opaque objects are lit after all of them were drawn; those that cannot are drawn afterwards.</summary>
public sealed class DeferredFeature : FrameGraphRenderFeature<DeferredFeatureData>
{
    public DeferredFeature()
    {
        // DrawOpaqueFeature names this feature in turn; keep the two in step, since both draw the
        // opaque objects.
        AddIncompatible<DrawOpaqueFeature>();
        AddPassCreator<DeferredPassCreator>();
        AddPassCreator<GBufferPassCreator>();
        // The lambda is static and captures nothing, so the shader tags come from the renderer it
        // is handed. The cast gives null for a pass of another type, which is then left without
        // setup.
        AddPassCreator<DrawObjectPassCreator>(afterPassCreationHandler: static (pass, renderer) =>
            (pass as DrawObjectPass)?.SetupDrawObjectPass(
                DrawObjectQueue.ForwardOnly, renderer.rendererData.forwardOnlyShaderTagIds, "Draw Opaque Only Pass", RenderQueueRange.Opaque));
    }
}

/// <summary>
/// CopyDepthPass asks for the status of this feature and adds no pass of its own when it is on, so
/// switching it also changes who makes the depth copy.
/// </summary>
public sealed class DepthPrepassFeature : FrameGraphRenderFeature<DepthPrepassFeatureData>
{
    public DepthPrepassFeature() => AddPassCreator<DepthPrepassCreator>();
}

public sealed class DrawOpaqueFeature : FrameGraphRenderFeature<DrawOpaqueFeatureData>
{
    public DrawOpaqueFeature()
    {
        AddIncompatible<DeferredFeature>();
        // The same kind of pass as in DeferredFeature and over the same queue range, but with the
        // forward shader tags, so that it takes the opaque objects in general and not just those
        // left over.
        AddPassCreator<DrawObjectPassCreator>(afterPassCreationHandler: static (pass, renderer) =>
            (pass as DrawObjectPass)?.SetupDrawObjectPass(
                DrawObjectQueue.Opaque, renderer.rendererData.forwardShaderTagIds, "Draw Opaque Pass", RenderQueueRange.Opaque));
    }

    public override bool supportOnlyBackBuffer => true;
}

public sealed class DrawSkyBoxFeature : FrameGraphRenderFeature<FrameGraphRenderFeatureData>
{
    public DrawSkyBoxFeature() => AddPassCreator<DrawSkyBoxPassCreator>();

    public override bool supportOnlyBackBuffer => true;
}

public sealed class DrawTransparentFeature : FrameGraphRenderFeature<DrawTransparentFeatureData>
{
    /// <summary>What lies above is never drawn.</summary>
    private static readonly RenderQueueRange Queues = new(2501, 4000);

    /// <summary>
    /// Shares the forward shader tags with DrawOpaqueFeature; the queue range tells the two apart.
    /// A material at queue 3000 is drawn here, one at 2500 is not.
    /// </summary>
    public DrawTransparentFeature() =>
        AddPassCreator<DrawObjectPassCreator>(afterPassCreationHandler: static (pass, renderer) =>
            (pass as DrawObjectPass)?.SetupDrawObjectPass(
                DrawObjectQueue.Transparent, renderer.rendererData.forwardShaderTagIds, "Draw Transparent Pass", Queues));

    public override bool supportOnlyBackBuffer => true;
}

/// <summary>Dynamic resolution: cameras draw fewer pixels, and a pass brings the picture to its full size.</summary>
public sealed class DRSFeature : FrameGraphRenderFeature<FrameGraphRenderFeatureData>
{
    public DRSFeature() => AddPassCreator<UpscalePassCreator>();
}

public sealed class FinalBlitFeature : FrameGraphRenderFeature<FrameGraphRenderFeatureData>
{
    public FinalBlitFeature() => AddPassCreator<FinalBlitPassCreator>();

    public override bool supportOnlyBackBuffer => true;
}

public sealed class MainLightShadowFeature : FrameGraphRenderFeature<MainLightShadowFeatureData>
{
    public MainLightShadowFeature() => AddPassCreator<MainLightShadowPassCreator>();

    public override bool supportOnlyBackBuffer => true;
}

/// <summary>Draws chosen objects once more, or in another way.</summary>
[MultipleInstances(true)]
public sealed class RenderObjectFeature : FrameGraphRenderFeature<RenderObjectFeatureData>
{
    /// <summary>
    /// The renderer is not needed here, because the setup takes no arguments. Each instance of the
    /// feature runs this constructor and so registers a creator of its own.
    /// </summary>
    public RenderObjectFeature() =>
        AddPassCreator<RenderObjectPassCreator>(afterPassCreationHandler: static (pass, _) => (pass as RenderObjectPass)?.SetupRenderObjectPass());

    public override bool supportOnlyBackBuffer => true;
}

/// <summary>Stands where a feature is missing.</summary>
public sealed class InvalidRenderFeature : FrameGraphRenderFeature<FrameGraphRenderFeatureData>;
