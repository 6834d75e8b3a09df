using Engine;

namespace Tulk.Impl;

public sealed class FontWrapper(Font font) : AssetWrapper(font)
{
    public Font? font => obj as Font;

    public override void Setup() => Setup(InvokerForScript.AssetFontAlloc);

    /// <summary>With the material that comes with the font, and its texture.</summary>
    public override long GetAssetSize() => base.GetAssetSize() + SizeOf(font!.Material, font.Texture);

    /// <param name="counted">The font's own texture, which belongs to its own size.</param>
    internal static long SizeOf(Material? material, Texture counted)
    {
        if (material == null)
            return 0;
        Texture? texture = material.MainTexture;
        return material.RuntimeMemorySize + (texture == null || ReferenceEquals(texture, counted) ? 0 : texture.RuntimeMemorySize);
    }
}

public static class FontWrapperExtension
{
    /// <summary>The twin, made on first use; 0 for none. This may call the script.</summary>
    public static LongPtr ToNativePointer(this Font? font) => AssetWrapper.PointerOf(font, static a => new FontWrapper(a));

    /// <summary>The wrapper, made and set up on first use; null for none. This may call the script.</summary>
    public static FontWrapper? ToWrapper(this Font? font) => AssetWrapper.FindOrMake(font, static a => new FontWrapper(a));
}
