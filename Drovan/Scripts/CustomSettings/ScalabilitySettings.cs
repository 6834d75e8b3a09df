using System.Diagnostics.CodeAnalysis;
using Drovan.Rendering;
using Engine;
using Engine.Rendering;

namespace Drovan;

/// <summary>
/// The game's one quality configuration: a table of levels for each platform, the level that the device deserves, and the
/// state of the level that was applied. Main thread only.
/// </summary>
public sealed partial class ScalabilitySettings : SettingsAsset
{
    private const int Unknown = -1;

    /// <summary>The platform's services rate a device that can just run the game with 2.</summary>
    private const int LowestGraphicLevel = 2;

    private static int levelBoundary = Unknown;

    /// <summary>The highest level that a device can get, this one included.</summary>
    public int qualityLevelCount = 5;

    /// <summary>By the number of the scene type.</summary>
    public List<string> sceneTypeNames = [];

    public DevicePerformanceTierSetting? devicePerformanceTierSetting;
    public OrderedDictionary<DevicePlatform, OrderedDictionary<int, QualityLevel?>?>? qualityLevelDict = [];

    /// <summary>Stands in for the numbers that a platform's table lacks.</summary>
    public OrderedDictionary<DevicePlatform, QualityLevel?> defaultQualityLevelDict = [];

    /// <summary>The device's level, not the one that was applied.</summary>
    private int currentQualityLevel = Unknown;

    private int currentQualityLevelBias;
    private int packedQualityLevel;
    private int currentTamberGraphicLevel = Unknown;
    private int currentTargetFramerate = (int)TargetFramerate._60;
    private AssetQualityLevel currentAssetQualityLevel = AssetQualityLevel.None;

    public static DevicePlatform GetDevicePlatform() => DeviceInfo.Current.Platform switch
    {
        RuntimePlatform.IPhonePlayer => DevicePlatform.iOS,
        RuntimePlatform.Android => DevicePlatform.Android,
        _ => DevicePlatform.PC,
    };

    /// <summary>The level that the platform's own services give the device.</summary>
    public void SetTamberGraphicLevel(int graphicLevel)
    {
        Log.Info("ScalabilitySettings: Setting Tamber Graphic Level: " + graphicLevel);
        if (graphicLevel != currentTamberGraphicLevel)
            currentQualityLevel = Unknown;
        currentTamberGraphicLevel = graphicLevel;
    }

    public bool IsDeviceSupported() => currentTamberGraphicLevel switch
    {
        LowestGraphicLevel - 1 => false,
        LowestGraphicLevel => IsASTCSupported(),
        _ => true,
    };

    /// <summary>The device's level, and from bit 16 on that level moved by its bias.</summary>
    public int GetDeviceQualityLevel()
    {
        if (currentQualityLevel < 0)
        {
            long rated = (long)currentTamberGraphicLevel - LowestGraphicLevel;
            if (rated >= 0 && rated <= qualityLevelCount)
                currentQualityLevel = (int)rated;
            else
                currentQualityLevel = devicePerformanceTierSetting != null ? devicePerformanceTierSetting.GetDeviceTier() : qualityLevelCount;
            SetDefaultQualityLevelData();
            packedQualityLevel = currentQualityLevel | Math.Max(0, Math.Min(currentQualityLevel + currentQualityLevelBias, qualityLevelCount)) << 16;
        }
        Log.Info($"ScalabilitySettings: GetDeviceQualityLevel: QualityLevel: {currentQualityLevel}, Vigil: {currentTamberGraphicLevel}, "
            + $"Bias: {currentQualityLevelBias}, PackedQualityLevel: 0x{packedQualityLevel:X8}");
        return packedQualityLevel;
    }

    /// <summary>A <see cref="TargetFramerate"/>: that of the device's level, whichever level is applied.</summary>
    public int GetPlatformTargetFrameRate() => Tell(nameof(GetPlatformTargetFrameRate), currentTargetFramerate);

    /// <summary>None until a level is applied; from then on it never changes.</summary>
    public AssetQualityLevel GetAssetQualityLevel() => Tell(nameof(GetAssetQualityLevel), currentAssetQualityLevel);

    /// <summary>The last place of the platform's table whose level has simple assets; -1 when there is none.</summary>
    public int GetAssetQualityLevelBoundary()
    {
        if (levelBoundary < 0 && TableOf(GetDevicePlatform()) is { } table)
            levelBoundary = table.Values.ToList().FindLastIndex(static level => level is { assetQualityLevel: AssetQualityLevel.Low });
        return Tell(nameof(GetAssetQualityLevelBoundary), levelBoundary);
    }

    /// <summary>Finds nothing before the device's own level was asked for.</summary>
    public bool GetQualityLevel(DevicePlatform platform, int graphicsQualityLevel, [NotNullWhen(true)] out QualityLevel? level)
    {
        level = null;
        if (currentQualityLevel < 0)
        {
            Log.Info("ScalabilitySettings: Invalid quality level: " + currentQualityLevel);
            return false;
        }
        if (TableOf(platform) is { } table && !table.TryGetValue(graphicsQualityLevel, out level))
            level = defaultQualityLevelDict.GetValueOrDefault(platform);
        if (level is null)
            Log.Warning($"ScalabilitySettings: There is no quality level {graphicsQualityLevel} for {platform}.", this);
        return level is not null;
    }

    /// <summary>False, and nothing has changed, when there is no such level or it needs other assets than those in use.</summary>
    public bool SetQualityLevel(DevicePlatform platform, int graphicsQualityLevel)
    {
        if (!GetQualityLevel(platform, graphicsQualityLevel, out QualityLevel? level))
            return false;
        Log.Info($"SetQualityLevel = Platform: {platform}, GraphicsQuality: {graphicsQualityLevel}, PerformanceDataPack: {level.qualityData.Alive()?.Name}");
        if (currentAssetQualityLevel != AssetQualityLevel.None && currentAssetQualityLevel != level.assetQualityLevel)
        {
            Log.Info($"Asset Quality Level Changed: {currentAssetQualityLevel} -> {level.assetQualityLevel}");
            return false;
        }
        ForgetCustomSettings();
        SetQualityImpl(level);
        CharacterShadowControllerManager.Instance.Update();
        return true;
    }

    /// <param name="antiAliasingMethod">1 for two samples a pixel, 2 for FXAA; all else, temporal smoothing too, means none.</param>
    public void SetAntiAliasingMethod(int antiAliasingMethod)
    {
        var method = (AntiAliasingMethod)antiAliasingMethod;
        Log.Info($"SetAntiAliasingMethod = {method}");
        if (!ActivePipeline.TryGet(out DrovanRenderPipelineAsset? asset))
            return;
        foreach (FrameGraphRendererData renderer in ActivePipeline.RenderersOf(asset))
        {
            if (method == AntiAliasingMethod.MSAA && TestMSAARuntime((int)MsaaQuality._2x))
                (renderer.AAMethod, renderer.msaaSampleCount) = (method, MsaaQuality._2x);
            else if (method == AntiAliasingMethod.FXAA)
                (renderer.AAMethod, renderer.fxaaQuality) = (method, FxaaQuality.Low);
            else
                renderer.AAMethod = AntiAliasingMethod.None;
        }
    }

    protected override void OnAssetDestroyed()
    {
        UseWarmupOf(null);
        (currentQualityLevel, currentQualityLevelBias, packedQualityLevel, currentTamberGraphicLevel) = (Unknown, 0, 0, Unknown);
        (currentTargetFramerate, currentAssetQualityLevel) = ((int)TargetFramerate._60, AssetQualityLevel.None);
        (currentSceneType, currentSceneTypeName) = (Unknown, "");
        ForgetCustomSettings();
    }

    private static T Tell<T>(string question, T answer)
    {
        Log.Info($"ScalabilitySettings: {question}: {answer}");
        return answer;
    }

    private OrderedDictionary<int, QualityLevel?>? TableOf(DevicePlatform platform) => qualityLevelDict?.GetValueOrDefault(platform);

    private void SetDefaultQualityLevelData()
    {
        GetQualityLevel(GetDevicePlatform(), currentQualityLevel, out QualityLevel? level);
        currentQualityLevelBias = level?.qualityLevelBias ?? 0;
        currentTargetFramerate = (int)(level?.targetFramerate ?? TargetFramerate._60);
        Log.Info($"ScalabilitySettings: SetDefaultQualityLevelData currentQualityLevelBias = {currentQualityLevelBias}");
        Log.Info($"ScalabilitySettings: SetDefaultQualityLevelData currentTargetFramerate = {currentTargetFramerate}");
    }

    private void SetQualityImpl(QualityLevel level)
    {
        currentAssetQualityLevel = level.assetQualityLevel;
        Log.Info($"SetQualityLevel assetQualityLevel = {currentAssetQualityLevel}");

        int index = QualitySettings.Names.ToList().LastIndexOf(level.qualityLevel);
        if (index < 0)
            Log.Warning("SetQualityLevel: Invalid quality level: " + level.qualityLevel);
        QualitySettings.Level = Math.Max(index, 0);
        if (level.renderPipelineAsset != null)
        {
            QualitySettings.PipelineAsset = level.renderPipelineAsset;
            Log.Info($"SetQualityLevel renderPipelineAsset = {level.renderPipelineAsset.Name}");
        }

        ParticleLODGroup.SetMaxLODLevel(level.particleLODLevel);
        Log.Info($"SetQualityLevel particleLODLevel = {level.particleLODLevel}");
        UseWarmupOf(level);
        Log.Info($"SetQualityLevel shaderWarmup = {shaderWarmup}");

        if (level.qualityData == null)
            return;
        PerformanceClassificationManager manager = PerformanceClassificationManager.GetInstance();
        manager.SetPerformanceDataPack(level.qualityData);
        manager.ApplyPerformanceData(PerformanceLevel.VeryHigh);
    }
}
