using Engine;

namespace Drovan;

/// <summary>
/// Chooses quality levels for the device. There are no levels yet: what is asked for is written to the log, and the answers
/// are those of a device that nobody has measured.
/// </summary>
public sealed class ScalabilitySettings : SettingsAsset
{
    private const int NotComputed = -1;
    private const int LevelCount = 5;

    public ShaderWarmupBase? shaderWarmup;

    private int _deviceQualityLevel = NotComputed;
    private int _platformGraphicLevel = NotComputed;

    public static ShadowRenderingMethod GetShadowRenderingMethod(CharacterType characterType) => ShadowRenderingMethod.None;

    public bool IsDeviceSupported() => Tell(nameof(IsDeviceSupported), _platformGraphicLevel != 1);

    /// <summary>Frames a second, as the device's own quality level wants them.</summary>
    public int GetPlatformTargetFrameRate() => Tell(nameof(GetPlatformTargetFrameRate), 1);

    /// <summary>The level that the platform's own services give the device.</summary>
    public void SetTamberGraphicLevel(int level)
    {
        Log.Info($"SetTamberGraphicLevel = {level}");
        if (level != _platformGraphicLevel)
            _deviceQualityLevel = NotComputed;
        _platformGraphicLevel = level;
    }

    public void SetCurrentSceneType(int sceneType) => Log.Info($"SetCurrentSceneType = {sceneType}");

    /// <summary>The level, and from bit 16 on the level that the device can go up to.</summary>
    public int GetDeviceQualityLevel()
    {
        if (_deviceQualityLevel == NotComputed)
        {
            int level = _platformGraphicLevel - 2;
            if (level is < 0 or > LevelCount)
                level = LevelCount;
            _deviceQualityLevel = level | level << 16;
        }
        return Tell(nameof(GetDeviceQualityLevel), _deviceQualityLevel);
    }

    public AssetQualityLevel GetAssetQualityLevel() => Tell(nameof(GetAssetQualityLevel), AssetQualityLevel.None);

    /// <summary>The highest level with simple assets; -1 when there is none.</summary>
    public int GetAssetQualityLevelBoundary() => Tell(nameof(GetAssetQualityLevelBoundary), -1);

    /// <summary>False when nothing was changed: so it is before the device's own level was asked for.</summary>
    public bool SetQualityLevel(DevicePlatform platform, int level)
    {
        Log.Info($"SetQualityLevel = Platform: {platform}, GraphicsQuality: {level}");
        if (_deviceQualityLevel == NotComputed)
            Log.Info($"ScalabilitySettings: Invalid quality level: {_deviceQualityLevel}");
        return false;
    }

    public void SetAntiAliasingMethod(int method) => Log.Info($"SetAntiAliasingMethod = {method}");

    public bool IsExecutingWarmup() => shaderWarmup != null && shaderWarmup.IsExecutingWarmup;

    public void WarmupShaderAsync() => UseWarmup("ShaderWarmupAsync", static warmup => warmup.WarmupAsync());

    public void WarmupShaderSync() => UseWarmup("ShaderWarmup", static warmup => warmup.Warmup());

    public void CancelWarmupShader() => UseWarmup("CancelWarmupShader", static warmup => warmup.CancelWarmup());

    private void UseWarmup(string logLine, Action<ShaderWarmupBase> use)
    {
        Log.Info(logLine);
        if (shaderWarmup != null)
            use(shaderWarmup);
        else
            Log.Warning("ShaderWarmup is null");
    }

    private static T Tell<T>(string question, T answer)
    {
        Log.Info($"ScalabilitySettings: {question}: {answer}");
        return answer;
    }
}
