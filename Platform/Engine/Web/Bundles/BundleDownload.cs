using System.IO.Compression;
using System.Security.Cryptography;

namespace Engine;

/// <summary>
/// Writes a bundle to a work folder of its own as it comes. When its hash is right it is unpacked and checked there, and
/// only then renamed into the cache.
/// </summary>
internal sealed class BundleDownload(string name, string hash) : ResponseBody
{
    private const string ZipName = "bundle.zip";

    private readonly string _work = Path.Combine(Incoming, Guid.NewGuid().ToString("N"));
    private readonly string? _target = BundleCache.IsHash(hash) ? BundleCache.FolderOf(name, hash) : null;
    private FileStream? _zip;

    /// <summary>Packed as well as unpacked.</summary>
    internal override long LargestSize => 2L << 30;

    private static string Incoming => Path.Combine(BundleCache.Folder, "incoming");

    /// <summary>Locked while it is open: that tells a download that runs from one whose process has died.</summary>
    private FileStream Zip => _zip ??= Lock(Directory.CreateDirectory(_work).FullName, FileMode.CreateNew);

    /// <summary>Deletes the work folders of processes that were killed.</summary>
    internal static void RemoveLeftovers()
    {
        foreach (string work in Directory.Exists(Incoming) ? Directory.GetDirectories(Incoming) : [])
            RemoveUnlessInUse(work);
    }

    internal override void Write(ReadOnlySpan<byte> bytes) => Zip.Write(bytes);

    internal override void Finish()
    {
        Zip.Position = 0;
        string actual = Convert.ToHexStringLower(MD5.HashData(Zip));
        if (_target is null || !actual.Equals(hash, StringComparison.OrdinalIgnoreCase))
            throw new InvalidDataException($"Its hash is {actual}, not {hash}.");

        string content = Path.Combine(_work, "content");
        Unpack(content);
        AssetCatalogue.ReadBundle(content);
        BundleSizes.Record(content);
        MoveIntoCache(content, _target);
    }

    public override void Dispose()
    {
        _zip?.Dispose();
        if (Directory.Exists(_work))
            RemoveUnlessInUse(_work);
    }

    private void Unpack(string content)
    {
        using var archive = new ZipArchive(Zip, ZipArchiveMode.Read, leaveOpen: true);
        if (archive.Entries.Sum(static entry => (double)(ulong)entry.Length) > LargestSize) // the hugest sizes read as negative
            throw new InvalidDataException($"Unpacked it is larger than {LargestSize >> 20} MB.");
        foreach (ZipArchiveEntry entry in archive.Entries.Where(static entry => entry.Name.Length > 0))
        {
            string path = ContentPaths.Below(content, entry.FullName);
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            using Stream packed = entry.Open();
            using FileStream file = File.Create(path);
            CopyDeclared(entry, packed, file);
            file.Flush(flushToDisk: true); // else a power cut could leave the renamed folder with empty files
        }
    }

    /// <summary>
    /// The limit goes by the sizes that the zip declares, so no entry may give more. A compressed one just ends at its
    /// declared size: only the checksum tells that it was cut there.
    /// </summary>
    private static void CopyDeclared(ZipArchiveEntry entry, Stream packed, FileStream file)
    {
        Span<byte> buffer = stackalloc byte[16 << 10];
        long left = entry.Length;
        uint checksum = 0;
        while (packed.Read(buffer) is > 0 and int count && (left -= count) >= 0)
        {
            checksum = Crc32.Add(checksum, buffer[..count]);
            file.Write(buffer[..count]);
        }
        if (left != 0)
            throw new InvalidDataException($"Its file {entry.FullName} does not have the {entry.Length} bytes that the zip declares.");
        if (checksum != entry.Crc32)
            throw new InvalidDataException($"Its file {entry.FullName} is cut or damaged: it has a wrong checksum.");
    }

    private static void MoveIntoCache(string content, string target)
    {
        string catalogue = Path.Combine(target, AssetCatalogue.FileName);
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(target)!);
            if (Directory.Exists(target) && !File.Exists(catalogue))
                Directory.Delete(target, recursive: true); // the rest of a damaged one
            Directory.Move(content, target);
        }
        catch (IOException) when (File.Exists(catalogue))
        {
            // Another download of the same bundle was faster.
        }
    }

    /// <summary>Without a buffer: on a full disk closing would fail on what that holds, and the work folder would stay.</summary>
    private static FileStream Lock(string work, FileMode mode) =>
        new(Path.Combine(work, ZipName), mode, FileAccess.ReadWrite, FileShare.None, bufferSize: 0);

    private static void RemoveUnlessInUse(string work)
    {
        try
        {
            Lock(work, FileMode.OpenOrCreate).Dispose();
            Directory.Delete(work, recursive: true);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // It is in use or cannot go now; the next start tries again.
        }
    }
}
