using System.Numerics;
using Engine;

namespace Tulk.Impl;

/// <summary>Boxes for physics.</summary>
public static class BoxColliderImpl
{
    public static void Bind()
    {
        ManagedInvokeBridge.Bind(MethodSigCS.BoxCollider_GetCenter, BoxCollider_GetCenter);
        ManagedInvokeBridge.Bind(MethodSigCS.BoxCollider_GetSize, BoxCollider_GetSize);
        ManagedInvokeBridge.Bind(MethodSigCS.BoxCollider_SetCenter, BoxCollider_SetCenter);
        ManagedInvokeBridge.Bind(MethodSigCS.BoxCollider_SetSize, BoxCollider_SetSize);
    }

    private static void BoxCollider_GetCenter(MemoryStore store) => ComponentCalls.Get(store, static (BoxCollider box) => box.Center);
    private static void BoxCollider_GetSize(MemoryStore store) => ComponentCalls.Get(store, static (BoxCollider box) => box.Size, Vector3.One);
    private static void BoxCollider_SetCenter(MemoryStore store) => ComponentCalls.Set(store, static (BoxCollider box, Vector3 value) => box.Center = value);
    private static void BoxCollider_SetSize(MemoryStore store) => ComponentCalls.Set(store, static (BoxCollider box, Vector3 value) => box.Size = value);
}
