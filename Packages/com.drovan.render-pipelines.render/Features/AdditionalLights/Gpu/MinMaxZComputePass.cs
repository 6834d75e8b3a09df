namespace Drovan.Rendering;

public sealed class MinMaxZComputePass : RendererBasePass;
