/*
 * Lets calls that carry a MemoryStore read and change a mesh collider's mesh, convex flag and
 * cooking options. Arguments are read in order, collider handle first. Plain values go through the
 * shared Get and Set helpers, with the options cast to and from a byte, while the mesh, itself an
 * object handle, is handled by hand.
 */
using System.Numerics;
using Engine;
using static Tulk.Impl.ComponentCalls<Engine.MeshCollider>;

namespace Tulk.Impl;

/// <summary>Meshes for physics.</summary>
public static partial class MeshColliderImpl
{
    public static partial void Bind();

    /// handle collider -> twin, or 0
    private static void MeshCollider_GetSharedMesh(MemoryStore store)
    {
        var collider = store.ReadUnityObject<MeshCollider>();
        // A missing collider answers 0 instead of throwing.
        SharedInvokeStack.Return(collider != null ? collider.SharedMesh.ToNativePointer() : 0);
    }

    /// handle mesh collider -> bool
    private static void MeshCollider_GetConvex(MemoryStore store) => Get(store, static collider => collider.Convex);

    /// handle mesh collider -> byte `MeshCookingOptions`
    private static void MeshCollider_GetCookingOptions(MemoryStore store) => Get(store, static collider => (byte)collider.CookingOptions);

    /// handle collider, handle mesh
    private static void MeshCollider_SetSharedMesh(MemoryStore store)
    {
        var collider = store.ReadUnityObject<MeshCollider>();
        // Comes second in the store, so swapping these reads would mix up the handles.
        var mesh = store.ReadUnityObject<Mesh>();
        // Only a missing collider skips the write; a null mesh is still assigned.
        if (collider != null)
            collider.SharedMesh = mesh;
    }

    /// handle mesh collider, bool
    private static void MeshCollider_SetConvex(MemoryStore store) => Set(store, static (MeshCollider collider, bool value) => collider.Convex = value);

    /// handle mesh collider, byte `MeshCookingOptions`
    private static void MeshCollider_SetCookingOptions(MemoryStore store) => Set(store, static (MeshCollider collider, byte value) => collider.CookingOptions = (MeshCookingOptions)value);
}
