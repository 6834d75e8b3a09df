using Engine;

namespace Tulk.Impl;
#pragma warning disable HOST003

/// <summary>The mesh of an object: its own, or the one that it shares with others. A missing filter fails the call.</summary>
public static partial class MeshFilterImpl
{
    public static partial void Bind();

    private static void MeshFilter_getMesh(MemoryStore store) => SharedInvokeStack.Return(Read(store).Mesh.ToNativePointer());

    private static void MeshFilter_getSharedMesh(MemoryStore store) => SharedInvokeStack.Return(Read(store).SharedMesh.ToNativePointer());

    private static void MeshFilter_setMesh(MemoryStore store) => Read(store).Mesh = store.ReadUnityObject<Mesh>();

    private static void MeshFilter_setSharedMesh(MemoryStore store) => Read(store).SharedMesh = store.ReadUnityObject<Mesh>();

    private static MeshFilter Read(MemoryStore store) => store.ReadUnityObject<MeshFilter>()!;
}
