namespace Engine;

/// <summary>
/// The readers of the kinds of files, by extension. A reader starts on a worker thread: there it reads and decodes. For
/// what touches the engine's objects it awaits <see cref="LoadSlices.Next"/>. What it makes it gives to the file.
/// </summary>
internal static class AssetReaders
{
    private static readonly Dictionary<string, Func<AssetFile, Task<EngineObject>>> ByExtension = new(StringComparer.OrdinalIgnoreCase);
    private static readonly Dictionary<Type, Func<string, EngineObject?>> ByOwnName = [];

    internal static void Add(Func<AssetFile, Task<EngineObject>> reader, params string[] extensions)
    {
        foreach (string extension in extensions)
            ByExtension.Add(extension, reader);
    }

    /// <summary>A kind of asset that goes by the name that it gives itself, not by a key, and stays for the whole run.</summary>
    internal static void AddNamed<T>(Func<string, T?> find) where T : EngineObject => ByOwnName.Add(typeof(T), find);

    /// <summary>Null for the kinds that go by keys.</summary>
    internal static Func<string, EngineObject?>? FinderByName(Type kind) => ByOwnName.GetValueOrDefault(kind);

    internal static Func<AssetFile, Task<EngineObject>> Find(string path) =>
        ByExtension.TryGetValue(Path.GetExtension(path), out Func<AssetFile, Task<EngineObject>>? reader)
            ? reader
            : throw new AssetLoadException($"{path}: files of this kind cannot be loaded.");

    internal static async Task<EngineObject> ReadText(AssetFile file) => new TextAsset(await File.ReadAllBytesAsync(file.FullPath));
}
