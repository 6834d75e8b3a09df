using System.Numerics;
using Engine;

namespace Tulk.Impl;
#pragma warning disable HOST003

/// <summary>Boxes for physics.</summary>
public static partial class BoxColliderImpl
{
    public static partial void Bind();

    private static void BoxCollider_GetCenter(MemoryStore store) => ComponentCalls.Get(store, static (BoxCollider box) => box.Center);
    private static void BoxCollider_GetSize(MemoryStore store) => ComponentCalls.Get(store, static (BoxCollider box) => box.Size, Vector3.One);
    private static void BoxCollider_SetCenter(MemoryStore store) => ComponentCalls.Set(store, static (BoxCollider box, Vector3 value) => box.Center = value);
    private static void BoxCollider_SetSize(MemoryStore store) => ComponentCalls.Set(store, static (BoxCollider box, Vector3 value) => box.Size = value);
}
