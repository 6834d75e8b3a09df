/*
 * Combines the active screen effects in one full-screen draw. AddFrameGraphPass fetches the
 * settings and adds the pass only if some effect has work and the material is there. Setup
 * declares the textures, fills the material through SetEffects and decides whether this draw goes
 * to the camera's target; rendering binds the source, picks the target and draws. The flags worked
 * out in the first two steps are read in the later ones, so the three must run in that order. When
 * upsampling is enabled, the final target and the sRGB encoding are left to it.
 */
using System.Numerics;
using Engine;

namespace Drovan.Rendering;

/// <summary>
/// Applies bloom, grading and the effects of lens and film in one draw, to the camera's own target or, when somebody
/// goes on with the picture, to the other half of the colour target.
/// </summary>
public sealed partial class UberPass : ScreenPass
{
    private const string m_PassName = "Uber Pass";
    private const string FxaaLowKeyword = "_UBER_FXAA_LOW";
    private const string FxaaHighKeyword = "_UBER_FXAA_HIGH";

    private Material? m_UberMaterial;
    private Bloom m_Bloom = null!;
    private ChromaticAberration m_ChromaticAberration = null!;
    private FilmGrain m_FilmGrain = null!;
    private Vignette m_Vignette = null!;
    private LensDistortion m_LensDistortion = null!;
    private Tonemapping m_Tonemapping = null!;
    private UberPassData m_UberPassData = null!;
    private ColorGradingLutPassData m_ColorGradingLutPassData = null!;
    private BloomPassData m_BloomPassData = null!;
    private SubmitPassData m_SubmitPassData = null!;
    private bool userColorLookup;
    private bool sampleColorLookup;
    private bool enableColorGradingLut;
    private bool shouldUberPassRenderToBackBufferOrRT;
    private bool shouldUberPassModifyGamma;

    private bool GradesInHighRange => m_RenderingData.postProcessData.colorGradingMode == ColorGradingModeEnum.HighDynamicRange;

    public override void AddFrameGraphPass(FrameGraph frameGraph, RenderingData renderingData, FrameData frameData)
    {
        m_RenderingData = renderingData;
        if (!renderingData.cameraData.postProcessEnabled || renderingData.onlyBackBuffer)
            return; // the second: an overlay over a picture that is in the window already, where it cannot be read
        m_BloomPassData = frameData.Get<BloomPassData>();
        m_ColorGradingLutPassData = frameData.Get<ColorGradingLutPassData>();
        m_UberPassData = frameData.Get<UberPassData>();
        m_SubmitPassData = frameData.Get<SubmitPassData>();
        m_Tonemapping = GetSettings<Tonemapping>();
        m_LensDistortion = GetSettings<LensDistortion>();
        m_ChromaticAberration = GetSettings<ChromaticAberration>();
        m_Vignette = GetSettings<Vignette>();
        m_FilmGrain = GetSettings<FilmGrain>();
        m_Bloom = GetSettings<Bloom>();

        // High range needs the table even with no grading active, because the range conversion and
        // tonemapping are baked into it.
        enableColorGradingLut = renderingData.postProcessData.sampleColorGradingLut || GradesInHighRange;
        userColorLookup = enableColorGradingLut && GetSettings<ColorLookup>().IsActive();
        sampleColorLookup = enableColorGradingLut && IsAnyGradingActive();
        // Bloom counts by its setting here, since the validity of its texture is looked at only in
        // setup.
        bool hasWork = sampleColorLookup || userColorLookup || m_Tonemapping.IsActive() || m_LensDistortion.IsActive()
            || m_Vignette.IsActive() || m_FilmGrain.IsActive() || m_ChromaticAberration.IsActive() || m_Bloom.IsActive();
        // The material is asked for last, so a frame without work does not fetch it.
        if (!hasWork || GetMaterial(ref m_UberMaterial, 0) is not { } material)
            return;
        ClearKeywords(material);
        AddPass(frameGraph, m_PassName);
        // Set only once the pass is really added: the upsample pass reads it to learn whether the
        // encoding has been left to it.
        renderingData.hasUberPost = true;
    }

    public override void LocalSetupFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        Change(ColorTarget);
        // Must come before SetEffects, which reads it to decide on bloom.
        m_UberPassData.bloomActive = m_BloomPassData.IsDataValid();
        if (m_UberPassData.bloomActive)
            m_Builder.ConsumeResource(m_BloomPassData.bloomTexture);
        SetEffects(m_UberMaterial!);

        // With upsampling this draw is no longer the last one, so it goes to the other half of the
        // colour target, even for a camera that ends on the screen.
        shouldUberPassRenderToBackBufferOrRT = m_RenderingData.shouldRenderToBackBufferOrRT && !m_RenderingData.upsampleEnabled;
        shouldUberPassModifyGamma = m_RenderingData.shouldModifyGamma && !m_RenderingData.upsampleEnabled;
        if (shouldUberPassRenderToBackBufferOrRT)
            Change(m_SubmitPassData.epilogueResource);
    }

    public override void LocalRenderFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        CommandBufferEx cmd = context.CurrentCommandBufferEX;
        CameraData cameraData = m_RenderingData.cameraData;
        // Point sampling is right only if each drawn pixel falls on exactly one source pixel. A
        // dynamic scale other than 1 or lens distortion rules that out, and so does a viewport of
        // another size, tested below.
        bool pixelForPixel = ColorTarget.DynamicResScale == 1 && !m_LensDistortion.IsActive();
        // Bound before SwapResource turns the target to its other half, so that the draw reads the
        // old picture and writes the new one.
        cmd.SetDynamicTexture(ShaderPropertyId._SourceTex, ColorTarget);
        if (shouldUberPassRenderToBackBufferOrRT)
        {
            cmd.SetCameraTarget(cameraData);
            pixelForPixel &= ColorTarget.Size == new Vector2(cameraData.pixelViewport.Width, cameraData.pixelViewport.Height);
        }
        else
        {
            cmd.SetScreenTarget(ColorTarget.SwapResource());
        }
        m_UberMaterial!.SetKeyword(ShaderKeywordStrings.PointSampling, pixelForPixel);

        bool smooths = m_RenderingData.antiAliasingMethod == AntiAliasingMethod.FXAA;
        // Both keywords are set at each draw, on or off, so a change of quality or method leaves
        // none behind; at most one is on.
        cmd.SetKeyword(FxaaLowKeyword, smooths && m_RenderingData.fxaaQuality == FxaaQuality.Low);
        cmd.SetKeyword(FxaaHighKeyword, smooths && m_RenderingData.fxaaQuality == FxaaQuality.High);
        cmd.SetKeyword(ShaderKeywordStrings.LinearToSRGBConversion, shouldUberPassModifyGamma);
        cmd.DrawFullScreen(m_UberMaterial, 0);
        cmd.DisableShaderKeyword(ShaderKeywordStrings.LinearToSRGBConversion); // or later blits would encode too
    }

    public override void Dispose()
    {
        base.Dispose();
        _grainTextures.Dispose();
    }

    /// <summary>
    /// The user's look-up and tonemapping are left out, as the caller tests them separately.
    /// </summary>
    private bool IsAnyGradingActive() =>
        GetSettings<ChannelMixer>().IsActive() || GetSettings<ColorAdjustments>().IsActive() || GetSettings<ColorCurves>().IsActive()
        || GetSettings<LiftGammaGain>().IsActive() || GetSettings<ShadowsMidtonesHighlights>().IsActive()
        || GetSettings<SplitToning>().IsActive() || GetSettings<WhiteBalance>().IsActive();
}
