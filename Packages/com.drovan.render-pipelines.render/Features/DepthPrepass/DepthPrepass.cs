namespace Drovan.Rendering;

public sealed class DepthPrepass : RendererBasePass;
