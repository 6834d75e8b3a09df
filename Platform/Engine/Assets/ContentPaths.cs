namespace Engine;

/// <summary>For names of files that come from outside, as those of a bundle do.</summary>
internal static class ContentPaths
{
    /// <summary>The full path of a name that starts from a folder.</summary>
    /// <exception cref="AssetLoadException">The name leads out of the folder.</exception>
    internal static string Below(string folder, string name)
    {
        string root = Path.GetFullPath(folder) + Path.DirectorySeparatorChar;
        string path = name.Contains('\0') ? "" : Path.GetFullPath(name.Replace('\\', '/'), root);
        return path.StartsWith(root, StringComparison.Ordinal) ? path : throw new AssetLoadException($"'{name}' leads out of its bundle.");
    }
}
