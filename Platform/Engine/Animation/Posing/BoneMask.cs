namespace Engine;

/// <summary>The part of a body that a layer moves. A path stands for its bone and all bones below it.</summary>
public sealed class BoneMask : SettingsAsset
{
    public string[] Paths = [];
    public string[] Except = [];

    public bool Contains(string path) => Covers(Paths, path) && !Covers(Except, path);

    private static bool Covers(string[] tops, string path) =>
        Array.Exists(tops, top => top.Length == 0 || path == top || path.StartsWith(top + '/', StringComparison.Ordinal));
}
