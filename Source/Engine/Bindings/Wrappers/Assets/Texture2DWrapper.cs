using Engine;

namespace Tulk;

public sealed class Texture2DWrapper(Texture2D texture2D) : TextureWrapper(texture2D)
{
    public Texture2D? texture2D => obj as Texture2D;

    public override void Setup() => Setup(InvokerForScript.AssetTexture2DAlloc);
}

public static class Texture2DWrapperExtension
{
    /// <summary>The twin, made on first use; 0 for none. This may call the script.</summary>
    public static LongPtr ToNativePointer(this Texture2D? texture2D) => AssetWrapper.PointerOf(texture2D, static a => new Texture2DWrapper(a));
}
