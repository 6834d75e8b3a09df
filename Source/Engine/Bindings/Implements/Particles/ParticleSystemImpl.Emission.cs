using Engine;
using static Tulk.Impl.ComponentCalls<Engine.ParticleSystem>;

namespace Tulk.Impl;

/// <summary>Rates and bursts.</summary>
public static partial class ParticleSystemImpl
{
    /// handle particle system -> bool
    private static void ParticleSystem_EmissionModule_GetEnabled(MemoryStore store) =>
        Get(store, static system => system.Emission.Enabled);

    /// handle particle system -> `MinMaxCurve`
    private static void ParticleSystem_EmissionModule_GetRateOverTime(MemoryStore store) =>
        GetCurve(store, static system => system.Emission.RateOverTime);

    /// handle particle system -> float
    private static void ParticleSystem_EmissionModule_GetRateOverTimeMultiplier(MemoryStore store) =>
        Get(store, static system => system.Emission.RateOverTime.Multiplier);

    /// handle particle system -> `MinMaxCurve`
    private static void ParticleSystem_EmissionModule_GetRateOverDistance(MemoryStore store) =>
        GetCurve(store, static system => system.Emission.RateOverDistance);

    /// handle particle system -> float
    private static void ParticleSystem_EmissionModule_GetRateOverDistanceMultiplier(MemoryStore store) =>
        Get(store, static system => system.Emission.RateOverDistance.Multiplier);

    /// handle particle system -> int
    private static void ParticleSystem_EmissionModule_GetBurstCount(MemoryStore store) =>
        Get(store, static system => system.Emission.BurstCount);

    /// handle particle system, bool
    private static void ParticleSystem_EmissionModule_SetEnabled(MemoryStore store) =>
        Set(store, static (ParticleSystem system, bool value) => system.Emission.Enabled = value);

    /// handle particle system, `MinMaxCurve`
    private static void ParticleSystem_EmissionModule_SetRateOverTime(MemoryStore store) =>
        SetCurve(store, static (system, value) => system.Emission.RateOverTime = value);

    /// handle particle system, float
    private static void ParticleSystem_EmissionModule_SetRateOverTimeMultiplier(MemoryStore store) =>
        Set(store, static (ParticleSystem system, float value) => system.Emission.RateOverTime.Multiplier = value);

    /// handle particle system, `MinMaxCurve`
    private static void ParticleSystem_EmissionModule_SetRateOverDistance(MemoryStore store) =>
        SetCurve(store, static (system, value) => system.Emission.RateOverDistance = value);

    /// handle particle system, float
    private static void ParticleSystem_EmissionModule_SetRateOverDistanceMultiplier(MemoryStore store) =>
        Set(store, static (ParticleSystem system, float value) => system.Emission.RateOverDistance.Multiplier = value);

    /// handle particle system, int
    private static void ParticleSystem_EmissionModule_SetBurstCount(MemoryStore store) =>
        Set(store, static (ParticleSystem system, int value) => system.Emission.BurstCount = value);

    /// handle particle system -> int count, then so many `Burst`; an answer without bytes for a missing system
    private static void ParticleSystem_EmissionModule_GetBursts(MemoryStore store)
    {
        var system = store.ReadUnityObject<ParticleSystem>();
        if (system == null)
        {
            SharedInvokeStack.BeforePush();
            SharedInvokeStack.Push();
            return;
        }

        ParticleBurst[] bursts = [.. system.Emission.Bursts]; // the script may change them while it makes twins
        MinMaxCurve[] counts = Array.ConvertAll(bursts, static burst => (MinMaxCurve)burst.Count.Copy());
        MemoryStore answer = SharedInvokeStack.BeforePush();
        answer.Write(bursts.Length);
        for (int i = 0; i < bursts.Length; i++)
            ((Burst)bursts[i]).Write(answer, counts[i]);
        SharedInvokeStack.Push();
    }

    /// handle particle system, int count (at most 256), int unused, then so many `Burst`
    private static void ParticleSystem_EmissionModule_SetBursts(MemoryStore store)
    {
        var system = store.ReadUnityObject<ParticleSystem>();
        int count = store.Read<int>();
        store.Read<int>();
        if (system == null)
            return;

        ArgumentOutOfRangeException.ThrowIfNegative(count);
        ArgumentOutOfRangeException.ThrowIfGreaterThan(count, EmissionModule.MostBursts);
        var bursts = new ParticleBurst[count];
        for (int i = 0; i < count; i++)
            bursts[i] = ReadBurst(store);
        system.Emission.Bursts = bursts;
    }

    /// handle particle system, int index -> `Burst`
    private static void ParticleSystem_EmissionModule_GetBurst(MemoryStore store)
    {
        var system = store.ReadUnityObject<ParticleSystem>();
        int index = store.Read<int>();
        ParticleBurst burst = system != null ? system.Emission.GetBurst(index) : default;
        MinMaxCurve count = burst.Count.Copy();
        ((Burst)burst).Write(SharedInvokeStack.BeforePush(), count);
        SharedInvokeStack.Push();
    }

    /// handle particle system, int index, `Burst`
    private static void ParticleSystem_EmissionModule_SetBurst(MemoryStore store)
    {
        var system = store.ReadUnityObject<ParticleSystem>();
        int index = store.Read<int>();
        ParticleBurst burst = ReadBurst(store);
        if (system != null)
            system.Emission.SetBurst(index, burst);
    }

    private static ParticleBurst ReadBurst(MemoryStore store)
    {
        ParticleBurst burst = ReadRecord<Burst>(store);
        return burst with { Count = burst.Count.Copy() };
    }
}
