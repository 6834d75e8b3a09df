using Engine;

namespace Tulk.Impl;

/// <summary>What only renderers of plain meshes have. A missing one fails the call.</summary>
public static class MeshRendererImpl
{
    public static void Bind()
    {
        ManagedInvokeBridge.Bind(MethodSigCS.MeshRenderer_getSubMeshStartIndex, MeshRenderer_getSubMeshStartIndex);
        ManagedInvokeBridge.Bind(MethodSigCS.MeshRenderer_getAdditionalVertexStreams, MeshRenderer_getAdditionalVertexStreams);
        ManagedInvokeBridge.Bind(MethodSigCS.MeshRenderer_getEnlightenVertexStream, MeshRenderer_getEnlightenVertexStream);
        ManagedInvokeBridge.Bind(MethodSigCS.MeshRenderer_setAdditionalVertexStreams, MeshRenderer_setAdditionalVertexStreams);
        ManagedInvokeBridge.Bind(MethodSigCS.MeshRenderer_setEnlightenVertexStream, MeshRenderer_setEnlightenVertexStream);
    }

    private static void MeshRenderer_getSubMeshStartIndex(MemoryStore store) => SharedInvokeStack.Return(Read(store).SubMeshStartIndex);

    private static void MeshRenderer_getAdditionalVertexStreams(MemoryStore store) =>
        SharedInvokeStack.Return(Read(store).AdditionalVertexStreams.ToNativePointer());

    private static void MeshRenderer_getEnlightenVertexStream(MemoryStore store) =>
        SharedInvokeStack.Return(Read(store).EnlightenVertexStream.ToNativePointer());

    private static void MeshRenderer_setAdditionalVertexStreams(MemoryStore store) => Read(store).AdditionalVertexStreams = store.ReadUnityObject<Mesh>();

    private static void MeshRenderer_setEnlightenVertexStream(MemoryStore store) => Read(store).EnlightenVertexStream = store.ReadUnityObject<Mesh>();

    private static MeshRenderer Read(MemoryStore store) => store.ReadUnityObject<MeshRenderer>()!;
}
