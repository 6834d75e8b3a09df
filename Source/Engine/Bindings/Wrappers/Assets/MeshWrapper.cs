using Engine;

namespace Tulk;

public sealed class MeshWrapper(Mesh mesh) : AssetWrapper(mesh)
{
    public Mesh? mesh => obj as Mesh;

    public override void Setup() => Setup(InvokerForScript.AssetMeshAlloc);
}

public static class MeshWrapperExtension
{
    /// <summary>The twin, made on first use; 0 for none. This may call the script.</summary>
    public static LongPtr ToNativePointer(this Mesh? mesh) => AssetWrapper.PointerOf(mesh, static a => new MeshWrapper(a));
}
