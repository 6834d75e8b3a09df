using System.Numerics;
using Engine;
using Tulk.Events;

namespace Tulk.Impl;

/// <summary>Physics beyond a single scene: ignored pairs, overlaps, penetration, and colliders by instance id.</summary>
public static partial class PhysicsImpl
{
    public static partial void Bind();

    /// handle collider, handle collider, bool ignore
    private static void Physics_IgnoreCollision(MemoryStore store)
    {
        var a = store.ReadUnityObject<Collider>();
        var b = store.ReadUnityObject<Collider>();
        bool ignore = store.Read<bool>();
        if (a != null && b != null)
            Physics.IgnoreCollision(a, b, ignore);
    }

    /// handle collider, handle collider -> bool whether they pass through each other, true when one is missing
    private static void Physics_GetIgnoreCollision(MemoryStore store)
    {
        var a = store.ReadUnityObject<Collider>();
        var b = store.ReadUnityObject<Collider>();
        SharedInvokeStack.Return(a == null || b == null || Physics.GetIgnoreCollision(a, b));
    }

    /// vector end, vector end, float radius, int layer mask, byte `TriggerMode` -> int count, then so many twins
    private static void Physics_OverlapCapsule(MemoryStore store)
    {
        CapsuleArguments capsule = store.Read<CapsuleArguments>();
        QueryArguments query = store.Read<QueryArguments>();
        FoundColliders.Return(Physics.DefaultScene.OverlapCapsule(capsule.From, capsule.To, capsule.Radius, query.LayerMask, query.Triggers));
    }

    /// vector end, vector end, float radius, block for twins, int layer mask, byte `TriggerMode` -> int number written
    private static void Physics_OverlapCapsuleNonAlloc(MemoryStore store) => FoundColliders.OverlapCapsule(store, Physics.DefaultScene);

    /// vector centre, float radius, int layer mask, byte `TriggerMode` -> int count, then so many twins
    private static void Physics_OverlapSphere(MemoryStore store)
    {
        SphereArguments sphere = store.Read<SphereArguments>();
        QueryArguments query = store.Read<QueryArguments>();
        FoundColliders.Return(Physics.DefaultScene.OverlapSphere(sphere.Center, sphere.Radius, query.LayerMask, query.Triggers));
    }

    /// vector centre, float radius, block for twins, int layer mask, byte `TriggerMode` -> int number written
    private static void Physics_OverlapSphereNonAlloc(MemoryStore store) => FoundColliders.OverlapSphere(store, Physics.DefaultScene);

    /// vector centre, vector half extents, quaternion orientation, int layer mask, byte `TriggerMode` -> int count, then so many twins
    private static void Physics_OverlapBox(MemoryStore store)
    {
        BoxArguments box = store.Read<BoxArguments>();
        Quaternion orientation = store.Read<Quaternion>();
        QueryArguments query = store.Read<QueryArguments>();
        FoundColliders.Return(Physics.DefaultScene.OverlapBox(box.Center, box.HalfExtents, orientation, query.LayerMask, query.Triggers));
    }

    /// vector centre, vector half extents, block for twins, quaternion orientation, int layer mask, byte `TriggerMode` -> int number written
    private static void Physics_OverlapBoxNonAlloc(MemoryStore store) => FoundColliders.OverlapBox(store, Physics.DefaultScene);

    /// twice: handle collider, vector position, quaternion -> bool overlapping, vector way out of the first, float its length
    private static void Physics_ComputePenetration(MemoryStore store)
    {
        var a = store.ReadUnityObject<Collider>();
        Vector3 positionA = store.Read<Vector3>();
        Quaternion rotationA = store.Read<Quaternion>();
        var b = store.ReadUnityObject<Collider>();
        Vector3 positionB = store.Read<Vector3>();
        Quaternion rotationB = store.Read<Quaternion>();

        Vector3 direction = default;
        float distance = 0;
        bool overlaps = false;
        if (a != null && b != null)
            overlaps = Physics.ComputePenetration(a, positionA, rotationA, b, positionB, rotationB, out direction, out distance);
        else
            Log.Error("Physics::ComputePenetration : ArgumentNullException");

        MemoryStore answer = SharedInvokeStack.BeforePush();
        answer.Write(overlaps);
        answer.Write(direction);
        answer.Write(distance);
        SharedInvokeStack.Push();
    }

    /// vector point, handle collider, vector position, quaternion rotation -> vector
    private static void Physics_ClosestPoint(MemoryStore store)
    {
        Vector3 point = store.Read<Vector3>();
        var collider = store.ReadUnityObject<Collider>();
        Vector3 position = store.Read<Vector3>();
        Quaternion rotation = store.Read<Quaternion>();
        SharedInvokeStack.Return(collider != null ? Physics.ClosestPoint(point, collider, position, rotation) : default);
    }

    /// int instance id -> twin, or 0
    private static void Physics_GetColliderByInstanceID(MemoryStore store) =>
        SharedInvokeStack.Return(PhysicsEventUtility.GetColliderByInstanceID(store.Read<int>()).ToNativePointer());

    /// int instance id -> twin, or 0
    private static void Physics_GetBodyByInstanceID(MemoryStore store) =>
        SharedInvokeStack.Return(PhysicsEventUtility.GetBodyByInstanceID(store.Read<int>()).ToNativePointer());
}
