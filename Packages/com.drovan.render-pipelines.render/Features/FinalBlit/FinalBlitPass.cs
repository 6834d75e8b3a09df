/*
 * Brings the colour target to the camera's target in one of three ways. AddFrameGraphPass decides
 * whether the pass is needed and publishes the answer as hasFinalPass. LocalSetupFunction may mark
 * the colour target so that it can lie in the back buffer itself. LocalRenderFunction does nothing
 * if it does, copies if the pixels are already the wanted ones, and otherwise draws with a shader.
 * Setup and rendering both ask IsWantedBitForBit, so what it reads must not change in between.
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
    private Vector4 scaleBiasRt;

    public override void AddFrameGraphPass(FrameGraph frameGraph, RenderingData renderingData, FrameData frameData)
    {
        m_RenderingData = renderingData;
        m_EnableFXAA = renderingData.antiAliasingMethod == AntiAliasingMethod.FXAA;
        m_SubmitPassData = frameData.Get<SubmitPassData>();
        // Written in every frame, also as false, because EncodingPass.LacksEncoding reads it to
        // learn whether another pass will encode the picture. An uber post pass, a camera that
        // uses only the back buffer, or upsampling is each enough to leave this pass out.
        renderingData.hasFinalPass = renderingData.shouldRenderToBackBufferOrRT
            && !renderingData.hasUberPost && !renderingData.onlyBackBuffer && !renderingData.upsampleEnabled;
        if (renderingData.hasFinalPass)
            m_Builder = frameGraph.AddPass(m_PassName, FGPassFlag.None, null, hasSample: true, supportRenderPass: false, this);
    }

    public override void LocalSetupFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        // The pass is added without NeverCull, so these declared writes are what ties it to the
        // rest of the graph.
        m_Builder.ProduceResource(m_Builder.ConsumeResource(m_RenderingData.rendererColorTargetResource));
        m_Builder.ProduceResource(m_Builder.ConsumeResource(m_SubmitPassData.epilogueResource));
        CameraData cameraData = m_RenderingData.cameraData;
        // The colour target can take the window's place only if it covers all of it. In a window
        // of 1920 by 1080, a viewport of that size at 0, 0 qualifies; one half as wide does not,
        // and its picture is copied or drawn.
        bool fillsWindow = cameraData.targetTexture == null && cameraData.camera.TargetTexture == null
            && cameraData.pixelViewport == new Rect(0, 0, BackBuffer.Width, BackBuffer.Height);
        // This is only an offer: LocalRenderFunction looks at LiesInBackBuffer and copies if the
        // texture was placed elsewhere.
        if (fillsWindow && CustomDynamicResolutionHandler.instance.GetCurrentScale() == 1 && IsWantedBitForBit(cameraData.WantsEncodedColors))
            m_RenderingData.rendererColorTargetResource!.CopyToBackBuffer = pass;
    }

    public override void LocalRenderFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        CommandBufferEx cmd = context.CurrentCommandBufferEX;
        CameraData cameraData = m_RenderingData.cameraData;
        // The case without a branch is a wanted picture that lies in the back buffer already: it
        // needs no command.
        if (!IsWantedBitForBit(cameraData.WantsEncodedColors))
            Draw(cmd);
        else if (!m_RenderingData.rendererColorTargetResource!.LiesInBackBuffer)
            Copy(cmd, cameraData.Target);
    }

    /// <summary>
    /// The picture needs no work any more: its pixels are those of the destination. An encoded colour read as a plain one is
    /// what the window wants.
    /// </summary>
    private bool IsWantedBitForBit(bool encode)
    {
        TextureResource color = m_RenderingData.rendererColorTargetResource!;
        // FXAA and the gamma change alter pixel values, and a scale other than 1 or another size
        // needs resampling; a copy can do none of this.
        if (m_EnableFXAA || m_RenderingData.shouldModifyGamma || color.DynamicResScale != 1 || !HasSizeOfViewport(color))
            return false;
        CameraData cameraData = m_RenderingData.cameraData;
        // The texture in the camera data goes before the camera's own, and the window comes last.
        Texture target = cameraData.targetTexture != null ? cameraData.targetTexture
            : cameraData.camera.TargetTexture != null ? cameraData.camera.TargetTexture
            : BackBuffer.Texture;
        if (target is RenderTexture { Descriptor.MsaaSamples: > 1 })
            return false; // a copy does not reach the samples, and the interface is drawn on over those
        GraphicsFormat format = color.descriptor.descriptor.GraphicsFormat;
        GraphicsFormat wanted = encode ? format.ToLinear() : format;
        // With encode, an sRGB colour format holds encoded bytes already, so a target of its
        // linear twin takes them unchanged. A linear colour format fails at IsSrgb and is drawn,
        // so that the shader path handles it. Without encode the two formats must be equal. A
        // multisampled colour target is refused in both cases.
        return (!encode || format.IsSrgb()) && target.GraphicsFormat == wanted && color.descriptor.descriptor.MsaaSamples == 1;
    }

    private bool HasSizeOfViewport(TextureResource color)
    {
        Rect viewport = m_RenderingData.cameraData.pixelViewport;
        // Fractions are cut off just as in Copy, so both mean the same size: a viewport 1279.5
        // wide matches a texture of 1279.
        return color.descriptor.descriptor.Width == (int)viewport.Width && color.descriptor.descriptor.Height == (int)viewport.Height;
    }

    private void Copy(CommandBufferEx cmd, RenderTargetIdentifier destination)
    {
        Rect viewport = m_RenderingData.cameraData.pixelViewport;
        // Reads from the texture's corner and writes at the viewport's: with a viewport at X 960,
        // texel 0 lands in column 960. Nothing is scaled or converted, so this is only valid after
        // IsWantedBitForBit returned true.
        cmd.CopyTexture(
            m_RenderingData.rendererColorTargetResource!, 0, 0, new RectInt(0, 0, (int)viewport.Width, (int)viewport.Height),
            destination, 0, 0, new Vector2Int((int)viewport.X, (int)viewport.Y));
    }

    private void Draw(CommandBufferEx cmd)
    {
        CameraData cameraData = m_RenderingData.cameraData;
        TextureResource color = m_RenderingData.rendererColorTargetResource!;
        cmd.SetKeyword(PassKeywordStrings.UI_LINEAR_TO_SRGB, m_RenderingData.shouldModifyGamma);
        // Point sampling fits only when one texel falls on one pixel; at any other scale or size
        // the shader has to filter.
        cmd.SetKeyword(ShaderKeywordStrings.PointSampling, color.DynamicResScale == 1 && HasSizeOfViewport(color));
        scaleBiasRt = cameraData.GetScaleBias(renderingToBackBufferTarget: true);
        cmd.SetCameraTarget(cameraData.Target, cameraData.pixelViewport, scaleBiasRt);

        // Made at the first draw that needs it and kept until Dispose, so a renderer without FXAA
        // never creates it.
        if (m_EnableFXAA && m_FXAAMaterial == null)
            m_FXAAMaterial = CreateMaterial(0);
        Material? material = m_EnableFXAA ? m_FXAAMaterial : RendererResource.BlitMaterial;
        cmd.SetDynamicTexture(m_EnableFXAA ? PassShaderPropertyId._FXAAInputTexture : ShaderPropertyId._SourceTex, color);
        // Without a material the target is bound but nothing is drawn to it.
        if (material != null)
            cmd.DrawProcedural(Matrix4x4.Identity, material, 0, MeshTopology.Triangles, 3, 1);
        // Other blits use the same shader and want their colours as they are.
        cmd.DisableShaderKeyword(PassKeywordStrings.UI_LINEAR_TO_SRGB);
        cmd.DisableShaderKeyword(ShaderKeywordStrings.PointSampling);
    }

    public override void Dispose()
    {
        // Only the FXAA material belongs to this pass; the blit material is shared through
        // RendererResource and must outlive it. Clearing the field lets a later Draw make a new
        // one.
        EngineObject.Destroy(m_FXAAMaterial);
        m_FXAAMaterial = null;
    }
}
