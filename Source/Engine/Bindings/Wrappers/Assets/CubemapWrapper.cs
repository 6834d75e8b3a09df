using Engine;

namespace Tulk;

public sealed class CubemapWrapper(Cubemap cubemap) : TextureWrapper(cubemap)
{
    public Cubemap? cubemap => obj as Cubemap;

    public override void Setup() => Setup(InvokerForScript.AssetCubemapAlloc);
}

public static class CubemapWrapperExtension
{
    /// <summary>The twin, made on first use; 0 for none. This may call the script.</summary>
    public static LongPtr ToNativePointer(this Cubemap? cubemap) => AssetWrapper.PointerOf(cubemap, static a => new CubemapWrapper(a));
}
