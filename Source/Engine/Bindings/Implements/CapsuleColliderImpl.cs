using System.Numerics;
using Engine;
using static Tulk.Impl.ComponentCalls<Engine.CapsuleCollider>;

namespace Tulk.Impl;

/// <summary>Capsules for physics. The direction is an axis: 0 x, 1 y, 2 z.</summary>
public static partial class CapsuleColliderImpl
{
    public static partial void Bind();

    /// handle capsule collider -> vector
    private static void CapsuleCollider_GetCenter(MemoryStore store) => Get(store, static capsule => capsule.Center);

    /// handle capsule collider -> float
    private static void CapsuleCollider_GetRadius(MemoryStore store) => Get(store, static capsule => capsule.Radius);

    /// handle capsule collider -> float
    private static void CapsuleCollider_GetHeight(MemoryStore store) => Get(store, static capsule => capsule.Height);

    /// handle capsule collider -> int
    private static void CapsuleCollider_GetDirection(MemoryStore store) => Get(store, static capsule => capsule.Direction);

    /// handle capsule collider, vector
    private static void CapsuleCollider_SetCenter(MemoryStore store) => Set(store, static (CapsuleCollider capsule, Vector3 value) => capsule.Center = value);

    /// handle capsule collider, float
    private static void CapsuleCollider_SetRadius(MemoryStore store) => Set(store, static (CapsuleCollider capsule, float value) => capsule.Radius = value);

    /// handle capsule collider, float
    private static void CapsuleCollider_SetHeight(MemoryStore store) => Set(store, static (CapsuleCollider capsule, float value) => capsule.Height = value);

    /// handle capsule collider, int
    private static void CapsuleCollider_SetDirection(MemoryStore store) => Set(store, static (CapsuleCollider capsule, int value) => capsule.Direction = value);
}
