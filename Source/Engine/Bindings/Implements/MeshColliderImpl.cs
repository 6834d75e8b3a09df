using System.Numerics;
using Engine;

namespace Tulk.Impl;

/// <summary>Meshes for physics.</summary>
public static class MeshColliderImpl
{
    public static void Bind()
    {
        ManagedInvokeBridge.Bind(MethodSigCS.MeshCollider_GetSharedMesh, MeshCollider_GetSharedMesh);
        ManagedInvokeBridge.Bind(MethodSigCS.MeshCollider_GetConvex, MeshCollider_GetConvex);
        ManagedInvokeBridge.Bind(MethodSigCS.MeshCollider_GetCookingOptions, MeshCollider_GetCookingOptions);
        ManagedInvokeBridge.Bind(MethodSigCS.MeshCollider_SetSharedMesh, MeshCollider_SetSharedMesh);
        ManagedInvokeBridge.Bind(MethodSigCS.MeshCollider_SetConvex, MeshCollider_SetConvex);
        ManagedInvokeBridge.Bind(MethodSigCS.MeshCollider_SetCookingOptions, MeshCollider_SetCookingOptions);
    }

    private static void MeshCollider_GetSharedMesh(MemoryStore store) =>
        XX;

    private static void MeshCollider_GetConvex(MemoryStore store) =>
        ComponentCalls.Get(store, static (MeshCollider x) => x.Convex);

    private static void MeshCollider_GetCookingOptions(MemoryStore store) =>
        ComponentCalls.Get(store, static (MeshCollider x) => (byte)x.CookingOptions);

    private static void MeshCollider_SetSharedMesh(MemoryStore store) =>
        XX;

    private static void MeshCollider_SetConvex(MemoryStore store) =>
        ComponentCalls.Set(store, static (MeshCollider x, bool value) => x.Convex = value);

    private static void MeshCollider_SetCookingOptions(MemoryStore store) =>
        ComponentCalls.Set(store, static (MeshCollider x, byte value) => x.CookingOptions = (MeshCookingOptions)value);
}
