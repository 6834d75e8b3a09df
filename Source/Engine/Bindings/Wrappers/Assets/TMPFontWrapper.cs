using Engine;

namespace Tulk.Impl;

public sealed class TMPFontWrapper(DistanceFieldFont font) : AssetWrapper(font)
{
    public DistanceFieldFont? tmp_font => obj as DistanceFieldFont;

    public override void Setup() => Setup(InvokerForScript.AssetTMPFontAlloc);

    /// <summary>With the material that comes with the font, and its texture.</summary>
    public override long GetAssetSize() => base.GetAssetSize() + FontWrapper.SizeOf(tmp_font!.Material, tmp_font.Texture);
}

public static class TMPFontWrapperExtension
{
    /// <summary>The twin, made on first use; 0 for none. This may call the script.</summary>
    public static LongPtr ToNativePointer(this DistanceFieldFont? font) => AssetWrapper.PointerOf(font, static a => new TMPFontWrapper(a));

    /// <summary>The wrapper, made and set up on first use; null for none. This may call the script.</summary>
    public static TMPFontWrapper? ToWrapper(this DistanceFieldFont? font) => AssetWrapper.FindOrMake(font, static a => new TMPFontWrapper(a));
}
