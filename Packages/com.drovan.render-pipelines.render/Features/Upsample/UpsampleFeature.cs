namespace Drovan.Rendering;

public sealed class UpsampleFeature : FrameGraphRenderFeature<FrameGraphRenderFeatureData>;
