namespace Drovan.Rendering;

public sealed class TemporalAAFeature : FrameGraphRenderFeature<FrameGraphRenderFeatureData>;
