namespace Drovan.Rendering;

/// <summary>Decals are lit by themselves and blended over the picture of the opaque objects.</summary>
public sealed class ScreenSpaceDecalFeature : FrameGraphRenderFeature<ScreenSpaceDecalFeatureData>
{
    public ScreenSpaceDecalFeature() =>
        AddPassCreator<DecalScreenSpaceRenderPassCreator>(afterPassCreationHandler: SetupDecalScreenSpaceRenderPass);

    private static void SetupDecalScreenSpaceRenderPass(RendererBasePass rendererBasePass, FrameGraphRenderer renderer)
    {
        if (rendererBasePass is not ScreenSpaceDecalPass pass)
            return;
        pass.SetupDecalScreenSpaceRenderPass();
        renderer.AddOnCameraPreCull(pass.OnCameraPreCull, "Screen Space Decal PreCull");
    }
}

/// <summary>From how many depths the normal of the surface below a decal is found: one, five or nine. More keep edges cleaner.</summary>
public enum DecalNormalBlend
{
    Low = 0,
    Medium = 1,
    High = 2,
}

[Serializable]
public sealed class ScreenSpaceDecalFeatureData : DecalFeatureData
{
    public DecalNormalBlend normalBlend;
}

public sealed class DecalScreenSpaceRenderPassCreator : PlainPassCreator<ScreenSpaceDecalPass>;
