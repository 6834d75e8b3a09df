namespace Engine.Rendering;

/// <summary>A shader file that cannot be understood; the message begins with its place.</summary>
public sealed class ShaderFileException(string file, int line, string message) : Exception($"{file}({line}): {message}");
