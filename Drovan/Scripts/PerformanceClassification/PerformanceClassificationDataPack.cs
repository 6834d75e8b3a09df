using Engine;

namespace Drovan;

/// <summary>What holds at one performance level.</summary>
[Serializable]
public sealed class PerformanceClassificationData
{
    /// <summary>Its number is an index into the shader levels, so "VeryLow" means Low, and "High" already the last, PC.</summary>
    public PerformanceLevel shaderQuality = (PerformanceLevel)(PerformanceClassificationManager.ShaderLevelCount - 1);

    /// <summary>Applied in this order; the keys are the authors' own.</summary>
    public OrderedDictionary<string, CustomSetting?> customSettingObjs = [];

    public PerformanceClassificationData()
    {
    }

    /// <summary>The settings themselves are shared.</summary>
    public PerformanceClassificationData(PerformanceClassificationData other) =>
        (shaderQuality, customSettingObjs) = (other.shaderQuality, new(other.customSettingObjs));
}

/// <summary>What authoring tools show. Only stored.</summary>
[Serializable]
public sealed class PreviewSetting
{
    public TextureQuality textureQuality;
    public PerformanceLevel shaderQuality = PerformanceLevel.VeryHigh;
    public PerformanceLevel pipelineQuality = PerformanceLevel.VeryHigh;
    public PerformanceLevel postProcessQuality = PerformanceLevel.VeryHigh;

    /// <summary>By the name of the setting's class.</summary>
    public OrderedDictionary<string, PerformanceLevel> customSettingQualities = [];
}

/// <summary>The data of all performance levels. A quality level applies that of the highest.</summary>
public sealed class PerformanceClassificationDataPack : SettingsAsset
{
    /// <summary>By the name of the <see cref="PerformanceLevel"/>.</summary>
    public OrderedDictionary<string, PerformanceClassificationData?> leveledData = [];

    public PreviewSetting previewSettings = new();

    /// <summary>For a new pack.</summary>
    public void Initialize()
    {
        foreach (string level in Enum.GetNames<PerformanceLevel>())
            leveledData.Add(level, new PerformanceClassificationData());
    }
}
