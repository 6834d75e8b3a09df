using System.Numerics;
using Engine;

namespace Tulk.Impl;

/// <summary>Spheres for physics.</summary>
public static class SphereColliderImpl
{
    public static void Bind()
    {
        ManagedInvokeBridge.Bind(MethodSigCS.SphereCollider_GetCenter, SphereCollider_GetCenter);
        ManagedInvokeBridge.Bind(MethodSigCS.SphereCollider_GetRadius, SphereCollider_GetRadius);
        ManagedInvokeBridge.Bind(MethodSigCS.SphereCollider_SetCenter, SphereCollider_SetCenter);
        ManagedInvokeBridge.Bind(MethodSigCS.SphereCollider_SetRadius, SphereCollider_SetRadius);
    }

    private static void SphereCollider_GetCenter(MemoryStore store) =>
        ComponentCalls.Get(store, static (SphereCollider x) => x.Center);

    private static void SphereCollider_GetRadius(MemoryStore store) =>
        ComponentCalls.Get(store, static (SphereCollider x) => x.Radius);

    private static void SphereCollider_SetCenter(MemoryStore store) =>
        ComponentCalls.Set(store, static (SphereCollider x, Vector3 value) => x.Center = value);

    private static void SphereCollider_SetRadius(MemoryStore store) =>
        ComponentCalls.Set(store, static (SphereCollider x, float value) => x.Radius = value);
}
