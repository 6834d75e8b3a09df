namespace Drovan.Rendering;

public sealed class LightClusteringPreparePass : RendererBasePass;
