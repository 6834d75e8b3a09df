/*
 * Caps the active pipeline asset and its renderers at the levels held in the fields.
 * ApplyCustomSetting narrows the asset's own switches first, then hands each of its renderers to
 * Apply. Results are written into the assets themselves, so a second setting starts from what the
 * first one left and can only tighten these limits further. The renderer features go through a
 * table of names instead.
 */
using Drovan.Rendering;

namespace Drovan;

/// <summary>Lowers the switches of the pipeline asset and its renderers, for good. Features are switched either way.</summary>
public sealed class RenderPipelineSetting : CustomSetting
{
    public bool supportHDR = true;
    public bool useShaderBatcher = true;
    /// <summary>
    /// Left at false, this turns the asset's switch off, because the two values are combined with
    /// AND; true keeps what the asset has.
    /// </summary>
    public bool enableOnlyBackBuffer;
    public bool forceRenderGammaUI;
    public bool useRenderPass;
    public float renderScale = 1;
    public bool accurateGBufferNormals = true;
    public Downsampling opaqueDownsampling;
    public Downsampling depthDownsampling;
    public bool highQualityDBuffer;
    public bool supportsLightCookies = true;
    public LightCookieResolution additionalLightsCookieResolution = LightCookieResolution._2048;
    public LightCookieFormat additionalLightsCookieFormat = LightCookieFormat.ColorHigh;
    public AntiAliasingMethod antiAliasingMethod;
    public MsaaQuality msaaQuality = MsaaQuality.Disabled;
    public FxaaQuality fxaaQuality;
    public OrderedDictionary<string, bool> rendererFeatureDict = [];

    public RenderPipelineSetting() => displayName = "Render pipeline";

    public override void ApplyCustomSetting()
    {
        if (!ActivePipeline.TryGet(out DrovanRenderPipelineAsset? asset))
            return;
        asset.supportHDR &= supportHDR;
        asset.useSRPBatcher &= useShaderBatcher;
        asset.m_EnableOnlyBackBuffer &= enableOnlyBackBuffer;
        asset.forceRenderGammaUI &= forceRenderGammaUI;
        asset.UseRenderPass &= useRenderPass;
        foreach (FrameGraphRendererData renderer in ActivePipeline.RenderersOf(asset))
            Apply(renderer);
    }

    private void Apply(FrameGraphRendererData renderer)
    {
        ActivePipeline.SwitchFeatures(renderer, rendererFeatureDict, nameof(RenderPipelineSetting));
        // A ceiling: 0.8 here brings a renderer at 1 down to 0.8, while one at 0.6 stays there.
        renderer.RenderScale = Math.Min(renderScale, renderer.RenderScale);
        renderer.AccurateGbufferNormals &= accurateGBufferNormals;
        // More downsampling is the cheaper choice, so here the greater of the two wins, where the
        // other limits take the lesser.
        renderer.OpaqueDownsampling = Higher(opaqueDownsampling, renderer.OpaqueDownsampling);
        renderer.DepthDownsampling = Higher(depthDownsampling, renderer.DepthDownsampling);
        renderer.HighQualityDBuffer &= highQualityDBuffer;
        renderer.supportsLightCookies &= supportsLightCookies;
        renderer.additionalLightsCookieResolutionEnum = Lower(additionalLightsCookieResolution, renderer.additionalLightsCookieResolutionEnum);
        renderer.additionalLightsCookieFormatEnum = Lower(additionalLightsCookieFormat, renderer.additionalLightsCookieFormatEnum);
        renderer.AAMethod = Lower(antiAliasingMethod, renderer.AAMethod);
        renderer.msaaSampleCount = Lower(msaaQuality, renderer.msaaSampleCount);
        renderer.fxaaQuality = Lower(fxaaQuality, renderer.fxaaQuality);
    }
}
