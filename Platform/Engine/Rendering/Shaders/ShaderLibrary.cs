namespace Engine.Rendering;

/// <summary>The shaders of the program by name.</summary>
internal static class ShaderLibrary
{
    private static readonly Dictionary<string, Shader> Shaders = [];
    private static readonly Dictionary<string, ComputeShader> ComputeShaders = [];

    internal static Shader? Find(string name) => Shaders.GetValueOrDefault(name);

    internal static ComputeShader? FindCompute(string name) => ComputeShaders.GetValueOrDefault(name);
}
