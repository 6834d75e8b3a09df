using Engine;

namespace Tulk.Impl;

/// <summary>Meshes as objects. Their content is the engine's own matter.</summary>
public static partial class MeshImpl
{
    public static partial void Bind();

    /// handle mesh -> int instance id
    private static void Asset_Mesh_GetInstanceID(MemoryStore store)
    {
        var mesh = store.ReadUnityObject<Mesh>();
        SharedInvokeStack.Return(mesh != null ? mesh.InstanceId : 0);
    }

    /// nothing -> twin, or 0
    private static void Asset_Mesh_Create(MemoryStore store) => SharedInvokeStack.Return(new Mesh().ToNativePointer());
}
