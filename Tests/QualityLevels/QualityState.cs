/*
 * Keeps values that quality levels change in the process and puts them back in Dispose. The fields
 * read them when the object is made, so it has to exist before a test applies anything.
 * LoadShipped points the script's static settings at the shipped asset, and Dispose releases that
 * asset and points them back.
 */
using Drovan;
using Engine;
using Engine.Rendering;
using Tulk.Impl;

namespace Tests.QualityLevels;

/// <summary>Puts back all that quality levels change in the process. Any test that applies a level needs one.</summary>
internal sealed class QualityState : IDisposable
{
    private readonly (float Fixed, float Longest) _steps = (Time.FixedDeltaTime, Time.MaximumDeltaTime);
    private readonly (float Bias, int Maximum) _detail = (LODGroup.Bias, LODGroup.MaximumLevel);
    private readonly (int Width, int Height) _size = (Screen.Width, Screen.Height);
    private readonly AnisotropicFiltering _filtering = Texture.AnisotropicFiltering;
    private readonly DeviceInfo _device = DeviceInfo.Current;
    private readonly ScalabilitySettings? _scriptsSettings = QualitySettingsImpl._scalability_settings;
    /// <summary>
    /// Stays default in a test that does not call LoadShipped; Dispose calls Release on it either
    /// way.
    /// </summary>
    private AssetHandle<ScalabilitySettings> _shipped;

    /// <summary>The game's own levels, which the script's calls reach from now on.</summary>
    internal ScalabilitySettings LoadShipped()
    {
        ForgetScriptsLoad(); // what an earlier game has loaded may have been lowered
        _shipped = AssetSystem.LoadNow<ScalabilitySettings>("10241f06bc8a081478cd042d2db26fa7");
        return QualitySettingsImpl._scalability_settings = _shipped.Result ?? throw _shipped.Error!;
    }

    public void Dispose()
    {
        ForgetScriptsLoad();
        _shipped.Release();
        QualitySettingsImpl._scalability_settings = _scriptsSettings;
        EngineObject.DestroyImmediate(new ScalabilitySettings()); // takes the scene type, the table and the listeners with it
        ScalabilitySettings.ForgetDevice();
        CharacterShadowControllerManager.Instance.Update();
        // These new instances have applied nothing themselves; the calls revert what other
        // instances have applied.
        new ShadowSetting().RevertCustomSetting();
        new PostProcessSetting().RevertCustomSetting();
        PerformanceClassificationManager manager = PerformanceClassificationManager.GetInstance();
        manager.SetPerformanceDataPack(null);
        manager.ChangeToLevel(PerformanceLevel.VeryHigh);
        foreach (string level in manager.ShaderLevelToArray())
            Shader.DisableKeyword(PerformanceClassificationManager.ShaderLevelToKeyworld(level));
        ParticleLODGroup.SetMaxLODLevel(-1);
        ParticleLODGroup.SetGlobalForceLOD(-1);
        ParticleLODGroup.SetDisableLod(false);
        // The tuple assigns from left to right, so a level is selected before its pipeline asset
        // is cleared. Counting down leaves level 0 selected. The saved steps, bias and filtering
        // are written after this loop, so selecting a level cannot overwrite them.
        for (int level = QualitySettings.Names.Count - 1; level >= 0; level--)
            (QualitySettings.Level, QualitySettings.PipelineAsset) = (level, null);

        (Time.FixedDeltaTime, Time.MaximumDeltaTime) = _steps;
        (LODGroup.Bias, LODGroup.MaximumLevel) = _detail;
        (Texture.AnisotropicFiltering, Texture.GlobalMipmapLimit) = (_filtering, 0);
        (SceneQualitySetting.screenWidth, SceneQualitySetting.screenHeight) = (0, 0);
        Screen.SetPictureSize(_size.Width, _size.Height);
        DeviceInfo.Current = _device;
    }

    private static void ForgetScriptsLoad()
    {
        // This runs in LoadShipped and again in Dispose, so the handle is set to default once it
        // is released.
        QualitySettingsImpl._scalability_settings_handle.Release();
        QualitySettingsImpl._scalability_settings_handle = default;
        QualitySettingsImpl._level_to_be_set = -1;
    }
}
