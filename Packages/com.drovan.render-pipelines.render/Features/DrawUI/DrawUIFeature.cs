namespace Drovan.Rendering;

/// <summary>Composes the user interface over the picture.</summary>
public sealed class DrawUIFeature : FrameGraphRenderFeature<FrameGraphRenderFeatureData>;
