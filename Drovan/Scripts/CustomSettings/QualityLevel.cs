using Drovan.Rendering;

namespace Drovan;

/// <summary>One entry of a platform's table of levels.</summary>
[Serializable]
public sealed class QualityLevel
{
    /// <summary>The level's own: its settings lower this asset, and nothing restores it.</summary>
    public DrovanRenderPipelineAsset? renderPipelineAsset;

    /// <summary>The name of one of the engine's levels.</summary>
    public string qualityLevel = "";

    /// <summary>How many levels beyond this one a device of this level can go.</summary>
    public int qualityLevelBias;

    public TargetFramerate targetFramerate;

    /// <summary>Effects leave out their entries below this one.</summary>
    public int particleLODLevel;

    public AssetQualityLevel assetQualityLevel;
    public PerformanceClassificationDataPack? qualityData;
    public ShaderWarmupBase? shaderWarmup;
}

/// <summary>The shadow of one kind of character in one kind of scene.</summary>
public record struct CharacterShadowSettingItem()
{
    public ShadowRenderingMethod shadowRenderingMethod;
    public InsetShadowMapResolutionEnum shadowResolution = InsetShadowMapResolutionEnum.Low;
}
