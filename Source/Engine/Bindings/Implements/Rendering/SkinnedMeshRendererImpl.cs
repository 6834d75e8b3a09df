using Engine;

namespace Tulk.Impl;
#pragma warning disable HOST003

/// <summary>Renderers whose mesh follows bones, which are named by their objects. A missing one fails the call.</summary>
public static partial class SkinnedMeshRendererImpl
{
    public static partial void Bind();

    private static void SkinnedMeshRenderer_getQuality(MemoryStore store) => SharedInvokeStack.Return(Read(store).Quality);

    private static void SkinnedMeshRenderer_getIsUpdateWhenOffscreen(MemoryStore store) => SharedInvokeStack.Return(Read(store).UpdateWhenOffscreen);

    private static void SkinnedMeshRenderer_getIsForceMatrixRecalculationPerRender(MemoryStore store) =>
        SharedInvokeStack.Return(Read(store).ForceMatrixRecalculationPerRender);

    private static void SkinnedMeshRenderer_getIsSkinnedMotionVectors(MemoryStore store) => SharedInvokeStack.Return(Read(store).SkinnedMotionVectors);

    private static void SkinnedMeshRenderer_getRootBone(MemoryStore store) => SharedInvokeStack.Return(PointerOf(Read(store).RootBone));

    // Renderer -> compact int count or -1, pointers of the bones' objects, 0 for a missing one. Asking for missing twins
    // calls the script: the answer begins after that.
    private static void SkinnedMeshRenderer_getBones(MemoryStore store)
    {
        Transform?[]? bones = Read(store).Bones;
        LongPtr[] pointers = Array.ConvertAll(bones ?? [], PointerOf);
        MemoryStore answer = SharedInvokeStack.BeforePush();
        answer.Write(bones is null ? -1 : pointers.Length, dyanmic_size: true);
        foreach (LongPtr pointer in pointers)
            answer.Write(pointer);
        SharedInvokeStack.Push();
    }

    private static void SkinnedMeshRenderer_getSharedMesh(MemoryStore store) => SharedInvokeStack.Return(Read(store).SharedMesh.ToNativePointer());

    private static void SkinnedMeshRenderer_setQuality(MemoryStore store) => Read(store).Quality = store.Read<SkinQuality>();

    private static void SkinnedMeshRenderer_setIsUpdateWhenOffscreen(MemoryStore store) => Read(store).UpdateWhenOffscreen = store.Read<bool>();

    private static void SkinnedMeshRenderer_setIsForceMatrixRecalculationPerRender(MemoryStore store) =>
        Read(store).ForceMatrixRecalculationPerRender = store.Read<bool>();

    private static void SkinnedMeshRenderer_setIsSkinnedMotionVectors(MemoryStore store) => Read(store).SkinnedMotionVectors = store.Read<bool>();

    // Renderer, object or 0.
    private static void SkinnedMeshRenderer_setRootBone(MemoryStore store) => Read(store).RootBone = ReadBone(store);

    // Renderer, compact int count, objects.
    private static void SkinnedMeshRenderer_setBones(MemoryStore store)
    {
        SkinnedMeshRenderer renderer = Read(store);
        var bones = new Transform?[store.ReadCount(sizeof(int))];
        for (int i = 0; i < bones.Length; i++)
            bones[i] = ReadBone(store);
        renderer.Bones = bones;
    }

    private static void SkinnedMeshRenderer_setSharedMesh(MemoryStore store) => Read(store).SharedMesh = store.ReadUnityObject<Mesh>();

    private static void SkinnedMeshRenderer_GetBlendShapeWeight(MemoryStore store) => SharedInvokeStack.Return(Read(store).GetBlendShapeWeight(store.Read<int>()));

    private static void SkinnedMeshRenderer_SetBlendShapeWeight(MemoryStore store) => Read(store).SetBlendShapeWeight(store.Read<int>(), store.Read<float>());

    // Renderer, mesh that gets the vertices as they are now.
    private static void SkinnedMeshRenderer_BakeMesh(MemoryStore store) => Read(store).BakeMesh(store.ReadUnityObject<Mesh>()!);

    private static SkinnedMeshRenderer Read(MemoryStore store) => store.ReadUnityObject<SkinnedMeshRenderer>()!;

    private static Transform? ReadBone(MemoryStore store)
    {
        var target = store.ReadUnityObject<GameObject>();
        return target != null ? target.Transform : null;
    }

    private static LongPtr PointerOf(Transform? bone) => bone != null ? bone.GameObject.ToNativePointer() : 0;
}
