namespace Engine;

internal static class ShaderFiles
{
    /// <summary>A shader file begins with the name by which the shader is found.</summary>
    internal static async Task<EngineObject> Read(AssetFile file)
    {
        string[] words = File.ReadLines(file.FullPath).FirstOrDefault(static line => line.StartsWith('@'))?.Split(' ', StringSplitOptions.RemoveEmptyEntries) ?? [];
        await LoadSlices.Next();
        return words is ["@shader", var name] && Shader.Find(name) is { } shader ? shader : throw new AssetLoadException($"{file.Path}: this is no shader.");
    }
}
