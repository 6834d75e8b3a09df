using System.Numerics;
using Engine;

namespace Tulk.Impl;

/// <summary>Boxes for physics.</summary>
public static partial class BoxColliderImpl
{
    public static partial void Bind();

    /// handle box collider -> vector
    private static void BoxCollider_GetCenter(MemoryStore store) => ComponentCalls.Get(store, static (BoxCollider box) => box.Center);

    /// handle box collider -> vector
    private static void BoxCollider_GetSize(MemoryStore store) => ComponentCalls.Get(store, static (BoxCollider box) => box.Size, Vector3.One);

    /// handle box collider, vector
    private static void BoxCollider_SetCenter(MemoryStore store) => ComponentCalls.Set(store, static (BoxCollider box, Vector3 value) => box.Center = value);

    /// handle box collider, vector
    private static void BoxCollider_SetSize(MemoryStore store) => ComponentCalls.Set(store, static (BoxCollider box, Vector3 value) => box.Size = value);
}
