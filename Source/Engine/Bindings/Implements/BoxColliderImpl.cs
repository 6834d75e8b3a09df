using System.Numerics;
using Engine;
using static Tulk.Impl.ComponentCalls<Engine.BoxCollider>;

namespace Tulk.Impl;

/// <summary>Boxes for physics.</summary>
public static partial class BoxColliderImpl
{
    public static partial void Bind();

    /// handle box collider -> vector
    private static void BoxCollider_GetCenter(MemoryStore store) => Get(store, static box => box.Center);

    /// handle box collider -> vector
    private static void BoxCollider_GetSize(MemoryStore store) => Get(store, static box => box.Size, Vector3.One);

    /// handle box collider, vector
    private static void BoxCollider_SetCenter(MemoryStore store) => Set(store, static (BoxCollider box, Vector3 value) => box.Center = value);

    /// handle box collider, vector
    private static void BoxCollider_SetSize(MemoryStore store) => Set(store, static (BoxCollider box, Vector3 value) => box.Size = value);
}
