namespace Engine;

/// <summary>
/// Says which file lies behind each key. One line an asset: the key, blanks, the file's path below the content folder,
/// and <c>#name</c> behind it when a named part of the file is meant. Lines that begin with # are notes.
/// </summary>
internal sealed class AssetCatalogue
{
    internal const string FileName = "catalogue.txt";
    private readonly Dictionary<string, Entry> _entries = new(StringComparer.Ordinal);
    private readonly List<Entry> _scenes = [];

    /// <param name="File">Relative to the content folder or the bundle, with slashes.</param>
    /// <param name="Part">Null for the file's main asset.</param>
    /// <param name="Bundle">The folder of the bundle that holds the file; null for built-in content.</param>
    internal readonly record struct Entry(string File, string? Part, string? Bundle = null)
    {
        internal bool IsScene => File.EndsWith(SceneManager.FileExtension, StringComparison.Ordinal);

        internal ReadOnlySpan<char> Name => Path.GetFileNameWithoutExtension(File.AsSpan());

        internal string FullPath => Bundle is null ? Path.Combine(AssetSystem.Folder, File) : ContentPaths.Below(Bundle, File);
    }

    /// <summary>The files of all scenes in the order of the catalogue: a scene's place is its build index.</summary>
    internal List<Entry> Scenes => _scenes;

    internal static AssetCatalogue Read(string path, string? bundle = null)
    {
        var catalogue = new AssetCatalogue();
        int number = 0;
        foreach (string raw in File.ReadLines(path))
        {
            number++;
            string line = raw.Trim();
            if (line.Length == 0 || line[0] == '#')
                continue;
            int gap = line.AsSpan().IndexOfAny(' ', '\t');
            if (gap < 0)
                throw new AssetLoadException($"{path}({number}): a key and a file are expected, separated by blanks.");
            string key = line[..gap];
            Entry entry = Split(line[gap..].TrimStart()) with { Bundle = bundle };
            if (!catalogue._entries.TryAdd(key, entry))
                throw new AssetLoadException($"{path}({number}): the key '{key}' stands here for the second time.");
            if (entry.IsScene && !catalogue._scenes.Contains(entry))
                catalogue._scenes.Add(entry);
        }
        return catalogue;
    }

    /// <summary>The catalogue of an unpacked bundle. Each file that it names has to be there, inside the bundle.</summary>
    internal static AssetCatalogue ReadBundle(string folder)
    {
        string path = Path.Combine(folder, FileName);
        AssetCatalogue catalogue = File.Exists(path) ? Read(path, folder) : throw new AssetLoadException($"The bundle has no {FileName}.");
        foreach (Entry entry in catalogue._entries.Values)
        {
            if (!File.Exists(entry.FullPath))
                throw new AssetLoadException($"The bundle lacks its file {entry.File}.");
        }
        return catalogue;
    }

    /// <summary>Lets the other's keys come first. A scene takes the place, and the build index, of one with its name.</summary>
    internal void Overlay(AssetCatalogue other)
    {
        foreach ((string key, Entry entry) in other._entries)
            _entries[key] = entry;
        foreach (Entry scene in other._scenes)
        {
            int place = _scenes.FindIndex(known => known.Name.SequenceEqual(scene.Name));
            if (place < 0)
                _scenes.Add(scene);
            else
                _scenes[place] = scene;
        }
    }

    /// <summary>Finds a key, also one with <c>#name</c> behind it for a part of the key's file.</summary>
    internal bool TryFind(string key, out Entry entry)
    {
        if (_entries.TryGetValue(key, out entry))
            return true;
        Entry split = Split(key);
        if (split.Part is null || !_entries.TryGetValue(split.File, out entry))
            return false;
        entry = entry with { Part = split.Part };
        return true;
    }

    private static Entry Split(string text)
    {
        int mark = text.LastIndexOf('#');
        return mark < 0 ? new Entry(text, null) : new Entry(text[..mark], text[(mark + 1)..]);
    }
}
