using Engine;

namespace Drovan;

/// <summary>The settings of one area of quality, as a performance level lists them.</summary>
public class CustomSetting : SettingsAsset
{
    /// <summary>For authoring tools.</summary>
    public string displayName = "";

    /// <summary>Only active settings are applied and reverted.</summary>
    public bool active = true;

    public string GetDisplayName() => displayName;

    public bool IsActive() => active;

    public void SetActive(bool newActive) => active = newActive;

    public void Initialize() => SetToDefaultConfig();

    /// <summary>Each kind names its assets after itself.</summary>
    public virtual void SetToDefaultConfig()
    {
        if (GetType() != typeof(CustomSetting))
            Name = GetType().Name;
    }

    public virtual void ApplyCustomSetting()
    {
    }

    public virtual void RevertCustomSetting()
    {
    }

    /// <summary>By their numbers, which for some enumerations say little about their cost.</summary>
    private protected static T Lower<T>(T one, T other) where T : struct, Enum => one.CompareTo(other) <= 0 ? one : other;

    private protected static T Higher<T>(T one, T other) where T : struct, Enum => one.CompareTo(other) >= 0 ? one : other;
}
