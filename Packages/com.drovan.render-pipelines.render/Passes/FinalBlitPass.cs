/*
 * Draws the renderer's colour target into the camera's texture, or into the window when there is
 * none, with FXAA if the frame asks for it. AddFrameGraphPass decides whether the pass is needed
 * and publishes the answer as hasFinalPass. Only then is it added to the graph, whose setup and
 * render callbacks use the fields stored there. The render step chooses colour encoding, target,
 * material and source, draws, and resets its keywords.
 */
using System.Numerics;
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>Brings the camera's picture to the window or its texture, when no other pass does.</summary>
public sealed class FinalBlitPass : RendererBasePass
{
    private const string m_PassName = "FinalBlitPass";

    private bool m_EnableFXAA;
    private SubmitPassData m_SubmitPassData = null!;
    private Material? m_FXAAMaterial;

    public override void AddFrameGraphPass(FrameGraph frameGraph, RenderingData renderingData, FrameData frameData)
    {
        m_RenderingData = renderingData;
        m_EnableFXAA = renderingData.antiAliasingMethod == AntiAliasingMethod.FXAA;
        m_SubmitPassData = frameData.Get<SubmitPassData>();
        // One failing condition is enough to drop the pass: with hasUberPost set, for example,
        // hasFinalPass is false and m_Builder is not renewed.
        renderingData.hasFinalPass = renderingData.shouldRenderToBackBufferOrRT
            && !renderingData.hasUberPost && !renderingData.onlyBackBuffer && !renderingData.upsampleEnabled;
        if (renderingData.hasFinalPass)
            m_Builder = frameGraph.AddPass(m_PassName, FGPassFlag.None, null, hasSample: true, supportRenderPass: false, this);
    }

    public override void LocalSetupFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        // Each resource is consumed and then produced again, which orders this pass after earlier
        // writers and before later users.
        m_Builder.ProduceResource(m_Builder.ConsumeResource(m_RenderingData.rendererColorTargetResource));
        m_Builder.ProduceResource(m_Builder.ConsumeResource(m_SubmitPassData.epilogueResource));
    }

    public override void LocalRenderFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        CommandBufferEx cmd = context.CurrentCommandBufferEX;
        CameraData cameraData = m_RenderingData.cameraData;
        // The window takes encoded colours; a texture encodes by itself when its format does.
        bool encode = m_RenderingData.shouldRenderToBackBufferOrRT && cameraData.targetTexture == null
            && GraphicsSettings.ColorSpace == ColorSpace.Linear;
        cmd.SetKeyword(ShaderKeywordStrings.LinearToSRGBConversion, encode);
        cmd.SetKeyword(PassKeywordStrings.UI_LINEAR_TO_SRGB, m_RenderingData.shouldModifyGamma);

        RenderTargetIdentifier destination = cameraData.targetTexture != null
            ? cameraData.targetTexture
            : BuiltinRenderTarget.CameraTarget;
        // Load matters when the viewport covers only part of the target: what lies outside it is
        // kept.
        cmd.SetRenderTargetIdentifier(destination, LoadAction.Load, StoreAction.Store);
        cmd.SetViewport(cameraData.pixelViewport);
        cmd.SetGlobalVector(ShaderPropertyId._ScaleBias, cameraData.GetScaleBias(renderingToBackBufferTarget: true));

        Material? material = m_EnableFXAA ? m_FXAAMaterial ??= CreateMaterial(0) : RendererResource.BlitMaterial;
        // The two shaders read their input under different names, so this choice has to follow the
        // same flag as the material.
        int source = m_EnableFXAA ? PassShaderPropertyId._FXAAInputTexture : ShaderPropertyId._SourceTex;
        cmd.SetDynamicTexture(source, m_RenderingData.rendererColorTargetResource!);
        // Without a material nothing is drawn, but the keywords below are still reset.
        if (material is not null)
            cmd.DrawProcedural(Matrix4x4.Identity, material, 0, MeshTopology.Triangles, 3, 1);
        // Other blits use the same shader and want their colours as they are.
        cmd.DisableShaderKeyword(ShaderKeywordStrings.LinearToSRGBConversion);
        cmd.DisableShaderKeyword(PassKeywordStrings.UI_LINEAR_TO_SRGB);
    }

    public override void Dispose()
    {
        EngineObject.Destroy(m_FXAAMaterial);
        // The ??= in the render step looks only at the plain reference, so a destroyed material
        // left here would be used again.
        m_FXAAMaterial = null;
    }
}
