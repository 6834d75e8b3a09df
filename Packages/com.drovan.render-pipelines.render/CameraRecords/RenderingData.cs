using System.Numerics;
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>
/// The working record of one renderer, which every pass reads. Refilled for each frame before the camera's passes are
/// recorded, and left alone until they have run.
/// </summary>
public sealed class RenderingData
{
    public CameraData cameraData = null!;

    /// <summary>Those of the last frame when the camera cannot be culled, and none before its first.</summary>
    public CullingResults cullResults = new();

    public LightData lightData;
    public LightCookieManager? lightCookieManager;

    /// <summary>The classes of the features that are active in this frame.</summary>
    public readonly HashSet<Type> renderFeatureSet = [];

    public PostProcessData postProcessData;
    public Downsampling downsampling;
    public Downsampling depthDownsampling;
    public bool useRenderPass;
    public bool accurateGbufferNormals;
    public float renderScale;
    public bool isHdrEnable;
    public int msaaSamples;
    public bool needsAlpha;
    public bool forceRequiresOpaqueTexture;
    public bool forceRequireDepthTexture;
    public bool shouldRenderToBackBufferOrRT;
    public bool shouldModifyGamma;

    /// <summary>Only stored.</summary>
    public bool HiZCpuReadBack;

    public RenderTextureDescriptor rendererColorTargetDescriptor;
    public RenderTextureDescriptor rendererDepthTargetDescriptor;
    public ShadowData shadowData;
    public AntiAliasingMethod antiAliasingMethod;
    public FxaaQuality fxaaQuality;
    public float currentScale;
    public SwapChainResource? rendererColorTargetResource;
    public TextureResource? rendererDepthTargetResource;
    public bool highQualityDBuffer;
    public bool isUIRendererAsset;

    /// <summary>The user interface is composed in gamma space although the project is linear.</summary>
    public bool forceRenderGammaUI;

    public bool hasUberPost;
    public bool hasFinalPass;

    /// <summary>The camera draws straight into the back buffer.</summary>
    public bool onlyBackBuffer;

    /// <summary>
    /// The base camera's renderer, for an overlay that draws the scene on into its targets: their size and samples hold,
    /// whatever the overlay's own renderer asks for.
    /// </summary>
    internal FrameGraphRenderer? TargetOwner;

    /// <summary>An overlay camera in several stacks has its place in this one while its passes are set up and run.</summary>
    internal StackedCamera? Place;

    /// <summary>
    /// The camera draws over an earlier one's picture, which has its fog and its streaks of light already. Where it draws
    /// nothing itself, its depth says nothing of what is seen there.
    /// </summary>
    internal bool DrawsOverPicture => cameraData.renderType == CameraRenderType.Overlay || Place is { GoesOnWithPicture: true };

    public bool upsampleEnabled;
}

/// <summary>The lights that reach a camera's view.</summary>
public struct LightData
{
    /// <summary>In <see cref="visibleLights"/>; -1 for none.</summary>
    public int mainLightIndex;

    /// <summary>Whose lights these are; none before the first culling.</summary>
    internal CullingResults? lightSource;

    /// <summary>Directional lights first, entries without a light object last.</summary>
    public readonly ReadOnlySpan<VisibleLight> visibleLights => lightSource is null ? default : lightSource.VisibleLights;

    /// <summary>At most <see cref="DrawCameraData.MaxAdditionalLights"/>.</summary>
    public int additionalLightsCount;

    public bool isAdditionalLightsEnabled;
    public AdditionalLightsUsage additionalLightsUsage;
    public int perObjectLightsCount;
    public Vector4[]? m_AdditionalLightPositions;
    public Vector4[]? m_AdditionalLightColors;
    public Vector4[]? m_AdditionalLightAttenuations;
    public Vector4[]? m_AdditionalLightSpotDirections;

    /// <summary>Objects bring lists of the lights that reach them.</summary>
    public readonly bool usesObjectLights => additionalLightsCount > 0 && additionalLightsUsage == AdditionalLightsUsage.PerObjectLight;

    /// <summary>Lamps are clustered, but not for a camera like this one: each pixel asks all of them.</summary>
    internal bool asksEveryLamp;

    /// <summary>The place of a visible light in the shaders' arrays, where the main light is left out.</summary>
    public readonly int SlotOf(int visibleLightIndex) =>
        mainLightIndex >= 0 && visibleLightIndex > mainLightIndex ? visibleLightIndex - 1 : visibleLightIndex;
}

/// <summary>How shadows are drawn for a camera. The lists go by the index of the visible light.</summary>
public struct ShadowData
{
    public MainLightShadowSettings? mainLightShadowSettings;
    public bool supportsMainLightShadows;
    public int mainLightShadowmapWidth;
    public int mainLightShadowmapHeight;
    public int mainLightShadowCascadesCount;

    /// <summary>Shares of the shadow distance.</summary>
    public Vector3 mainLightShadowCascadesSplit;

    public float mainLightShadowCascadeBorder;
    public bool supportsAdditionalLightShadows;
    public int additionalLightsShadowmapWidth;
    public int additionalLightsShadowmapHeight;
    public bool supportsSoftShadows;
    public int softShadowQuality;
    public int shadowmapDepthBufferBits;

    /// <summary>Depth and normal bias, then two zeros.</summary>
    public List<Vector4>? bias;

    public List<int>? resolution;

    /// <summary>0 without main-light shadows.</summary>
    public float shadowDistance;

    public bool isKeywordAdditionalLightShadowsEnabled;
    public bool isKeywordSoftShadowsEnabled;
    public bool supportsInsetShadowCast;
    public int insetShadowCasterCount;
    public int insetShadowQuality;
}

/// <summary>What full-screen effects need to know.</summary>
public struct PostProcessData
{
    /// <summary>The camera's blended volume settings.</summary>
    public VolumeStack? stack;

    /// <summary>Bright colours are packed into eight bits, since the device cannot blend the packed float format.</summary>
    public bool useRGBM;

    public GraphicsFormat defaultHDRFormat;
    public int colorGradingLutSize;
    public ColorGradingModeEnum colorGradingMode;
    public bool sampleColorGradingLut;
    public bool isDirty;
}
