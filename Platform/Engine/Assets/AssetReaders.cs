namespace Engine;

/// <summary>
/// The readers of the kinds of files, by extension. A reader starts on a worker thread: there it reads and decodes. For
/// what touches the engine's objects it awaits <see cref="LoadSlices.Next"/>. What it makes it gives to the file.
/// </summary>
internal static class AssetReaders
{
    private static readonly Dictionary<string, Func<AssetFile, Task<EngineObject>>> ByExtension = new(StringComparer.OrdinalIgnoreCase)
    {
        [SceneManager.FileExtension] = ObjectFiles.ReadScene,
        [".template"] = ObjectFiles.ReadTemplate,
        [".asset"] = ObjectFiles.ReadSettings,
        [".txt"] = ReadText,
        [".bytes"] = ReadText,
        [".json"] = ReadText,
        [".csv"] = ReadText,
    };

    internal static Func<AssetFile, Task<EngineObject>> Find(string path) =>
        ByExtension.TryGetValue(Path.GetExtension(path), out Func<AssetFile, Task<EngineObject>>? reader)
            ? reader
            : throw new AssetLoadException($"{path}: files of this kind cannot be loaded.");

    private static async Task<EngineObject> ReadText(AssetFile file) => new TextAsset(await File.ReadAllBytesAsync(file.FullPath));
}
