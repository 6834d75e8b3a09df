namespace Engine;

/// <summary>A further picture of a sprite, for shaders that want more than colours: a normal map, a mask.</summary>
/// <param name="Name">The shader property that gets it.</param>
public readonly record struct SecondaryTexture(string Name, Texture2D? Texture);
