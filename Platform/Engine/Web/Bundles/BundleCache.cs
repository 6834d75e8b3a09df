using System.Security.Cryptography;
using System.Text;

namespace Engine;

/// <summary>
/// Keeps downloaded bundles from run to run, unpacked, in a folder for each name and hash. Such a folder comes to be in
/// one step, by renaming, so one that is there is whole.
/// </summary>
public static class BundleCache
{
    private const int HashDigits = 32;

    /// <summary>Where downloads go. It is made by whoever first writes there.</summary>
    public static string Folder => Path.Combine(App.PersistentDataPath, "bundles");

    /// <param name="hash">A text that is not 32 hexadecimal digits is no hash, and never cached.</param>
    public static bool IsCached(string name, string hash) => IsHash(hash) && File.Exists(Path.Combine(FolderOf(name, hash), AssetCatalogue.FileName));

    internal static bool IsHash(string text) => text.Length == HashDigits && text.All(char.IsAsciiHexDigit);

    /// <summary>The name comes from outside, so only its digest goes into the path.</summary>
    internal static string FolderOf(string name, string hash) => Path.Combine(
        Folder,
        Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(name)), 0, 8),
        IsHash(hash) ? hash.ToLowerInvariant() : throw new ArgumentException($"'{hash}' is not {HashDigits} hexadecimal digits."));

    /// <summary>Takes a bundle out that has lost files, or parts of them, since it came, so that it is fetched anew.</summary>
    internal static void DropIfDamaged(string name, string hash)
    {
        if (!IsCached(name, hash))
            return;
        string folder = FolderOf(name, hash);
        if ((BundleSizes.FindDamage(folder) ?? FindDamageInCatalogue(folder)) is not { } damage)
            return;
        Log.Warning($"The cached bundle '{name}' is damaged and is fetched again: {damage}");
        File.Delete(Path.Combine(folder, AssetCatalogue.FileName));
    }

    private static string? FindDamageInCatalogue(string folder)
    {
        try
        {
            AssetCatalogue.ReadBundle(folder);
            return null;
        }
        catch (AssetLoadException error)
        {
            return error.Message;
        }
    }
}
