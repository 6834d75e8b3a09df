using Engine;

namespace Tulk.Impl;

/// <summary>What only renderers of plain meshes have. A missing one fails the call.</summary>
public static partial class MeshRendererImpl
{
    public static partial void Bind();

    /// handle mesh renderer -> int
    private static void MeshRenderer_getSubMeshStartIndex(MemoryStore store) => SharedInvokeStack.Return(Read(store).SubMeshStartIndex);

    /// handle mesh renderer -> twin, or 0
    private static void MeshRenderer_getAdditionalVertexStreams(MemoryStore store) =>
        SharedInvokeStack.Return(Read(store).AdditionalVertexStreams.ToNativePointer());

    /// handle mesh renderer -> twin, or 0
    private static void MeshRenderer_getEnlightenVertexStream(MemoryStore store) =>
        SharedInvokeStack.Return(Read(store).EnlightenVertexStream.ToNativePointer());

    /// handle mesh renderer, handle additional vertex streams
    private static void MeshRenderer_setAdditionalVertexStreams(MemoryStore store) => Read(store).AdditionalVertexStreams = store.ReadUnityObject<Mesh>();

    /// handle mesh renderer, handle enlighten vertex stream
    private static void MeshRenderer_setEnlightenVertexStream(MemoryStore store) => Read(store).EnlightenVertexStream = store.ReadUnityObject<Mesh>();

    private static MeshRenderer Read(MemoryStore store) => store.ReadUnityObject<MeshRenderer>()!;
}
