namespace Drovan.Rendering;

public sealed class GBufferPass : RendererBasePass;
