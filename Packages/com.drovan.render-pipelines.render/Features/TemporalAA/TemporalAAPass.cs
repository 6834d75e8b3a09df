/*
 * Blends each frame into a history that is swapped between two textures. AddFrameGraphPass fixes
 * the method for the frame, LocalSetupFunction declares the inputs and turns the history, and
 * LocalRenderFunction records the blend or the upscale. m_IsFirstFrame links the frames: it is
 * raised whenever the history was not carried on and lowered once the pass has been recorded. In
 * the same-size method, Resolve writes the history first and then copies it to the camera's
 * colour, sharpened if wanted.
 */
using System.Numerics;
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>
/// Gathers the frames, each moved by another part of a pixel, in a history. This file has the method that keeps the
/// picture's size, and what both methods share.
/// </summary>
public sealed partial class TemporalAAPass : ScreenPass
{
    private const string m_TaaPassName = "Temporal Anti-aliasing";
    private const string PerceptualKeyword = "_TAA_USE_PERCEPTUAL_SPACE";
    private const string LowPrecisionKeyword = "TAA_LOW_PRECISION_SOURCE";
    private const int TaaShader = 0;
    private const int SharpenShader = 1;

    private static readonly int _RCASInputTexture = DynamicProperty.PropertyToDynamicID(nameof(_RCASInputTexture));
    private static readonly int _TaaFrameIndex = PropertyID.PropertyToID(nameof(_TaaFrameIndex));
    private static readonly int _TaaJitter = PropertyID.PropertyToID(nameof(_TaaJitter));

    private static readonly Vector2[] taaFilterOffsets =
        [new(0, 0), new(0, 1), new(1, 0), new(-1, 0), new(0, -1), new(-1, 1), new(1, -1), new(1, 1), new(-1, -1)];

    /// <summary>
    /// One longer than the offsets; the last entry is not written and stays 0. The array is shared,
    /// so a span returned by CalculateFilterWeights changes with the next call.
    /// </summary>
    private static readonly float[] taaFilterWeights = new float[taaFilterOffsets.Length + 1];

    private readonly HistoryRTSystem m_History = new(2);
    private MotionVectorPassData m_MotionVectorPassData = null!;
    private Material? m_TaaMaterial;
    private Material? m_RCASMaterial;
    private TextureResource m_PrevHistory = null!;
    private TextureResource m_NextHistory = null!;
    /// <summary>
    /// The method as it was when the pass was added, so set-up and rendering agree. It is also
    /// compared with the settings to notice a switch.
    /// </summary>
    private TemporalAAMethod _method;

    /// <summary>The history holds nothing that may be read.</summary>
    private bool m_IsFirstFrame = true;

    private TemporalAAFeatureData Settings => (TemporalAAFeatureData)renderFeatureData!;

    public override void AddFrameGraphPass(FrameGraph frameGraph, RenderingData renderingData, FrameData frameData)
    {
        m_RenderingData = renderingData;
        m_MotionVectorPassData = frameData.Get<MotionVectorPassData>();
        if (_method != Settings.taaMethod)
            m_History.ReleaseHistoryFrameRT(); // the other method's textures may have the right size, but not the right format
        _method = Settings.taaMethod;
        // The pattern covers both methods, and the camera check applies to either. When no pass is
        // added the history falls behind, so it must start anew.
        if (_method is TemporalAAMethod.TAA or TemporalAAMethod.SGSR2 && RendererUtils.UsesTemporalAA(renderingData))
            AddPass(frameGraph, _method == TemporalAAMethod.TAA ? m_TaaPassName : m_Sgsr2PassName);
        else
            m_IsFirstFrame = true;
    }

    public override void LocalSetupFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        m_Builder.ConsumeResource(ColorTarget);
        m_Builder.ConsumeResource(DepthTarget);
        // MotionVectorPass creates this texture in its own set-up, which therefore has to come
        // before this one.
        m_Builder.ConsumeResource(m_MotionVectorPassData.motionVector);
        if (_method == TemporalAAMethod.TAA)
            TurnHistory("TAA_History", Describe(ColorTarget.Size, GraphicsFormat.B10G11R11Float));
        else
            SetUpUpscaler();
        // Must come last: with the upscaler, ColorTarget is by now the new full-size target and
        // not the input consumed above.
        m_Builder.ProduceResource(ColorTarget);
    }

    public override void LocalRenderFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        if (_method == TemporalAAMethod.TAA)
            Resolve(context.CurrentCommandBufferEX);
        else
            Upscale(context.CurrentCommandBufferEX);
        m_History.SetNextScale(m_NextHistory);
        m_IsFirstFrame = false;
    }

    /// <summary>
    /// A culled pass writes no history, so the next frame must not read it.
    /// </summary>
    public override void OnPassCulled(RenderPipelineContext context) => m_IsFirstFrame = true;

    public override void Dispose()
    {
        base.Dispose();
        m_History.Dispose();
    }

    /// <summary>How much each neighbour counts for the middle of a pixel, by where this frame has looked.</summary>
    internal static ReadOnlySpan<float> CalculateFilterWeights(Vector2 jitter)
    {
        // A Gaussian of the distance between each neighbour and the jittered middle. With no
        // jitter the raw values are 1 for the middle, about 0.103 for each side and 0.0106 for
        // each corner, a sum of about 1.455.
        float sum = 0;
        for (int i = 0; i < taaFilterOffsets.Length; i++)
            sum += taaFilterWeights[i] = MathF.Exp(-2.2727273f * (taaFilterOffsets[i] + jitter).LengthSquared());
        // Dividing by the sum makes the weights add up to 1, so the filter keeps the brightness.
        // Without jitter the middle gets about 0.687, a side 0.071 and a corner 0.007.
        for (int i = 0; i < taaFilterOffsets.Length; i++)
            taaFilterWeights[i] /= sum;
        return taaFilterWeights;
    }

    private void TurnHistory(string name, in TextureDesc description)
    {
        // What was written last frame becomes the previous frame, and the other texture is free to
        // be written.
        m_History.Swap();
        // The flag is only ever raised here, so a restart asked for earlier survives. The operator
        // does not short-circuit, so the textures are fetched even when the flag is already set.
        m_IsFirstFrame |= !m_History.GrabHistoryTexturesAndReset(name, description);
        m_PrevHistory = m_Builder.ConsumeResource(m_Builder.ImportTexture(m_History.GetPreviousFrameRT()));
        m_NextHistory = m_Builder.ProduceResource(m_Builder.ImportTexture(m_History.GetCurrentFrameRT()));
    }

    private void Resolve(CommandBufferEx cmd)
    {
        // With no usable history or no material, the plain picture is copied into the history,
        // which gives the next frame something to blend with.
        if (!m_IsFirstFrame && GetMaterial(ref m_TaaMaterial, TaaShader) is { } material)
            Accumulate(cmd, material);
        else
            cmd.DBlit(ColorTarget, m_NextHistory);

        Material? sharpener = Settings.taaSharpen > 0 ? GetMaterial(ref m_RCASMaterial, SharpenShader) : null;
        if (sharpener != null)
        {
            cmd.SetDynamicTexture(_RCASInputTexture, m_NextHistory);
            // The setting is linear: 1 gives 0 stops and strength 1, while 0.5 gives 1.25 stops
            // and a strength of about 0.42.
            RCAS.SetRcasConstantsLinear(cmd, Settings.taaSharpen);
        }
        // Point sampling is exact only when the history is used at full scale; at any other scale
        // the keyword is off.
        cmd.SetKeyword(ShaderKeywordStrings.PointSampling, m_NextHistory.DynamicResScale == 1);
        // Sharpening goes to the camera's colour alone. Were it written to the history, it would
        // build up from frame to frame. A null sharpener gives a plain copy.
        cmd.DBlit(m_NextHistory, ColorTarget, sharpener);
        cmd.DisableShaderKeyword(ShaderKeywordStrings.PointSampling);
    }

    private void Accumulate(CommandBufferEx cmd, Material material)
    {
        cmd.SetScreenTarget(m_NextHistory);
        material.EnableKeyword(PerceptualKeyword);
        if (ColorTarget.descriptor.descriptor.GraphicsFormat == GraphicsFormat.B10G11R11Float)
            material.EnableKeyword(LowPrecisionKeyword);
        cmd.SetDynamicTexture(ShaderPropertyId._TaaSourceTex, ColorTarget);
        cmd.SetDynamicTexture(ShaderPropertyId._TaaAccumulationTex, m_PrevHistory);
        cmd.SetDynamicTexture(ShaderPropertyId._CameraDepthTexture, DepthTarget);
        cmd.SetDynamicTexture(ShaderPropertyId._TaaMotionVectorTex, m_MotionVectorPassData.motionVector!);
        cmd.SetGlobalFloat(ShaderPropertyId._TaaFrameInfluence, Settings.taaBlend);
        cmd.SetGlobalFloat(ShaderPropertyId._TaaVarianceClampScale, Settings.varianceClampScale);
        cmd.SetGlobalInteger(_TaaFrameIndex, Time.FrameCount);
        // The jitter is worked out from the same frame count as the index above, so both describe
        // this frame.
        Jitter.CalculateJitter(Time.FrameCount, out Vector2 jitter);
        cmd.SetGlobalVector(_TaaJitter, new Vector4(jitter, 0, 0));
        // Just the highest quality is given the weights, so the others skip the calculation.
        if (Settings.quality == TemporalAAQuality.VeryHigh)
            cmd.SetGlobalFloatArray(ShaderPropertyId._TaaFilterWeights, CalculateFilterWeights(jitter));
        // The enum's value is the index of the shader pass, so the two must stay in the same
        // order.
        cmd.DrawFullScreen(material, (int)Settings.quality);
    }
}
