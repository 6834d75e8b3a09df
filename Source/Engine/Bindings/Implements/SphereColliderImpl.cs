using System.Numerics;
using Engine;
using static Tulk.Impl.ComponentCalls<Engine.SphereCollider>;

namespace Tulk.Impl;

/// <summary>Spheres for physics.</summary>
public static partial class SphereColliderImpl
{
    public static partial void Bind();

    /// handle sphere collider -> vector
    private static void SphereCollider_GetCenter(MemoryStore store) => Get(store, static sphere => sphere.Center);

    /// handle sphere collider -> float
    private static void SphereCollider_GetRadius(MemoryStore store) => Get(store, static sphere => sphere.Radius);

    /// handle sphere collider, vector
    private static void SphereCollider_SetCenter(MemoryStore store) => Set(store, static (SphereCollider sphere, Vector3 value) => sphere.Center = value);

    /// handle sphere collider, float
    private static void SphereCollider_SetRadius(MemoryStore store) => Set(store, static (SphereCollider sphere, float value) => sphere.Radius = value);
}
