/*
 * Brackets stretches of the frame graph with profiling samples and sends a camera's recorded
 * commands to the engine. Each pass keeps its name when it is added, because the commands are
 * recorded only later, when the graph runs it. The passes are marked as never culled, since their
 * effect is on the command buffer and not on a resource that another pass reads.
 */
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>Opens a profiling sample around the passes that follow.</summary>
public sealed class BeginSamplePass : RendererBasePass
{
    private string m_Name = "";

    public void AddFrameGraphPass(FrameGraph frameGraph, string name)
    {
        m_Name = name;
        // No sample of the pass's own is asked for: it would overlap with the one opened here,
        // which has to outlast the pass.
        m_Builder = frameGraph.AddPass(name, FGPassFlag.NeverCull, null, hasSample: false, supportRenderPass: false, this);
    }

    public override void LocalRenderFunction(RenderPipelineContext context, FrameGraphPass pass) => context.CurrentCommandBufferEX.BeginSample(m_Name);
}

/// <summary>
/// Closes a sample by name, so it needs the name that was given to the matching BeginSamplePass.
/// </summary>
public sealed class EndSamplePass : RendererBasePass
{
    private string m_Name = "";

    public void AddFrameGraphPass(FrameGraph frameGraph, string name)
    {
        m_Name = name;
        m_Builder = frameGraph.AddPass(name, FGPassFlag.NeverCull, null, hasSample: false, supportRenderPass: false, this);
    }

    public override void LocalRenderFunction(RenderPipelineContext context, FrameGraphPass pass) => context.CurrentCommandBufferEX.EndSample(m_Name);
}

/// <summary>Ends a camera: closes the renderer's sample and has everything drawn that was recorded.</summary>
public sealed class SubmitPass : RendererBasePass
{
    private string m_Name = "";
    private SubmitPassData m_SubmitPassData = null!;

    public void AddFrameGraphPass(FrameGraph frameGraph, RenderingData renderingData, string name, FrameData frameData)
    {
        m_Builder = frameGraph.AddPass(name, FGPassFlag.NeverCull, null, hasSample: false, supportRenderPass: false, this);
        m_Name = name;
        m_RenderingData = renderingData;
        m_SubmitPassData = frameData.Get<SubmitPassData>();
    }

    public override void LocalSetupFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        // SetupPerCameraConstants makes this resource in its own set-up, which therefore has to
        // come before this one.
        m_Builder.ConsumeResource(m_SubmitPassData.epilogueResource);
        if (m_RenderingData.onlyBackBuffer)
            m_Builder.ConsumeResource(m_RenderingData.rendererColorTargetResource);
    }

    public override void LocalRenderFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        CommandBufferEx cmd = context.CurrentCommandBufferEX;
        // The end of the sample must be in the buffer before that is executed, and the buffer must
        // be executed before Submit.
        cmd.EndSample(m_Name);
        context.ExecuteCommandBufferAutoAsync(cmd);
        RenderContext engine = context.Context;
        // The inverted culling is in force for this camera's Submit and is put back to false
        // afterwards, so it does not carry over to the next camera.
        engine.InvertCulling = m_RenderingData.cameraData.invertCulling;
        engine.Submit();
        engine.InvertCulling = false;
    }
}
