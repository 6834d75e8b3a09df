/*
 * Copies the scene's depth into the camera target with a full-screen draw, then has the context
 * draw the wire overlay there. AddFrameGraphPass stores the frame's builder, camera and data in
 * fields, which the setup and render callbacks read later, so it must run before them.
 */
using System.Numerics;
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>Gives the camera's own target the depth of the scene, and draws the wire overlay on it. No feature makes it.</summary>
public sealed class DrawGizmosPass : RendererBasePass
{
    private const string PassName = "Draw Gizmos";
    private const string CopyDepthShaderName = "Drovan/CopyDepth";

    private Camera camera = null!;
    private Material? m_CopyDepthMaterial;
    private CopyDepthPassData m_CopyDepthPassData = null!;

    public override void AddFrameGraphPass(FrameGraph frameGraph, RenderingData renderingData, FrameData frameData)
    {
        // NeverCull is needed because the setup declares only inputs: the result goes to the
        // camera target, which is not declared as an output.
        m_Builder = frameGraph.AddPass(PassName, FGPassFlag.NeverCull, null, hasSample: true, supportRenderPass: false, this);
        camera = renderingData.cameraData.camera;
        m_RenderingData = renderingData;
        m_CopyDepthPassData = frameData.Get<CopyDepthPassData>();
    }

    public override void LocalSetupFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        m_Builder.ConsumeResource(m_CopyDepthPassData.depthCopy);
        m_Builder.ConsumeResource(m_RenderingData.rendererDepthTargetResource);
    }

    public override void LocalRenderFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        // Made at the first render and kept until Dispose. While there is no material the whole
        // pass is skipped, the overlay included.
        if (m_CopyDepthMaterial == null)
            m_CopyDepthMaterial = RendererResource.CreateEngineMaterial(Shader.Find(CopyDepthShaderName));
        if (m_CopyDepthMaterial == null)
            return;
        m_CopyDepthMaterial.SetFloat("_ColorMask", (float)ColorWriteMask.None); // the picture stays
        CommandBufferEx cmd = context.CurrentCommandBufferEX;
        CameraData cameraData = m_RenderingData.cameraData;
        cmd.SetViewProjectionMatrices(cameraData.viewMatrix, cameraData.projectionMatrix);
        CopyDepthPass.SetKeywords(cmd, m_RenderingData, Downsampling.None, toDepth: true);
        cmd.SetGlobalTexture(GlobalString.CameraDepthAttachment, m_RenderingData.rendererDepthTargetResource!);
        cmd.SetGlobalVector(ShaderPropertyId._ScaleBias, cameraData.GetScaleBias(renderingToBackBufferTarget: true));
        // Load keeps the picture that is already in the target, since this draw writes no colour.
        cmd.SetRenderTargetIdentifier(BuiltinRenderTarget.CameraTarget, LoadAction.Load, StoreAction.Store);
        cmd.DrawFullScreen(m_CopyDepthMaterial, 0);
        // A global keyword outlives the draw, so later shaders would see it if it stayed on.
        cmd.DisableShaderKeyword(PassKeywordStrings._OUTPUT_DEPTH);
        // The overlay goes through the context and not through cmd, so the recorded depth copy has
        // to be submitted before it.
        context.ExecuteCommandBufferAutoAsync(cmd);
        context.Context.DrawWireOverlay(camera);
    }

    public override void Dispose()
    {
        EngineObject.Destroy(m_CopyDepthMaterial);
        m_CopyDepthMaterial = null;
    }
}
