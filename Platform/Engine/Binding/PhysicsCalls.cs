/*
 * Registers the handlers for global physics settings, layer pairs, simulation, mesh baking, casts
 * and overlap checks. Add runs once through the groups: Setting pairs a getter with a setter,
 * AddCasts makes three handlers per shape, and AddCheck makes one. Casts and checks share the
 * ShapeReader methods, which take the shape off the front of the call and leave the rest to the
 * handler. The order of the reads is therefore the format of each call.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Engine.PhysicsCore;
using Tulk;

namespace Engine;

/// <summary>Settings of physics, and casts through the default scene. What a body was told when it was made stays.</summary>
internal static class PhysicsCalls
{
    /// <summary>
    /// Takes the call by reference, so that the handler goes on reading where the reader stopped.
    /// </summary>
    private delegate Shape ShapeReader(ref EngineCall call);

    /// <summary>How far a cast reaches, and which colliders count.</summary>
    [StructLayout(LayoutKind.Sequential, Pack = 1)]
    private record struct Limits(float MaximumDistance, int LayerMask, byte Triggers)
    {
        /// <summary>
        /// The byte is cast without translation, so the script has to send the numbers of
        /// TriggerMode.
        /// </summary>
        public readonly QueryFilter Filter => new(LayerMask, (TriggerMode)Triggers);
    }

    internal static void Add()
    {
        AddSettings();
        // A ray sends only its origin. It is wrapped as a sphere of radius 0 to fit ShapeReader,
        // and with isRay set only the Center is used again.
        AddCasts(MethodSigCS.Physics_Raycast, MethodSigCS.Physics_RaycastAll, MethodSigCS.Physics_RaycastNonAlloc, isRay: true,
            static (ref call) => Shape.Sphere(call.Read<Vector3>(), 0));
        AddCasts(MethodSigCS.Physics_SphereCast, MethodSigCS.Physics_SphereCastAll, MethodSigCS.Physics_SphereCastNonAlloc, isRay: false,
            ReadSphere);
        AddCasts(MethodSigCS.Physics_CapsuleCast, MethodSigCS.Physics_CapsuleCastAll, MethodSigCS.Physics_CapsuleCastNonAlloc, isRay: false,
            ReadCapsule);
        AddCasts(MethodSigCS.Physics_BoxCast, MethodSigCS.Physics_BoxCastAll, MethodSigCS.Physics_BoxCastNonAlloc, isRay: false,
            ReadBox);
        // The checks reuse the readers of the casts, so a shape is sent in the same form to both.
        AddCheck(MethodSigCS.Physics_CheckSphere, ReadSphere);
        AddCheck(MethodSigCS.Physics_CheckCapsule, ReadCapsule);
        AddCheck(MethodSigCS.Physics_CheckBox, ReadBox);

        EngineCalls.Add(MethodSigCS.Physics_IgnoreLayerCollision, static (ref call) =>
        {
            int layerA = call.Read<int>(), layerB = call.Read<int>();
            Physics.IgnoreLayerCollision(layerA, layerB, call.Read<bool>());
        });
        EngineCalls.Add(MethodSigCS.Physics_GetIgnoreLayerCollision, static (ref call) =>
        {
            int layerA = call.Read<int>(), layerB = call.Read<int>();
            call.Answer(Physics.GetIgnoreLayerCollision(layerA, layerB));
        });
        EngineCalls.Add(MethodSigCS.Physics_Simulate, static (ref call) => Physics.DefaultScene.Simulate(call.Read<float>()));
        EngineCalls.Add(MethodSigCS.Physics_SyncTransforms, static (ref _) => Physics.SyncTransforms());
        EngineCalls.Add(MethodSigCS.Physics_BakeMesh, static (ref call) =>
        {
            var mesh = call.ReadObject<Mesh>();
            Physics.BakeMesh(mesh, call.Read<bool>());
        });
    }

    private static void AddSettings()
    {
        // Only a getter is registered here for the default scene, unlike the settings below.
        EngineCalls.Add(MethodSigCS.Physics_GetDefaultPhysicsScene, static (ref call) => call.Answer(Physics.DefaultScene));
        Setting(MethodSigCS.Physics_GetGravity, static () => Physics.Gravity, MethodSigCS.Physics_SetGravity, static v => Physics.Gravity = v);
        Setting(MethodSigCS.Physics_GetDefaultContactOffset, static () => Physics.DefaultContactOffset,
            MethodSigCS.Physics_SetDefaultContactOffset, static v => Physics.DefaultContactOffset = v);
        Setting(MethodSigCS.Physics_GetSleepThreshold, static () => Physics.SleepThreshold,
            MethodSigCS.Physics_SetSleepThreshold, static v => Physics.SleepThreshold = v);
        Setting(MethodSigCS.Physics_GetQueriesHitTriggers, static () => Physics.QueriesHitTriggers,
            MethodSigCS.Physics_SetQueriesHitTriggers, static v => Physics.QueriesHitTriggers = v);
        Setting(MethodSigCS.Physics_GetQueriesHitBackfaces, static () => Physics.QueriesHitBackfaces,
            MethodSigCS.Physics_SetQueriesHitBackfaces, static v => Physics.QueriesHitBackfaces = v);
        Setting(MethodSigCS.Physics_GetDefaultMaxDepenetrationVelocity, static () => Physics.DefaultMaxDepenetrationVelocity,
            MethodSigCS.Physics_SetDefaultMaxDepenetrationVelocity, static v => Physics.DefaultMaxDepenetrationVelocity = v);
        Setting(MethodSigCS.Physics_GetDefaultSolverIterations, static () => Physics.DefaultSolverIterations,
            MethodSigCS.Physics_SetDefaultSolverIterations, static v => Physics.DefaultSolverIterations = v);
        Setting(MethodSigCS.Physics_GetDefaultSolverVelocityIterations, static () => Physics.DefaultSolverVelocityIterations,
            MethodSigCS.Physics_SetDefaultSolverVelocityIterations, static v => Physics.DefaultSolverVelocityIterations = v);
        Setting(MethodSigCS.Physics_GetSimulationMode, static () => Physics.SimulationMode,
            MethodSigCS.Physics_SetSimulationMode, static v => Physics.SimulationMode = v);
        Setting(MethodSigCS.Physics_GetDefaultMaxAngularSpeed, static () => Physics.DefaultMaxAngularSpeed,
            MethodSigCS.Physics_SetDefaultMaxAngularSpeed, static v => Physics.DefaultMaxAngularSpeed = v);
        Setting(MethodSigCS.Physics_GetInvokeCollisionCallbacks, static () => Physics.InvokeCollisionCallbacks,
            MethodSigCS.Physics_SetInvokeCollisionCallbacks, static v => Physics.InvokeCollisionCallbacks = v);
        Setting(MethodSigCS.Physics_GetAutoSyncTransforms, static () => Physics.AutoSyncTransforms,
            MethodSigCS.Physics_SetAutoSyncTransforms, static v => Physics.AutoSyncTransforms = v);
    }

    /// <summary>
    /// Both delegates run at each call and nothing is cached, so a getter answers the value of that
    /// moment, including changes made by the engine itself.
    /// </summary>
    private static void Setting<T>(MethodSigCS getId, Func<T> get, MethodSigCS setId, Action<T> set) where T : unmanaged
    {
        EngineCalls.Add(getId, (ref call) => call.Answer(get()));
        EngineCalls.Add(setId, (ref call) => set(call.Read<T>()));
    }

    /// <summary>The three forms of a cast: the first hit, all hits, and as many as the script has room for.</summary>
    private static void AddCasts(MethodSigCS first, MethodSigCS all, MethodSigCS some, bool isRay, ShapeReader readShape)
    {
        // Taken once, at registration, and then held by the three handlers and FindAll.
        PhysicsWorld world = PhysicsWorld.Default;
        EngineCalls.Add(first, (ref call) =>
        {
            Shape shape = readShape(ref call);
            var direction = call.Read<Vector3>();
            // Read as one packed value of 9 bytes: 4 for the distance, 4 for the mask and 1 for
            // the triggers. Without Pack = 1 the struct would be padded to 12 and no longer match
            // what is sent.
            var limits = call.Read<Limits>();
            bool met = isRay
                ? world.Raycast(shape.Center, direction, limits.MaximumDistance, limits.Filter, out RaycastHit hit)
                : world.Cast(shape, direction, limits.MaximumDistance, limits.Filter, out hit);
            // The hit is answered first and also when nothing was met, so the script has to look
            // at the flag behind it before using the hit.
            call.Answer(hit);
            call.Answer(met);
        });
        EngineCalls.Add(all, (ref call) =>
        {
            Shape shape = readShape(ref call);
            var direction = call.Read<Vector3>();
            call.Answer(FindAll(shape, direction, call.Read<Limits>()));
        });
        EngineCalls.Add(some, (ref call) =>
        {
            Shape shape = readShape(ref call);
            var direction = call.Read<Vector3>();
            // This is the script's own memory, into which the hits are written directly. It comes
            // before the limits in the call, so it has to be read before them.
            Span<RaycastHit> room = call.ReadBlock<RaycastHit>();
            ReadOnlySpan<RaycastHit> hits = FindAll(shape, direction, call.Read<Limits>());
            // The search finds all hits and the room limits only what is copied; CopyTo would
            // throw if the hits were longer. Five hits with room for 3 copy and answer 3; two hits
            // with room for 8 answer 2 and leave the other six places as they were.
            int count = Math.Min(hits.Length, room.Length);
            hits[..count].CopyTo(room);
            call.Answer(count);
        });

        // Marking the shape as scoped tells the compiler that the returned span does not refer to
        // it, so the handlers may pass the span on.
        ReadOnlySpan<RaycastHit> FindAll(scoped in Shape shape, Vector3 direction, Limits limits) => isRay
            ? world.RaycastAll(shape.Center, direction, limits.MaximumDistance, limits.Filter)
            : world.CastAll(shape, direction, limits.MaximumDistance, limits.Filter);
    }

    private static void AddCheck(MethodSigCS id, ShapeReader readShape) => EngineCalls.Add(id, (ref call) =>
    {
        Shape shape = readShape(ref call);
        // Mask and triggers are read one by one instead of as Limits, because a check has no
        // distance in front of them.
        int layerMask = call.Read<int>();
        var triggers = (TriggerMode)call.Read<byte>();
        // Any overlap makes the answer true. The world is looked up at each call here, not held
        // from registration as in AddCasts.
        call.Answer(!PhysicsWorld.Default.Overlap(shape, new QueryFilter(layerMask, triggers)).IsEmpty);
    });

    private static Shape ReadSphere(ref EngineCall call)
    {
        var center = call.Read<Vector3>();
        return Shape.Sphere(center, call.Read<float>());
    }

    /// <summary>
    /// Both end points come before the last number, and the declarators read them in that order.
    /// </summary>
    private static Shape ReadCapsule(ref EngineCall call)
    {
        Vector3 from = call.Read<Vector3>(), to = call.Read<Vector3>();
        return Shape.Capsule(from, to, call.Read<float>());
    }

    private static Shape ReadBox(ref EngineCall call)
    {
        Vector3 center = call.Read<Vector3>(), halfExtents = call.Read<Vector3>();
        // The extents are halves, so a box 2 wide sends 1. The rotation is normalized first,
        // because the usual conversion to a matrix gives a pure rotation only for a quaternion of
        // length 1.
        return Shape.Box(center, halfExtents, Matrix3.FromRotation(Rotation.Normalize(call.Read<Quaternion>())));
    }
}
