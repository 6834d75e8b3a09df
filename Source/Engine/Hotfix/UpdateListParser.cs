/*
 * Turns the lines of an update list into bundle records and reads single values from such lines.
 * Parse picks lines by the path in their first field, while the two version methods share ValueOf,
 * which picks them by how they start.
 */
namespace Tulk;

/// <summary>Reads an update list: lines of fields with semicolons between them.</summary>
public static class UpdateListParser
{
    /// <summary>The bundles in the order of their lines.</summary>
    /// <exception cref="FormatException">A bundle line has no name.</exception>
    public static List<BundleInfo> Parse(string[] lines, string serverBaseUrl)
    {
        var bundles = new List<BundleInfo>();
        foreach (string line in lines)
        {
            string[] fields = line.Split(';');
            string path = fields[0].Trim().Replace('\\', '/');
            if (!path.EndsWith(".bundle", StringComparison.OrdinalIgnoreCase) || !path.Contains("ServerData", StringComparison.Ordinal))
                continue;
            string file = Path.GetFileNameWithoutExtension(path);
            // For ServerData/a/ui_3f.bundle;menu the file is ui_3f, so the record gets menu, 3f
            // and the base address followed by /a/ui_3f.bundle.
            int mark = file.LastIndexOf('_');
            if (mark < 0)
                continue;
            if (fields.Length < 2)
                throw new FormatException($"The line of {path} gives no name for the bundle.");
            string url = $"{serverBaseUrl.TrimEnd('/')}/{path.Replace("ServerData/", "", StringComparison.Ordinal)}";
            bundles.Add(new BundleInfo(fields[1], file[(mark + 1)..], url));
        }
        return bundles;
    }

    public static string ParseVersion(string[] lines, string serverBaseUrl) => ValueOf(lines, "version");

    public static string ParseBaseVersion(string[] lines, string serverBaseUrl) => ValueOf(lines, "base_version");

    private static string ValueOf(string[] lines, string name)
    {
        foreach (string line in lines)
        {
            // A base_version line does not start with version, so the two lookups stay apart. The
            // first match with a second field wins.
            if (line.StartsWith(name, StringComparison.OrdinalIgnoreCase) && line.Split(';') is [_, var value, ..])
                return value.Trim();
        }
        return "0";
    }
}
