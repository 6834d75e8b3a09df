using Engine;
using static Tulk.Impl.ComponentCalls<Engine.ParticleSystem>;

namespace Tulk.Impl;

/// <summary>Particle systems: playback and state here, each module in a file of its own.</summary>
public static partial class ParticleSystemImpl
{
    public static partial void Bind();

    /// handle particle system -> bool
    private static void ParticleSystem_GetIsPlaying(MemoryStore store) =>
        Get(store, static system => system.IsPlaying);

    /// handle particle system -> bool
    private static void ParticleSystem_GetIsEmitting(MemoryStore store) =>
        Get(store, static system => system.IsEmitting);

    /// handle particle system -> bool
    private static void ParticleSystem_GetIsStopped(MemoryStore store) =>
        Get(store, static system => system.IsStopped);

    /// handle particle system -> bool
    private static void ParticleSystem_GetIsPaused(MemoryStore store) => Get(store, static system => system.IsPaused);

    /// handle particle system -> int
    private static void ParticleSystem_GetParticleCount(MemoryStore store) =>
        Get(store, static system => system.ParticleCount);

    /// handle particle system -> float seconds
    private static void ParticleSystem_GetTime(MemoryStore store) => Get(store, static system => system.Time);

    /// handle particle system -> float seconds
    private static void ParticleSystem_GetTotalTime(MemoryStore store) =>
        Get(store, static system => system.TotalTime);

    /// handle particle system -> uint
    private static void ParticleSystem_GetRandomSeed(MemoryStore store) =>
        Get(store, static system => system.RandomSeed);

    /// handle particle system -> bool
    private static void ParticleSystem_GetUseAutoRandomSeed(MemoryStore store) =>
        Get(store, static system => system.UseAutoRandomSeed);

    /// handle particle system -> bool
    private static void ParticleSystem_GetProceduralSimulationSupported(MemoryStore store) =>
        Get(store, static system => system.ProceduralSimulationSupported);

    /// handle particle system -> bool
    private static void ParticleSystem_GetHas3DParticleRotations(MemoryStore store) =>
        Get(store, static system => system.Has3DParticleRotations);

    /// handle particle system -> bool
    private static void ParticleSystem_GetHasNonUniformParticleSizes(MemoryStore store) =>
        Get(store, static system => system.HasNonUniformParticleSizes);

    /// handle particle system, float seconds
    private static void ParticleSystem_SetTime(MemoryStore store) =>
        Set(store, static (ParticleSystem system, float value) => system.Time = value);

    /// handle particle system, uint
    private static void ParticleSystem_SetRandomSeed(MemoryStore store) =>
        Set(store, static (ParticleSystem system, uint value) => system.RandomSeed = value);

    /// handle particle system, bool
    private static void ParticleSystem_SetUseAutoRandomSeed(MemoryStore store) =>
        Set(store, static (ParticleSystem system, bool value) => system.UseAutoRandomSeed = value);

    /// handle particle system, bool with children
    private static void ParticleSystem_Play(MemoryStore store) =>
        Set(store, static (ParticleSystem system, bool withChildren) => system.Play(withChildren));

    /// handle particle system, bool with children
    private static void ParticleSystem_Pause(MemoryStore store) =>
        Set(store, static (ParticleSystem system, bool withChildren) => system.Pause(withChildren));

    /// handle particle system, bool with children, byte `ParticleStopBehaviour`
    private static void ParticleSystem_Stop(MemoryStore store)
    {
        var system = store.ReadUnityObject<ParticleSystem>();
        bool withChildren = store.Read<bool>();
        var behaviour = (ParticleStopBehaviour)store.Read<byte>();
        if (system != null)
            system.Stop(withChildren, behaviour);
    }

    /// handle particle system, bool with children
    private static void ParticleSystem_Clear(MemoryStore store) =>
        Set(store, static (ParticleSystem system, bool withChildren) => system.Clear(withChildren));

    /// handle particle system, bool with children -> bool
    private static void ParticleSystem_IsAlive(MemoryStore store) =>
        Ask(store, static (ParticleSystem system, bool withChildren) => system.IsAlive(withChildren));

    // Curves are copied in both directions: what the script does to its own later does not reach the system.
    private static void GetCurve(MemoryStore store, Func<ParticleSystem, ParticleCurve> get)
    {
        var system = store.ReadUnityObject<ParticleSystem>();
        MinMaxCurve answer = system != null ? get(system).Copy() : default;
        SharedInvokeStack.Return(answer, empty_marker: false);
    }

    private static void SetCurve(MemoryStore store, Action<ParticleSystem, ParticleCurve> set)
    {
        var system = store.ReadUnityObject<ParticleSystem>();
        ParticleCurve value = ReadRecord<MinMaxCurve>(store);
        if (system != null)
            set(system, value.Copy());
    }

    private static void SetObject<T>(MemoryStore store, Action<ParticleSystem, T?> set) where T : EngineObject
    {
        var system = store.ReadUnityObject<ParticleSystem>();
        var value = store.ReadUnityObject<T>();
        if (system != null)
            set(system, value);
    }

    private static void SetTransform(MemoryStore store, Action<ParticleSystem, Transform?> set)
    {
        var system = store.ReadUnityObject<ParticleSystem>();
        Transform? value = ReadTransform(store);
        if (system != null)
            set(system, value);
    }

    private static Transform? ReadTransform(MemoryStore store)
    {
        var gameObject = store.ReadUnityObject<GameObject>();
        return gameObject != null ? gameObject.Transform : null;
    }

    private static LongPtr PointerOf(Transform? transform) => transform != null ? transform.GameObject.ToNativePointer() : 0;

    private static T ReadRecord<T>(MemoryStore store) where T : struct, IStreamWR
    {
        T record = default;
        record.Read(store);
        return record;
    }
}
