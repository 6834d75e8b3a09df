using Engine;

namespace Drovan.Rendering;

/// <summary>Fills the depth bins with the first and the last sorted lamp that reach each.</summary>
public sealed class ZBinningComputePass() : ClusterComputePass("Z-Binning Pass")
{
    /// <summary>Fewer elements, of four bins each, get the small dispatch.</summary>
    private const int FewElements = 320;

    private int zBinningKernel;
    private DepthBins _bins;

    private protected override void FindKernels() => zBinningKernel = FindKernel("ZBinning");

    private protected override void Declare(LightClusterData record)
    {
        Camera camera = m_RenderingData.cameraData.camera;
        _bins = new DepthBins(camera.NearClipPlane, camera.FarClipPlane);
        record.zBinningBuffer = CreateBuffer(m_Builder, "Z-Binning Buffer", _bins.binCount / 4, 4 * sizeof(uint));
        m_Builder.ConsumeResource(record.minMaxZs);
    }

    private protected override void Compute(CommandBufferEx cmd, LightClusterData record)
    {
        Bind(cmd, zBinningKernel, "minMaxZs", record.minMaxZs);
        Bind(cmd, zBinningKernel, "ZBinningBuffer", record.zBinningBuffer);
        cmd.SetComputeIntParam(Shader, "_LightCount", LightCount);
        cmd.SetComputeIntParam(Shader, "binOffset", _bins.zBinOffset);
        cmd.SetComputeFloatParam(Shader, "zFactor", _bins.maxZFactor);
        _bins.Publish(cmd, record);
        int groups = record.zBinningBuffer!.descriptor.count < FewElements ? 4 : 8;
        cmd.DispatchCompute(Shader, zBinningKernel, groups, groups, 1);
        cmd.SetGlobalBuffer(PassShaderPropertyId._AdditionalLightsZBins, record.zBinningBuffer.computeBuffer!);
    }
}
