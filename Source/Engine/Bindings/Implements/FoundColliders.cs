using System.Buffers;
using System.Numerics;
using Engine;

namespace Tulk.Impl;

/// <summary>
/// Hands the colliders of an overlap query to the script. It may see some of them for the first time, and when it is asked
/// for their twins it may run queries of its own: by then they are out of the scratch array.
/// </summary>
internal static class FoundColliders
{
    /// <summary>All of them: int count, pointers; 0 for those whose type the script does not know.</summary>
    internal static void Return(Collider[] colliders)
    {
        var pointers = new LongPtr[colliders.Length];
        for (int i = 0; i < colliders.Length; i++)
            pointers[i] = colliders[i].ToNativePointer();

        MemoryStore answer = SharedInvokeStack.BeforePush();
        answer.Write(pointers.Length);
        foreach (LongPtr pointer in pointers)
            answer.Write(pointer);
        SharedInvokeStack.Push();
    }

    internal static void OverlapSphere(MemoryStore store, PhysicsScene scene)
    {
        SphereArguments sphere = store.Read<SphereArguments>();
        ResultArguments results = store.Read<ResultArguments>();
        QueryArguments query = store.Read<QueryArguments>();
        Span<LongPtr> room = results.View<LongPtr>();
        Collider[] scratch = SharedBuffer.colliders.Request(room.Length);
        int found = scene.OverlapSphere(sphere.Center, sphere.Radius, scratch, query.LayerMask, query.Triggers);
        Write(scratch.AsSpan(0, Math.Min(found, room.Length)), room);
    }

    internal static void OverlapCapsule(MemoryStore store, PhysicsScene scene)
    {
        CapsuleArguments capsule = store.Read<CapsuleArguments>();
        ResultArguments results = store.Read<ResultArguments>();
        QueryArguments query = store.Read<QueryArguments>();
        Span<LongPtr> room = results.View<LongPtr>();
        Collider[] scratch = SharedBuffer.colliders.Request(room.Length);
        int found = scene.OverlapCapsule(capsule.From, capsule.To, capsule.Radius, scratch, query.LayerMask, query.Triggers);
        Write(scratch.AsSpan(0, Math.Min(found, room.Length)), room);
    }

    internal static void OverlapBox(MemoryStore store, PhysicsScene scene)
    {
        BoxArguments box = store.Read<BoxArguments>();
        ResultArguments results = store.Read<ResultArguments>();
        Quaternion orientation = store.Read<Quaternion>();
        QueryArguments query = store.Read<QueryArguments>();
        Span<LongPtr> room = results.View<LongPtr>();
        Collider[] scratch = SharedBuffer.colliders.Request(room.Length);
        int found = scene.OverlapBox(box.Center, box.HalfExtents, orientation, scratch, query.LayerMask, query.Triggers);
        Write(scratch.AsSpan(0, Math.Min(found, room.Length)), room);
    }

    /// <summary>All but those whose type the script does not know. Answers how many were written.</summary>
    private static void Write(ReadOnlySpan<Collider> found, Span<LongPtr> room)
    {
        Collider[] colliders = ArrayPool<Collider>.Shared.Rent(found.Length);
        found.CopyTo(colliders);
        int written = 0;
        foreach (Collider collider in colliders.AsSpan(0, found.Length))
        {
            LongPtr pointer = collider.ToNativePointer();
            if (pointer != 0)
                room[written++] = pointer;
        }
        ArrayPool<Collider>.Shared.Return(colliders, clearArray: true);
        SharedInvokeStack.Return(written);
    }
}
