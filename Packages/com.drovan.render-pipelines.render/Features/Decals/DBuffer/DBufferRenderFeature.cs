/*
 * Wires the DBuffer decal pass into a renderer. The constructor registers a handler that runs once
 * the pass is created; it first initialises the pass's decal manager and then subscribes the
 * pre-cull step that relies on it.
 */
namespace Drovan.Rendering;

/// <summary>Decals are drawn into three targets before the opaque objects, whose shaders lay them over their surfaces.</summary>
public sealed class DBufferRenderFeature : FrameGraphRenderFeature<DBufferRenderFeatureData>
{
    public DBufferRenderFeature()
    {
        AddPassCreator<DBufferPassCreator>(afterPassCreationHandler: SetupDBufferRenderPass);
        // The pass works on the prepass's depth, and does not add itself while that feature is
        // off.
        AddDependency<DepthPrepassFeature>();
        // Both techniques draw the same stored decals, which would otherwise appear twice.
        AddIncompatible<ScreenSpaceDecalFeature>();
    }

    private static void SetupDBufferRenderPass(RendererBasePass rendererBasePass, FrameGraphRenderer renderer)
    {
        if (rendererBasePass is not DBufferPass pass)
            return;
        pass.SetupDBufferPass();
        renderer.AddOnCameraPreCull(pass.OnCameraPreCull, "DBuffer PreCull");
    }
}

[Serializable]
public sealed class DBufferRenderFeatureData : DecalFeatureData;

public sealed class DBufferPassCreator : PlainPassCreator<DBufferPass>;
