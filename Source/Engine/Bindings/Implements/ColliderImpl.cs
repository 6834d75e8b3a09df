using System.Numerics;
using Engine;
using static Tulk.Impl.ComponentCalls<Engine.Collider>;

namespace Tulk.Impl;

/// <summary>What all colliders have, the character controller included.</summary>
public static partial class ColliderImpl
{
    public static partial void Bind();

    /// handle collider -> bool
    private static void Collider_GetEnabled(MemoryStore store) => Get(store, static collider => collider.Enabled);

    /// handle collider -> twin, or 0
    private static void Collider_GetAttachedRigidbody(MemoryStore store)
    {
        var collider = store.ReadUnityObject<Collider>();
        SharedInvokeStack.Return(collider != null ? collider.AttachedRigidbody.ToNativePointer() : 0);
    }

    /// handle collider -> bool
    private static void Collider_GetIsTrigger(MemoryStore store) => Get(store, static collider => collider.IsTrigger);

    /// handle collider -> float
    private static void Collider_GetContactOffset(MemoryStore store) => Get(store, static collider => collider.ContactOffset);

    /// handle collider -> box
    private static void Collider_GetBounds(MemoryStore store) => Get(store, static collider => collider.Bounds);

    /// handle collider -> bool
    private static void Collider_GetHasModifiableContacts(MemoryStore store) => Get(store, static collider => collider.HasModifiableContacts);

    /// handle collider -> bool
    [Serves(MethodSigCS.Collider_GetProvidesContacts)]
    private static void Collider_Collider_GetProvidesContacts(MemoryStore store) => Get(store, static collider => collider.ProvidesContacts);

    /// handle collider -> int
    private static void Collider_GetLayerOverridePriority(MemoryStore store) => Get(store, static collider => collider.LayerOverridePriority);

    /// handle collider -> int
    private static void Collider_GetExcludeLayers(MemoryStore store) => Get(store, static collider => collider.ExcludeLayers);

    /// handle collider -> int
    private static void Collider_GetIncludeLayers(MemoryStore store) => Get(store, static collider => collider.IncludeLayers);

    /// handle collider, bool
    private static void Collider_SetEnabled(MemoryStore store) => Set<bool>(store, static (collider, value) => collider.Enabled = value);

    /// handle collider, bool
    private static void Collider_SetIsTrigger(MemoryStore store) => Set<bool>(store, static (collider, value) => collider.IsTrigger = value);

    /// handle collider, float
    private static void Collider_SetContactOffset(MemoryStore store) => Set<float>(store, static (collider, value) => collider.ContactOffset = value);

    /// handle collider, bool
    private static void Collider_SetHasModifiableContacts(MemoryStore store) =>
        Set<bool>(store, static (collider, value) => collider.HasModifiableContacts = value);

    /// handle collider, bool
    private static void Collider_SetProvidesContacts(MemoryStore store) =>
        Set<bool>(store, static (collider, value) => collider.ProvidesContacts = value);

    /// handle collider, int
    private static void Collider_SetLayerOverridePriority(MemoryStore store) =>
        Set<int>(store, static (collider, value) => collider.LayerOverridePriority = value);

    /// handle collider, int
    private static void Collider_SetExcludeLayers(MemoryStore store) => Set<int>(store, static (collider, value) => collider.ExcludeLayers = value);

    /// handle collider, int
    private static void Collider_SetIncludeLayers(MemoryStore store) => Set<int>(store, static (collider, value) => collider.IncludeLayers = value);

    /// handle collider, vector position -> vector
    private static void Collider_ClosetPoint(MemoryStore store) =>
        Ask(store, static (Collider collider, Vector3 position) => collider.ClosestPoint(position));

    /// handle collider, vector position -> vector
    private static void Collider_ClosestPointOnBounds(MemoryStore store) =>
        Ask(store, static (Collider collider, Vector3 position) => collider.ClosestPointOnBounds(position));

    /// handle collider, address of a ray, float maximum distance -> hit, bool whether this collider is hit
    private static void Collider_Raycast(MemoryStore store)
    {
        var collider = store.ReadUnityObject<Collider>();
        LongPtr address = store.Read<LongPtr>();
        float maximumDistance = store.Read<float>();
        RaycastHit hit = default;
        bool met = collider != null && collider.Raycast(ScriptMemory.View<Ray>(address, 1)[0], out hit, maximumDistance);
        PhysicsSceneImpl.ReturnHit(met, hit);
    }
}
