using System.Numerics;
using Engine;
using Tulk.Events;

namespace Tulk.Impl;
#pragma warning disable HOST003

/// <summary>Physics beyond a single scene: ignored pairs, overlaps, penetration, and colliders by instance id.</summary>
public static partial class PhysicsImpl
{
    public static partial void Bind();

    private static void Physics_IgnoreCollision(MemoryStore store)
    {
        var a = store.ReadUnityObject<Collider>();
        var b = store.ReadUnityObject<Collider>();
        bool ignore = store.Read<bool>();
        if (a != null && b != null)
            Physics.IgnoreCollision(a, b, ignore);
    }

    // Two colliders -> whether they pass through each other; true when one is missing.
    private static void Physics_GetIgnoreCollision(MemoryStore store)
    {
        var a = store.ReadUnityObject<Collider>();
        var b = store.ReadUnityObject<Collider>();
        SharedInvokeStack.Return(a == null || b == null || Physics.GetIgnoreCollision(a, b));
    }

    // Both ends, radius, layers, trigger mode -> int count, pointers.
    private static void Physics_OverlapCapsule(MemoryStore store)
    {
        CapsuleArguments capsule = store.Read<CapsuleArguments>();
        QueryArguments query = store.Read<QueryArguments>();
        FoundColliders.Return(Physics.DefaultScene.OverlapCapsule(capsule.From, capsule.To, capsule.Radius, query.LayerMask, query.Triggers));
    }

    // Both ends, radius, address and capacity, layers, trigger mode -> int number of pointers written.
    private static void Physics_OverlapCapsuleNonAlloc(MemoryStore store) => FoundColliders.OverlapCapsule(store, Physics.DefaultScene);

    // Centre, radius, layers, trigger mode -> int count, pointers.
    private static void Physics_OverlapSphere(MemoryStore store)
    {
        SphereArguments sphere = store.Read<SphereArguments>();
        QueryArguments query = store.Read<QueryArguments>();
        FoundColliders.Return(Physics.DefaultScene.OverlapSphere(sphere.Center, sphere.Radius, query.LayerMask, query.Triggers));
    }

    // Centre, radius, address and capacity, layers, trigger mode -> int number of pointers written.
    private static void Physics_OverlapSphereNonAlloc(MemoryStore store) => FoundColliders.OverlapSphere(store, Physics.DefaultScene);

    // Centre, half extents, orientation, layers, trigger mode -> int count, pointers.
    private static void Physics_OverlapBox(MemoryStore store)
    {
        BoxArguments box = store.Read<BoxArguments>();
        Quaternion orientation = store.Read<Quaternion>();
        QueryArguments query = store.Read<QueryArguments>();
        FoundColliders.Return(Physics.DefaultScene.OverlapBox(box.Center, box.HalfExtents, orientation, query.LayerMask, query.Triggers));
    }

    // Centre, half extents, address and capacity, orientation, layers, trigger mode -> int number of pointers written.
    private static void Physics_OverlapBoxNonAlloc(MemoryStore store) => FoundColliders.OverlapBox(store, Physics.DefaultScene);

    // Twice collider, position, rotation -> bool overlapping, vector way out of the first, float its length.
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

    // Point, collider, its position and rotation -> the collider's point closest to it.
    private static void Physics_ClosestPoint(MemoryStore store)
    {
        Vector3 point = store.Read<Vector3>();
        var collider = store.ReadUnityObject<Collider>();
        Vector3 position = store.Read<Vector3>();
        Quaternion rotation = store.Read<Quaternion>();
        SharedInvokeStack.Return(collider != null ? Physics.ClosestPoint(point, collider, position, rotation) : default);
    }

    private static void Physics_GetColliderByInstanceID(MemoryStore store) =>
        SharedInvokeStack.Return(PhysicsEventUtility.GetColliderByInstanceID(store.Read<int>()).ToNativePointer());

    private static void Physics_GetBodyByInstanceID(MemoryStore store) =>
        SharedInvokeStack.Return(PhysicsEventUtility.GetBodyByInstanceID(store.Read<int>()).ToNativePointer());
}
