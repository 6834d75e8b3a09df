namespace Engine;

internal static class ShaderFiles
{
    /// <summary>A shader file begins with the name by which the shader is found.</summary>
    internal static async Task<EngineObject> Read(AssetFile file)
    {
        string[] words = File.ReadLines(file.FullPath).FirstOrDefault(static line => line.StartsWith('@'))?.Split(' ', StringSplitOptions.RemoveEmptyEntries) ?? [];
        await LoadSlices.Next();
        if (words is not ["@shader", var name])
            throw new AssetLoadException($"{file.Path}: this is no shader.");
        return Shader.Find(name) ?? throw new AssetLoadException($"{file.Path}: shaders are read from the folder Shaders of the built-in content only.");
    }
}
