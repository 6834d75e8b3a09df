using Engine;

namespace SoundEngine;

/// <summary>Finds the files of banks and media. The folder added last is searched first, so that updates win.</summary>
internal sealed class BankFolders
{
    private readonly List<string> _added = [];

    internal string? Base { get; set; }

    internal string Language { get; set; } = "";

    /// <summary>Names become parts of paths, and must not lead out of their folder.</summary>
    internal static bool IsPlainName(string? name) => name is not (null or "" or "." or "..") && name.AsSpan().IndexOfAny('/', '\\', '\0') < 0;

    /// <summary>A relative path starts at the streaming assets.</summary>
    internal static string FullPath(string path) => Path.Combine(App.StreamingAssetsPath, path);

    internal void Add(string folder)
    {
        _added.Remove(folder);
        _added.Insert(0, folder);
    }

    internal string? FindBank(string name) => Find("", name + ".bnk");

    internal string? FindMedia(string name) => Find("Media", name + ".wem");

    private string? Find(string below, string file) => _added.Append(Base).OfType<string>()
        .Select(folder => Path.Combine(FullPath(folder), below))
        .SelectMany(folder => new[] { Path.Combine(folder, Language, file), Path.Combine(folder, file) })
        .FirstOrDefault(File.Exists);
}
