using System.Numerics;
using Engine;

namespace Tulk.Impl;
#pragma warning disable HOST003

/// <summary>Spheres for physics.</summary>
public static partial class SphereColliderImpl
{
    public static partial void Bind();

    private static void SphereCollider_GetCenter(MemoryStore store) => ComponentCalls.Get(store, static (SphereCollider sphere) => sphere.Center);
    private static void SphereCollider_GetRadius(MemoryStore store) => ComponentCalls.Get(store, static (SphereCollider sphere) => sphere.Radius);
    private static void SphereCollider_SetCenter(MemoryStore store) => ComponentCalls.Set(store, static (SphereCollider sphere, Vector3 value) => sphere.Center = value);
    private static void SphereCollider_SetRadius(MemoryStore store) => ComponentCalls.Set(store, static (SphereCollider sphere, float value) => sphere.Radius = value);
}
