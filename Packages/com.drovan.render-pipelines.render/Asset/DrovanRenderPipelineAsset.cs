using System.Numerics;
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>
/// The pipeline's settings: the renderers for each kind of camera, and switches and limits that hold for all of them.
/// Quality levels lower them at run time, and the next frame follows.
/// </summary>
public sealed partial class DrovanRenderPipelineAsset : RenderPipelineAsset
{
    public const int AdditionalLightsDefaultShadowResolutionTierLow = 256;
    public const int AdditionalLightsDefaultShadowResolutionTierMedium = 512;
    public const int AdditionalLightsDefaultShadowResolutionTierHigh = 1024;

    private const int HashSeed = 692443;

    private static Material? m_DefaultUIMaterial;

    /// <summary>Cameras ask every frame: each wrong index is told once.</summary>
    private readonly HashSet<int> _unknownIndices = [];

    private Shader? m_DefaultShader;

    /// <summary>The settings were edited: cameras build their renderers anew.</summary>
    public static event Action? OnDirty;

    /// <summary>The shared material of the user interface; none while its shader is missing.</summary>
    public static Material? DefaultUIMaterial =>
        m_DefaultUIMaterial != null ? m_DefaultUIMaterial : m_DefaultUIMaterial = RendererResource.CreateEngineMaterial(RendererResource.UIDefaultShader);

    /// <summary>The hash may be old.</summary>
    public bool IsDirty { get; private set; }

    /// <summary>0 until it is first worked out.</summary>
    public int Hash { get; private set; }

    /// <summary>Shaders and passes tagged with it are made for this pipeline.</summary>
    public string renderPipelineShaderTag => DrovanRenderPipeline.k_ShaderTagName;

    public Shader? defaultShader
    {
        get
        {
            if (m_DefaultShader == null)
                m_DefaultShader = renderPipelineResources.Alive()?.shaders.litPS.Alive() ?? Shader.Find(RendererResource.LitShaderName);
            return m_DefaultShader;
        }
    }

    public Material? defaultUIMaterial => GetMaterial(DefaultMaterialType.BuiltinDefault);

    public Material? defaultUIOverdrawMaterial => GetMaterial(DefaultMaterialType.BuiltinDefault);

    public Material? defaultUIETC1SupportedMaterial => GetMaterial(DefaultMaterialType.BuiltinDefault);

    public Material? defaultMaterial => GetMaterial(DefaultMaterialType.Standard);

    public override Material? DefaultMaterial => defaultMaterial;

    public Material? defaultParticleMaterial => GetMaterial(DefaultMaterialType.Particle);

    public Material? defaultLineMaterial => GetMaterial(DefaultMaterialType.Standard);

    public Material? defaultTerrainMaterial => GetMaterial(DefaultMaterialType.Terrain);

    public Material? default2DMaterial => GetMaterial(DefaultMaterialType.Sprite);

    public Material? default2DMaskMaterial => GetMaterial(DefaultMaterialType.SpriteMask);

    public Material? decalMaterial => GetMaterial(DefaultMaterialType.Decal);

    public string[]? renderingLayerMaskNames => m_RenderingLayerNames.Alive()?.renderingLayerNames.ToArray();

    public string[]? prefixedRenderingLayerMaskNames => renderingLayerMaskNames;

    protected override Engine.Rendering.RenderPipeline CreatePipeline() => new DrovanRenderPipeline(this);

    /// <summary>Tells all cameras that the settings were edited.</summary>
    public void OnValidate() => OnDirty?.Invoke();

    /// <summary>
    /// The renderer of a camera, by its kind and, for game cameras, by its index; an unknown index gives none.
    /// </summary>
    public FrameGraphRendererData? GetRendererAsset(CameraType cameraType, int index)
    {
        if (debug)
            return debugRendererData;
        return cameraType switch
        {
            CameraType.Game => GetGameRenderer(index),
            CameraType.SceneView => sceneViewRendererData,
            CameraType.Preview => previewRendererData,
            CameraType.Reflection => reflectionRendererData,
            _ => null,
        };
    }

    private FrameGraphRendererData? GetGameRenderer(int index)
    {
        if ((uint)index < (uint)rendererDataList.Count)
            return rendererDataList[index];
        if (_unknownIndices.Add(index))
            Log.Warning($"A camera wants the renderer {index}, but '{Name}' has {rendererDataList.Count}: it is not drawn.", this);
        return null;
    }

    /// <summary>A new renderer for a camera, or none.</summary>
    public FrameGraphRenderer? GetOrCreateFrameGraphRenderer(CameraType cameraType, int index)
    {
        FrameGraphRendererData? data = GetRendererAsset(cameraType, index);
        return data != null ? data.CreateFrameGraphRenderer() : null;
    }

    /// <summary>Stands for all settings that need new renderers when they change.</summary>
    public int UpdateHashCode() => Hash = HashSeed + (useRenderPass ? 1 : 0);

    /// <summary>The shadow map's edge length for a light's tier; tiers beyond the ends count as the ends.</summary>
    public int GetAdditionalLightsShadowResolution(int tier) => tier switch
    {
        <= DrovanAdditionalLightData.AdditionalLightsShadowResolutionTierLow => m_AdditionalLightsShadowResolutionTierLow,
        DrovanAdditionalLightData.AdditionalLightsShadowResolutionTierMedium => m_AdditionalLightsShadowResolutionTierMedium,
        _ => m_AdditionalLightsShadowResolutionTierHigh,
    };

    public bool EnableRenderingLayerMasks() => m_RenderingLayerNames is { useRenderingLayers: true };

    /// <summary>The pipeline has a material of its own only for the user interface.</summary>
    public Material? GetMaterial(DefaultMaterialType materialType) =>
        materialType == DefaultMaterialType.BuiltinDefault ? DefaultUIMaterial : null;
}
