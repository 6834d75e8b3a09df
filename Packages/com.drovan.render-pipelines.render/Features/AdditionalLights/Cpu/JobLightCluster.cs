namespace Drovan.Rendering;

public sealed class JobLightCluster : RendererBasePass;
