namespace Engine;

/// <summary>An asset could not be loaded. The message names the key or the file, and the place in it when there is one.</summary>
public sealed class AssetLoadException(string message, Exception? inner = null) : Exception(message, inner);
