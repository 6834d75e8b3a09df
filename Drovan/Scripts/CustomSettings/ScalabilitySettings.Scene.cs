using Engine;

namespace Drovan;

/// <summary>The kind of scene, and what the custom settings of the applied level have left here. All of it is process-wide.</summary>
public sealed partial class ScalabilitySettings
{
    private static int currentSceneType = Unknown;
    private static string currentSceneTypeName = "";
    private static OrderedDictionary<CharacterType, OrderedDictionary<SceneType, CharacterShadowSettingItem>?>? currentCharacterShadowSetting;

    /// <summary>With the scene type's number and name. Loses its listeners when a level is applied.</summary>
    public static event Action<int, string>? onSceneChanged;

    /// <summary>With width and height. Loses its listeners when a level is applied.</summary>
    public static event Action<int, int>? onNativeWindowChanged;

    /// <summary>-1 until the script names one.</summary>
    public static int CurrentSceneType => currentSceneType;

    public static string CurrentSceneTypeName => currentSceneTypeName;

    public static void SetCharacterShadowSetting(OrderedDictionary<CharacterType, OrderedDictionary<SceneType, CharacterShadowSettingItem>?>? table)
    {
        Log.Info("ScalabilitySettings: Set Character Shadow Setting");
        currentCharacterShadowSetting = table;
    }

    public static ShadowRenderingMethod GetShadowRenderingMethod(CharacterType characterType) => ShadowOf(characterType).shadowRenderingMethod;

    public static int GetInsetShadowMapResolution(CharacterType characterType) => (int)ShadowOf(characterType).shadowResolution;

    /// <summary>For a device whose window has changed its size.</summary>
    public void SetNativeWindowResolution(int width, int height) => onNativeWindowChanged?.Invoke(width, height);

    public void SetCurrentSceneType(int sceneType)
    {
        if ((uint)sceneType >= (uint)sceneTypeNames.Count)
        {
            Log.Warning($"ScalabilitySettings: The scene type {sceneType} has no name.", this);
            return;
        }
        string name = sceneTypeNames[sceneType];
        Log.Info($"ScalabilitySettings: Current Scene Type: {(currentSceneType < 0 ? "None" : currentSceneTypeName)}, Next Scene Type: {name}");
        (currentSceneType, currentSceneTypeName) = (sceneType, name);
        if (onSceneChanged is null)
            return;
        onSceneChanged(sceneType, name);
        CharacterShadowControllerManager.Instance.Update();
    }

    private static CharacterShadowSettingItem ShadowOf(CharacterType characterType)
    {
        if (currentCharacterShadowSetting is null || currentSceneType < 0)
            return new CharacterShadowSettingItem();
        if (currentCharacterShadowSetting.GetValueOrDefault(characterType) is { } byScene
            && byScene.TryGetValue((SceneType)currentSceneType, out CharacterShadowSettingItem item))
            return item;
        Log.Warning($"ScalabilitySettings: The character shadow table has nothing for {characterType} in {currentSceneTypeName}.");
        return new CharacterShadowSettingItem();
    }

    private static void ForgetCustomSettings() => (currentCharacterShadowSetting, onSceneChanged, onNativeWindowChanged) = (null, null, null);
}
