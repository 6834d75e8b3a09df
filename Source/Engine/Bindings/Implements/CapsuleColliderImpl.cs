using System.Numerics;
using Engine;

namespace Tulk.Impl;
#pragma warning disable HOST003

/// <summary>Capsules for physics. The direction is an axis: 0 x, 1 y, 2 z.</summary>
public static partial class CapsuleColliderImpl
{
    public static partial void Bind();

    private static void CapsuleCollider_GetCenter(MemoryStore store) => ComponentCalls.Get(store, static (CapsuleCollider capsule) => capsule.Center);
    private static void CapsuleCollider_GetRadius(MemoryStore store) => ComponentCalls.Get(store, static (CapsuleCollider capsule) => capsule.Radius);
    private static void CapsuleCollider_GetHeight(MemoryStore store) => ComponentCalls.Get(store, static (CapsuleCollider capsule) => capsule.Height);
    private static void CapsuleCollider_GetDirection(MemoryStore store) => ComponentCalls.Get(store, static (CapsuleCollider capsule) => capsule.Direction);
    private static void CapsuleCollider_SetCenter(MemoryStore store) => ComponentCalls.Set(store, static (CapsuleCollider capsule, Vector3 value) => capsule.Center = value);
    private static void CapsuleCollider_SetRadius(MemoryStore store) => ComponentCalls.Set(store, static (CapsuleCollider capsule, float value) => capsule.Radius = value);
    private static void CapsuleCollider_SetHeight(MemoryStore store) => ComponentCalls.Set(store, static (CapsuleCollider capsule, float value) => capsule.Height = value);
    private static void CapsuleCollider_SetDirection(MemoryStore store) => ComponentCalls.Set(store, static (CapsuleCollider capsule, int value) => capsule.Direction = value);
}
