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

    private static void SphereCollider_GetCenter(MemoryStore store) => ComponentCalls.Get(store, static (SphereCollider sphere) => sphere.Center);
    private static void SphereCollider_GetRadius(MemoryStore store) => ComponentCalls.Get(store, static (SphereCollider sphere) => sphere.Radius);
    private static void SphereCollider_SetCenter(MemoryStore store) => ComponentCalls.Set(store, static (SphereCollider sphere, Vector3 value) => sphere.Center = value);
    private static void SphereCollider_SetRadius(MemoryStore store) => ComponentCalls.Set(store, static (SphereCollider sphere, float value) => sphere.Radius = value);
}
