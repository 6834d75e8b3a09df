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

    private static void Collider_GetEnabled(MemoryStore store) =>
        ComponentCalls.Get(store, static (Collider x) => x.Enabled);

    private static void Collider_GetAttachedRigidbody(MemoryStore store) =>
        XX;

    private static void Collider_GetIsTrigger(MemoryStore store) =>
        ComponentCalls.Get(store, static (Collider x) => x.IsTrigger);

    private static void Collider_GetContactOffset(MemoryStore store) =>
        ComponentCalls.Get(store, static (Collider x) => x.ContactOffset);

    private static void Collider_GetBounds(MemoryStore store) =>
        ComponentCalls.Get(store, static (Collider x) => x.Bounds);

    private static void Collider_GetHasModifiableContacts(MemoryStore store) =>
        ComponentCalls.Get(store, static (Collider x) => x.HasModifiableContacts);

    private static void Collider_Collider_GetProvidesContacts(MemoryStore store) =>
        ComponentCalls.Get(store, static (Collider x) => x.ProvidesContacts);

    private static void Collider_GetLayerOverridePriority(MemoryStore store) =>
        ComponentCalls.Get(store, static (Collider x) => x.LayerOverridePriority);

    private static void Collider_GetExcludeLayers(MemoryStore store) =>
        ComponentCalls.Get(store, static (Collider x) => x.ExcludeLayers);

    private static void Collider_GetIncludeLayers(MemoryStore store) =>
        ComponentCalls.Get(store, static (Collider x) => x.IncludeLayers);

    private static void Collider_SetEnabled(MemoryStore store) =>
        ComponentCalls.Set(store, static (Collider x, bool value) => x.Enabled = value);

    private static void Collider_SetIsTrigger(MemoryStore store) =>
        ComponentCalls.Set(store, static (Collider x, bool value) => x.IsTrigger = value);

    private static void Collider_SetContactOffset(MemoryStore store) =>
        ComponentCalls.Set(store, static (Collider x, float value) => x.ContactOffset = value);

    private static void Collider_SetHasModifiableContacts(MemoryStore store) =>
        ComponentCalls.Set(store, static (Collider x, bool value) => x.HasModifiableContacts = value);

    private static void Collider_SetProvidesContacts(MemoryStore store) =>
        ComponentCalls.Set(store, static (Collider x, bool value) => x.ProvidesContacts = value);

    private static void Collider_SetLayerOverridePriority(MemoryStore store) =>
        ComponentCalls.Set(store, static (Collider x, int value) => x.LayerOverridePriority = value);

    private static void Collider_SetExcludeLayers(MemoryStore store) =>
        ComponentCalls.Set(store, static (Collider x, int value) => x.ExcludeLayers = value);

    private static void Collider_SetIncludeLayers(MemoryStore store) =>
        ComponentCalls.Set(store, static (Collider x, int value) => x.IncludeLayers = value);

    private static void Collider_ClosetPoint(MemoryStore store) =>
        XX;

    private static void Collider_ClosestPointOnBounds(MemoryStore store) =>
        XX;

    private static void Collider_Raycast(MemoryStore store) =>
        XX;
}
