using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>
/// Draws how far each pixel has moved since the last frame, as a share of the picture: first what the camera's motion
/// does to all of them, then over it the opaque objects that have moved by themselves.
/// </summary>
public sealed class MotionVectorPass : ScreenPass
{
    private const string m_PassName = "MotionVectorPass";
    private const int CameraMotionShader = 2;

    private static readonly ShaderTagId m_ShaderTagId = new("MotionVectors");

    /// <summary>The target has no sign: shaders store no motion as a half.</summary>
    private static readonly GlobalKeyword m_UseSgsr2 = new("_USE_SGSR2");

    private readonly FilteringSettings m_FilteringSettings = new(RenderQueueRange.Opaque, -1);
    private DrawingSettings m_DrawingSettings;
    private MotionVectorPassData m_MotionVectorPassData = null!;
    private Material? m_CameraMotionMaterial;

    private bool IsForUpscaler => renderFeatureData is TemporalAAFeatureData { taaMethod: TemporalAAMethod.SGSR2 };

    public static GraphicsFormat ChooseMotionVectorFormat(bool useSgsr2) =>
        useSgsr2 ? GraphicsFormat.RG16UNorm
        : RenderingUtils.SupportsGraphicsFormat(GraphicsFormat.RG16Float, FormatUsage.Render) ? GraphicsFormat.RG16Float
        : GraphicsFormat.Rgba16Float;

    public override void AddFrameGraphPass(FrameGraph frameGraph, RenderingData renderingData, FrameData frameData)
    {
        if (!RendererUtils.UsesTemporalAA(renderingData))
            return;
        m_RenderingData = renderingData;
        m_MotionVectorPassData = frameData.Get<MotionVectorPassData>();
        AddPass(frameGraph, m_PassName, m_MotionVectorPassData);
        m_DrawingSettings = CreateDrawingSettings(m_ShaderTagId, renderingData, DefaultOpaqueSortFlags(renderingData.cameraData.camera));
        m_DrawingSettings.PerObjectData = PerObjectData.MotionVectors;
    }

    public override void LocalSetupFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        m_Builder.ConsumeResource(DepthTarget);
        TextureDesc description = Describe(ColorTarget.Size, ChooseMotionVectorFormat(IsForUpscaler));
        m_MotionVectorPassData.motionVector = m_Builder.ProduceResource(m_Builder.CreateTexture(description, "MotionVector", optimized: false));
    }

    public override void LocalRenderFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        CommandBufferEx cmd = context.CurrentCommandBufferEX;
        TextureResource motion = m_MotionVectorPassData.motionVector!;
        RendererUtils.SetCameraViewProjMatrices(cmd, m_RenderingData, renderingToBackBufferTarget: false);
        cmd.SetKeyword(m_UseSgsr2, IsForUpscaler);

        // The camera's motion covers every pixel, and reads the depth, which is therefore bound only afterwards.
        cmd.SetScreenTarget(motion);
        cmd.SetDynamicTexture(GlobalString.CameraDepthAttachment, DepthTarget);
        if (GetMaterial(ref m_CameraMotionMaterial, CameraMotionShader) is { } material)
            cmd.DrawFullScreen(material, 0);
        else
            cmd.ClearRenderTarget(ClearFlags.Color, Color.Black);

        cmd.SetRenderTargetAndViewport(motion, DepthTarget);
        context.ExecuteCommandBufferAutoAsync(cmd);
        context.Context.DrawRenderers(m_RenderingData.cullResults, m_DrawingSettings, m_FilteringSettings);
    }
}
