using Engine;

namespace Tulk.Impl;

/// <summary>The mesh of an object: its own, or the one that it shares with others. A missing filter fails the call.</summary>
public static partial class MeshFilterImpl
{
    public static partial void Bind();

    /// handle mesh filter -> twin, or 0
    private static void MeshFilter_getMesh(MemoryStore store) => SharedInvokeStack.Return(Read(store).Mesh.ToNativePointer());

    /// handle mesh filter -> twin, or 0
    private static void MeshFilter_getSharedMesh(MemoryStore store) => SharedInvokeStack.Return(Read(store).SharedMesh.ToNativePointer());

    /// handle mesh filter, handle mesh
    private static void MeshFilter_setMesh(MemoryStore store) => Read(store).Mesh = store.ReadUnityObject<Mesh>();

    /// handle mesh filter, handle shared mesh
    private static void MeshFilter_setSharedMesh(MemoryStore store) => Read(store).SharedMesh = store.ReadUnityObject<Mesh>();

    private static MeshFilter Read(MemoryStore store) => store.ReadUnityObject<MeshFilter>()!;
}
