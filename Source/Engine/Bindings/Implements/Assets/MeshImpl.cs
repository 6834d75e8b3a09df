using Engine;

namespace Tulk.Impl;

/// <summary>Meshes as objects. Their content is the engine's own matter.</summary>
public static class MeshImpl
{
    public static void Bind()
    {
        ManagedInvokeBridge.Bind(MethodSigCS.Asset_Mesh_GetInstanceID, Asset_Mesh_GetInstanceID);
        ManagedInvokeBridge.Bind(MethodSigCS.Asset_Mesh_Create, Asset_Mesh_Create);
    }

    private static void Asset_Mesh_GetInstanceID(MemoryStore store)
    {
        var mesh = store.ReadUnityObject<Mesh>();
        SharedInvokeStack.Return(mesh != null ? mesh.InstanceId : 0);
    }

    private static void Asset_Mesh_Create(MemoryStore store) => SharedInvokeStack.Return(new Mesh().ToNativePointer());
}
