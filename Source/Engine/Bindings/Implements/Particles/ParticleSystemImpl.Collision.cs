using Engine;
using static Tulk.Impl.ComponentCalls<Engine.ParticleSystem>;

namespace Tulk.Impl;

/// <summary>What particles bounce off. A plane is named by its scene object.</summary>
public static partial class ParticleSystemImpl
{
    /// handle particle system -> bool
    private static void ParticleSystem_CollisionModule_GetEnabled(MemoryStore store) =>
        Get(store, static system => system.Collision.Enabled);

    /// handle particle system -> byte `ParticleCollisionType`
    private static void ParticleSystem_CollisionModule_GetType(MemoryStore store) =>
        Get(store, static system => (byte)system.Collision.Type);

    /// handle particle system -> byte `ParticleCollisionMode`
    private static void ParticleSystem_CollisionModule_GetMode(MemoryStore store) =>
        Get(store, static system => (byte)system.Collision.Mode);

    /// handle particle system -> `MinMaxCurve`
    private static void ParticleSystem_CollisionModule_GetDampen(MemoryStore store) => GetCurve(store, static system => system.Collision.Dampen);

    /// handle particle system -> float
    private static void ParticleSystem_CollisionModule_GetDampenMultiplier(MemoryStore store) =>
        Get(store, static system => system.Collision.Dampen.Multiplier);

    /// handle particle system -> `MinMaxCurve`
    private static void ParticleSystem_CollisionModule_GetBounce(MemoryStore store) => GetCurve(store, static system => system.Collision.Bounce);

    /// handle particle system -> float
    private static void ParticleSystem_CollisionModule_GetBounceMultiplier(MemoryStore store) =>
        Get(store, static system => system.Collision.Bounce.Multiplier);

    /// handle particle system -> `MinMaxCurve`
    private static void ParticleSystem_CollisionModule_GetLifetimeLoss(MemoryStore store) =>
        GetCurve(store, static system => system.Collision.LifetimeLoss);

    /// handle particle system -> float
    private static void ParticleSystem_CollisionModule_GetLifetimeLossMultiplier(MemoryStore store) =>
        Get(store, static system => system.Collision.LifetimeLoss.Multiplier);

    /// handle particle system -> float
    private static void ParticleSystem_CollisionModule_GetMinKillSpeed(MemoryStore store) =>
        Get(store, static system => system.Collision.MinKillSpeed);

    /// handle particle system -> float
    private static void ParticleSystem_CollisionModule_GetMaxKillSpeed(MemoryStore store) =>
        Get(store, static system => system.Collision.MaxKillSpeed);

    /// handle particle system -> int layer mask
    private static void ParticleSystem_CollisionModule_GetCollidesWith(MemoryStore store) =>
        Get(store, static system => system.Collision.CollidesWith);

    /// handle particle system -> bool
    private static void ParticleSystem_CollisionModule_GetEnableDynamicColliders(MemoryStore store) =>
        Get(store, static system => system.Collision.EnableDynamicColliders);

    /// handle particle system -> int
    private static void ParticleSystem_CollisionModule_GetMaxCollisionShapes(MemoryStore store) =>
        Get(store, static system => system.Collision.MaxCollisionShapes);

    /// handle particle system -> byte `ParticleCollisionQuality`
    private static void ParticleSystem_CollisionModule_GetQuality(MemoryStore store) =>
        Get(store, static system => (byte)system.Collision.Quality);

    /// handle particle system -> float
    private static void ParticleSystem_CollisionModule_GetVoxelSize(MemoryStore store) =>
        Get(store, static system => system.Collision.VoxelSize);

    /// handle particle system -> float
    private static void ParticleSystem_CollisionModule_GetRadiusScale(MemoryStore store) =>
        Get(store, static system => system.Collision.RadiusScale);

    /// handle particle system -> bool
    private static void ParticleSystem_CollisionModule_GetSendCollisionMessages(MemoryStore store) =>
        Get(store, static system => system.Collision.SendCollisionMessages);

    /// handle particle system -> float
    private static void ParticleSystem_CollisionModule_GetColliderForce(MemoryStore store) =>
        Get(store, static system => system.Collision.ColliderForce);

    /// handle particle system -> bool
    private static void ParticleSystem_CollisionModule_GetMultiplyColliderForceByCollisionAngle(MemoryStore store) =>
        Get(store, static system => system.Collision.MultiplyColliderForceByCollisionAngle);

    /// handle particle system -> bool
    private static void ParticleSystem_CollisionModule_GetMultiplyColliderForceByParticleSpeed(MemoryStore store) =>
        Get(store, static system => system.Collision.MultiplyColliderForceByParticleSpeed);

    /// handle particle system -> bool
    private static void ParticleSystem_CollisionModule_GetMultiplyColliderForceByParticleSize(MemoryStore store) =>
        Get(store, static system => system.Collision.MultiplyColliderForceByParticleSize);

    /// handle particle system -> int
    private static void ParticleSystem_CollisionModule_GetPlaneCount(MemoryStore store) =>
        Get(store, static system => system.Collision.Planes.Count);

    /// handle particle system, bool
    private static void ParticleSystem_CollisionModule_SetEnabled(MemoryStore store) =>
        Set(store, static (ParticleSystem system, bool value) => system.Collision.Enabled = value);

    /// handle particle system, byte `ParticleCollisionType`
    private static void ParticleSystem_CollisionModule_SetType(MemoryStore store) =>
        Set(store, static (ParticleSystem system, byte value) => system.Collision.Type = (ParticleCollisionType)value);

    /// handle particle system, byte `ParticleCollisionMode`
    private static void ParticleSystem_CollisionModule_SetMode(MemoryStore store) =>
        Set(store, static (ParticleSystem system, byte value) => system.Collision.Mode = (ParticleCollisionMode)value);

    /// handle particle system, `MinMaxCurve`
    private static void ParticleSystem_CollisionModule_SetDampen(MemoryStore store) =>
        SetCurve(store, static (system, value) => system.Collision.Dampen = value);

    /// handle particle system, float
    private static void ParticleSystem_CollisionModule_SetDampenMultiplier(MemoryStore store) =>
        Set(store, static (ParticleSystem system, float value) => system.Collision.Dampen.Multiplier = value);

    /// handle particle system, `MinMaxCurve`
    private static void ParticleSystem_CollisionModule_SetBounce(MemoryStore store) =>
        SetCurve(store, static (system, value) => system.Collision.Bounce = value);

    /// handle particle system, float
    private static void ParticleSystem_CollisionModule_SetBounceMultiplier(MemoryStore store) =>
        Set(store, static (ParticleSystem system, float value) => system.Collision.Bounce.Multiplier = value);

    /// handle particle system, `MinMaxCurve`
    private static void ParticleSystem_CollisionModule_SetLifetimeLoss(MemoryStore store) =>
        SetCurve(store, static (system, value) => system.Collision.LifetimeLoss = value);

    /// handle particle system, float
    private static void ParticleSystem_CollisionModule_SetLifetimeLossMultiplier(MemoryStore store) =>
        Set(store, static (ParticleSystem system, float value) => system.Collision.LifetimeLoss.Multiplier = value);

    /// handle particle system, float
    private static void ParticleSystem_CollisionModule_SetMinKillSpeed(MemoryStore store) =>
        Set(store, static (ParticleSystem system, float value) => system.Collision.MinKillSpeed = value);

    /// handle particle system, float
    private static void ParticleSystem_CollisionModule_SetMaxKillSpeed(MemoryStore store) =>
        Set(store, static (ParticleSystem system, float value) => system.Collision.MaxKillSpeed = value);

    /// handle particle system, int layer mask
    private static void ParticleSystem_CollisionModule_SetCollidesWith(MemoryStore store) =>
        Set(store, static (ParticleSystem system, int value) => system.Collision.CollidesWith = value);

    /// handle particle system, bool
    private static void ParticleSystem_CollisionModule_SetEnableDynamicColliders(MemoryStore store) =>
        Set(store, static (ParticleSystem system, bool value) => system.Collision.EnableDynamicColliders = value);

    /// handle particle system, int
    private static void ParticleSystem_CollisionModule_SetMaxCollisionShapes(MemoryStore store) =>
        Set(store, static (ParticleSystem system, int value) => system.Collision.MaxCollisionShapes = value);

    /// handle particle system, byte `ParticleCollisionQuality`
    private static void ParticleSystem_CollisionModule_SetQuality(MemoryStore store) =>
        Set(store, static (ParticleSystem system, byte value) => system.Collision.Quality = (ParticleCollisionQuality)value);

    /// handle particle system, float
    private static void ParticleSystem_CollisionModule_SetVoxelSize(MemoryStore store) =>
        Set(store, static (ParticleSystem system, float value) => system.Collision.VoxelSize = value);

    /// handle particle system, float
    private static void ParticleSystem_CollisionModule_SetRadiusScale(MemoryStore store) =>
        Set(store, static (ParticleSystem system, float value) => system.Collision.RadiusScale = value);

    /// handle particle system, bool
    private static void ParticleSystem_CollisionModule_SetSendCollisionMessages(MemoryStore store) =>
        Set(store, static (ParticleSystem system, bool value) => system.Collision.SendCollisionMessages = value);

    /// handle particle system, float
    private static void ParticleSystem_CollisionModule_SetColliderForce(MemoryStore store) =>
        Set(store, static (ParticleSystem system, float value) => system.Collision.ColliderForce = value);

    /// handle particle system, bool
    private static void ParticleSystem_CollisionModule_SetMultiplyColliderForceByCollisionAngle(MemoryStore store) =>
        Set(store, static (ParticleSystem system, bool value) => system.Collision.MultiplyColliderForceByCollisionAngle = value);

    /// handle particle system, bool
    private static void ParticleSystem_CollisionModule_SetMultiplyColliderForceByParticleSpeed(MemoryStore store) =>
        Set(store, static (ParticleSystem system, bool value) => system.Collision.MultiplyColliderForceByParticleSpeed = value);

    /// handle particle system, bool
    private static void ParticleSystem_CollisionModule_SetMultiplyColliderForceByParticleSize(MemoryStore store) =>
        Set(store, static (ParticleSystem system, bool value) => system.Collision.MultiplyColliderForceByParticleSize = value);

    /// handle particle system, handle scene object or 0
    private static void ParticleSystem_CollisionModule_AddPlane(MemoryStore store) =>
        SetTransform(store, static (system, plane) => system.Collision.Planes.Add(plane));

    /// handle particle system, handle scene object or 0
    private static void ParticleSystem_CollisionModule_RemovePlane(MemoryStore store) =>
        SetTransform(store, static (system, plane) => system.Collision.RemovePlane(plane));

    /// handle particle system, int index
    private static void ParticleSystem_CollisionModule_RemovePlaneByIndex(MemoryStore store) =>
        Set(store, static (ParticleSystem system, int index) => system.Collision.RemovePlaneAt(index));

    /// handle particle system, int index -> twin of the scene object, or 0
    private static void ParticleSystem_CollisionModule_GetPlane(MemoryStore store) =>
        Ask(store, static (ParticleSystem system, int index) => PointerOf(system.Collision.GetPlane(index)));

    /// handle particle system, int index, handle scene object or 0
    private static void ParticleSystem_CollisionModule_SetPlane(MemoryStore store)
    {
        var system = store.ReadUnityObject<ParticleSystem>();
        int index = store.Read<int>();
        Transform? plane = ReadTransform(store);
        if (system != null)
            system.Collision.SetPlane(index, plane);
    }
}
