namespace Drovan;

/// <summary>Shadows that follow the kind of scene: its volume profile, and which characters get a map of their own.</summary>
public sealed class UGCShadowSetting : ShadowSetting
{
    public OrderedDictionary<CharacterType, OrderedDictionary<SceneType, CharacterShadowSettingItem>?> characterShadowSetting = [];

    public UGCShadowSetting() => displayName = "Shadows of scenes and characters";

    public override void ApplyCustomSetting()
    {
        base.ApplyCustomSetting();
        if (ScalabilitySettings.CurrentSceneTypeName.Length > 0)
            ApplyShadowVolumeProfile(ScalabilitySettings.CurrentSceneTypeName);
        ScalabilitySettings.SetCharacterShadowSetting(characterShadowSetting);
        ScalabilitySettings.onSceneChanged += OnSceneChanged;
    }

    public void OnSceneChanged(int sceneType, string sceneTypeName) => ApplyShadowVolumeProfile(sceneTypeName);
}
