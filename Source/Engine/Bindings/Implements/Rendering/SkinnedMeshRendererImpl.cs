using Engine;

namespace Tulk.Impl;

/// <summary>Renderers whose mesh follows bones, which are named by their objects. A missing one fails the call.</summary>
public static partial class SkinnedMeshRendererImpl
{
    public static partial void Bind();

    /// handle skinned mesh renderer -> int `SkinQuality`
    private static void SkinnedMeshRenderer_getQuality(MemoryStore store) => SharedInvokeStack.Return(Read(store).Quality);

    /// handle skinned mesh renderer -> bool
    private static void SkinnedMeshRenderer_getIsUpdateWhenOffscreen(MemoryStore store) => SharedInvokeStack.Return(Read(store).UpdateWhenOffscreen);

    /// handle skinned mesh renderer -> bool
    private static void SkinnedMeshRenderer_getIsForceMatrixRecalculationPerRender(MemoryStore store) =>
        SharedInvokeStack.Return(Read(store).ForceMatrixRecalculationPerRender);

    /// handle skinned mesh renderer -> bool
    private static void SkinnedMeshRenderer_getIsSkinnedMotionVectors(MemoryStore store) => SharedInvokeStack.Return(Read(store).SkinnedMotionVectors);

    /// handle skinned mesh renderer -> twin, or 0
    private static void SkinnedMeshRenderer_getRootBone(MemoryStore store) => SharedInvokeStack.Return(PointerOf(Read(store).RootBone));

    // Asking for missing twins calls the script: the answer begins after that.
    /// handle skinned mesh renderer -> array of twin of the bones' objects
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

    /// handle skinned mesh renderer -> twin, or 0
    private static void SkinnedMeshRenderer_getSharedMesh(MemoryStore store) => SharedInvokeStack.Return(Read(store).SharedMesh.ToNativePointer());

    /// handle skinned mesh renderer, int `SkinQuality`
    private static void SkinnedMeshRenderer_setQuality(MemoryStore store) => Read(store).Quality = store.Read<SkinQuality>();

    /// handle skinned mesh renderer, bool
    private static void SkinnedMeshRenderer_setIsUpdateWhenOffscreen(MemoryStore store) => Read(store).UpdateWhenOffscreen = store.Read<bool>();

    /// handle skinned mesh renderer, bool
    private static void SkinnedMeshRenderer_setIsForceMatrixRecalculationPerRender(MemoryStore store) =>
        Read(store).ForceMatrixRecalculationPerRender = store.Read<bool>();

    /// handle skinned mesh renderer, bool
    private static void SkinnedMeshRenderer_setIsSkinnedMotionVectors(MemoryStore store) => Read(store).SkinnedMotionVectors = store.Read<bool>();

    /// handle skinned mesh renderer, handle object
    private static void SkinnedMeshRenderer_setRootBone(MemoryStore store) => Read(store).RootBone = ReadBone(store);

    /// handle skinned mesh renderer, array of handle of objects
    private static void SkinnedMeshRenderer_setBones(MemoryStore store)
    {
        SkinnedMeshRenderer renderer = Read(store);
        var bones = new Transform?[store.ReadCount(sizeof(int))];
        for (int i = 0; i < bones.Length; i++)
            bones[i] = ReadBone(store);
        renderer.Bones = bones;
    }

    /// handle skinned mesh renderer, handle shared mesh
    private static void SkinnedMeshRenderer_setSharedMesh(MemoryStore store) => Read(store).SharedMesh = store.ReadUnityObject<Mesh>();

    /// handle skinned mesh renderer, int index -> float
    private static void SkinnedMeshRenderer_GetBlendShapeWeight(MemoryStore store) => SharedInvokeStack.Return(Read(store).GetBlendShapeWeight(store.Read<int>()));

    /// handle skinned mesh renderer, int index, float weight
    private static void SkinnedMeshRenderer_SetBlendShapeWeight(MemoryStore store) => Read(store).SetBlendShapeWeight(store.Read<int>(), store.Read<float>());

    /// handle skinned mesh renderer, handle mesh that gets the vertices as they are now
    private static void SkinnedMeshRenderer_BakeMesh(MemoryStore store) => Read(store).BakeMesh(store.ReadUnityObject<Mesh>()!);

    private static SkinnedMeshRenderer Read(MemoryStore store) => store.ReadUnityObject<SkinnedMeshRenderer>()!;

    private static Transform? ReadBone(MemoryStore store)
    {
        var target = store.ReadUnityObject<GameObject>();
        return target != null ? target.Transform : null;
    }

    private static LongPtr PointerOf(Transform? bone) => bone != null ? bone.GameObject.ToNativePointer() : 0;
}
