using Engine;

namespace Tulk;

/// <summary>The base for textures of all kinds.</summary>
public abstract class TextureWrapper(Texture texture) : AssetWrapper(texture)
{
    /// <summary>Makes the wrapper for an exact class of texture, with its twin.</summary>
    internal static readonly Dictionary<Type, Func<Texture, TextureWrapper>> allocator = new()
    {
        [typeof(Texture2D)] = static t => FindOrMake((Texture2D)t, static a => new Texture2DWrapper(a))!,
        [typeof(Texture3D)] = static t => FindOrMake((Texture3D)t, static a => new Texture3DWrapper(a))!,
        [typeof(Cubemap)] = static t => FindOrMake((Cubemap)t, static a => new CubemapWrapper(a))!,
        [typeof(RenderTexture)] = static t => FindOrMake((RenderTexture)t, static a => new RenderTextureWrapper(a))!,
    };

    public Texture? texture => obj as Texture;
}

public static class TextureWrapperExtension
{
    /// <summary>The twin of a texture of any kind, made on first use; 0 for none. This may call the script.</summary>
    public static LongPtr ToNativePointer(this Texture? texture) =>
        texture == null ? 0 : TextureWrapper.allocator[texture.GetType()](texture).native_token;
}
