using Engine;

namespace Tulk;

public sealed class MaterialWrapper(Material material) : AssetWrapper(material)
{
    public Material? material => obj as Material;

    public override void Setup() => Setup(InvokerForScript.AssetMaterialAlloc);
}

public static class MaterialWrapperExtension
{
    /// <summary>The twin, made on first use; 0 for none. This may call the script.</summary>
    public static LongPtr ToNativePointer(this Material? material) => AssetWrapper.PointerOf(material, static a => new MaterialWrapper(a));
}
