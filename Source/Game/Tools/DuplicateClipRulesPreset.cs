using Engine;

namespace Game;

/// <summary>What an authoring tool replaces in the copies that it makes of clips. Only stored.</summary>
public sealed class DuplicateClipRulesPreset : SettingsAsset
{
    public List<RuleItem> rules = [];

    [Serializable]
    public sealed class RuleItem
    {
        public bool enabled = true;
        public string find = "";
        public string replaceWith = "";
    }
}
