using System.Numerics;
using Engine;

namespace Tulk.Impl;

/// <summary>What all colliders have, the character controller included.</summary>
public static class ColliderImpl
{
    public static void Bind()
    {
        ManagedInvokeBridge.Bind(MethodSigCS.Collider_GetEnabled, Collider_GetEnabled);
        ManagedInvokeBridge.Bind(MethodSigCS.Collider_GetAttachedRigidbody, Collider_GetAttachedRigidbody);
        ManagedInvokeBridge.Bind(MethodSigCS.Collider_GetIsTrigger, Collider_GetIsTrigger);
        ManagedInvokeBridge.Bind(MethodSigCS.Collider_GetContactOffset, Collider_GetContactOffset);
        ManagedInvokeBridge.Bind(MethodSigCS.Collider_GetBounds, Collider_GetBounds);
        ManagedInvokeBridge.Bind(MethodSigCS.Collider_GetHasModifiableContacts, Collider_GetHasModifiableContacts);
        ManagedInvokeBridge.Bind(MethodSigCS.Collider_GetProvidesContacts, Collider_Collider_GetProvidesContacts);
        ManagedInvokeBridge.Bind(MethodSigCS.Collider_GetLayerOverridePriority, Collider_GetLayerOverridePriority);
        ManagedInvokeBridge.Bind(MethodSigCS.Collider_GetExcludeLayers, Collider_GetExcludeLayers);
        ManagedInvokeBridge.Bind(MethodSigCS.Collider_GetIncludeLayers, Collider_GetIncludeLayers);
        ManagedInvokeBridge.Bind(MethodSigCS.Collider_SetEnabled, Collider_SetEnabled);
        ManagedInvokeBridge.Bind(MethodSigCS.Collider_SetIsTrigger, Collider_SetIsTrigger);
        ManagedInvokeBridge.Bind(MethodSigCS.Collider_SetContactOffset, Collider_SetContactOffset);
        ManagedInvokeBridge.Bind(MethodSigCS.Collider_SetHasModifiableContacts, Collider_SetHasModifiableContacts);
        ManagedInvokeBridge.Bind(MethodSigCS.Collider_SetProvidesContacts, Collider_SetProvidesContacts);
        ManagedInvokeBridge.Bind(MethodSigCS.Collider_SetLayerOverridePriority, Collider_SetLayerOverridePriority);
        ManagedInvokeBridge.Bind(MethodSigCS.Collider_SetExcludeLayers, Collider_SetExcludeLayers);
        ManagedInvokeBridge.Bind(MethodSigCS.Collider_SetIncludeLayers, Collider_SetIncludeLayers);
        ManagedInvokeBridge.Bind(MethodSigCS.Collider_ClosetPoint, Collider_ClosetPoint);
        ManagedInvokeBridge.Bind(MethodSigCS.Collider_ClosestPointOnBounds, Collider_ClosestPointOnBounds);
        ManagedInvokeBridge.Bind(MethodSigCS.Collider_Raycast, Collider_Raycast);
    }

    private static void Collider_GetEnabled(MemoryStore store) => Get(store, static collider => collider.Enabled);

    // Handle -> the body's pointer, or 0.
    private static void Collider_GetAttachedRigidbody(MemoryStore store)
    {
        var collider = store.ReadUnityObject<Collider>();
        SharedInvokeStack.Return(collider != null ? collider.AttachedRigidbody.ToNativePointer() : 0);
    }

    private static void Collider_GetIsTrigger(MemoryStore store) => Get(store, static collider => collider.IsTrigger);
    private static void Collider_GetContactOffset(MemoryStore store) => Get(store, static collider => collider.ContactOffset);
    private static void Collider_GetBounds(MemoryStore store) => Get(store, static collider => collider.Bounds);
    private static void Collider_GetHasModifiableContacts(MemoryStore store) => Get(store, static collider => collider.HasModifiableContacts);
    private static void Collider_Collider_GetProvidesContacts(MemoryStore store) => Get(store, static collider => collider.ProvidesContacts);
    private static void Collider_GetLayerOverridePriority(MemoryStore store) => Get(store, static collider => collider.LayerOverridePriority);
    private static void Collider_GetExcludeLayers(MemoryStore store) => Get(store, static collider => collider.ExcludeLayers);
    private static void Collider_GetIncludeLayers(MemoryStore store) => Get(store, static collider => collider.IncludeLayers);
    private static void Collider_SetEnabled(MemoryStore store) => Set<bool>(store, static (collider, value) => collider.Enabled = value);
    private static void Collider_SetIsTrigger(MemoryStore store) => Set<bool>(store, static (collider, value) => collider.IsTrigger = value);
    private static void Collider_SetContactOffset(MemoryStore store) => Set<float>(store, static (collider, value) => collider.ContactOffset = value);
    private static void Collider_SetHasModifiableContacts(MemoryStore store) =>
        Set<bool>(store, static (collider, value) => collider.HasModifiableContacts = value);
    private static void Collider_SetProvidesContacts(MemoryStore store) =>
        Set<bool>(store, static (collider, value) => collider.ProvidesContacts = value);
    private static void Collider_SetLayerOverridePriority(MemoryStore store) =>
        Set<int>(store, static (collider, value) => collider.LayerOverridePriority = value);
    private static void Collider_SetExcludeLayers(MemoryStore store) => Set<int>(store, static (collider, value) => collider.ExcludeLayers = value);
    private static void Collider_SetIncludeLayers(MemoryStore store) => Set<int>(store, static (collider, value) => collider.IncludeLayers = value);
    private static void Collider_ClosetPoint(MemoryStore store) =>
        ComponentCalls.Ask(store, static (Collider collider, Vector3 position) => collider.ClosestPoint(position));
    private static void Collider_ClosestPointOnBounds(MemoryStore store) =>
        ComponentCalls.Ask(store, static (Collider collider, Vector3 position) => collider.ClosestPointOnBounds(position));

    // Handle, address of a ray, maximum distance -> hit, whether this collider is hit.
    private static void Collider_Raycast(MemoryStore store)
    {
        var collider = store.ReadUnityObject<Collider>();
        LongPtr address = store.Read<LongPtr>();
        float maximumDistance = store.Read<float>();
        RaycastHit hit = default;
        bool met = collider != null && collider.Raycast(ScriptMemory.View<Ray>(address, 1)[0], out hit, maximumDistance);
        PhysicsSceneImpl.ReturnHit(met, hit);
    }

    private static void Get<T>(MemoryStore store, Func<Collider, T> get, T missing = default) where T : unmanaged =>
        ComponentCalls.Get(store, get, missing);

    private static void Set<T>(MemoryStore store, Action<Collider, T> set) where T : unmanaged => ComponentCalls.Set(store, set);
}
