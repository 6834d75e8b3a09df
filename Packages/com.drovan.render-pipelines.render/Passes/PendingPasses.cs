namespace Drovan.Rendering;

// Passes that features make but that draw nothing yet: they add nothing to the frame.

public sealed class DepthPrepass : RendererBasePass;

public sealed class GBufferPass : RendererBasePass;

public sealed class DeferredPass : RendererBasePass;

public sealed class MainLightShadowPass : RendererBasePass;

public sealed class UpscalePass : RendererBasePass;

public sealed class LightClusteringPreparePass : RendererBasePass;

public sealed class MinMaxZComputePass : RendererBasePass;

public sealed class BitonicSortComputePass : RendererBasePass;

public sealed class ZBinningComputePass : RendererBasePass;

public sealed class SliceCullingComputePass : RendererBasePass;

public sealed class JobLightCluster : RendererBasePass;
