/*
 * Registers the pass creators for clustering additional lights on the GPU or the CPU, and lets
 * only those through whose mode matches the feature data. BeforePassCreation makes that choice for
 * each creator. A setup callback then gives a finished pass what it needs: a compute shader from
 * the feature's resource asset, or a hook into the renderer's culling.
 */
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>Point and spot lights. Only the passes of the way in use are made.</summary>
public sealed class AdditionalLightsFeature : FrameGraphRenderFeature<AdditionalLightsFeatureData>
{
    public AdditionalLightsFeature()
    {
        AddPassCreator<LightClusteringPassCreator>(BeforePassCreation);
        AddPassCreator<MinMaxZComputePassCreator>(BeforePassCreation, SetupMinMaxZ);
        AddPassCreator<BitonicSortComputePassCreator>(BeforePassCreation, SetupBitonicSort);
        AddPassCreator<ZBinningComputePassCreator>(BeforePassCreation, SetupZBinning);
        AddPassCreator<SliceCullingComputePassCreator>(BeforePassCreation, SetupSliceCulling);
        AddPassCreator<JobLightClusterPassCreator>(BeforePassCreation, SetupJobLightClusterPass);
    }

    /// <summary>
    /// A creator without a mode is refused. Missing feature data, or data of another type, gives
    /// null, which equals no mode, so no pass is made.
    /// </summary>
    private bool BeforePassCreation(RendererPassCreator passCreator, FrameGraphRenderer renderer) =>
        GraphicsCapabilities.Current.SupportsConstantBuffers
        && passCreator is ILightClusterMode mode
        && (featureData as AdditionalLightsFeatureData)?.additionalLightsUsage == mode.additionalLightsUsage;

    /// <summary>
    /// The numbers here and in the next three methods are positions in the asset's shader array.
    /// Whoever reorders that array must change them too, or a pass gets another pass's shader.
    /// </summary>
    private void SetupMinMaxZ(RendererBasePass pass, FrameGraphRenderer renderer) => (pass as MinMaxZComputePass)?.Setup(GetComputeShader(0));

    private void SetupBitonicSort(RendererBasePass pass, FrameGraphRenderer renderer) => (pass as BitonicSortComputePass)?.Setup(GetComputeShader(1));

    private void SetupZBinning(RendererBasePass pass, FrameGraphRenderer renderer) => (pass as ZBinningComputePass)?.Setup(GetComputeShader(2));

    private void SetupSliceCulling(RendererBasePass pass, FrameGraphRenderer renderer) => (pass as SliceCullingComputePass)?.Setup(GetComputeShader(3));

    private static void SetupJobLightClusterPass(RendererBasePass pass, FrameGraphRenderer renderer)
    {
        // The CPU way takes no compute shader; its work is tied to the moment after a camera's
        // culling.
        if (pass is JobLightCluster cluster)
            renderer.AddOnCameraPostCull(cluster.OnCameraPostCull, "Job Light Cluster PostCull");
    }

    /// <summary>
    /// Gives null when there is no asset or its array is too short, and the pass's Setup receives
    /// that null.
    /// </summary>
    private ComputeShader? GetComputeShader(int index) =>
        featureResourceAsset != null ? featureResourceAsset.computeShaders.ElementAtOrDefault(index) : null;
}

/// <summary>
/// The mode named by a creator is what BeforePassCreation compares, so changing it moves the pass
/// to the other way.
/// </summary>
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

/// <summary>
/// The only creator here for the CPU way: when the data asks for LightClusterCPU, this one passes
/// and the GPU creators are refused.
/// </summary>
public sealed class JobLightClusterPassCreator : PlainPassCreator<JobLightCluster>, ILightClusterMode
{
    public AdditionalLightsUsage additionalLightsUsage => AdditionalLightsUsage.LightClusterCPU;
}
