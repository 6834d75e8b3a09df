using Engine;

namespace Tulk;

public sealed class SpriteWrapper(Sprite sprite) : AssetWrapper(sprite)
{
    public Sprite? sprite => obj as Sprite;

    public override void Setup() => Setup(InvokerForScript.AssetSpriteAlloc);
}

public static class SpriteWrapperExtension
{
    /// <summary>The twin, made on first use; 0 for none. This may call the script.</summary>
    public static LongPtr ToNativePointer(this Sprite? sprite) => AssetWrapper.PointerOf(sprite, static a => new SpriteWrapper(a));
}
