/*
 * Collects the camera's lamps, notes in the shared LightClusterData whether there are any to
 * cluster, and uploads them. AddFrameGraphPass decides which pass is needed, LocalSetupFunction
 * declares the buffer, and LocalRenderFunction fills it. The passes built on ClusterComputePass
 * read hasClusterLight and this buffer during their own setup, so this one has to be set up before
 * them.
 */
using System.Runtime.CompilerServices;

namespace Drovan.Rendering;

/// <summary>The first step of clustering on the device: it uploads the camera's lamps.</summary>
public sealed class LightClusteringPreparePass : RendererBasePass
{
    private LightClusterData m_LightClusterData = null!;
    private ClusteredLights _lights;
    private LightBuffer[] _records = [];

    public override void AddFrameGraphPass(FrameGraph frameGraph, RenderingData renderingData, FrameData frameData)
    {
        m_RenderingData = renderingData;
        m_LightClusterData = frameData.Get<LightClusterData>();
        _lights = new ClusteredLights(renderingData.lightData);
        m_LightClusterData.directionalLightCount = _lights.directionalLightCount;
        m_LightClusterData.hasClusterLight = _lights.lightCount > 0;
        if (m_LightClusterData.hasClusterLight)
        {
            m_Builder = frameGraph.AddPass(
                "LightClusterBlock", FGPassFlag.AsyncCompute, m_LightClusterData, hasSample: false, supportRenderPass: false, this);
            return;
        }
        m_LightClusterData.InValid();
        // With nothing to cluster, a positive lightOffset still needs a pass, whose render step
        // only publishes the state without clusters. Otherwise no pass is added.
        if (_lights.lightOffset > 0)
            m_Builder = ClusteredLights.AddDefaultPass(frameGraph, this);
    }

    public override void LocalSetupFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        // The size is exact because ClusterComputePass.LightCount reads the number of lamps back
        // from this descriptor.
        if (m_LightClusterData.hasClusterLight)
            m_LightClusterData.lightBuffer = ClusterComputePass.CreateBuffer(m_Builder, "LightBuffer", _lights.lightCount, Unsafe.SizeOf<LightBuffer>());
    }

    public override void LocalRenderFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        CommandBufferEx cmd = context.CurrentCommandBufferEX;
        if (!m_LightClusterData.hasClusterLight)
        {
            _lights.PublishWithoutClusters(cmd);
            return;
        }
        // Grows to twice the need: 10 lamps allocate 20 records, which then serve up to 20 lamps.
        // Records past lightCount may be stale, hence the slice in the upload below.
        if (_records.Length < _lights.lightCount)
            _records = new LightBuffer[_lights.lightCount * 2];
        _lights.CopyTo(_records, m_RenderingData.lightData);
        cmd.SetGlobalInteger(ClusterShaderNames.DirectionalCount, _lights.directionalLightCount);
        cmd.DisableShaderKeyword(ClusterShaderNames.InBlocks);
        cmd.SetBufferData<LightBuffer>(m_LightClusterData.lightBuffer!.computeBuffer!, _records.AsSpan(0, _lights.lightCount));
    }
}
