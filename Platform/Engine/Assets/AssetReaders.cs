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
        [".shader"] = ReadShader,
        [".png"] = TextureFiles.ReadPicture,
        [".jpg"] = TextureFiles.ReadPicture,
        [".texture"] = TextureFiles.ReadSettings,
        [".material"] = MaterialFiles.Read,
        [".glb"] = ModelFiles.Read,
        [".gltf"] = ModelFiles.Read,
        [".ttf"] = ReadFont,
        [".otf"] = ReadFont,
        [".ttc"] = ReadFont,
        [".txt"] = ReadText,
        [".bytes"] = ReadText,
        [".json"] = ReadText,
        [".csv"] = ReadText,
    };

    internal static Func<AssetFile, Task<EngineObject>> Find(string path) =>
        ByExtension.TryGetValue(Path.GetExtension(path), out Func<AssetFile, Task<EngineObject>>? reader)
            ? reader
            : throw new AssetLoadException($"{path}: files of this kind cannot be loaded.");

    private static Task<EngineObject> ReadFont(AssetFile file) => Task.FromResult<EngineObject>(
        new Font([FontFace.Read(file.FullPath) ?? throw new AssetLoadException($"{file.Path}: this is no font.")], Font.DefaultSize));

    /// <summary>A shader file begins with the name by which the shader is found.</summary>
    private static async Task<EngineObject> ReadShader(AssetFile file)
    {
        string[] words = File.ReadLines(file.FullPath).FirstOrDefault(static line => line.StartsWith('@'))?.Split(' ', StringSplitOptions.RemoveEmptyEntries) ?? [];
        await LoadSlices.Next();
        return words is ["@shader", var name] && Shader.Find(name) is { } shader ? shader : throw new AssetLoadException($"{file.Path}: this is no shader.");
    }

    private static async Task<EngineObject> ReadText(AssetFile file) => new TextAsset(await File.ReadAllBytesAsync(file.FullPath));
}
