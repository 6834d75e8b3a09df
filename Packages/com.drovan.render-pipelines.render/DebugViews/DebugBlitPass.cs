using Engine;

namespace Drovan.Rendering;

/// <summary>Brings a debug view to the window or the camera's texture as it is, without any effect.</summary>
public sealed class DebugBlitPass : RendererBasePass
{
    private const string m_PassName = "DebugBlitPass";

    private readonly Material? m_BlitMaterial = RendererResource.BlitMaterial;

    /// <param name="colorAttachment">Not used: the renderer's colour target is copied.</param>
    public void AddFrameGraphPass(FrameGraph frameGraph, RenderingData renderingData, TextureResource? colorAttachment)
    {
        m_RenderingData = renderingData;
        m_Builder = frameGraph.AddPass(m_PassName, FGPassFlag.NeverCull, null, hasSample: true, supportRenderPass: false, this);
    }

    public override void LocalSetupFunction(RenderPipelineContext context, FrameGraphPass pass) =>
        m_Builder.ConsumeResource(m_RenderingData.rendererColorTargetResource);

    public override void LocalRenderFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        if (m_RenderingData.onlyBackBuffer)
            return; // the view is there already
        CommandBufferEx cmd = context.CurrentCommandBufferEX;
        cmd.DisableShaderKeyword(ShaderKeywordStrings.LinearToSRGBConversion); // the window encodes by itself
        cmd.SetDynamicTexture(ShaderPropertyId._SourceTex, m_RenderingData.rendererColorTargetResource!);
        cmd.SetCameraTarget(m_RenderingData.cameraData);
        cmd.DrawFullScreen(m_BlitMaterial, 0);
    }
}
