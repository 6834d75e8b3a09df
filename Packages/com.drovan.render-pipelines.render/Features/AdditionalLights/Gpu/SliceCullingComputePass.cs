namespace Drovan.Rendering;

public sealed class SliceCullingComputePass : RendererBasePass;
