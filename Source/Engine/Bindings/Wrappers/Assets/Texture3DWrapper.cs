using Engine;

namespace Tulk;

public sealed class Texture3DWrapper(Texture3D texture3D) : TextureWrapper(texture3D)
{
    public Texture3D? texture3D => obj as Texture3D;

    public override void Setup() => Setup(InvokerForScript.AssetTexture3DAlloc);
}

public static class Texture3DWrapperExtension
{
    /// <summary>The twin, made on first use; 0 for none. This may call the script.</summary>
    public static LongPtr ToNativePointer(this Texture3D? texture3D) => AssetWrapper.PointerOf(texture3D, static a => new Texture3DWrapper(a));
}
