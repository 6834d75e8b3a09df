using System.Numerics;

namespace Drovan.Rendering;

/// <summary>The stored settings, and the properties under which tools reach them.</summary>
public sealed partial class DrovanRenderPipelineAsset
{
    /// <summary>The renderers of game cameras, which name theirs by index.</summary>
    public List<FrameGraphRendererData?> rendererDataList = [];

    public FrameGraphRendererData? sceneViewRendererData;
    public FrameGraphRendererData? previewRendererData;
    public FrameGraphRendererData? reflectionRendererData;

    /// <summary>Of every camera while <see cref="debug"/> is on.</summary>
    public FrameGraphRendererData? debugRendererData;

    public DrovanRenderPipelineResources? renderPipelineResources;

    /// <summary>Objects that share a shader are drawn with fewer changes of state.</summary>
    public bool useSRPBatcher = true;

    /// <summary>Composes the user interface in gamma space although the project is linear.</summary>
    public bool forceRenderGammaUI;

    /// <summary>Only stored.</summary>
    public bool enableStripLog;

    /// <summary>Allows game cameras to draw straight into the back buffer.</summary>
    public bool m_EnableOnlyBackBuffer;

    public bool debug;
    public bool useRenderPass;
    public bool hizCpuReadBack;
    public ColorGradingLutSizeEnum colorGradingLutSize = ColorGradingLutSizeEnum._16;
    public bool sampleColorGradingLut = true;
    public ColorGradingModeEnum colorGradingMode = ColorGradingModeEnum.HighDynamicRange;
    public bool supportHDR = true;
    public DrovanRenderPipelineRenderingLayerNames? m_RenderingLayerNames;

    /// <summary>The main light's shadows follow this asset; otherwise the volume settings, capped by this asset.</summary>
    public bool m_UsePipelineSettings = true;

    public ShadowMapResolution m_MaxShadowMapResolution = ShadowMapResolution._4096;
    public ShadowMapDepthBufferBits m_MaxShadowDepthBufferBits = ShadowMapDepthBufferBits._16;

    /// <summary>In world units.</summary>
    public float m_MaxShadowDistance = 150;

    public int m_MaxShadowCascades = 4;

    /// <summary>Where cascades end, as shares of the shadow distance.</summary>
    public float m_Cascade2Split = 0.5f;

    public Vector2 m_Cascade3Split = new(0.25f, 0.5f);
    public Vector3 m_Cascade4Split = new(0.1f, 0.25f, 0.5f);

    /// <summary>The share of the last cascade over which shadows fade.</summary>
    public float mainLightShadowCascadeBorder = 0.2f;

    /// <summary>Depth and normal bias.</summary>
    public Vector2 m_ShadowBias = new(1, 1);

    public bool m_SupportsSoftShadow = true;
    public SoftShadowQuality m_MaxSoftShadowQuality = SoftShadowQuality.High;

    /// <summary>Characters get shadow maps of their own.</summary>
    public bool supportsInsetShadowCast;

    public int insetShadowCasterCount = 4;
    public SoftShadowQuality insetShadowQuality = SoftShadowQuality.Medium;
    public bool m_AdditionalLightShadowsSupported;

    /// <summary>The atlas of all shadows of point and spot lights.</summary>
    public ShadowMapResolution m_AdditionalLightsShadowMapResolution = ShadowMapResolution._2048;

    public int m_AdditionalLightsShadowResolutionTierLow = AdditionalLightsDefaultShadowResolutionTierLow;
    public int m_AdditionalLightsShadowResolutionTierMedium = AdditionalLightsDefaultShadowResolutionTierMedium;
    public int m_AdditionalLightsShadowResolutionTierHigh = AdditionalLightsDefaultShadowResolutionTierHigh;

    /// <summary>
    /// Native render passes. Cameras follow a change at once, unless the pipeline began without them: its frame graph stays.
    /// </summary>
    public bool UseRenderPass
    {
        get => useRenderPass;
        set
        {
            IsDirty |= useRenderPass != value; // cameras may not have seen an earlier change yet
            useRenderPass = value;
        }
    }

    public bool UseSRPBatcher
    {
        get => useSRPBatcher;
        set => useSRPBatcher = value;
    }

    /// <summary>Another name of the same switch.</summary>
    public bool useShaderBatcher
    {
        get => useSRPBatcher;
        set => useSRPBatcher = value;
    }

    public bool ForceRenderGammaUI
    {
        get => forceRenderGammaUI;
        set => forceRenderGammaUI = value;
    }

    public bool EnableStripLog
    {
        get => enableStripLog;
        set => enableStripLog = value;
    }

    public bool enableOnlyBackBuffer
    {
        get => m_EnableOnlyBackBuffer;
        set => m_EnableOnlyBackBuffer = value;
    }

    public bool HizCpuReadBack
    {
        get => hizCpuReadBack;
        set => hizCpuReadBack = value;
    }

    public ColorGradingLutSizeEnum ColorGradingLutSize
    {
        get => colorGradingLutSize;
        set => colorGradingLutSize = value;
    }

    public bool SampleColorGradingLut
    {
        get => sampleColorGradingLut;
        set => sampleColorGradingLut = value;
    }

    public ColorGradingModeEnum ColorGradingMode
    {
        get => colorGradingMode;
        set => colorGradingMode = value;
    }

    public bool SupportHDR
    {
        get => supportHDR;
        set => supportHDR = value;
    }

    public bool usePipelineSettings
    {
        get => m_UsePipelineSettings;
        set => m_UsePipelineSettings = value;
    }

    public ShadowMapResolution maxShadowMapResolution
    {
        get => m_MaxShadowMapResolution;
        set => m_MaxShadowMapResolution = value;
    }

    public ShadowMapDepthBufferBits maxShadowDepthBufferBits
    {
        get => m_MaxShadowDepthBufferBits;
        set => m_MaxShadowDepthBufferBits = value;
    }

    public float maxShadowDistance
    {
        get => m_MaxShadowDistance;
        set => m_MaxShadowDistance = value;
    }

    public int maxShadowCascades
    {
        get => m_MaxShadowCascades;
        set => m_MaxShadowCascades = value;
    }

    public float cascade2Split
    {
        get => m_Cascade2Split;
        set => m_Cascade2Split = value;
    }

    public Vector2 cascade3Split
    {
        get => m_Cascade3Split;
        set => m_Cascade3Split = value;
    }

    public Vector3 cascade4Split
    {
        get => m_Cascade4Split;
        set => m_Cascade4Split = value;
    }

    public float MainLightShadowCascadeBorder
    {
        get => mainLightShadowCascadeBorder;
        set => mainLightShadowCascadeBorder = value;
    }

    public Vector2 shadowBias
    {
        get => m_ShadowBias;
        set => m_ShadowBias = value;
    }

    public bool supportsSoftShadows
    {
        get => m_SupportsSoftShadow;
        set => m_SupportsSoftShadow = value;
    }

    public SoftShadowQuality maxSoftShadowQuality
    {
        get => m_MaxSoftShadowQuality;
        set => m_MaxSoftShadowQuality = value;
    }

    public bool SupportsInsetShadowCast
    {
        get => supportsInsetShadowCast;
        set => supportsInsetShadowCast = value;
    }

    public int InsetShadowCasterCount
    {
        get => insetShadowCasterCount;
        set => insetShadowCasterCount = value;
    }

    public SoftShadowQuality InsetShadowQuality
    {
        get => insetShadowQuality;
        set => insetShadowQuality = value;
    }

    public bool supportsAdditionalLightShadows
    {
        get => m_AdditionalLightShadowsSupported;
        set => m_AdditionalLightShadowsSupported = value;
    }

    public ShadowMapResolution additionalLightsShadowmapResolution
    {
        get => m_AdditionalLightsShadowMapResolution;
        set => m_AdditionalLightsShadowMapResolution = value;
    }

    public int additionalLightsShadowResolutionTierLow
    {
        get => m_AdditionalLightsShadowResolutionTierLow;
        set => m_AdditionalLightsShadowResolutionTierLow = value;
    }

    public int additionalLightsShadowResolutionTierMedium
    {
        get => m_AdditionalLightsShadowResolutionTierMedium;
        set => m_AdditionalLightsShadowResolutionTierMedium = value;
    }

    public int additionalLightsShadowResolutionTierHigh
    {
        get => m_AdditionalLightsShadowResolutionTierHigh;
        set => m_AdditionalLightsShadowResolutionTierHigh = value;
    }
}
