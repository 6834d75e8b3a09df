/*
 * Runs one kernel over the uploaded lamps, which gets the camera's view matrix and writes to three
 * buffers with an entry for each lamp. Declare creates those buffers and stores them in the shared
 * record, where ZBinningComputePass picks up minMaxZs; Compute binds them, dispatches and
 * publishes the index buffer to later shaders.
 */
using Engine;

namespace Drovan.Rendering;

/// <summary>Finds the depths of each lamp, and numbers the lamps for the sort.</summary>
public sealed class MinMaxZComputePass() : ClusterComputePass("MinMaxZJob")
{
    private const int LightsInGroup = 32;

    private ComputeShader m_MinMaxZComputeShader = null!;
    private int kernel;

    private protected override ComputeShader Shader => m_MinMaxZComputeShader;

    private protected override void TakeShader(ComputeShader shader)
    {
        // Must be stored first, since FindKernel looks the name up through the Shader property.
        m_MinMaxZComputeShader = shader;
        kernel = FindKernel("MinMaxZJob");
    }

    private protected override void Declare(LightClusterData record)
    {
        m_Builder.ConsumeResource(record.lightBuffer);
        record.minMaxZs = CreateBuffer(m_Builder, "minMaxZs", LightCount, 2 * sizeof(float));
        record.meanZs = CreateBuffer(m_Builder, "meanZs", LightCount, sizeof(float));
        record.lightIndexBuffer = CreateBuffer(m_Builder, "lightIndexBuffer", LightCount, sizeof(int));
    }

    private protected override void Compute(CommandBufferEx cmd, LightClusterData record)
    {
        cmd.SetComputeMatrixParam(m_MinMaxZComputeShader, "worldToViewMatrix", m_RenderingData.cameraData.camera.WorldToCamera);
        Bind(cmd, kernel, "lights", record.lightBuffer);
        Bind(cmd, kernel, "minMaxZs", record.minMaxZs);
        Bind(cmd, kernel, "meanZs", record.meanZs);
        Bind(cmd, kernel, "lightIndexBuffer", record.lightIndexBuffer);
        // The added group covers the remainder of the division: 31 lamps take 1 group, 33 take 2.
        // An exact multiple gets one to spare, so 32 also take 2.
        cmd.DispatchCompute(m_MinMaxZComputeShader, kernel, LightCount / LightsInGroup + 1, 1, 1);
        cmd.SetGlobalBuffer(ClusterShaderNames.LightIndices, record.lightIndexBuffer!.computeBuffer!);
    }
}
