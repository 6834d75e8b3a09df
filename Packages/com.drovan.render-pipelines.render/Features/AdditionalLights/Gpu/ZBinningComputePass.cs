namespace Drovan.Rendering;

public sealed class ZBinningComputePass : RendererBasePass;
