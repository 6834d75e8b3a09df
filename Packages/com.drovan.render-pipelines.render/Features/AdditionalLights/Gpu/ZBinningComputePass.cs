/*
 * Splits the camera's depth range into bins and runs a kernel that fills them from the depth
 * ranges in minMaxZs. That buffer comes from MinMaxZComputePass, whose setup therefore has to
 * precede this one. The DepthBins made in Declare size the buffer, parameterise the kernel and are
 * published to the shaders, so that writing and reading agree on the bins.
 */
using Engine;

namespace Drovan.Rendering;

/// <summary>Fills the depth bins with the first and the last sorted lamp that reach each.</summary>
public sealed class ZBinningComputePass() : ClusterComputePass("Z-Binning Pass")
{
    /// <summary>Fewer elements, of four bins each, get the small dispatch.</summary>
    private const int FewElements = 320;

    private ComputeShader zBinningShader = null!;
    private int zBinningKernel;
    private DepthBins _bins;

    private protected override ComputeShader Shader => zBinningShader;

    private protected override void TakeShader(ComputeShader shader)
    {
        zBinningShader = shader;
        zBinningKernel = FindKernel("ZBinning");
    }

    private protected override void Declare(LightClusterData record)
    {
        Camera camera = m_RenderingData.cameraData.camera;
        _bins = new DepthBins(camera.NearClipPlane, camera.FarClipPlane);
        // An element is four uints, one for each of its four bins, hence the division: 1280 bins
        // make 320 elements of 16 bytes.
        record.zBinningBuffer = CreateBuffer(m_Builder, "Z-Binning Buffer", _bins.binCount / 4, 4 * sizeof(uint));
        m_Builder.ConsumeResource(record.minMaxZs);
    }

    private protected override void Compute(CommandBufferEx cmd, LightClusterData record)
    {
        Bind(cmd, zBinningKernel, "minMaxZs", record.minMaxZs);
        Bind(cmd, zBinningKernel, "ZBinningBuffer", record.zBinningBuffer);
        cmd.SetComputeIntParam(zBinningShader, "_LightCount", LightCount);
        cmd.SetComputeIntParam(zBinningShader, "binOffset", _bins.zBinOffset);
        cmd.SetComputeFloatParam(zBinningShader, "zFactor", _bins.maxZFactor);
        _bins.Publish(cmd, record);
        // The number applies to both axes: 319 elements get 4 x 4 = 16 groups, 320 get 8 x 8 = 64.
        int groups = record.zBinningBuffer!.descriptor.count < FewElements ? 4 : 8;
        cmd.DispatchCompute(zBinningShader, zBinningKernel, groups, groups, 1);
        cmd.SetGlobalBuffer(PassShaderPropertyId._AdditionalLightsZBins, record.zBinningBuffer.computeBuffer!);
    }
}
