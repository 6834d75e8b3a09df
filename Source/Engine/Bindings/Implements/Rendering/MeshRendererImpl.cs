using Engine;

namespace Tulk.Impl;
#pragma warning disable HOST003

/// <summary>What only renderers of plain meshes have. A missing one fails the call.</summary>
public static partial class MeshRendererImpl
{
    public static partial void Bind();

    private static void MeshRenderer_getSubMeshStartIndex(MemoryStore store) => SharedInvokeStack.Return(Read(store).SubMeshStartIndex);

    private static void MeshRenderer_getAdditionalVertexStreams(MemoryStore store) =>
        SharedInvokeStack.Return(Read(store).AdditionalVertexStreams.ToNativePointer());

    private static void MeshRenderer_getEnlightenVertexStream(MemoryStore store) =>
        SharedInvokeStack.Return(Read(store).EnlightenVertexStream.ToNativePointer());

    private static void MeshRenderer_setAdditionalVertexStreams(MemoryStore store) => Read(store).AdditionalVertexStreams = store.ReadUnityObject<Mesh>();

    private static void MeshRenderer_setEnlightenVertexStream(MemoryStore store) => Read(store).EnlightenVertexStream = store.ReadUnityObject<Mesh>();

    private static MeshRenderer Read(MemoryStore store) => store.ReadUnityObject<MeshRenderer>()!;
}
