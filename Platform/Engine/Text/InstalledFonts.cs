using SkiaSharp;

namespace Engine;

/// <summary>The fonts of the system. They are looked for once, when somebody first asks.</summary>
internal static class InstalledFonts
{
    private static readonly string[] Folders =
    [
        "/usr/share/fonts",
        "/usr/local/share/fonts",
        Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.UserProfile), ".fonts"),
        Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData), "fonts"),
        Environment.GetFolderPath(Environment.SpecialFolder.Fonts),
    ];

    private static readonly Lazy<string[]> Files = new(static () =>
    [
        .. Folders.Where(Directory.Exists)
            .SelectMany(static folder => Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories))
            .Where(static file => Path.GetExtension(file).ToLowerInvariant() is ".ttf" or ".otf" or ".ttc")
            .Distinct()
            .Order(StringComparer.Ordinal),
    ]);

    // Of the files of one family the plainest is kept: bold and slanted letters are made from it.
    private static readonly Lazy<SortedDictionary<string, string>> Families = new(static () =>
    {
        var families = new SortedDictionary<string, string>(StringComparer.OrdinalIgnoreCase);
        var distances = new Dictionary<string, int>(StringComparer.OrdinalIgnoreCase);
        foreach (string file in Files.Value)
        {
            using SKTypeface? face = SKTypeface.FromFile(file);
            if (face is null)
                continue;
            int distance = Math.Abs(face.FontWeight - 400) + (face.IsItalic ? 1000 : 0) + Math.Abs(face.FontWidth - 5) * 100;
            if (distances.TryGetValue(face.FamilyName, out int known) && known <= distance)
                continue;
            distances[face.FamilyName] = distance;
            families[face.FamilyName] = file;
        }
        return families;
    });

    /// <summary>By family, for good: all fonts of a family share its face.</summary>
    private static readonly Dictionary<string, FontFace?> Faces = new(StringComparer.OrdinalIgnoreCase);

    internal static string[] Paths => Files.Value;

    internal static string[] Names => [.. Families.Value.Keys];

    /// <summary>Belongs to nobody: never dispose it. Null when the family is not installed. Main thread only.</summary>
    internal static FontFace? FindFace(string familyName)
    {
        if (!Faces.TryGetValue(familyName, out FontFace? face) && Families.Value.TryGetValue(familyName, out string? path))
            Faces.Add(familyName, face = FontFace.Read(path));
        return face;
    }
}
