/*
 * Reads engine state into serializable fields: quality settings, the pipeline asset and the kinds
 * of post-processing. The reading is done by Initialize, so a record made without arguments holds
 * only defaults until that is called. Nothing here writes the values back to the engine.
 */
using System.Reflection;
using Engine;
using Engine.Rendering;

namespace Drovan;

// Records in which authoring tools keep the state of the engine. The game neither makes nor reads them.

[Serializable]
public sealed class QualitySettingData
{
    public TextureQuality textureQuality;
    public AnisotropicFiltering anisotropicTextures;
    public bool realtimeReflectionProbes;
    public bool billboardsFaceCameraPosition;
    public float resolutionScalingFixedDPIFactor;
    public bool textureStreaming;
    public ShadowmaskMode shadowmaskMode;
    public SkinWeights skinWeights;
    public int vSyncCount;
    /// <summary>
    /// The bias that CalculatePerspectiveDistance divides by, squared: with 2 an effect counts as
    /// at a quarter of the distance it has with 1.
    /// </summary>
    public float lodBias;
    public int maximumLodLevel;
    public int particleRaycastBudget;
    public int asyncUploadTimeSlice;
    public int asyncUploadBufferSize;
    public bool asyncUploadPersistentBuffer;

    public void Initialize()
    {
        // The limit is a number of dropped mipmap levels, each halving the size, so 1 becomes
        // HalfRes. The cast checks nothing: a limit above 3 is kept as a value without a name.
        textureQuality = (TextureQuality)Texture.GlobalMipmapLimit;
        anisotropicTextures = Texture.AnisotropicFiltering;
        realtimeReflectionProbes = QualitySettings.RealtimeReflectionProbes;
        billboardsFaceCameraPosition = QualitySettings.BillboardsFaceCameraPosition;
        resolutionScalingFixedDPIFactor = QualitySettings.ResolutionScalingFixedDpiFactor;
        textureStreaming = QualitySettings.StreamingMipmapsAddAllCameras;
        shadowmaskMode = QualitySettings.ShadowmaskMode;
        skinWeights = QualitySettings.SkinWeights;
        vSyncCount = Screen.VerticalSyncCount;
        lodBias = LODGroup.Bias;
        maximumLodLevel = LODGroup.MaximumLevel;
        particleRaycastBudget = QualitySettings.ParticleRaycastBudget;
        asyncUploadTimeSlice = QualitySettings.AsyncUploadTimeSlice;
        asyncUploadBufferSize = QualitySettings.AsyncUploadBufferSize;
        asyncUploadPersistentBuffer = QualitySettings.AsyncUploadPersistentBuffer;
    }
}

[Serializable]
public sealed class PipelineSettingData
{
    public RenderPipelineAsset? renderPipeline;

    public void Initialize() => renderPipeline = GraphicsSettings.CurrentPipelineAsset;
}

[Serializable]
public sealed class PostProcessObject(string name, bool active)
{
    public string name = name;
    public bool isActive = active;

    public PostProcessObject() : this("", active: false)
    {
    }

    public bool IsActive() => isActive;

    public void SetActive(bool state) => isActive = state;
}

[Serializable]
public sealed class PostProcessData()
{
    /// <summary>
    /// By the type's name without its namespace, the same text as in the object's own name.
    /// </summary>
    public OrderedDictionary<string, PostProcessObject> postProcessDict = [];

    /// <summary>
    /// Only the dictionary is copied. The objects in it are shared, so SetActive on one shows in
    /// both records.
    /// </summary>
    public PostProcessData(PostProcessData other) : this() => postProcessDict = new(other.postProcessDict);

    /// <summary>The kinds of volume settings that a menu offers.</summary>
    public static List<Type> GetPostProcessTypes() => [.. VolumeManager.ComponentTypes.Where(static type => type.IsDefined(typeof(VolumeMenuAttribute)))];

    public void Initialize()
    {
        // Marks each kind as active without asking whether a volume uses it. Assigning by key lets
        // a second call reset the entries where Add would throw; of two types with the same short
        // name, the later one stays.
        foreach (Type type in GetPostProcessTypes())
            postProcessDict[type.Name] = new PostProcessObject(type.Name, active: true);
    }
}

[Serializable]
public sealed class AdvancedUserSetting;
