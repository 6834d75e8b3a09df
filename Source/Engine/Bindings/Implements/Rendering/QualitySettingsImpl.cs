using Drovan;
using Engine;
using Engine.Rendering;

namespace Tulk.Impl;

/// <summary>
/// The engine's own quality settings, and the levels of the scalability settings. These are content: they are loaded once in
/// the life of the program, and until they are there questions have plain answers.
/// </summary>
public static partial class QualitySettingsImpl
{
    private const string SettingsKey = "10241f06bc8a081478cd042d2db26fa7";
    private const int None = -1;

    /// <summary>Null until the load has brought them.</summary>
    internal static ScalabilitySettings? _scalability_settings;

    /// <summary>Valid once the load was started, whatever its end.</summary>
    internal static AssetHandle<ScalabilitySettings> _scalability_settings_handle;

    /// <summary>The last level that the script has asked for. One that comes before the settings waits for them.</summary>
    internal static int _level_to_be_set = None;

    /// <summary>Null while there are none; the first use starts their load.</summary>
    public static ScalabilitySettings? scalability_settings
    {
        get
        {
            if (_scalability_settings != null)
                return _scalability_settings;
            if (_scalability_settings_handle.IsValid)
                return null;
            _scalability_settings_handle = AssetSystem.Load<ScalabilitySettings>(SettingsKey);
            Log.Info("ScalabilitySettings: Load Start");
            _scalability_settings_handle.OnCompleted(OnLoaded);
            return null;
        }
    }

    public static void Bind()
    {
        _ = scalability_settings; // starts the load

        BindHandlers();
    }

    private static partial void BindHandlers();

    private static void OnLoaded(AssetHandle<ScalabilitySettings> handle)
    {
        _scalability_settings = handle.Result;
        Log.Info("ScalabilitySettings: Load Done");
        if (_scalability_settings == null)
            Log.Error($"There are no scalability settings: quality levels have no effect. {handle.Error?.Message}");
        if (_level_to_be_set != None)
            SetQRPQualityLevelImpl(_level_to_be_set);
    }

    private static void SetQRPQualityLevelImpl(int level)
    {
        DevicePlatform platform;
        switch (DeviceInfo.Current.Platform)
        {
            case RuntimePlatform.WindowsPlayer or RuntimePlatform.WindowsEditor:
                platform = DevicePlatform.PC;
                break;
            case RuntimePlatform.IPhonePlayer:
                platform = DevicePlatform.iOS;
                break;
            case RuntimePlatform.Android:
                platform = DevicePlatform.Android;
                break;
            case RuntimePlatform.MacEditor or RuntimePlatform.MacPlayer or RuntimePlatform.WebPlayer:
                Log.Error("Platform not supported!");
                return;
            default:
                return;
        }
        if (scalability_settings is { } settings)
            settings.SetQualityLevel(platform, level);
    }

    /// float
    private static void QualitySettings_SetLODBias(MemoryStore store) => LODGroup.Bias = store.Read<float>();

    /// int maximum level
    private static void QualitySettings_SetMaximumLODLevel(MemoryStore store) => LODGroup.MaximumLevel = store.Read<int>();

    /// bool cross fade enabled
    private static void QualitySettings_SetEnableLODCrossFade(MemoryStore store) => LODGroup.CrossFadeEnabled = store.Read<bool>();

    /// int place among the engine's own settings; not one of the [levels](quality.md#in-a-script)
    private static void QualitySettings_SetQualityLevel(MemoryStore store) => QualitySettings.Level = store.Read<int>();

    /// int [level](quality.md#in-a-script), 0 to 5; has no effect before `QualitySettings_GetDeviceQualityLevel`
    private static void QualitySettings_SetQRPQualityLevel(MemoryStore store)
    {
        _level_to_be_set = store.Read<int>();
        if (scalability_settings != null)
            SetQRPQualityLevelImpl(_level_to_be_set);
    }

    /// int rating of the device: 2 to 7 stand for the levels 0 to 5
    private static void QualitySettings_SetTamberGraphicLevel(MemoryStore store) => scalability_settings.Alive()?.SetTamberGraphicLevel(store.Read<int>());

    /// nothing -> int: the device's level in the low 16 bits, the same moved by its bias in the high 16
    private static void QualitySettings_GetDeviceQualityLevel(MemoryStore store) =>
        SharedInvokeStack.Return(scalability_settings.Alive()?.GetDeviceQualityLevel() ?? 0);

    /// nothing -> int `AssetQualityLevel`
    private static void QualitySettings_GetAssetQualityLevel(MemoryStore store) =>
        SharedInvokeStack.Return(scalability_settings.Alive()?.GetAssetQualityLevel() ?? 0);

    /// int `SceneType`
    private static void QualitySettings_SetCurrentSceneType(MemoryStore store) => scalability_settings.Alive()?.SetCurrentSceneType(store.Read<int>());

    /// int: 1 two samples a pixel, 2 FXAA, all else none
    private static void QualitySettings_SetAntiAliasingMethod(MemoryStore store) => scalability_settings.Alive()?.SetAntiAliasingMethod(store.Read<int>());

    /// int `CharacterType` -> int `ShadowRenderingMethod`
    private static void QualitySettings_GetShadowRenderingMethod(MemoryStore store) =>
        SharedInvokeStack.Return(ScalabilitySettings.GetShadowRenderingMethod(store.Read<CharacterType>()));

    /// nothing -> int last level with simple assets, -1 for none
    private static void QualitySettings_GetAssetQualityLevelBoundary(MemoryStore store) =>
        SharedInvokeStack.Return(scalability_settings.Alive()?.GetAssetQualityLevelBoundary() ?? 0);

    /// nothing -> bool
    private static void QualitySettings_IsDeviceSupported(MemoryStore store) =>
        SharedInvokeStack.Return(scalability_settings.Alive()?.IsDeviceSupported() ?? true);

    /// nothing -> int `TargetFramerate` of the device's level
    private static void QualitySettings_GetPlatformTargetFrameRate(MemoryStore store) =>
        SharedInvokeStack.Return(scalability_settings.Alive()?.GetPlatformTargetFrameRate() ?? 0);
}
