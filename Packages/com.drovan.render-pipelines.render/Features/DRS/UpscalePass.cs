/*
 * Brings a picture drawn at reduced resolution to full size with one full-screen draw.
 * AddFrameGraphPass asks the handler's scale whether that is needed and, if so, sets the frame's
 * scale and camera size to those of the whole target. The render function then draws from the old
 * colour resource into the swapped one, and gives shaders the new scale and size.
 */
using System.Numerics;
using Engine;

namespace Drovan.Rendering;

/// <summary>Stretches the part of the colour target that dynamic resolution has used over all of it. Later passes draw at full size.</summary>
public sealed class UpscalePass : ScreenPass
{
    private const string m_PassName = "UpscalePass";

    private Material? m_UpscaledMaterial;

    public override void AddFrameGraphPass(FrameGraph frameGraph, RenderingData renderingData, FrameData frameData)
    {
        m_RenderingData = renderingData;
        // At scale 1 or more the picture already fills its target, so the camera's size stays as
        // it is.
        if (CustomDynamicResolutionHandler.instance.GetCurrentScale() >= 1)
            return;
        AddPass(frameGraph, m_PassName);
        renderingData.currentScale = 1;
        renderingData.cameraData.actualWidth = renderingData.rendererColorTargetDescriptor.Width;
        renderingData.cameraData.actualHeight = renderingData.rendererColorTargetDescriptor.Height;
    }

    public override void LocalSetupFunction(RenderPipelineContext context, FrameGraphPass pass) => Change(ColorTarget);

    public override void LocalRenderFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        CommandBufferEx cmd = context.CurrentCommandBufferEX;
        CustomDynamicResolutionHandler handler = CustomDynamicResolutionHandler.instance;
        handler.ChangeUpscaleStatus(isBeforeUpscale: false);
        // Bound before the swap: the draw reads the old picture and writes to what SwapResource
        // returns, as a texture cannot be sampled while it is drawn to.
        cmd.SetDynamicTexture(ShaderPropertyId._SourceTex, ColorTarget);
        cmd.SetScreenTarget(ColorTarget.SwapResource());
        cmd.DrawFullScreen(GetMaterial(ref m_UpscaledMaterial, 0), 0);

        Vector2Int size = handler.GetCurrentViewportSize();
        cmd.SetGlobalFloat(ShaderPropertyId._currentDrsScale, handler.GetCurrentScale());
        // For 1920 by 1080 this is (1920, 1080, 1/1920, 1/1080), so shaders can step by a pixel
        // without dividing.
        cmd.SetGlobalVector(ShaderPropertyId._currentDrsScreenSize, new Vector4(size.X, size.Y, 1f / size.X, 1f / size.Y));
    }
}
