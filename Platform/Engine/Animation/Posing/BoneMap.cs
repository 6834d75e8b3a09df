namespace Engine;

/// <summary>Says which bones of a skeleton are which parts of a body, by their paths from the animator's object.</summary>
public sealed class BoneMap : SettingsAsset
{
    /// <summary>The top of the skeleton; empty for the animator's own object.</summary>
    public string Root = "";
    public Entry[] Bones = [];

    public record struct Entry(HumanBone Bone, string Path);

    /// <summary>Null for a part that the map does not name.</summary>
    public string? PathOf(HumanBone bone)
    {
        foreach (Entry entry in Bones)
        {
            if (entry.Bone == bone)
                return entry.Path;
        }
        return null;
    }
}
