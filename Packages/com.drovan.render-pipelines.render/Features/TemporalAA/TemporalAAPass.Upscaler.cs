/*
 * Builds a picture of the camera's full size from a smaller one, its depth, its motion and the
 * history of earlier frames. SetUpUpscaler keeps the small targets as inputs, turns the history
 * and puts full-size targets into the rendering data for later passes. Upscale then uploads the
 * constants and takes one of two routes, kernels or full-screen draws, with a plain blit as the
 * last resort. Both routes first prepare a motion and depth buffer at render size and then write
 * the next history at display size.
 */
using System.Numerics;
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>The method whose history has the camera's full size. Behind it the camera has a colour target of that size.</summary>
public sealed partial class TemporalAAPass
{
    private const string m_Sgsr2PassName = "Snapdragon Game Super Resolution 2";
    private const int UpscalerShader = 3;
    private const int m_ConvertKernelIndex = 0;
    private const int m_UpscaleKernelIndex = 1;
    /// <summary>
    /// Has to agree with the thread group size in the kernels, as Groups works out the dispatch
    /// counts from it.
    /// </summary>
    private const int GroupSize = 8;

    private static readonly int ConstantsId = PropertyID.PropertyToID("Sgsr2ConstantBuffer");
    private static readonly int InputColor = PropertyID.PropertyToID(nameof(InputColor));
    private static readonly int InputDepth = PropertyID.PropertyToID(nameof(InputDepth));
    private static readonly int InputVelocity = PropertyID.PropertyToID(nameof(InputVelocity));
    private static readonly int MotionDepthClipAlphaBuffer = PropertyID.PropertyToID(nameof(MotionDepthClipAlphaBuffer));
    private static readonly int MotionDepthClipAlphaBufferRW = PropertyID.PropertyToID(nameof(MotionDepthClipAlphaBufferRW));
    private static readonly int YCoCgColor = PropertyID.PropertyToID(nameof(YCoCgColor));
    private static readonly int YCoCgColorRW = PropertyID.PropertyToID(nameof(YCoCgColorRW));
    private static readonly int PrevOutput = PropertyID.PropertyToID(nameof(PrevOutput));
    private static readonly int HistoryOutputRW = PropertyID.PropertyToID(nameof(HistoryOutputRW));
    private static readonly int SceneColorOutputRW = PropertyID.PropertyToID(nameof(SceneColorOutputRW));

    private Material? m_Sgsr2Material;
    private Vector2 m_RenderSize;
    private Vector2 m_DisplaySize;
    private TextureResource m_InputColor = null!;
    private TextureResource m_InputDepth = null!;
    private TextureResource m_InputVelocity = null!;
    private TextureResource m_MotionDepthClipBuffer = null!;
    /// <summary>
    /// Null when drawing was chosen at set-up, which is how Upscale knows the route.
    /// </summary>
    private TextureResource? m_ColorLuma;
    private Sgsr2ConstantBuffer m_Sgsr2ConstantBufferCPU;
    private ComputeBufferResource m_Sgsr2ConstantBufferGPU = null!;
    /// <summary>
    /// Kept from set-up, because the rendering data is pointed at these targets again when the pass
    /// is recorded.
    /// </summary>
    private (SwapChainResource Color, TextureResource Depth) _fullSizeTargets;

    private void SetUpUpscaler()
    {
        CameraData cameraData = m_RenderingData.cameraData;
        // OpenGL ES 3 takes the drawing route even when the settings ask for compute.
        bool computes = Settings.mode == SGSR2Mode._2PassCS && GraphicsCapabilities.Current.Api != GraphicsApi.OpenGLES3;
        // The inputs must be taken before ReplaceTargets, after which ColorTarget and DepthTarget
        // give the full-size targets.
        m_InputColor = ColorTarget;
        m_InputDepth = DepthTarget;
        m_InputVelocity = m_MotionVectorPassData.motionVector!;
        Vector2 size = m_InputColor.Size;
        // The textures are made with the whole size, but with dynamic resolution only this scaled
        // part of them is filled, so the draws and dispatches at render size cover just that.
        Vector2Int used = CustomDynamicResolutionHandler.instance.ApplyScalesOnSize(new Vector2Int((int)size.X, (int)size.Y));
        m_RenderSize = new Vector2(used.X, used.Y);
        m_DisplaySize = cameraData.PixelSize;

        // The history is described by the display size, so a change of render scale alone does not
        // ask for other textures.
        TurnHistory("Sgsr2_History", Describe(m_DisplaySize, GraphicsFormat.Rgba16Float, computes));
        ReplaceTargets(computes);
        m_MotionDepthClipBuffer = m_Builder.CreateTexture(Describe(size, GraphicsFormat.Rgba16Float, computes), "MotionDepthClipBuffer", optimized: false);
        // Only the kernels use this. It holds packed integers, which cannot be blended, hence the
        // point filter.
        m_ColorLuma = computes
            ? m_Builder.CreateTexture(Describe(size, GraphicsFormat.R32UInt, true) with { filterMode = FilterMode.Point }, "ColorLuma", optimized: false)
            : null;
        m_Sgsr2ConstantBufferGPU = m_Builder.CreateConstantBuffer(Sgsr2ConstantBuffer.BlockSize, "Sgsr2_ConstantBuffer");
        // Must follow TurnHistory, which may set m_IsFirstFrame; the constants carry it to the
        // shaders as reset.
        m_Sgsr2ConstantBufferCPU = new Sgsr2ConstantBuffer(cameraData, m_RenderSize, m_DisplaySize, m_IsFirstFrame);
    }

    /// <summary>For the set-up of later passes. A camera that draws on over the picture needs a depth of its size, too.</summary>
    private void ReplaceTargets(bool randomWrite)
    {
        GraphicsFormat format = ColorTarget.descriptor.descriptor.GraphicsFormat;
        if (randomWrite && format.IsSrgb())
            format = GraphicsFormat.Rgba16Float; // kernels cannot write sRGB
        TextureDesc color = Describe(m_DisplaySize, format, randomWrite);
        // The depth stays the small one for now, which is enough if no more is drawn over the
        // picture by this camera. The colour is declared as produced later, at the end of
        // LocalSetupFunction.
        _fullSizeTargets = (m_Builder.CreateSwapChainTexture(color, GlobalString.ColorRenderTarget, optimized: false), DepthTarget);
        if (!m_RenderingData.shouldRenderToBackBufferOrRT)
        {
            TextureDesc depth = DepthTarget.descriptor;
            (depth.descriptor.Width, depth.descriptor.Height) = (color.descriptor.Width, color.descriptor.Height);
            // Colour and depth that are bound together need one size, so the new depth copies the
            // description of the old one but takes the width and height of the colour.
            _fullSizeTargets.Depth = m_Builder.ProduceResource(m_Builder.CreateTexture(depth, GlobalString.DepthRenderTarget, optimized: false));
        }
        (m_RenderingData.rendererColorTargetResource, m_RenderingData.rendererDepthTargetResource) = _fullSizeTargets;
    }

    private void Upscale(CommandBufferEx cmd)
    {
        // The passes before this one have run with the small targets.
        (m_RenderingData.rendererColorTargetResource, m_RenderingData.rendererDepthTargetResource) = _fullSizeTargets;
        CustomDynamicResolutionHandler.instance.ChangeUpscaleStatus(isBeforeUpscale: false);

        GraphicsBuffer constants = m_Sgsr2ConstantBufferGPU.computeBuffer!;
        cmd.SetBufferData<Sgsr2ConstantBuffer>(constants, [m_Sgsr2ConstantBufferCPU]);
        // The compute route needs both the texture made at set-up and the shader. If the shader is
        // missing, the drawing route still works, since the buffers it uses are made in either
        // case; without a material the small picture is just stretched.
        if (m_ColorLuma is not null && GetComputeShader(0) is { } kernels)
            ComputeUpscaled(cmd, kernels, constants, m_ColorLuma);
        else if (GetMaterial(ref m_Sgsr2Material, UpscalerShader) is { } material)
            DrawUpscaled(cmd, material, constants);
        else
            cmd.DBlit(m_InputColor, ColorTarget);
    }

    /// <summary>
    /// Pass 0 writes the motion and depth buffer, and pass 1 reads it with the old history to write
    /// the new one. The order matters, since the second draw samples what the first has written.
    /// </summary>
    private void DrawUpscaled(CommandBufferEx cmd, Material material, GraphicsBuffer constants)
    {
        cmd.SetGlobalConstantBuffer(constants, ConstantsId, 0, Sgsr2ConstantBuffer.BlockSize);
        cmd.SetGlobalTexture(InputDepth, m_InputDepth);
        cmd.SetGlobalTexture(InputVelocity, m_InputVelocity);
        cmd.SetScreenTarget(m_MotionDepthClipBuffer, m_RenderSize);
        cmd.DrawFullScreen(material, 0);

        cmd.SetGlobalTexture(InputColor, m_InputColor);
        cmd.SetGlobalTexture(MotionDepthClipAlphaBuffer, m_MotionDepthClipBuffer);
        cmd.SetGlobalTexture(PrevOutput, m_PrevHistory);
        cmd.SetScreenTarget(m_NextHistory, m_DisplaySize);
        cmd.DrawFullScreen(material, 1);

        // History and target have the same size, so point sampling copies pixel for pixel without
        // blur. The keyword is global and is switched off again so that later blits are not
        // affected.
        cmd.EnableShaderKeyword(ShaderKeywordStrings.PointSampling);
        cmd.DBlit(m_NextHistory, ColorTarget);
        cmd.DisableShaderKeyword(ShaderKeywordStrings.PointSampling);
    }

    /// <summary>
    /// Runs the same two steps as kernels. The second one writes the history and the camera's
    /// colour together, so no copy follows; this is why ReplaceTargets asks for random write and
    /// avoids sRGB formats.
    /// </summary>
    private void ComputeUpscaled(CommandBufferEx cmd, ComputeShader kernels, GraphicsBuffer constants, TextureResource colorLuma)
    {
        // Bound to the shader and not to one kernel, so both dispatches see it.
        cmd.SetComputeConstantBufferParam(kernels, ConstantsId, constants, 0, Sgsr2ConstantBuffer.BlockSize);

        cmd.SetComputeTextureParam(kernels, m_ConvertKernelIndex, InputDepth, m_InputDepth);
        cmd.SetComputeTextureParam(kernels, m_ConvertKernelIndex, InputVelocity, m_InputVelocity);
        cmd.SetComputeTextureParam(kernels, m_ConvertKernelIndex, InputColor, m_InputColor);
        cmd.SetComputeTextureParam(kernels, m_ConvertKernelIndex, MotionDepthClipAlphaBufferRW, m_MotionDepthClipBuffer);
        cmd.SetComputeTextureParam(kernels, m_ConvertKernelIndex, YCoCgColorRW, colorLuma);
        // Covers the render size, while the second dispatch covers the display size.
        cmd.DispatchCompute(kernels, m_ConvertKernelIndex, Groups(m_RenderSize.X), Groups(m_RenderSize.Y), 1);

        cmd.SetComputeTextureParam(kernels, m_UpscaleKernelIndex, MotionDepthClipAlphaBuffer, m_MotionDepthClipBuffer);
        cmd.SetComputeTextureParam(kernels, m_UpscaleKernelIndex, YCoCgColor, colorLuma);
        cmd.SetComputeTextureParam(kernels, m_UpscaleKernelIndex, PrevOutput, m_PrevHistory);
        cmd.SetComputeTextureParam(kernels, m_UpscaleKernelIndex, HistoryOutputRW, m_NextHistory);
        cmd.SetComputeTextureParam(kernels, m_UpscaleKernelIndex, SceneColorOutputRW, ColorTarget);
        cmd.DispatchCompute(kernels, m_UpscaleKernelIndex, Groups(m_DisplaySize.X), Groups(m_DisplaySize.Y), 1);
    }

    /// <summary>
    /// Rounds up so that the last partial group is dispatched too: 1080 pixels give 1087 / 8 = 135
    /// groups, and 1084 give 1091 / 8 = 136, which reach to 1088.
    /// </summary>
    private static int Groups(float pixels) => ((int)pixels + GroupSize - 1) / GroupSize;
}
