/*
 * Draws the colour target, which holds picture and interface, over the camera's viewport. It joins
 * the graph under the same condition as DrawUIPass and has to run after it, since the
 * DrawUIPassData they share says whether the interface is in the camera's target already.
 */
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>Brings picture and interface to the camera's target, unless the interface was drawn there already.</summary>
public sealed class UIFinalPass(bool isPreviewRenderer) : ScreenPass
{
    private const string m_PassName = "UI FinalPass";
    private const string DecodeKeyword = "UI_SRGB_TO_LINEAR";

    private readonly bool m_IsPreviewRenderer = isPreviewRenderer;
    private Material? m_UIBlitMaterial;
    private CameraType m_CameraType;
    private RenderTargetIdentifier m_CameraTarget;
    private DrawUIPassData m_DrawUIPassData = null!;

    private Material? UIBlitMaterial => GetMaterial(ref m_UIBlitMaterial, 0);

    public override void AddFrameGraphPass(FrameGraph frameGraph, RenderingData renderingData, FrameData frameData)
    {
        m_DrawUIPassData = frameData.Get<DrawUIPassData>();
        m_RenderingData = renderingData;
        m_CameraType = renderingData.cameraData.cameraType;
        // The write to the camera's target is not declared to the graph, which would see a pass
        // without a result; NeverCull keeps it.
        if (m_CameraType == CameraType.SceneView || renderingData.isUIRendererAsset)
            AddPass(frameGraph, m_PassName, flag: FGPassFlag.NeverCull);
    }

    public override void LocalSetupFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        if (!m_RenderingData.cameraData.isBackBufferUnorm || m_CameraType == CameraType.SceneView)
            m_Builder.ConsumeResource(ColorTarget);
    }

    public override void LocalRenderFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        // Tested only now because DrawUIPass sets the flag while it renders; during
        // AddFrameGraphPass it would not yet hold this frame's answer. A missing material ends the
        // pass as well, before the target is touched.
        if (m_DrawUIPassData.hasRenderToBackBuffer || m_RenderingData.onlyBackBuffer || UIBlitMaterial is not { } material)
            return;
        CommandBufferEx cmd = context.CurrentCommandBufferEX;
        material.SetKeyword(DecodeKeyword, !m_IsPreviewRenderer && m_RenderingData.forceRenderGammaUI); // the target encodes again
        CameraData cameraData = m_RenderingData.cameraData;
        m_CameraTarget = cameraData.Target;
        cmd.SetCameraTarget(m_CameraTarget, cameraData.pixelViewport, cameraData.GetScaleBias(renderingToBackBufferTarget: true));
        cmd.SetGlobalTexture(ShaderPropertyId._SourceTex, ColorTarget);
        cmd.DrawFullScreen(material, 0);
    }
}
