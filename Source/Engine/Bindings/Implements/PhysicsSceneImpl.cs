using System.Numerics;
using Engine;

namespace Tulk.Impl;

/// <summary>Steps and queries of one physics scene. An unknown scene is empty.</summary>
public static partial class PhysicsSceneImpl
{
    public static partial void Bind();

    /// int scene -> bool
    private static void PhysicsScene_IsValid(MemoryStore store) => SharedInvokeStack.Return(store.Read<PhysicsScene>().IsValid);

    /// int scene -> bool
    private static void PhysicsScene_IsEmpty(MemoryStore store) => SharedInvokeStack.Return(store.Read<PhysicsScene>().IsEmpty);

    /// int scene, float step
    private static void PhysicsScene_Simulate(MemoryStore store)
    {
        var scene = store.Read<PhysicsScene>();
        float step = store.Read<float>();
        scene.Simulate(step);
    }

    /// int scene
    private static void PhysicsScene_InterpolateBodies(MemoryStore store) => store.Read<PhysicsScene>().InterpolateBodies();

    /// int scene
    private static void PhysicsScene_ResetInterpolationPoses(MemoryStore store) => store.Read<PhysicsScene>().ResetInterpolationPoses();

    /// int scene, ray, float maximum distance, int layer mask, byte `TriggerMode` -> hit, bool whether there is one
    private static void PhysicsScene_Raycast(MemoryStore store)
    {
        var scene = store.Read<PhysicsScene>();
        var ray = store.Read<Ray>();
        CastArguments cast = store.Read<CastArguments>();
        bool met = scene.Raycast(ray.Origin, ray.Direction, out RaycastHit hit, cast.MaximumDistance, cast.LayerMask, cast.Triggers);
        ReturnHit(met, hit);
    }

    /// int scene, ray, block for hits, float maximum distance, int layer mask, byte `TriggerMode` -> int number written
    private static void PhysicsScene_RaycastNonAlloc(MemoryStore store)
    {
        var scene = store.Read<PhysicsScene>();
        var ray = store.Read<Ray>();
        ResultArguments results = store.Read<ResultArguments>();
        CastArguments cast = store.Read<CastArguments>();
        RaycastHit[] hits = RequestHits(results);
        int found = scene.Raycast(ray.Origin, ray.Direction, hits, cast.MaximumDistance, cast.LayerMask, cast.Triggers);
        ReturnHits(results, hits, found);
    }

    /// int scene, vector end, vector end, float radius, vector direction, float maximum distance, int layer mask, byte `TriggerMode` -> hit, bool whether there is one
    private static void PhysicsScene_CapsuleCast(MemoryStore store)
    {
        var scene = store.Read<PhysicsScene>();
        CapsuleArguments capsule = store.Read<CapsuleArguments>();
        Vector3 direction = store.Read<Vector3>();
        CastArguments cast = store.Read<CastArguments>();
        bool met = scene.CapsuleCast(capsule.From, capsule.To, capsule.Radius, direction, out RaycastHit hit,
            cast.MaximumDistance, cast.LayerMask, cast.Triggers);
        ReturnHit(met, hit);
    }

    /// int scene, vector end, vector end, float radius, vector direction, block for hits, float maximum distance, int layer mask, byte `TriggerMode` -> int number written
    private static void PhysicsScene_CapsuleCastNonAlloc(MemoryStore store)
    {
        var scene = store.Read<PhysicsScene>();
        CapsuleArguments capsule = store.Read<CapsuleArguments>();
        Vector3 direction = store.Read<Vector3>();
        ResultArguments results = store.Read<ResultArguments>();
        CastArguments cast = store.Read<CastArguments>();
        RaycastHit[] hits = RequestHits(results);
        int found = scene.CapsuleCast(capsule.From, capsule.To, capsule.Radius, direction, hits, cast.MaximumDistance, cast.LayerMask, cast.Triggers);
        ReturnHits(results, hits, found);
    }

    /// int scene, vector end, vector end, float radius, block for twins, int layer mask, byte `TriggerMode` -> int number written
    private static void PhysicsScene_OverlapCapsuleNonAlloc(MemoryStore store) => FoundColliders.OverlapCapsule(store, store.Read<PhysicsScene>());

    /// int scene, vector centre, float radius, vector direction, float maximum distance, int layer mask, byte `TriggerMode` -> hit, bool whether there is one
    private static void PhysicsScene_SphereCast(MemoryStore store)
    {
        var scene = store.Read<PhysicsScene>();
        SphereArguments sphere = store.Read<SphereArguments>();
        Vector3 direction = store.Read<Vector3>();
        CastArguments cast = store.Read<CastArguments>();
        bool met = scene.SphereCast(sphere.Center, sphere.Radius, direction, out RaycastHit hit, cast.MaximumDistance, cast.LayerMask, cast.Triggers);
        ReturnHit(met, hit);
    }

    /// int scene, vector centre, float radius, vector direction, block for hits, float maximum distance, int layer mask, byte `TriggerMode` -> int number written
    private static void PhysicsScene_SphereCastNonAlloc(MemoryStore store)
    {
        var scene = store.Read<PhysicsScene>();
        SphereArguments sphere = store.Read<SphereArguments>();
        Vector3 direction = store.Read<Vector3>();
        ResultArguments results = store.Read<ResultArguments>();
        CastArguments cast = store.Read<CastArguments>();
        RaycastHit[] hits = RequestHits(results);
        int found = scene.SphereCast(sphere.Center, sphere.Radius, direction, hits, cast.MaximumDistance, cast.LayerMask, cast.Triggers);
        ReturnHits(results, hits, found);
    }

    /// int scene, vector centre, float radius, block for twins, int layer mask, byte `TriggerMode` -> int number written
    private static void PhysicsScene_OverlapSphereNonAlloc(MemoryStore store) => FoundColliders.OverlapSphere(store, store.Read<PhysicsScene>());

    /// int scene, vector centre, vector half extents, vector direction, quaternion orientation, float maximum distance, int layer mask, byte `TriggerMode` -> hit, bool whether there is one
    private static void PhysicsScene_BoxCast(MemoryStore store)
    {
        var scene = store.Read<PhysicsScene>();
        BoxArguments box = store.Read<BoxArguments>();
        Vector3 direction = store.Read<Vector3>();
        Quaternion orientation = store.Read<Quaternion>();
        CastArguments cast = store.Read<CastArguments>();
        bool met = scene.BoxCast(box.Center, box.HalfExtents, direction, out RaycastHit hit,
            orientation, cast.MaximumDistance, cast.LayerMask, cast.Triggers);
        ReturnHit(met, hit);
    }

    /// int scene, vector centre, vector half extents, vector direction, block for hits, quaternion orientation, float maximum distance, int layer mask, byte `TriggerMode` -> int number written
    private static void PhysicsScene_BoxCastNonAlloc(MemoryStore store)
    {
        var scene = store.Read<PhysicsScene>();
        BoxArguments box = store.Read<BoxArguments>();
        Vector3 direction = store.Read<Vector3>();
        ResultArguments results = store.Read<ResultArguments>();
        Quaternion orientation = store.Read<Quaternion>();
        CastArguments cast = store.Read<CastArguments>();
        RaycastHit[] hits = RequestHits(results);
        int found = scene.BoxCast(box.Center, box.HalfExtents, direction, hits, orientation, cast.MaximumDistance, cast.LayerMask, cast.Triggers);
        ReturnHits(results, hits, found);
    }

    /// int scene, vector centre, vector half extents, block for twins, quaternion orientation, int layer mask, byte `TriggerMode` -> int number written
    private static void PhysicsScene_OverlapBoxNonAlloc(MemoryStore store) => FoundColliders.OverlapBox(store, store.Read<PhysicsScene>());

    /// <summary>The record of 44 bytes, all 0 for a miss, then whether something was hit.</summary>
    internal static void ReturnHit(bool met, in RaycastHit hit)
    {
        MemoryStore answer = SharedInvokeStack.BeforePush();
        answer.Write(met ? hit : default);
        answer.Write(met);
        SharedInvokeStack.Push();
    }

    private static RaycastHit[] RequestHits(ResultArguments results) => SharedBuffer.raycast_hit.Request(results.View<RaycastHit>().Length);

    private static void ReturnHits(ResultArguments results, RaycastHit[] hits, int found)
    {
        int count = Math.Min(found, results.Capacity);
        hits.AsSpan(0, count).CopyTo(results.View<RaycastHit>());
        SharedInvokeStack.Return(count);
    }
}
