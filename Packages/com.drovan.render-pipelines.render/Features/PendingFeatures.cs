namespace Drovan.Rendering;

// Features that the pipeline asks about but that have no passes yet.

/// <summary>Composes the user interface over the picture.</summary>
public sealed class DrawUIFeature : FrameGraphRenderFeature<FrameGraphRenderFeatureData>;

public sealed class TemporalAAFeature : FrameGraphRenderFeature<FrameGraphRenderFeatureData>;

public sealed class UpsampleFeature : FrameGraphRenderFeature<FrameGraphRenderFeatureData>;
