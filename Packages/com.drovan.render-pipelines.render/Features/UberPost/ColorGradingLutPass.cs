/*
 * Bakes the camera's colour grading into a strip texture and passes it on to the uber pass. Setup
 * picks size and format, imports the kept texture into the frame graph and writes the look-up
 * numbers into UberPassData. The uber pass reads those numbers in its own setup, so this setup has
 * to run first. Rendering redraws the strip only while _isOutOfDate is set, by filling a builder
 * material with the volume settings and baked curves, and binds the table in either case. Dirty
 * data, a switch of range, or a new size or format set that flag.
 */
using System.Numerics;
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>
/// Bakes all grading into one table, a strip of N squares of N by N, so that the uber pass needs one look-up. The table
/// belongs to the camera and is drawn again only when something has changed.
/// </summary>
public sealed class ColorGradingLutPass : ScreenPass
{
    private const string m_PassName = "Color Grading Lut Pass";
    private const int HdrShader = 1;
    private const int LdrShader = 2;
    private const GraphicsFormat m_LdrLutFormat = GraphicsFormat.Rgba8UNorm;

    /// <summary>The oldest devices take too long for the full curve.</summary>
    private readonly bool m_AllowColorGradingACESHDR = !(GraphicsCapabilities.Current.Api == GraphicsApi.OpenGLES3
        && GraphicsCapabilities.Current.DeviceName.StartsWith("Adreno (TM) 3", StringComparison.Ordinal));

    /// <summary>
    /// One baked texture per curve, keyed by the shader property that it is bound to. They are kept
    /// between redraws and released in Dispose.
    /// </summary>
    private readonly Dictionary<int, CurveTexture> _curves = [];
    private ColorGradingLutPassData m_ColorGradingLutPassData = null!;
    private UberPassData m_UberPassData = null!;
    /// <summary>
    /// Owned here and only imported into the frame graph, so it outlives the frame. It is null
    /// until the first setup and again after Dispose.
    /// </summary>
    private RenderTexture? m_InternalLut;
    private Material? m_LutBuilderHdrMaterial;
    private Material? m_LutBuilderLdrMaterial;
    /// <summary>
    /// The range of the latest setup, kept to notice a switch and to choose the builder in
    /// GetBuilder.
    /// </summary>
    private bool _isHighRange;

    /// <summary>Stays set over frames in which nobody needs the table.</summary>
    private bool _isOutOfDate;

    /// <summary>
    /// Takes the first format that can be blended to: half floats, then packed floats, then the
    /// 8-bit format of the low range. In that last case both ranges share a format, and GetTable
    /// cannot tell them apart.
    /// </summary>
    private static GraphicsFormat m_HdrLutFormat =>
        RenderingUtils.SupportsGraphicsFormat(GraphicsFormat.Rgba16Float, FormatUsage.Blend) ? GraphicsFormat.Rgba16Float
        : RenderingUtils.SupportsGraphicsFormat(GraphicsFormat.B10G11R11Float, FormatUsage.Blend) ? GraphicsFormat.B10G11R11Float
        : m_LdrLutFormat;

    public override void AddFrameGraphPass(FrameGraph frameGraph, RenderingData renderingData, FrameData frameData)
    {
        m_RenderingData = renderingData;
        m_UberPassData = frameData.Get<UberPassData>();
        m_ColorGradingLutPassData = frameData.Get<ColorGradingLutPassData>();
        AddPass(frameGraph, m_PassName, m_ColorGradingLutPassData);
    }

    public override void LocalSetupFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        ref readonly PostProcessData data = ref m_RenderingData.postProcessData;
        int size = data.colorGradingLutSize;
        bool isHighRange = data.colorGradingMode == ColorGradingModeEnum.HighDynamicRange;
        // The flag is or-ed, so that a change from a frame that did not redraw is not lost. The
        // range is compared here because the two ranges need different builders even where size
        // and format stay the same.
        _isOutOfDate |= data.isDirty || isHighRange != _isHighRange;
        _isHighRange = isHighRange;
        RenderTexture table = GetTable(size, isHighRange ? m_HdrLutFormat : m_LdrLutFormat);
        m_ColorGradingLutPassData.internalLut = m_Builder.ProduceResource(m_Builder.ImportTexture(table));

        var lookup = GetSettings<ColorLookup>();
        // Exposure travels with the look-up numbers and not in the table, since SetGrades never
        // sends it. It is given in stops: 1 becomes a factor of 2, and -1 a factor of 0.5.
        m_UberPassData.lutParams = LookupParams(table, MathF.Pow(2, GetSettings<ColorAdjustments>().postExposure.Value));
        // The texture is read only when the look-up is active; otherwise all four numbers, the
        // contribution among them, are zero.
        m_UberPassData.userLutParams = lookup.IsActive() ? LookupParams(lookup.texture.Value!, lookup.contribution.Value) : Vector4.Zero;
        m_UberPassData.userLut = lookup.texture.Value;
    }

    public override void LocalRenderFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        CommandBufferEx cmd = context.CurrentCommandBufferEX;
        TextureResource table = m_ColorGradingLutPassData.internalLut!;
        // GetBuilder is asked only when a redraw is due. If it has no material, the flag stays set
        // and the next frame tries again.
        if (_isOutOfDate && GetBuilder() is { } builder)
        {
            _isOutOfDate = false;
            SetGrades(builder, m_InternalLut!.Height);
            SetCurves(builder, GetSettings<ColorCurves>());
            RenderingUtils.Blit(cmd, null, table, builder);
            cmd.DisableShaderKeyword(ShaderKeywordStrings._USE_DRAW_PROCEDURAL);
        }
        cmd.SetDynamicTexture(ShaderPropertyId._InternalLut, table); // the last camera has left its own there
    }

    public override void Dispose()
    {
        base.Dispose();
        foreach (CurveTexture curve in _curves.Values)
            curve.Dispose();
        EngineObject.Destroy(m_InternalLut);
        m_InternalLut = null;
    }

    /// <summary>
    /// For a strip of 1024 by 32 this gives 1/1024, 1/32 and 31: the size of a texel and the index
    /// of the last square. The fourth number is the exposure factor or the user's contribution.
    /// </summary>
    private static Vector4 LookupParams(Texture table, float fourth) => new(1f / table.Width, 1f / table.Height, table.Height - 1, fourth);

    /// <summary>
    /// Gives back the held texture while height and format fit. Otherwise it replaces it and sets
    /// the flag, because a new texture holds no grading yet.
    /// </summary>
    private RenderTexture GetTable(int size, GraphicsFormat format)
    {
        if (m_InternalLut != null && m_InternalLut.Height == size && m_InternalLut.GraphicsFormat == format)
            return m_InternalLut;
        EngineObject.Destroy(m_InternalLut);
        _isOutOfDate = true;
        return m_InternalLut = new RenderTexture(size * size, size, 0, format) { Name = GlobalString.InternalLut, HideFlags = HideFlags.HideAndDontSave };
    }

    /// <summary>
    /// Tonemapping is baked in only in high range. In low range the uber pass applies it after the
    /// look-up, so the LDR builder gets no mode.
    /// </summary>
    private Material? GetBuilder()
    {
        if (!_isHighRange)
            return GetMaterial(ref m_LutBuilderLdrMaterial, LdrShader);
        if (GetMaterial(ref m_LutBuilderHdrMaterial, HdrShader) is not { } builder)
            return null;
        TonemappingMode mode = GetSettings<Tonemapping>().mode.Value;
        builder.SetTonemapping(mode == TonemappingMode.ACES && !m_AllowColorGradingACESHDR ? TonemappingMode.Neutral : mode);
        return builder;
    }

    private void SetGrades(Material builder, float size)
    {
        // For a size of 32 these are 32, 0.5/1024, 0.5/32 and 32/31: the count, half a texel each
        // way, and the stretch that brings the centres of the first and last texel to 0 and 1. The
        // size comes in as a float, so no division is cut to a whole number.
        builder.SetVector(ShaderPropertyId._Lut_Params, new Vector4(size, 0.5f / (size * size), 0.5f / size, size / (size - 1)));

        var balance = GetSettings<WhiteBalance>();
        builder.SetVector(ShaderPropertyId._ColorBalance, new Vector4(ColorGrades.WhiteBalance(balance.temperature.Value, balance.tint.Value), 0));

        var colors = GetSettings<ColorAdjustments>();
        builder.SetVector(ShaderPropertyId._ColorFilter, colors.colorFilter.Value.ToLinear().ToVector4());
        // Hue goes from degrees to turns, so 90 becomes 0.25. Saturation and contrast go from
        // percent to factors around 1: -100 becomes 0, 0 becomes 1 and 50 becomes 1.5.
        builder.SetVector(
            ShaderPropertyId._HueSatCon,
            new Vector4(colors.hueShift.Value / 360, colors.saturation.Value / 100 + 1, colors.contrast.Value / 100 + 1, 0));

        var mixer = GetSettings<ChannelMixer>();
        // The mixer is in percent, so 100 passes a channel on at full strength.
        builder.SetVector(ShaderPropertyId._ChannelMixerRed, new Vector4(mixer.Red / 100, 0));
        builder.SetVector(ShaderPropertyId._ChannelMixerGreen, new Vector4(mixer.Green / 100, 0));
        builder.SetVector(ShaderPropertyId._ChannelMixerBlue, new Vector4(mixer.Blue / 100, 0));

        var wheels = GetSettings<LiftGammaGain>();
        builder.SetVector(ShaderPropertyId._Lift, ColorGrades.Lift(wheels.lift.Value));
        builder.SetVector(ShaderPropertyId._Gamma, ColorGrades.Gamma(wheels.gamma.Value));
        builder.SetVector(ShaderPropertyId._Gain, ColorGrades.Gain(wheels.gain.Value));

        var tones = GetSettings<ShadowsMidtonesHighlights>();
        builder.SetVector(ShaderPropertyId._Shadows, ColorGrades.Tone(tones.shadows.Value));
        builder.SetVector(ShaderPropertyId._Midtones, ColorGrades.Tone(tones.midtones.Value));
        builder.SetVector(ShaderPropertyId._Highlights, ColorGrades.Tone(tones.highlights.Value));
        builder.SetVector(
            ShaderPropertyId._ShaHiLimits,
            new Vector4(tones.shadowsStart.Value, tones.shadowsEnd.Value, tones.highlightsStart.Value, tones.highlightsEnd.Value));

        var split = GetSettings<SplitToning>();
        (Vector4 shadows, Vector4 highlights) = ColorGrades.SplitToning(split.shadows.Value, split.highlights.Value, split.balance.Value);
        builder.SetVector(ShaderPropertyId._SplitShadows, shadows);
        builder.SetVector(ShaderPropertyId._SplitHighlights, highlights);
    }

    private void SetCurves(Material builder, ColorCurves curves)
    {
        SetCurve(builder, ShaderPropertyId._CurveMaster, curves.master);
        SetCurve(builder, ShaderPropertyId._CurveRed, curves.red);
        SetCurve(builder, ShaderPropertyId._CurveGreen, curves.green);
        SetCurve(builder, ShaderPropertyId._CurveBlue, curves.blue);
        SetCurve(builder, ShaderPropertyId._CurveHueVsHue, curves.hueVsHue);
        SetCurve(builder, ShaderPropertyId._CurveHueVsSat, curves.hueVsSat);
        SetCurve(builder, ShaderPropertyId._CurveLumVsSat, curves.lumVsSat);
        SetCurve(builder, ShaderPropertyId._CurveSatVsSat, curves.satVsSat);
    }

    /// <summary>
    /// Makes the curve's texture at first use and bakes into that same one at each later redraw, so
    /// the number of textures stays at one per property.
    /// </summary>
    private void SetCurve(Material builder, int property, TextureCurveParameter curve)
    {
        if (!_curves.TryGetValue(property, out CurveTexture? texture))
            _curves.Add(property, texture = new CurveTexture());
        builder.SetTexture(property, texture.Bake(curve));
    }
}
