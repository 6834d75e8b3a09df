namespace Engine;

/// <summary>
/// Says which file lies behind each key. One line an asset: the key, blanks, the file's path below the content folder,
/// and <c>#name</c> behind it when a named part of the file is meant. Lines that begin with # are notes.
/// </summary>
internal sealed class AssetCatalogue
{
    internal const string FileName = "catalogue.txt";
    private readonly Dictionary<string, Entry> _entries = new(StringComparer.Ordinal);
    private readonly List<string> _scenes = [];

    /// <param name="File">Relative to the content folder, with slashes.</param>
    /// <param name="Part">Null for the file's main asset.</param>
    internal readonly record struct Entry(string File, string? Part);

    /// <summary>The files of all scenes in the order of the catalogue: a scene's place is its build index.</summary>
    internal List<string> Scenes => _scenes;

    internal static AssetCatalogue Read(string path)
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
            Entry entry = Split(line[gap..].TrimStart());
            if (!catalogue._entries.TryAdd(key, entry))
                throw new AssetLoadException($"{path}({number}): the key '{key}' stands here for the second time.");
            if (entry.File.EndsWith(SceneManager.FileExtension, StringComparison.Ordinal) && !catalogue._scenes.Contains(entry.File))
                catalogue._scenes.Add(entry.File);
        }
        return catalogue;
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
