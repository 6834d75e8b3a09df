/*
 * Enlarges the camera's picture to display size with one of two methods. Setup notes the input,
 * the two sizes and, for FSR, creates an intermediate texture and the constants; rendering then
 * runs SGSR in one step or FSR in two. Both end through SetFinalTarget, which chooses between the
 * camera's target and the other half of the colour target. The input is bound before that call,
 * because the call may swap the halves. The sRGB encoding happens here only if the uber pass ran
 * and left it over.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>The last pass of a camera's picture, in place of the uber pass's or the final blit's draw to the camera's target.</summary>
public sealed class UpsamplePass : ScreenPass
{
    private const string m_FsrPassName = "FidelityFX Super Resolution";
    private const string m_SgsrPassName = "Snapdragon Game Super Resolution";
    private const string EdgeDirectionKeyword = "USE_EDGE_DIRECTION";
    private const string DisplayRegionKeyword = "DISPLAY_UPSAMPLE_REGION";
    private const int QuadVertices = 6;

    /// <summary>
    /// In the order of partialRegion: left, right, bottom, top.
    /// </summary>
    private static readonly Vector4 WholePicture = new(0, 1, 0, 1);
    /// <summary>
    /// The names of these fields are themselves the shader property names, through nameof, so
    /// renaming one breaks its binding.
    /// </summary>
    private static readonly int InputTexture = DynamicProperty.PropertyToDynamicID(nameof(InputTexture));
    private static readonly int ViewportInfo = PropertyID.PropertyToID(nameof(ViewportInfo));
    private static readonly int partialScale = PropertyID.PropertyToID(nameof(partialScale));
    private static readonly int cbFSR1 = PropertyID.PropertyToID(nameof(cbFSR1));
    private static readonly int r_input_color = DynamicProperty.PropertyToDynamicID(nameof(r_input_color));
    private static readonly int r_internal_upscaled_color = PropertyID.PropertyToID(nameof(r_internal_upscaled_color));

    private Material? m_FsrMaterial;
    private Material? m_SgsrMaterial;
    private TextureResource m_InputColor = null!;
    private TextureResource m_IntermediateColor = null!;
    /// <summary>
    /// Filled in setup and uploaded in DrawInTwoSteps; used by FSR alone.
    /// </summary>
    private FsrConstantBuffer m_FsrConstantBufferCPU;
    private ComputeBufferResource m_FsrConstantBufferGPU = null!;
    private Vector2 m_RenderSize;
    private Vector2 m_DisplaySize;
    private SubmitPassData m_SubmitPassData = null!;

    private UpsampleFeatureData Settings => (UpsampleFeatureData)renderFeatureData!;

    /// <summary>Shaders read every word as a whole number: those of the floats are their bits.</summary>
    [StructLayout(LayoutKind.Sequential)]
    public struct FsrConstantBuffer
    {
        /// <summary>
        /// Five vectors of 16 bytes. It has to follow any change to the fields, since both the
        /// buffer's creation and its binding use it.
        /// </summary>
        internal const int ByteSize = 80;

        public Vector128<uint> const0;
        public Vector128<uint> const1;
        public Vector128<uint> const2;
        public Vector128<uint> const3;
        public Vector128<uint> const4;
    }

    /// <summary>
    /// Works from its arguments alone. The sizes are in pixels, and neither may be zero, as both
    /// are divided by.
    /// </summary>
    public static FsrConstantBuffer FillConstantBuffer(Vector2 renderSize, Vector2 displaySize, float sharpness)
    {
        // From 1280 by 720 to 1920 by 1080 the ratio is 0.667. The offset 0.5 * 0.667 - 0.5 =
        // -0.167 then takes a target pixel's index to its place among the source pixels, measured
        // between pixel centres.
        Vector2 ratio = renderSize / displaySize;
        Vector2 pixel = Vector2.One / renderSize;
        // AsUInt32 and SingleToUInt32Bits keep the bits of a float, while the casts of displaySize
        // convert the value and drop any fraction. The first three vectors are floats throughout;
        // const3 mixes both kinds.
        return new FsrConstantBuffer
        {
            const0 = Vector128.Create(ratio.X, ratio.Y, 0.5f * ratio.X - 0.5f, 0.5f * ratio.Y - 0.5f).AsUInt32(),
            const1 = Vector128.Create(pixel.X, pixel.Y, pixel.X, -pixel.Y).AsUInt32(),
            const2 = Vector128.Create(-pixel.X, 2 * pixel.Y, pixel.X, 2 * pixel.Y).AsUInt32(),
            const3 = Vector128.Create(0, BitConverter.SingleToUInt32Bits(4 * pixel.Y), (uint)displaySize.X, (uint)displaySize.Y),
            const4 = Vector128.Create(BitConverter.SingleToUInt32Bits(1), RCAS.HalfTwice(sharpness), 0, 0),
        };
    }

    public override void AddFrameGraphPass(FrameGraph frameGraph, RenderingData renderingData, FrameData frameData)
    {
        m_RenderingData = renderingData;
        m_SubmitPassData = frameData.Get<SubmitPassData>();
        // A stored method that is neither of the two adds no pass.
        if (Settings.upsampleMethod is UpsampleMethod.SGSR or UpsampleMethod.FSR)
            AddPass(frameGraph, Settings.upsampleMethod == UpsampleMethod.SGSR ? m_SgsrPassName : m_FsrPassName);
    }

    public override void LocalSetupFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        Change(m_InputColor = ColorTarget);
        Change(m_SubmitPassData.epilogueResource);
        m_RenderSize = ColorTarget.Size;

        // A picture that stays for the next camera keeps the size of its texture.
        m_DisplaySize = m_RenderingData.shouldRenderToBackBufferOrRT ? m_RenderingData.cameraData.PixelSize : m_RenderSize;
        // SGSR draws straight to the final target and needs neither intermediate texture nor
        // constants.
        if (Settings.upsampleMethod != UpsampleMethod.FSR)
            return;
        // The first FSR step already draws at display size, so the texture between the steps has
        // that size, in the format of the colour target.
        TextureDesc intermediate = Describe(m_DisplaySize, ColorTarget.descriptor.descriptor.GraphicsFormat);
        m_IntermediateColor = m_Builder.CreateTexture(intermediate, "IntermediateColor", optimized: false);
        m_FsrConstantBufferGPU = m_Builder.CreateConstantBuffer(FsrConstantBuffer.ByteSize, "Fsr_ConstantBuffer");
        m_FsrConstantBufferCPU = FillConstantBuffer(m_RenderSize, m_DisplaySize, Settings.fsrParameters.sharpness);
    }

    public override void LocalRenderFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        CommandBufferEx cmd = context.CurrentCommandBufferEX;

        // The uber pass has left its encoding to this one; without it the conversion pass encodes.
        cmd.SetKeyword(ShaderKeywordStrings.LinearToSRGBConversion, m_RenderingData.shouldModifyGamma && m_RenderingData.hasUberPost);
        if (Settings.upsampleMethod == UpsampleMethod.SGSR && GetMaterial(ref m_SgsrMaterial, 0) is { } single)
            DrawInOneStep(cmd, single, Settings.sgsrParameters);
        else if (Settings.upsampleMethod == UpsampleMethod.FSR && GetMaterial(ref m_FsrMaterial, 1) is { } twofold)
            DrawInTwoSteps(cmd, twofold);
        cmd.DisableShaderKeyword(ShaderKeywordStrings.LinearToSRGBConversion);
    }

    private void DrawInOneStep(CommandBufferEx cmd, Material material, SgsrParameters parameters)
    {
        cmd.SetDynamicTexture(InputTexture, m_InputColor);
        SetFinalTarget(cmd);
        // Texel size and then pixel size: 1/1280, 1/720, 1280 and 720 for a picture of 1280 by
        // 720.
        cmd.SetGlobalVector(ViewportInfo, new Vector4(Vector2.One / m_RenderSize, m_RenderSize.X, m_RenderSize.Y));
        cmd.SetGlobalVector(partialScale, parameters.enablePartialUpsample ? parameters.partialRegion : WholePicture);
        // The tint needs partial upsampling too, since without it the region is the whole picture.
        cmd.SetKeyword(DisplayRegionKeyword, parameters.enablePartialUpsample && parameters.displayUpsampleRegion);
        cmd.SetKeyword(EdgeDirectionKeyword, parameters.enableEdgeDirection);
        if (parameters.enablePartialUpsample && parameters.useSeparatePass)
        {
            // Six vertices make one quad for the region. The next draw uses another shader pass
            // and four quads, 24 vertices, for the border around it.
            cmd.DrawProcedural(Matrix4x4.Identity, material, 1, MeshTopology.Triangles, QuadVertices);
            cmd.DrawProcedural(Matrix4x4.Identity, material, 2, MeshTopology.Triangles, 4 * QuadVertices);
        }
        else
        {
            // Used for the whole picture, and also for a partial region that is not to be split
            // into separate draws.
            cmd.DrawFullScreen(material, 0);
        }
    }

    private void DrawInTwoSteps(CommandBufferEx cmd, Material material)
    {
        GraphicsBuffer constants = m_FsrConstantBufferGPU.computeBuffer!;
        // The constants are uploaded and bound before the first draw; both draws run with them
        // bound.
        cmd.SetBufferData<FsrConstantBuffer>(constants, [m_FsrConstantBufferCPU]);
        cmd.SetGlobalConstantBuffer(constants, cbFSR1, 0, FsrConstantBuffer.ByteSize);
        cmd.SetScreenTarget(m_IntermediateColor, m_DisplaySize);
        cmd.SetDynamicTexture(r_input_color, m_InputColor);
        cmd.DrawFullScreen(material, 0);

        // The second step reads what the first has drawn into the intermediate texture and writes
        // the sharpened picture to the final target.
        SetFinalTarget(cmd);
        cmd.SetGlobalTexture(r_internal_upscaled_color, m_IntermediateColor);
        cmd.DrawFullScreen(material, 1);
    }

    /// <summary>
    /// Call it only after binding m_InputColor: on the second path it swaps the halves of the very
    /// target that the input comes from.
    /// </summary>
    private void SetFinalTarget(CommandBufferEx cmd)
    {
        if (m_RenderingData.shouldRenderToBackBufferOrRT)
        {
            cmd.SetCameraTarget(m_RenderingData.cameraData);
            return;
        }
        cmd.SetScreenTarget(ColorTarget.SwapResource(), m_DisplaySize);
        // The new half has been given the full m_DisplaySize, so passes that follow must not apply
        // the earlier dynamic scale to it.
        ColorTarget.DynamicResScale = 1;
    }
}
