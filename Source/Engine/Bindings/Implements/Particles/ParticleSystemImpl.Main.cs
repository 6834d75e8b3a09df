using System.Numerics;
using Engine;
using static Tulk.Impl.ComponentCalls<Engine.ParticleSystem>;

namespace Tulk.Impl;

/// <summary>How a system runs and what its particles begin with.</summary>
public static partial class ParticleSystemImpl
{
    /// handle particle system -> vector
    private static void ParticleSystem_MainModule_GetEmitterVelocity(MemoryStore store) =>
        Get(store, static system => system.Main.EmitterVelocity);

    /// handle particle system -> float seconds
    private static void ParticleSystem_MainModule_GetDuration(MemoryStore store) =>
        Get(store, static system => system.Main.Duration);

    /// handle particle system -> bool
    private static void ParticleSystem_MainModule_GetLoop(MemoryStore store) =>
        Get(store, static system => system.Main.Loop);

    /// handle particle system -> bool
    private static void ParticleSystem_MainModule_GetPrewarm(MemoryStore store) =>
        Get(store, static system => system.Main.Prewarm);

    /// handle particle system -> `MinMaxCurve`
    private static void ParticleSystem_MainModule_GetStartDelay(MemoryStore store) => GetCurve(store, static system => system.Main.StartDelay);

    /// handle particle system -> float
    private static void ParticleSystem_MainModule_GetStartDelayMultiplier(MemoryStore store) =>
        Get(store, static system => system.Main.StartDelay.Multiplier);

    /// handle particle system -> `MinMaxCurve`
    private static void ParticleSystem_MainModule_GetStartLifetime(MemoryStore store) => GetCurve(store, static system => system.Main.StartLifetime);

    /// handle particle system -> float
    private static void ParticleSystem_MainModule_GetStartLifetimeMultiplier(MemoryStore store) =>
        Get(store, static system => system.Main.StartLifetime.Multiplier);

    /// handle particle system -> `MinMaxCurve`
    private static void ParticleSystem_MainModule_GetStartSpeed(MemoryStore store) => GetCurve(store, static system => system.Main.StartSpeed);

    /// handle particle system -> float
    private static void ParticleSystem_MainModule_GetStartSpeedMultiplier(MemoryStore store) =>
        Get(store, static system => system.Main.StartSpeed.Multiplier);

    /// handle particle system -> bool
    private static void ParticleSystem_MainModule_GetStartSize3D(MemoryStore store) =>
        Get(store, static system => system.Main.StartSize3D);

    /// handle particle system -> `MinMaxCurve`
    private static void ParticleSystem_MainModule_GetStartSize(MemoryStore store) => GetCurve(store, static system => system.Main.StartSize);

    /// handle particle system -> float
    private static void ParticleSystem_MainModule_GetStartSizeMultiplier(MemoryStore store) =>
        Get(store, static system => system.Main.StartSizeX.Multiplier);

    /// handle particle system -> `MinMaxCurve`
    private static void ParticleSystem_MainModule_GetStartSizeX(MemoryStore store) => GetCurve(store, static system => system.Main.StartSizeX);

    /// handle particle system -> float
    private static void ParticleSystem_MainModule_GetStartSizeXMultiplier(MemoryStore store) =>
        Get(store, static system => system.Main.StartSizeX.Multiplier);

    /// handle particle system -> `MinMaxCurve`
    private static void ParticleSystem_MainModule_GetStartSizeY(MemoryStore store) => GetCurve(store, static system => system.Main.StartSizeY);

    /// handle particle system -> float
    private static void ParticleSystem_MainModule_GetStartSizeYMultiplier(MemoryStore store) =>
        Get(store, static system => system.Main.StartSizeY.Multiplier);

    /// handle particle system -> `MinMaxCurve`
    private static void ParticleSystem_MainModule_GetStartSizeZ(MemoryStore store) => GetCurve(store, static system => system.Main.StartSizeZ);

    /// handle particle system -> float
    private static void ParticleSystem_MainModule_GetStartSizeZMultiplier(MemoryStore store) =>
        Get(store, static system => system.Main.StartSizeZ.Multiplier);

    /// handle particle system -> bool
    private static void ParticleSystem_MainModule_GetStartRotation3D(MemoryStore store) =>
        Get(store, static system => system.Main.StartRotation3D);

    /// handle particle system -> `MinMaxCurve`
    private static void ParticleSystem_MainModule_GetStartRotation(MemoryStore store) => GetCurve(store, static system => system.Main.StartRotation);

    /// handle particle system -> float degrees
    private static void ParticleSystem_MainModule_GetStartRotationMultiplier(MemoryStore store) =>
        Get(store, static system => system.Main.StartRotationZ.Multiplier);

    /// handle particle system -> `MinMaxCurve`
    private static void ParticleSystem_MainModule_GetStartRotationX(MemoryStore store) => GetCurve(store, static system => system.Main.StartRotationX);

    /// handle particle system -> float degrees
    private static void ParticleSystem_MainModule_GetStartRotationXMultiplier(MemoryStore store) =>
        Get(store, static system => system.Main.StartRotationX.Multiplier);

    /// handle particle system -> `MinMaxCurve`
    private static void ParticleSystem_MainModule_GetStartRotationY(MemoryStore store) => GetCurve(store, static system => system.Main.StartRotationY);

    /// handle particle system -> float degrees
    private static void ParticleSystem_MainModule_GetStartRotationYMultiplier(MemoryStore store) =>
        Get(store, static system => system.Main.StartRotationY.Multiplier);

    /// handle particle system -> `MinMaxCurve`
    private static void ParticleSystem_MainModule_GetStartRotationZ(MemoryStore store) => GetCurve(store, static system => system.Main.StartRotationZ);

    /// handle particle system -> float degrees
    private static void ParticleSystem_MainModule_GetStartRotationZMultiplier(MemoryStore store) =>
        Get(store, static system => system.Main.StartRotationZ.Multiplier);

    /// handle particle system -> float
    private static void ParticleSystem_MainModule_GetFlipRotation(MemoryStore store) =>
        Get(store, static system => system.Main.FlipRotation);

    /// handle particle system -> `MinMaxGradient`
    private static void ParticleSystem_MainModule_GetStartColor(MemoryStore store)
    {
        var system = store.ReadUnityObject<ParticleSystem>();
        MinMaxGradient answer = system != null ? system.Main.StartColor.Copy() : default(ParticleColor);
        SharedInvokeStack.Return(answer, empty_marker: false);
    }

    /// handle particle system -> byte `ParticleGravitySource`
    private static void ParticleSystem_MainModule_GetGravitySource(MemoryStore store) =>
        Get(store, static system => (byte)system.Main.GravitySource);

    /// handle particle system -> `MinMaxCurve`
    private static void ParticleSystem_MainModule_GetGravityModifier(MemoryStore store) =>
        GetCurve(store, static system => system.Main.GravityModifier);

    /// handle particle system -> float
    private static void ParticleSystem_MainModule_GetGravityModifierMultiplier(MemoryStore store) =>
        Get(store, static system => system.Main.GravityModifier.Multiplier);

    /// handle particle system -> byte `ParticleSimulationSpace`
    private static void ParticleSystem_MainModule_GetSimulationSpace(MemoryStore store) =>
        Get(store, static system => (byte)system.Main.SimulationSpace);

    /// handle particle system -> twin of the scene object, or 0
    private static void ParticleSystem_MainModule_GetCustomSimulationSpace(MemoryStore store) =>
        Get(store, static system => PointerOf(system.Main.CustomSimulationSpace));

    /// handle particle system -> float
    private static void ParticleSystem_MainModule_GetSimulationSpeed(MemoryStore store) =>
        Get(store, static system => system.Main.SimulationSpeed);

    /// handle particle system -> bool
    private static void ParticleSystem_MainModule_GetUseUnscaledTime(MemoryStore store) =>
        Get(store, static system => system.Main.UseUnscaledTime);

    /// handle particle system -> byte `ParticleScalingMode`
    private static void ParticleSystem_MainModule_GetScalingMode(MemoryStore store) =>
        Get(store, static system => (byte)system.Main.ScalingMode);

    /// handle particle system -> bool
    private static void ParticleSystem_MainModule_GetPlayOnAwake(MemoryStore store) =>
        Get(store, static system => system.Main.PlayOnAwake);

    /// handle particle system -> int
    private static void ParticleSystem_MainModule_GetMaxParticles(MemoryStore store) =>
        Get(store, static system => system.Main.MaxParticles);

    /// handle particle system -> byte `ParticleEmitterVelocityMode`
    private static void ParticleSystem_MainModule_GetEmitterVelocityMode(MemoryStore store) =>
        Get(store, static system => (byte)system.Main.EmitterVelocityMode);

    /// handle particle system -> byte `ParticleStopAction`
    private static void ParticleSystem_MainModule_GetStopAction(MemoryStore store) =>
        Get(store, static system => (byte)system.Main.StopAction);

    /// handle particle system -> byte `ParticleRingBufferMode`
    private static void ParticleSystem_MainModule_GetRingBufferMode(MemoryStore store) =>
        Get(store, static system => (byte)system.Main.RingBufferMode);

    /// handle particle system -> vector2
    private static void ParticleSystem_MainModule_GetRingBufferLoopRange(MemoryStore store) =>
        Get(store, static system => system.Main.RingBufferLoopRange);

    /// handle particle system -> byte `ParticleCullingMode`
    private static void ParticleSystem_MainModule_GetCullingMode(MemoryStore store) =>
        Get(store, static system => (byte)system.Main.CullingMode);

    /// handle particle system, vector
    private static void ParticleSystem_MainModule_SetEmitterVelocity(MemoryStore store) =>
        Set(store, static (ParticleSystem system, Vector3 value) => system.Main.EmitterVelocity = value);

    /// handle particle system, float seconds
    private static void ParticleSystem_MainModule_SetDuration(MemoryStore store) =>
        Set(store, static (ParticleSystem system, float value) => system.Main.Duration = value);

    /// handle particle system, bool
    private static void ParticleSystem_MainModule_SetLoop(MemoryStore store) =>
        Set(store, static (ParticleSystem system, bool value) => system.Main.Loop = value);

    /// handle particle system, bool
    private static void ParticleSystem_MainModule_SetPrewarm(MemoryStore store) =>
        Set(store, static (ParticleSystem system, bool value) => system.Main.Prewarm = value);

    /// handle particle system, `MinMaxCurve`
    private static void ParticleSystem_MainModule_SetStartDelay(MemoryStore store) =>
        SetCurve(store, static (system, value) => system.Main.StartDelay = value);

    /// handle particle system, float
    private static void ParticleSystem_MainModule_SetStartDelayMultiplier(MemoryStore store) =>
        Set(store, static (ParticleSystem system, float value) => system.Main.StartDelay.Multiplier = value);

    /// handle particle system, `MinMaxCurve`
    private static void ParticleSystem_MainModule_SetStartLifetime(MemoryStore store) =>
        SetCurve(store, static (system, value) => system.Main.StartLifetime = value);

    /// handle particle system, float
    private static void ParticleSystem_MainModule_SetStartLifetimeMultiplier(MemoryStore store) =>
        Set(store, static (ParticleSystem system, float value) => system.Main.StartLifetime.Multiplier = value);

    /// handle particle system, `MinMaxCurve`
    private static void ParticleSystem_MainModule_SetStartSpeed(MemoryStore store) =>
        SetCurve(store, static (system, value) => system.Main.StartSpeed = value);

    /// handle particle system, float
    private static void ParticleSystem_MainModule_SetStartSpeedMultiplier(MemoryStore store) =>
        Set(store, static (ParticleSystem system, float value) => system.Main.StartSpeed.Multiplier = value);

    /// handle particle system, bool
    private static void ParticleSystem_MainModule_SetStartSize3D(MemoryStore store) =>
        Set(store, static (ParticleSystem system, bool value) => system.Main.StartSize3D = value);

    /// handle particle system, `MinMaxCurve`
    private static void ParticleSystem_MainModule_SetStartSize(MemoryStore store) =>
        SetCurve(store, static (system, value) => system.Main.StartSize = value);

    /// handle particle system, float
    private static void ParticleSystem_MainModule_SetStartSizeMultiplier(MemoryStore store) =>
        Set(store, static (ParticleSystem system, float value) => system.Main.StartSizeX.Multiplier = value);

    /// handle particle system, `MinMaxCurve`
    private static void ParticleSystem_MainModule_SetStartSizeX(MemoryStore store) =>
        SetCurve(store, static (system, value) => system.Main.StartSizeX = value);

    /// handle particle system, float
    private static void ParticleSystem_MainModule_SetStartSizeXMultiplier(MemoryStore store) =>
        Set(store, static (ParticleSystem system, float value) => system.Main.StartSizeX.Multiplier = value);

    /// handle particle system, `MinMaxCurve`
    private static void ParticleSystem_MainModule_SetStartSizeY(MemoryStore store) =>
        SetCurve(store, static (system, value) => system.Main.StartSizeY = value);

    /// handle particle system, float
    private static void ParticleSystem_MainModule_SetStartSizeYMultiplier(MemoryStore store) =>
        Set(store, static (ParticleSystem system, float value) => system.Main.StartSizeY.Multiplier = value);

    /// handle particle system, `MinMaxCurve`
    private static void ParticleSystem_MainModule_SetStartSizeZ(MemoryStore store) =>
        SetCurve(store, static (system, value) => system.Main.StartSizeZ = value);

    /// handle particle system, float
    private static void ParticleSystem_MainModule_SetStartSizeZMultiplier(MemoryStore store) =>
        Set(store, static (ParticleSystem system, float value) => system.Main.StartSizeZ.Multiplier = value);

    /// handle particle system, bool
    private static void ParticleSystem_MainModule_SetStartRotation3D(MemoryStore store) =>
        Set(store, static (ParticleSystem system, bool value) => system.Main.StartRotation3D = value);

    /// handle particle system, `MinMaxCurve`
    private static void ParticleSystem_MainModule_SetStartRotation(MemoryStore store) =>
        SetCurve(store, static (system, value) => system.Main.StartRotation = value);

    /// handle particle system, float degrees
    private static void ParticleSystem_MainModule_SetStartRotationMultiplier(MemoryStore store) =>
        Set(store, static (ParticleSystem system, float value) => system.Main.StartRotationZ.Multiplier = value);

    /// handle particle system, `MinMaxCurve`
    private static void ParticleSystem_MainModule_SetStartRotationX(MemoryStore store) =>
        SetCurve(store, static (system, value) => system.Main.StartRotationX = value);

    /// handle particle system, float degrees
    private static void ParticleSystem_MainModule_SetStartRotationXMultiplier(MemoryStore store) =>
        Set(store, static (ParticleSystem system, float value) => system.Main.StartRotationX.Multiplier = value);

    /// handle particle system, `MinMaxCurve`
    private static void ParticleSystem_MainModule_SetStartRotationY(MemoryStore store) =>
        SetCurve(store, static (system, value) => system.Main.StartRotationY = value);

    /// handle particle system, float degrees
    private static void ParticleSystem_MainModule_SetStartRotationYMultiplier(MemoryStore store) =>
        Set(store, static (ParticleSystem system, float value) => system.Main.StartRotationY.Multiplier = value);

    /// handle particle system, `MinMaxCurve`
    private static void ParticleSystem_MainModule_SetStartRotationZ(MemoryStore store) =>
        SetCurve(store, static (system, value) => system.Main.StartRotationZ = value);

    /// handle particle system, float degrees
    private static void ParticleSystem_MainModule_SetStartRotationZMultiplier(MemoryStore store) =>
        Set(store, static (ParticleSystem system, float value) => system.Main.StartRotationZ.Multiplier = value);

    /// handle particle system, float
    private static void ParticleSystem_MainModule_SetFlipRotation(MemoryStore store) =>
        Set(store, static (ParticleSystem system, float value) => system.Main.FlipRotation = value);

    /// handle particle system, `MinMaxGradient`
    private static void ParticleSystem_MainModule_SetStartColor(MemoryStore store)
    {
        var system = store.ReadUnityObject<ParticleSystem>();
        ParticleColor value = ReadRecord<MinMaxGradient>(store);
        if (system != null)
            system.Main.StartColor = value.Copy();
    }

    /// handle particle system, byte `ParticleGravitySource`
    private static void ParticleSystem_MainModule_SetGravitySource(MemoryStore store) =>
        Set(store, static (ParticleSystem system, byte value) => system.Main.GravitySource = (ParticleGravitySource)value);

    /// handle particle system, `MinMaxCurve`
    private static void ParticleSystem_MainModule_SetGravityModifier(MemoryStore store) =>
        SetCurve(store, static (system, value) => system.Main.GravityModifier = value);

    /// handle particle system, float
    private static void ParticleSystem_MainModule_SetGravityModifierMultiplier(MemoryStore store) =>
        Set(store, static (ParticleSystem system, float value) => system.Main.GravityModifier.Multiplier = value);

    /// handle particle system, byte `ParticleSimulationSpace`
    private static void ParticleSystem_MainModule_SetSimulationSpace(MemoryStore store) =>
        Set(store, static (ParticleSystem system, byte value) => system.Main.SimulationSpace = (ParticleSimulationSpace)value);

    /// handle particle system, handle scene object or 0
    private static void ParticleSystem_MainModule_SetCustomSimulationSpace(MemoryStore store) =>
        SetTransform(store, static (system, space) => system.Main.CustomSimulationSpace = space);

    /// handle particle system, float
    private static void ParticleSystem_MainModule_SetSimulationSpeed(MemoryStore store) =>
        Set(store, static (ParticleSystem system, float value) => system.Main.SimulationSpeed = value);

    /// handle particle system, bool
    private static void ParticleSystem_MainModule_SetUseUnscaledTime(MemoryStore store) =>
        Set(store, static (ParticleSystem system, bool value) => system.Main.UseUnscaledTime = value);

    /// handle particle system, byte `ParticleScalingMode`
    private static void ParticleSystem_MainModule_SetScalingMode(MemoryStore store) =>
        Set(store, static (ParticleSystem system, byte value) => system.Main.ScalingMode = (ParticleScalingMode)value);

    /// handle particle system, bool
    private static void ParticleSystem_MainModule_SetPlayOnAwake(MemoryStore store) =>
        Set(store, static (ParticleSystem system, bool value) => system.Main.PlayOnAwake = value);

    /// handle particle system, int
    private static void ParticleSystem_MainModule_SetMaxParticles(MemoryStore store) =>
        Set(store, static (ParticleSystem system, int value) => system.Main.MaxParticles = value);

    /// handle particle system, byte `ParticleEmitterVelocityMode`
    private static void ParticleSystem_MainModule_SetEmitterVelocityMode(MemoryStore store) =>
        Set(store, static (ParticleSystem system, byte value) => system.Main.EmitterVelocityMode = (ParticleEmitterVelocityMode)value);

    /// handle particle system, byte `ParticleStopAction`
    private static void ParticleSystem_MainModule_SetStopAction(MemoryStore store) =>
        Set(store, static (ParticleSystem system, byte value) => system.Main.StopAction = (ParticleStopAction)value);

    /// handle particle system, byte `ParticleRingBufferMode`
    private static void ParticleSystem_MainModule_SetRingBufferMode(MemoryStore store) =>
        Set(store, static (ParticleSystem system, byte value) => system.Main.RingBufferMode = (ParticleRingBufferMode)value);

    /// handle particle system, vector2
    private static void ParticleSystem_MainModule_SetRingBufferLoopRange(MemoryStore store) =>
        Set(store, static (ParticleSystem system, Vector2 value) => system.Main.RingBufferLoopRange = value);

    /// handle particle system, byte `ParticleCullingMode`
    private static void ParticleSystem_MainModule_SetCullingMode(MemoryStore store) =>
        Set(store, static (ParticleSystem system, byte value) => system.Main.CullingMode = (ParticleCullingMode)value);
}
