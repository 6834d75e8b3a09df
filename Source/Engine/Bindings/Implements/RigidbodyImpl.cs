using System.Numerics;
using Engine;
using static Tulk.Impl.ComponentCalls<Engine.Rigidbody>;

namespace Tulk.Impl;

/// <summary>Bodies that physics moves.</summary>
public static partial class RigidbodyImpl
{
    public static partial void Bind();

    /// handle rigidbody -> vector
    private static void Rigidbody_GetVelocity(MemoryStore store) => Get(store, static body => body.Velocity);

    /// handle rigidbody -> vector
    private static void Rigidbody_GetAngularVelocity(MemoryStore store) => Get(store, static body => body.AngularVelocity);

    /// handle rigidbody -> float
    private static void Rigidbody_GetDrag(MemoryStore store) => Get(store, static body => body.Drag);

    /// handle rigidbody -> float
    private static void Rigidbody_GetAngularDrag(MemoryStore store) => Get(store, static body => body.AngularDrag);

    /// handle rigidbody -> float
    private static void Rigidbody_GetMass(MemoryStore store) => Get(store, static body => body.Mass);

    /// handle rigidbody -> bool
    private static void Rigidbody_GetUseGravity(MemoryStore store) => Get(store, static body => body.UseGravity);

    /// handle rigidbody -> float
    private static void Rigidbody_GetMaxDepenetrationVelocity(MemoryStore store) => Get(store, static body => body.MaxDepenetrationVelocity);

    /// handle rigidbody -> bool
    private static void Rigidbody_GetIsKinematic(MemoryStore store) => Get(store, static body => body.IsKinematic);

    /// handle rigidbody -> bool
    private static void Rigidbody_GetFreezeRotation(MemoryStore store) => Get(store, static body => body.FreezeRotation);

    /// handle rigidbody -> byte `BodyConstraints`
    private static void Rigidbody_GetConstraints(MemoryStore store) => Get(store, static body => (byte)body.Constraints);

    /// handle rigidbody -> byte `CollisionDetectionMode`
    private static void Rigidbody_GetCollisionDetectionMode(MemoryStore store) => Get(store, static body => (byte)body.CollisionDetectionMode);

    /// handle rigidbody -> bool
    private static void Rigidbody_GetAutomaticCenterOfMass(MemoryStore store) => Get(store, static body => body.AutomaticCenterOfMass);

    /// handle rigidbody -> vector
    private static void Rigidbody_GetCenterOfMass(MemoryStore store) => Get(store, static body => body.CenterOfMass);

    /// handle rigidbody -> vector
    private static void Rigidbody_GetWorldCenterOfMass(MemoryStore store) => Get(store, static body => body.WorldCenterOfMass);

    /// handle rigidbody -> bool
    private static void Rigidbody_GetAutomaticInertiaTensor(MemoryStore store) => Get(store, static body => body.AutomaticInertiaTensor);

    /// handle rigidbody -> quaternion
    private static void Rigidbody_GetInertiaTensorRotation(MemoryStore store) =>
        Get(store, static body => body.InertiaTensorRotation, Quaternion.Identity);

    /// handle rigidbody -> vector
    private static void Rigidbody_GetInertiaTensor(MemoryStore store) => Get(store, static body => body.InertiaTensor);

    /// handle rigidbody -> bool
    private static void Rigidbody_GetDetectCollisions(MemoryStore store) => Get(store, static body => body.DetectCollisions);

    /// handle rigidbody -> vector
    private static void Rigidbody_GetPosition(MemoryStore store) => Get(store, static body => body.Position);

    /// handle rigidbody -> quaternion
    private static void Rigidbody_GetRotation(MemoryStore store) => Get(store, static body => body.Rotation, Quaternion.Identity);

    /// handle rigidbody -> byte `BodyInterpolation`
    private static void Rigidbody_GetInterpolation(MemoryStore store) => Get(store, static body => (byte)body.Interpolation);

    /// handle rigidbody -> int
    private static void Rigidbody_GetSolverIterations(MemoryStore store) => Get(store, static body => body.SolverIterations);

    /// handle rigidbody -> float
    private static void Rigidbody_GetSleepThreshold(MemoryStore store) => Get(store, static body => body.SleepThreshold);

    /// handle rigidbody -> float
    private static void Rigidbody_GetMaxAngularVelocity(MemoryStore store) => Get(store, static body => body.MaxAngularVelocity);

    /// handle rigidbody -> float
    private static void Rigidbody_GetMaxLinearVelocity(MemoryStore store) => Get(store, static body => body.MaxLinearVelocity);

    /// handle rigidbody -> int
    private static void Rigidbody_GetSolverVelocityIterations(MemoryStore store) => Get(store, static body => body.SolverVelocityIterations);

    /// handle rigidbody -> int
    private static void Rigidbody_GetExcludeLayers(MemoryStore store) => Get(store, static body => body.ExcludeLayers);

    /// handle rigidbody -> int
    private static void Rigidbody_GetIncludeLayers(MemoryStore store) => Get(store, static body => body.IncludeLayers);

    /// handle rigidbody, vector
    private static void Rigidbody_SetVelocity(MemoryStore store) => Set<Vector3>(store, static (body, value) => body.Velocity = value);

    /// handle rigidbody, vector
    private static void Rigidbody_SetAngularVelocity(MemoryStore store) => Set<Vector3>(store, static (body, value) => body.AngularVelocity = value);

    /// handle rigidbody, float
    private static void Rigidbody_SetDrag(MemoryStore store) => Set<float>(store, static (body, value) => body.Drag = value);

    /// handle rigidbody, float
    private static void Rigidbody_SetAngularDrag(MemoryStore store) => Set<float>(store, static (body, value) => body.AngularDrag = value);

    /// handle rigidbody, float
    private static void Rigidbody_SetMass(MemoryStore store) => Set<float>(store, static (body, value) => body.Mass = value);

    /// handle rigidbody, bool
    private static void Rigidbody_SetUseGravity(MemoryStore store) => Set<bool>(store, static (body, value) => body.UseGravity = value);

    /// handle rigidbody, float
    private static void Rigidbody_SetMaxDepenetrationVelocity(MemoryStore store) =>
        Set<float>(store, static (body, value) => body.MaxDepenetrationVelocity = value);

    /// handle rigidbody, bool
    private static void Rigidbody_SetIsKinematic(MemoryStore store) => Set<bool>(store, static (body, value) => body.IsKinematic = value);

    /// handle rigidbody, bool
    private static void Rigidbody_SetFreezeRotation(MemoryStore store) => Set<bool>(store, static (body, value) => body.FreezeRotation = value);

    /// handle rigidbody, byte `BodyConstraints`
    private static void Rigidbody_SetConstraints(MemoryStore store) =>
        Set<byte>(store, static (body, value) => body.Constraints = (BodyConstraints)value);

    /// handle rigidbody, byte `CollisionDetectionMode`
    private static void Rigidbody_SetCollisionDetectionMode(MemoryStore store) =>
        Set<byte>(store, static (body, value) => body.CollisionDetectionMode = (CollisionDetectionMode)value);

    /// handle rigidbody, bool
    private static void Rigidbody_SetAutomaticCenterOfMass(MemoryStore store) =>
        Set<bool>(store, static (body, value) => body.AutomaticCenterOfMass = value);

    /// handle rigidbody, vector
    private static void Rigidbody_SetCenterOfMass(MemoryStore store) => Set<Vector3>(store, static (body, value) => body.CenterOfMass = value);

    /// handle rigidbody, bool
    private static void Rigidbody_SetAutomaticInertiaTensor(MemoryStore store) =>
        Set<bool>(store, static (body, value) => body.AutomaticInertiaTensor = value);

    /// handle rigidbody, quaternion
    private static void Rigidbody_SetInertiaTensorRotation(MemoryStore store) =>
        Set<Quaternion>(store, static (body, value) => body.InertiaTensorRotation = value);

    /// handle rigidbody, vector
    private static void Rigidbody_SetInertiaTensor(MemoryStore store) => Set<Vector3>(store, static (body, value) => body.InertiaTensor = value);

    /// handle rigidbody, bool
    private static void Rigidbody_SetDetectCollisions(MemoryStore store) => Set<bool>(store, static (body, value) => body.DetectCollisions = value);

    /// handle rigidbody, vector
    private static void Rigidbody_SetPosition(MemoryStore store) => Set<Vector3>(store, static (body, value) => body.Position = value);

    /// handle rigidbody, quaternion
    private static void Rigidbody_SetRotation(MemoryStore store) => Set<Quaternion>(store, static (body, value) => body.Rotation = value);

    /// handle rigidbody, byte `BodyInterpolation`
    private static void Rigidbody_SetInterpolation(MemoryStore store) =>
        Set<byte>(store, static (body, value) => body.Interpolation = (BodyInterpolation)value);

    /// handle rigidbody, int
    private static void Rigidbody_SetSolverIterations(MemoryStore store) => Set<int>(store, static (body, value) => body.SolverIterations = value);

    /// handle rigidbody, float
    private static void Rigidbody_SetSleepThreshold(MemoryStore store) => Set<float>(store, static (body, value) => body.SleepThreshold = value);

    /// handle rigidbody, float
    private static void Rigidbody_SetMaxAngularVelocity(MemoryStore store) =>
        Set<float>(store, static (body, value) => body.MaxAngularVelocity = value);

    /// handle rigidbody, float
    private static void Rigidbody_SetMaxLinearVelocity(MemoryStore store) =>
        Set<float>(store, static (body, value) => body.MaxLinearVelocity = value);

    /// handle rigidbody, int
    private static void Rigidbody_SetSolverVelocityIterations(MemoryStore store) =>
        Set<int>(store, static (body, value) => body.SolverVelocityIterations = value);

    /// handle rigidbody, int
    private static void Rigidbody_SetExcludeLayers(MemoryStore store) => Set<int>(store, static (body, value) => body.ExcludeLayers = value);

    /// handle rigidbody, int
    private static void Rigidbody_SetIncludeLayers(MemoryStore store) => Set<int>(store, static (body, value) => body.IncludeLayers = value);

    /// handle rigidbody, float
    private static void Rigidbody_SetDensity(MemoryStore store) => Set<float>(store, static (body, value) => body.SetDensity(value));

    /// handle rigidbody, vector target
    private static void Rigidbody_MovePosition(MemoryStore store) => Set<Vector3>(store, static (body, target) => body.MovePosition(target));

    /// handle rigidbody, quaternion target
    private static void Rigidbody_MoveRotation(MemoryStore store) => Set<Quaternion>(store, static (body, target) => body.MoveRotation(target));

    /// handle rigidbody, vector position, quaternion rotation
    private static void Rigidbody_Move(MemoryStore store) => Set<Pose>(store, static (body, target) => body.Move(target.Position, target.Rotation));

    /// handle rigidbody
    private static void Rigidbody_Sleep(MemoryStore store) => Act(store, static body => body.Sleep());

    /// handle rigidbody -> bool
    private static void Rigidbody_IsSleeping(MemoryStore store) => Get(store, static body => body.IsSleeping);

    /// handle rigidbody
    private static void Rigidbody_WakeUp(MemoryStore store) => Act(store, static body => body.WakeUp());

    /// handle rigidbody
    private static void Rigidbody_ResetCenterOfMass(MemoryStore store) =>
        Act(store, static body => body.ResetCenterOfMass());

    /// handle rigidbody
    private static void Rigidbody_ResetInertiaTensor(MemoryStore store) =>
        Act(store, static body => body.ResetInertiaTensor());

    /// handle rigidbody, vector point -> vector
    private static void Rigidbody_GetRelativePointVelocity(MemoryStore store) =>
        Ask(store, static (Rigidbody body, Vector3 point) => body.GetRelativePointVelocity(point));

    /// handle rigidbody, vector point -> vector
    private static void Rigidbody_GetPointVelocity(MemoryStore store) =>
        Ask(store, static (Rigidbody body, Vector3 point) => body.GetPointVelocity(point));

    /// handle rigidbody, float step -> vector
    private static void Rigidbody_GetAccumulatedForce(MemoryStore store) =>
        Ask(store, static (Rigidbody body, float step) => body.GetAccumulatedForce(step));

    /// handle rigidbody, float step -> vector
    private static void Rigidbody_GetAccumulatedTorque(MemoryStore store) =>
        Ask(store, static (Rigidbody body, float step) => body.GetAccumulatedTorque(step));

    /// handle rigidbody, vector, byte `ForceMode`
    private static void Rigidbody_AddForce(MemoryStore store) => Push(store, static (body, vector, mode) => body.AddForce(vector, mode));

    /// handle rigidbody, vector, byte `ForceMode`
    private static void Rigidbody_AddRelativeForce(MemoryStore store) =>
        Push(store, static (body, vector, mode) => body.AddRelativeForce(vector, mode));

    /// handle rigidbody, vector, byte `ForceMode`
    private static void Rigidbody_AddTorque(MemoryStore store) => Push(store, static (body, vector, mode) => body.AddTorque(vector, mode));

    /// handle rigidbody, vector, byte `ForceMode`
    private static void Rigidbody_AddRelativeTorque(MemoryStore store) =>
        Push(store, static (body, vector, mode) => body.AddRelativeTorque(vector, mode));

    /// handle rigidbody, vector force, vector position, byte `ForceMode`
    private static void Rigidbody_AddForceAtPosition(MemoryStore store)
    {
        var body = store.ReadUnityObject<Rigidbody>();
        Vector3 force = store.Read<Vector3>();
        Vector3 position = store.Read<Vector3>();
        var mode = (ForceMode)store.Read<byte>();
        if (body != null)
            body.AddForceAtPosition(force, position, mode);
    }

    /// handle rigidbody, float force, vector centre, float radius, float upwards modifier, byte `ForceMode`
    private static void Rigidbody_AddExplosionForce(MemoryStore store)
    {
        var body = store.ReadUnityObject<Rigidbody>();
        float force = store.Read<float>();
        Vector3 center = store.Read<Vector3>();
        float radius = store.Read<float>();
        float upwardsModifier = store.Read<float>();
        var mode = (ForceMode)store.Read<byte>();
        if (body != null)
            body.AddExplosionForce(force, center, radius, upwardsModifier, mode);
    }

    /// handle rigidbody, vector point -> vector
    private static void Rigidbody_ClosestPointOnBounds(MemoryStore store) =>
        Ask(store, static (Rigidbody body, Vector3 point) => body.ClosestPointOnBounds(point));

    /// handle rigidbody, vector direction, float maximum distance, byte `TriggerMode` -> hit, bool whether something is in the way
    private static void Rigidbody_SweepTest(MemoryStore store)
    {
        var body = store.ReadUnityObject<Rigidbody>();
        Vector3 direction = store.Read<Vector3>();
        float maximumDistance = store.Read<float>();
        var triggers = (TriggerMode)store.Read<byte>();
        RaycastHit hit = default;
        bool met = body != null && body.SweepTest(direction, out hit, maximumDistance, triggers);
        PhysicsSceneImpl.ReturnHit(met, hit);
    }

    /// handle rigidbody, vector direction, float maximum distance, byte `TriggerMode` -> array of hit, none for a missing body
    private static void Rigidbody_SweepTestAll(MemoryStore store)
    {
        var body = store.ReadUnityObject<Rigidbody>();
        Vector3 direction = store.Read<Vector3>();
        float maximumDistance = store.Read<float>();
        var triggers = (TriggerMode)store.Read<byte>();
        SharedInvokeStack.Return(body != null ? body.SweepTestAll(direction, maximumDistance, triggers) : null);
    }

    // Handle, force or torque, mode.
    private static void Push(MemoryStore store, Action<Rigidbody, Vector3, ForceMode> push)
    {
        var body = store.ReadUnityObject<Rigidbody>();
        Vector3 vector = store.Read<Vector3>();
        var mode = (ForceMode)store.Read<byte>();
        if (body != null)
            push(body, vector, mode);
    }

    private record struct Pose(Vector3 Position, Quaternion Rotation);
}
