using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>Point and spot lights. Only the passes of the way in use are made.</summary>
public sealed class AdditionalLightsFeature : FrameGraphRenderFeature<AdditionalLightsFeatureData>
{
    public AdditionalLightsFeature()
    {
        AddPassCreator<LightClusteringPassCreator>(BeforePassCreation);
        AddPassCreator<MinMaxZComputePassCreator>(BeforePassCreation);
        AddPassCreator<BitonicSortComputePassCreator>(BeforePassCreation);
        AddPassCreator<ZBinningComputePassCreator>(BeforePassCreation);
        AddPassCreator<SliceCullingComputePassCreator>(BeforePassCreation);
        AddPassCreator<JobLightClusterPassCreator>(BeforePassCreation);
    }

    private bool BeforePassCreation(RendererPassCreator passCreator, FrameGraphRenderer renderer) =>
        GraphicsCapabilities.Current.SupportsConstantBuffers
        && passCreator is ILightClusterMode mode
        && (featureData as AdditionalLightsFeatureData)?.additionalLightsUsage == mode.additionalLightsUsage;
}

public sealed class LightClusteringPassCreator : PlainPassCreator<LightClusteringPreparePass>, ILightClusterMode
{
    public AdditionalLightsUsage additionalLightsUsage => AdditionalLightsUsage.LightClusterGPU;
}

public sealed class MinMaxZComputePassCreator : PlainPassCreator<MinMaxZComputePass>, ILightClusterMode
{
    public AdditionalLightsUsage additionalLightsUsage => AdditionalLightsUsage.LightClusterGPU;
}

public sealed class BitonicSortComputePassCreator : PlainPassCreator<BitonicSortComputePass>, ILightClusterMode
{
    public AdditionalLightsUsage additionalLightsUsage => AdditionalLightsUsage.LightClusterGPU;
}

public sealed class ZBinningComputePassCreator : PlainPassCreator<ZBinningComputePass>, ILightClusterMode
{
    public AdditionalLightsUsage additionalLightsUsage => AdditionalLightsUsage.LightClusterGPU;
}

public sealed class SliceCullingComputePassCreator : PlainPassCreator<SliceCullingComputePass>, ILightClusterMode
{
    public AdditionalLightsUsage additionalLightsUsage => AdditionalLightsUsage.LightClusterGPU;
}

public sealed class JobLightClusterPassCreator : PlainPassCreator<JobLightCluster>, ILightClusterMode
{
    public AdditionalLightsUsage additionalLightsUsage => AdditionalLightsUsage.LightClusterCPU;
}
