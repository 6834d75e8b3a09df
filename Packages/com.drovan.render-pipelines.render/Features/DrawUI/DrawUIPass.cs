/*
 * Draws the objects of a layer mask as the user interface, the opaque range first and the
 * transparent one after it. AddFrameGraphPass joins the graph only for a scene view or a renderer
 * marked for the interface. LocalSetupFunction declares the targets and, where the background has
 * yet to be encoded, a second texture; LocalRenderFunction encodes, binds the target and draws. It
 * reports in DrawUIPassData whether it drew to the camera's target, and UIFinalPass reads that, so
 * this pass must run first.
 */
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>
/// Draws the user interface: straight into the camera's target at its full size, or, when it is to be blended in gamma
/// space, over the encoded picture in the colour target.
/// </summary>
public sealed class DrawUIPass(ShaderTagId[] shaderTagIds, string passName, int layerMask, bool isPreviewRenderer) : EncodingPass
{
    /// <summary>On for everything that this pass draws, whichever way it is blended.</summary>
    private const string UIObjectKeyword = "UI_OBJECT_LINEAR_TO_SRGB";

    private readonly string m_PassName = passName;
    private readonly List<ShaderTagId> m_ShaderTagIdList = [.. shaderTagIds];
    private readonly FilteringSettings m_OpaqueFilteringSettings = new(RenderQueueRange.Opaque, layerMask);
    private readonly FilteringSettings m_TransparentFilteringSettings = new(RenderQueueRange.Transparent, layerMask);
    private readonly bool m_IsPreviewRenderer = isPreviewRenderer;
    private DrawingSettings m_DrawingSettings;
    private CameraType m_CameraType;
    private TextureResource? m_PingPongBuffer;
    private DrawUIPassData m_DrawUIPassData = null!;

    private bool IsSceneView => m_CameraType == CameraType.SceneView;

    /// <summary>
    /// A preview renderer goes by the colour space alone. For a game camera this is false even when
    /// the interface is blended in gamma space, so the picture must be encoded before this pass
    /// starts.
    /// </summary>
    private bool EncodesBackground => m_IsPreviewRenderer ? GraphicsSettings.ColorSpace == ColorSpace.Linear : IsSceneView && LacksEncoding;

    public override void AddFrameGraphPass(FrameGraph frameGraph, RenderingData renderingData, FrameData frameData)
    {
        m_DrawUIPassData = frameData.Get<DrawUIPassData>();
        m_RenderingData = renderingData;
        m_CameraType = renderingData.cameraData.cameraType;
        // With a unorm back buffer, LocalSetupFunction declares no write outside the scene view,
        // so the graph could take the pass for one without effect; NeverCull keeps it.
        if (IsSceneView || renderingData.isUIRendererAsset)
            AddPass(frameGraph, m_PassName, flag: renderingData.cameraData.isBackBufferUnorm ? FGPassFlag.NeverCull : FGPassFlag.None);
    }

    public override void LocalSetupFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        // One set of settings serves both draws, so the opaque objects of the interface are sorted
        // like transparent ones too.
        m_DrawingSettings = CreateDrawingSettings(m_ShaderTagIdList, m_RenderingData, SortingCriteria.CommonTransparent);
        m_Builder.ConsumeResource(ColorTarget);
        m_Builder.ConsumeResource(DepthTarget);
        if (!m_RenderingData.cameraData.isBackBufferUnorm || IsSceneView)
            m_Builder.ProduceResource(ColorTarget);
        m_PingPongBuffer = EncodesBackground ? m_Builder.CreateTexture(ColorTarget.descriptor, "Ping Pong Buffer", optimized: false) : null;
    }

    public override void LocalRenderFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        CommandBufferEx cmd = context.CurrentCommandBufferEX;
        CameraData cameraData = m_RenderingData.cameraData;
        // A game camera without forceRenderGammaUI gives true and draws straight to its target.
        // With the flag it gives false: the interface goes over the colour target, and UIFinalPass
        // brings both across.
        bool toCamera = !m_IsPreviewRenderer && !m_RenderingData.forceRenderGammaUI && !IsSceneView;
        // Has to come before the target is set, because DrawOver binds targets of its own.
        if (m_PingPongBuffer is not null)
            BackgroundLinearToSrgb(cmd, m_PingPongBuffer);
        if (toCamera)
            cmd.SetCameraTarget(cameraData);
        else
            cmd.SetRenderTargetAndViewport(ColorTarget, LoadAction.Load, StoreAction.Store, DepthTarget, LoadAction.Load, StoreAction.Store);
        if (!m_IsPreviewRenderer)
        {
            cmd.EnableShaderKeyword(UIObjectKeyword);
            cmd.SetKeyword(PassKeywordStrings.UI_LINEAR_TO_SRGB, m_RenderingData.forceRenderGammaUI); // the canvas shaders encode by this one
            // Depth left by the scene would hide parts of the interface; the colours stay, as the
            // picture is its background.
            cmd.ClearRenderTarget(ClearFlags.DepthStencil, Color.Clear);
        }
        cmd.SetViewProjectionMatrices(cameraData.viewMatrix, cameraData.projectionMatrix);
        context.ExecuteCommandBufferAutoAsync(cmd);
        context.Context.DrawRenderers(m_RenderingData.cullResults, m_DrawingSettings, m_OpaqueFilteringSettings);
        context.Context.DrawRenderers(m_RenderingData.cullResults, m_DrawingSettings, m_TransparentFilteringSettings);
        // Shader keywords outlast the pass, so they are switched off once the draws are issued, or
        // later draws would inherit them.
        cmd.DisableShaderKeyword(UIObjectKeyword);
        cmd.DisableShaderKeyword(PassKeywordStrings.UI_LINEAR_TO_SRGB);
        m_DrawUIPassData.hasRenderToBackBuffer = toCamera;
    }

    /// <summary>
    /// A texture cannot be read while it is drawn to, so the picture is encoded into the buffer and
    /// copied back. It ends in the colour target, over which the interface is then drawn.
    /// </summary>
    private void BackgroundLinearToSrgb(CommandBufferEx cmd, TextureResource buffer)
    {
        cmd.SetGlobalTexture(ShaderPropertyId._SourceTex, ColorTarget);
        DrawOver(cmd, buffer, PingPongMaterial1);
        cmd.SetGlobalTexture(ShaderPropertyId._SourceTex, buffer);
        DrawOver(cmd, ColorTarget, PingPongMaterial2);
    }
}
