using System.Numerics;
using Engine;

namespace Tulk.Impl;

/// <summary>Bodies that physics moves.</summary>
public static class RigidbodyImpl
{
    public static void Bind()
    {
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_GetVelocity, Rigidbody_GetVelocity);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_GetAngularVelocity, Rigidbody_GetAngularVelocity);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_GetDrag, Rigidbody_GetDrag);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_GetAngularDrag, Rigidbody_GetAngularDrag);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_GetMass, Rigidbody_GetMass);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_GetUseGravity, Rigidbody_GetUseGravity);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_GetMaxDepenetrationVelocity, Rigidbody_GetMaxDepenetrationVelocity);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_GetIsKinematic, Rigidbody_GetIsKinematic);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_GetFreezeRotation, Rigidbody_GetFreezeRotation);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_GetConstraints, Rigidbody_GetConstraints);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_GetCollisionDetectionMode, Rigidbody_GetCollisionDetectionMode);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_GetAutomaticCenterOfMass, Rigidbody_GetAutomaticCenterOfMass);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_GetCenterOfMass, Rigidbody_GetCenterOfMass);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_GetWorldCenterOfMass, Rigidbody_GetWorldCenterOfMass);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_GetAutomaticInertiaTensor, Rigidbody_GetAutomaticInertiaTensor);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_GetInertiaTensorRotation, Rigidbody_GetInertiaTensorRotation);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_GetInertiaTensor, Rigidbody_GetInertiaTensor);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_GetDetectCollisions, Rigidbody_GetDetectCollisions);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_GetPosition, Rigidbody_GetPosition);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_GetRotation, Rigidbody_GetRotation);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_GetInterpolation, Rigidbody_GetInterpolation);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_GetSolverIterations, Rigidbody_GetSolverIterations);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_GetSleepThreshold, Rigidbody_GetSleepThreshold);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_GetMaxAngularVelocity, Rigidbody_GetMaxAngularVelocity);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_GetMaxLinearVelocity, Rigidbody_GetMaxLinearVelocity);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_GetSolverVelocityIterations, Rigidbody_GetSolverVelocityIterations);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_GetExcludeLayers, Rigidbody_GetExcludeLayers);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_GetIncludeLayers, Rigidbody_GetIncludeLayers);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_SetVelocity, Rigidbody_SetVelocity);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_SetAngularVelocity, Rigidbody_SetAngularVelocity);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_SetDrag, Rigidbody_SetDrag);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_SetAngularDrag, Rigidbody_SetAngularDrag);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_SetMass, Rigidbody_SetMass);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_SetUseGravity, Rigidbody_SetUseGravity);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_SetMaxDepenetrationVelocity, Rigidbody_SetMaxDepenetrationVelocity);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_SetIsKinematic, Rigidbody_SetIsKinematic);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_SetFreezeRotation, Rigidbody_SetFreezeRotation);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_SetConstraints, Rigidbody_SetConstraints);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_SetCollisionDetectionMode, Rigidbody_SetCollisionDetectionMode);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_SetAutomaticCenterOfMass, Rigidbody_SetAutomaticCenterOfMass);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_SetCenterOfMass, Rigidbody_SetCenterOfMass);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_SetAutomaticInertiaTensor, Rigidbody_SetAutomaticInertiaTensor);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_SetInertiaTensorRotation, Rigidbody_SetInertiaTensorRotation);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_SetInertiaTensor, Rigidbody_SetInertiaTensor);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_SetDetectCollisions, Rigidbody_SetDetectCollisions);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_SetPosition, Rigidbody_SetPosition);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_SetRotation, Rigidbody_SetRotation);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_SetInterpolation, Rigidbody_SetInterpolation);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_SetSolverIterations, Rigidbody_SetSolverIterations);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_SetSleepThreshold, Rigidbody_SetSleepThreshold);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_SetMaxAngularVelocity, Rigidbody_SetMaxAngularVelocity);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_SetMaxLinearVelocity, Rigidbody_SetMaxLinearVelocity);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_SetSolverVelocityIterations, Rigidbody_SetSolverVelocityIterations);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_SetExcludeLayers, Rigidbody_SetExcludeLayers);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_SetIncludeLayers, Rigidbody_SetIncludeLayers);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_SetDensity, Rigidbody_SetDensity);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_MovePosition, Rigidbody_MovePosition);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_MoveRotation, Rigidbody_MoveRotation);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_Move, Rigidbody_Move);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_Sleep, Rigidbody_Sleep);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_IsSleeping, Rigidbody_IsSleeping);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_WakeUp, Rigidbody_WakeUp);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_ResetCenterOfMass, Rigidbody_ResetCenterOfMass);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_ResetInertiaTensor, Rigidbody_ResetInertiaTensor);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_GetRelativePointVelocity, Rigidbody_GetRelativePointVelocity);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_GetPointVelocity, Rigidbody_GetPointVelocity);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_GetAccumulatedForce, Rigidbody_GetAccumulatedForce);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_GetAccumulatedTorque, Rigidbody_GetAccumulatedTorque);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_AddForce, Rigidbody_AddForce);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_AddRelativeForce, Rigidbody_AddRelativeForce);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_AddTorque, Rigidbody_AddTorque);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_AddRelativeTorque, Rigidbody_AddRelativeTorque);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_AddForceAtPosition, Rigidbody_AddForceAtPosition);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_AddExplosionForce, Rigidbody_AddExplosionForce);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_ClosestPointOnBounds, Rigidbody_ClosestPointOnBounds);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_SweepTest, Rigidbody_SweepTest);
        ManagedInvokeBridge.Bind(MethodSigCS.Rigidbody_SweepTestAll, Rigidbody_SweepTestAll);
    }

    private static void Rigidbody_GetVelocity(MemoryStore store) =>
        ComponentCalls.Get(store, static (Rigidbody x) => x.Velocity);

    private static void Rigidbody_GetAngularVelocity(MemoryStore store) =>
        ComponentCalls.Get(store, static (Rigidbody x) => x.AngularVelocity);

    private static void Rigidbody_GetDrag(MemoryStore store) =>
        ComponentCalls.Get(store, static (Rigidbody x) => x.Drag);

    private static void Rigidbody_GetAngularDrag(MemoryStore store) =>
        ComponentCalls.Get(store, static (Rigidbody x) => x.AngularDrag);

    private static void Rigidbody_GetMass(MemoryStore store) =>
        ComponentCalls.Get(store, static (Rigidbody x) => x.Mass);

    private static void Rigidbody_GetUseGravity(MemoryStore store) =>
        ComponentCalls.Get(store, static (Rigidbody x) => x.UseGravity);

    private static void Rigidbody_GetMaxDepenetrationVelocity(MemoryStore store) =>
        ComponentCalls.Get(store, static (Rigidbody x) => x.MaxDepenetrationVelocity);

    private static void Rigidbody_GetIsKinematic(MemoryStore store) =>
        ComponentCalls.Get(store, static (Rigidbody x) => x.IsKinematic);

    private static void Rigidbody_GetFreezeRotation(MemoryStore store) =>
        ComponentCalls.Get(store, static (Rigidbody x) => x.FreezeRotation);

    private static void Rigidbody_GetConstraints(MemoryStore store) =>
        ComponentCalls.Get(store, static (Rigidbody x) => (byte)x.Constraints);

    private static void Rigidbody_GetCollisionDetectionMode(MemoryStore store) =>
        ComponentCalls.Get(store, static (Rigidbody x) => (byte)x.CollisionDetectionMode);

    private static void Rigidbody_GetAutomaticCenterOfMass(MemoryStore store) =>
        ComponentCalls.Get(store, static (Rigidbody x) => x.AutomaticCenterOfMass);

    private static void Rigidbody_GetCenterOfMass(MemoryStore store) =>
        ComponentCalls.Get(store, static (Rigidbody x) => x.CenterOfMass);

    private static void Rigidbody_GetWorldCenterOfMass(MemoryStore store) =>
        ComponentCalls.Get(store, static (Rigidbody x) => x.WorldCenterOfMass);

    private static void Rigidbody_GetAutomaticInertiaTensor(MemoryStore store) =>
        ComponentCalls.Get(store, static (Rigidbody x) => x.AutomaticInertiaTensor);

    private static void Rigidbody_GetInertiaTensorRotation(MemoryStore store) =>
        ComponentCalls.Get(store, static (Rigidbody x) => x.InertiaTensorRotation, Quaternion.Identity);

    private static void Rigidbody_GetInertiaTensor(MemoryStore store) =>
        ComponentCalls.Get(store, static (Rigidbody x) => x.InertiaTensor);

    private static void Rigidbody_GetDetectCollisions(MemoryStore store) =>
        ComponentCalls.Get(store, static (Rigidbody x) => x.DetectCollisions);

    private static void Rigidbody_GetPosition(MemoryStore store) =>
        ComponentCalls.Get(store, static (Rigidbody x) => x.Position);

    private static void Rigidbody_GetRotation(MemoryStore store) =>
        ComponentCalls.Get(store, static (Rigidbody x) => x.Rotation, Quaternion.Identity);

    private static void Rigidbody_GetInterpolation(MemoryStore store) =>
        ComponentCalls.Get(store, static (Rigidbody x) => (byte)x.Interpolation);

    private static void Rigidbody_GetSolverIterations(MemoryStore store) =>
        ComponentCalls.Get(store, static (Rigidbody x) => x.SolverIterations);

    private static void Rigidbody_GetSleepThreshold(MemoryStore store) =>
        ComponentCalls.Get(store, static (Rigidbody x) => x.SleepThreshold);

    private static void Rigidbody_GetMaxAngularVelocity(MemoryStore store) =>
        ComponentCalls.Get(store, static (Rigidbody x) => x.MaxAngularVelocity);

    private static void Rigidbody_GetMaxLinearVelocity(MemoryStore store) =>
        ComponentCalls.Get(store, static (Rigidbody x) => x.MaxLinearVelocity);

    private static void Rigidbody_GetSolverVelocityIterations(MemoryStore store) =>
        ComponentCalls.Get(store, static (Rigidbody x) => x.SolverVelocityIterations);

    private static void Rigidbody_GetExcludeLayers(MemoryStore store) =>
        ComponentCalls.Get(store, static (Rigidbody x) => x.ExcludeLayers);

    private static void Rigidbody_GetIncludeLayers(MemoryStore store) =>
        ComponentCalls.Get(store, static (Rigidbody x) => x.IncludeLayers);

    private static void Rigidbody_SetVelocity(MemoryStore store) =>
        ComponentCalls.Set(store, static (Rigidbody x, Vector3 value) => x.Velocity = value);

    private static void Rigidbody_SetAngularVelocity(MemoryStore store) =>
        ComponentCalls.Set(store, static (Rigidbody x, Vector3 value) => x.AngularVelocity = value);

    private static void Rigidbody_SetDrag(MemoryStore store) =>
        ComponentCalls.Set(store, static (Rigidbody x, float value) => x.Drag = value);

    private static void Rigidbody_SetAngularDrag(MemoryStore store) =>
        ComponentCalls.Set(store, static (Rigidbody x, float value) => x.AngularDrag = value);

    private static void Rigidbody_SetMass(MemoryStore store) =>
        ComponentCalls.Set(store, static (Rigidbody x, float value) => x.Mass = value);

    private static void Rigidbody_SetUseGravity(MemoryStore store) =>
        ComponentCalls.Set(store, static (Rigidbody x, bool value) => x.UseGravity = value);

    private static void Rigidbody_SetMaxDepenetrationVelocity(MemoryStore store) =>
        ComponentCalls.Set(store, static (Rigidbody x, float value) => x.MaxDepenetrationVelocity = value);

    private static void Rigidbody_SetIsKinematic(MemoryStore store) =>
        ComponentCalls.Set(store, static (Rigidbody x, bool value) => x.IsKinematic = value);

    private static void Rigidbody_SetFreezeRotation(MemoryStore store) =>
        ComponentCalls.Set(store, static (Rigidbody x, bool value) => x.FreezeRotation = value);

    private static void Rigidbody_SetConstraints(MemoryStore store) =>
        ComponentCalls.Set(store, static (Rigidbody x, byte value) => x.Constraints = (BodyConstraints)value);

    private static void Rigidbody_SetCollisionDetectionMode(MemoryStore store) =>
        ComponentCalls.Set(store, static (Rigidbody x, byte value) => x.CollisionDetectionMode = (CollisionDetectionMode)value);

    private static void Rigidbody_SetAutomaticCenterOfMass(MemoryStore store) =>
        ComponentCalls.Set(store, static (Rigidbody x, bool value) => x.AutomaticCenterOfMass = value);

    private static void Rigidbody_SetCenterOfMass(MemoryStore store) =>
        ComponentCalls.Set(store, static (Rigidbody x, Vector3 value) => x.CenterOfMass = value);

    private static void Rigidbody_SetAutomaticInertiaTensor(MemoryStore store) =>
        ComponentCalls.Set(store, static (Rigidbody x, bool value) => x.AutomaticInertiaTensor = value);

    private static void Rigidbody_SetInertiaTensorRotation(MemoryStore store) =>
        ComponentCalls.Set(store, static (Rigidbody x, Quaternion value) => x.InertiaTensorRotation = value);

    private static void Rigidbody_SetInertiaTensor(MemoryStore store) =>
        ComponentCalls.Set(store, static (Rigidbody x, Vector3 value) => x.InertiaTensor = value);

    private static void Rigidbody_SetDetectCollisions(MemoryStore store) =>
        ComponentCalls.Set(store, static (Rigidbody x, bool value) => x.DetectCollisions = value);

    private static void Rigidbody_SetPosition(MemoryStore store) =>
        ComponentCalls.Set(store, static (Rigidbody x, Vector3 value) => x.Position = value);

    private static void Rigidbody_SetRotation(MemoryStore store) =>
        ComponentCalls.Set(store, static (Rigidbody x, Quaternion value) => x.Rotation = value);

    private static void Rigidbody_SetInterpolation(MemoryStore store) =>
        ComponentCalls.Set(store, static (Rigidbody x, byte value) => x.Interpolation = (BodyInterpolation)value);

    private static void Rigidbody_SetSolverIterations(MemoryStore store) =>
        ComponentCalls.Set(store, static (Rigidbody x, int value) => x.SolverIterations = value);

    private static void Rigidbody_SetSleepThreshold(MemoryStore store) =>
        ComponentCalls.Set(store, static (Rigidbody x, float value) => x.SleepThreshold = value);

    private static void Rigidbody_SetMaxAngularVelocity(MemoryStore store) =>
        ComponentCalls.Set(store, static (Rigidbody x, float value) => x.MaxAngularVelocity = value);

    private static void Rigidbody_SetMaxLinearVelocity(MemoryStore store) =>
        ComponentCalls.Set(store, static (Rigidbody x, float value) => x.MaxLinearVelocity = value);

    private static void Rigidbody_SetSolverVelocityIterations(MemoryStore store) =>
        ComponentCalls.Set(store, static (Rigidbody x, int value) => x.SolverVelocityIterations = value);

    private static void Rigidbody_SetExcludeLayers(MemoryStore store) =>
        ComponentCalls.Set(store, static (Rigidbody x, int value) => x.ExcludeLayers = value);

    private static void Rigidbody_SetIncludeLayers(MemoryStore store) =>
        ComponentCalls.Set(store, static (Rigidbody x, int value) => x.IncludeLayers = value);

    private static void Rigidbody_SetDensity(MemoryStore store) =>
        ComponentCalls.Set(store, static (Rigidbody x, float value) => x.SetDensity(value));

    private static void Rigidbody_MovePosition(MemoryStore store) =>
        ComponentCalls.Set(store, static (Rigidbody x, Vector3 target) => x.MovePosition(target));

    private static void Rigidbody_MoveRotation(MemoryStore store) =>
        ComponentCalls.Set(store, static (Rigidbody x, Quaternion target) => x.MoveRotation(target));

    private static void Rigidbody_Move(MemoryStore store) =>
        ComponentCalls.Set(store, static (Rigidbody x, Pose target) => x.Move(target.Position, target.Rotation));

    private static void Rigidbody_Sleep(MemoryStore store) =>
        ComponentCalls.Act<Rigidbody>(store, static x => x.Sleep());

    private static void Rigidbody_IsSleeping(MemoryStore store) =>
        ComponentCalls.Get(store, static (Rigidbody x) => x.IsSleeping);

    private static void Rigidbody_WakeUp(MemoryStore store) =>
        ComponentCalls.Act<Rigidbody>(store, static x => x.WakeUp());

    private static void Rigidbody_ResetCenterOfMass(MemoryStore store) =>
        ComponentCalls.Act<Rigidbody>(store, static x => x.ResetCenterOfMass());

    private static void Rigidbody_ResetInertiaTensor(MemoryStore store) =>
        ComponentCalls.Act<Rigidbody>(store, static x => x.ResetInertiaTensor());

    private static void Rigidbody_GetRelativePointVelocity(MemoryStore store) =>
        XX;

    private static void Rigidbody_GetPointVelocity(MemoryStore store) =>
        XX;

    private static void Rigidbody_GetAccumulatedForce(MemoryStore store) =>
        XX;

    private static void Rigidbody_GetAccumulatedTorque(MemoryStore store) =>
        XX;

    private static void Rigidbody_AddForce(MemoryStore store) =>
        XX;

    private static void Rigidbody_AddRelativeForce(MemoryStore store) =>
        XX;

    private static void Rigidbody_AddTorque(MemoryStore store) =>
        XX;

    private static void Rigidbody_AddRelativeTorque(MemoryStore store) =>
        XX;

    private static void Rigidbody_AddForceAtPosition(MemoryStore store) =>
        XX;

    private static void Rigidbody_AddExplosionForce(MemoryStore store) =>
        XX;

    private static void Rigidbody_ClosestPointOnBounds(MemoryStore store) =>
        XX;

    private static void Rigidbody_SweepTest(MemoryStore store) =>
        XX;

    private static void Rigidbody_SweepTestAll(MemoryStore store) =>
        XX;
}
