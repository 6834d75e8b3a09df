/*
 * Adds a sky draw for cameras that are not overlays and whose clear mode is Skybox.
 * AddFrameGraphPass keeps the frame's data and decides whether there is a pass at all;
 * LocalSetupFunction declares the textures, and LocalRenderFunction sends the matrices and then
 * the sky.
 */
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>Draws the camera's sky where nothing else was drawn.</summary>
public sealed class DrawSkyBoxPass : RendererBasePass
{
    private const string m_PassName = "DrawSkyBoxPass";

    private AtmospherePassData m_AtmospherePassData = null!;

    public override void AddFrameGraphPass(FrameGraph frameGraph, RenderingData renderingData, FrameData frameData)
    {
        m_AtmospherePassData = frameData.Get<AtmospherePassData>();
        m_RenderingData = renderingData;
        CameraData cameraData = renderingData.cameraData;
        if (cameraData.renderType == CameraRenderType.Overlay || cameraData.camera.ClearMode != CameraClearMode.Skybox)
            return; // the sky would hide what is there
        m_Builder = frameGraph.AddPass(m_PassName, FGPassFlag.None, null, hasSample: true, supportRenderPass: true, this);
    }

    public override void LocalSetupFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        // The sky view texture is declared as read only if it is valid and an active Atmosphere is
        // on the volume stack; otherwise the pass does not depend on it.
        if (m_AtmospherePassData.IsDataValid()
            && m_RenderingData.postProcessData.stack is { } stack
            && stack.TryGetComponent(out Atmosphere? atmosphere)
            && atmosphere.IsActive())
        {
            m_Builder.ConsumeResource(m_AtmospherePassData.skyViewLut);
        }
        // ClearFlags.None keeps the colour and depth already drawn, which the sky must go behind.
        if (DeclareRendererTargets())
            BindRendererTargets(ClearFlags.None);
    }

    public override void LocalRenderFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        CommandBufferEx cmd = context.CurrentCommandBufferEX;
        RendererUtils.SetCameraViewProjMatrices(cmd, m_RenderingData, renderingToBackBufferTarget: false);
        // DrawSky bypasses cmd, so the matrices must be submitted before it.
        context.ExecuteCommandBufferAutoAsync(cmd);
        context.Context.DrawSky(m_RenderingData.cameraData.camera);
    }
}
