using Engine;

namespace Drovan.Rendering;

/// <summary>Lays the fog over the opaque picture and the sky, with what the light shafts and the volumetric fog have prepared.</summary>
public sealed class ExponentialHeightFogFeature : FrameGraphRenderFeature<FrameGraphRenderFeatureData>
{
    public ExponentialHeightFogFeature() => AddPassCreator<ExponentialHeightFogPassCreator>();
}

public sealed class ExponentialHeightFogPassCreator : PlainPassCreator<ExponentialHeightFogPass>;
