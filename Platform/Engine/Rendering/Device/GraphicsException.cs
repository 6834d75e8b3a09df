namespace Engine.Rendering;

/// <summary>The device cannot do what the program cannot go on without.</summary>
public sealed class GraphicsException(string message) : Exception(message);
