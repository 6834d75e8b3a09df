namespace Drovan.Rendering;

public sealed class BitonicSortComputePass : RendererBasePass;
