using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>
/// A step of clustering on the device's compute queue. For a camera without lamps it declares nothing, and so is culled.
/// </summary>
public abstract class ClusterComputePass(string passName) : RendererBasePass
{
    private protected LightClusterData m_LightClusterData = null!;

    /// <summary>Null until the pass has been set up with one.</summary>
    private protected abstract ComputeShader Shader { get; }

    private protected int LightCount => m_LightClusterData.lightBuffer!.descriptor.count;

    /// <summary>Once, after the pass was made. Without its shader the pass computes nothing.</summary>
    public void Setup(ComputeShader? shader)
    {
        if (shader == null)
            Log.Error($"'{passName}' has no compute shader: its feature's resources must name it.");
        else
            TakeShader(shader);
    }

    public override void AddFrameGraphPass(FrameGraph frameGraph, RenderingData renderingData, FrameData frameData)
    {
        m_LightClusterData = frameData.Get<LightClusterData>();
        m_RenderingData = renderingData;
        m_Builder = frameGraph.AddPass(passName, FGPassFlag.AsyncCompute, null, hasSample: true, supportRenderPass: false, this);
    }

    public sealed override void LocalSetupFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        if (m_LightClusterData.hasClusterLight)
            Declare(m_LightClusterData);
    }

    public sealed override void LocalRenderFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        if (Shader != null)
            Compute(context.CurrentCommandBufferEX, m_LightClusterData);
    }

    internal static ComputeBufferResource CreateBuffer(GraphBuilder builder, string name, int count, int stride)
    {
        var description = new ComputeBufferDesc(count, stride, GraphicsBufferType.Default, GraphicsBufferUsage.Immutable);
        return builder.ProduceResource(builder.CreateComputeBuffer(description, name, optimized: false));
    }

    /// <summary>Keeps the shader and looks up its kernels.</summary>
    private protected abstract void TakeShader(ComputeShader shader);

    private protected abstract void Declare(LightClusterData record);

    private protected abstract void Compute(CommandBufferEx cmd, LightClusterData record);

    /// <summary>0 for one that the shader lacks.</summary>
    private protected int FindKernel(string name) => Shader.HasKernel(name) ? Shader.FindKernel(name) : 0;

    private protected void Bind(CommandBufferEx cmd, int kernel, string name, ComputeBufferResource? buffer) =>
        cmd.SetComputeBufferParam(Shader, kernel, name, buffer!.computeBuffer!);
}
