namespace Drovan.Rendering;

/// <summary>Dynamic resolution: cameras draw fewer pixels, and a pass brings the picture to its full size.</summary>
public sealed class DRSFeature : FrameGraphRenderFeature<FrameGraphRenderFeatureData>
{
    public DRSFeature() => AddPassCreator<UpscalePassCreator>();
}

public sealed class UpscalePassCreator : PlainPassCreator<UpscalePass>;
