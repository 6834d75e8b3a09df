using System.Text.Json;

namespace Engine;

/// <summary>
/// The sizes that the files of an unpacked bundle had when it came, in a file beside them. They tell of one that was
/// deleted, emptied or cut since, without any being read.
/// </summary>
internal static class BundleSizes
{
    private const string FileName = ".sizes.json";

    internal static void Record(string folder)
    {
        Dictionary<string, long> sizes = SizesIn(folder);
        sizes.Remove(FileName); // a zip that was made of a cached bundle brings one
        using FileStream file = File.Create(Path.Combine(folder, FileName));
        JsonSerializer.Serialize(file, sizes);
        file.Flush(flushToDisk: true);
    }

    /// <summary>What is not as it was recorded, as a sentence; null when all is.</summary>
    internal static string? FindDamage(string folder)
    {
        try
        {
            Dictionary<string, long> present = SizesIn(folder);
            using FileStream file = File.OpenRead(Path.Combine(folder, FileName));
            foreach ((string name, long size) in JsonSerializer.Deserialize<Dictionary<string, long>>(file) ?? throw new JsonException())
            {
                if (!present.TryGetValue(name, out long actual))
                    return $"The bundle lacks its file {name}.";
                if (actual != size)
                    return $"Its file {name} has {actual} bytes, not {size}.";
            }
            return null;
        }
        catch (Exception error) when (error is JsonException or IOException or UnauthorizedAccessException)
        {
            return $"The sizes of its files cannot be checked: {error.Message}";
        }
    }

    private static Dictionary<string, long> SizesIn(string folder) => new DirectoryInfo(folder).EnumerateFiles("*", SearchOption.AllDirectories)
        .ToDictionary(file => Path.GetRelativePath(folder, file.FullName), static file => file.Length);
}
