using Engine;
using Game.Client;
using Tulk;

namespace Game.Calls;

/// <summary>A particle system by the handle of its component. Playback includes the systems below it.</summary>
internal readonly record struct ParticleSystem(int Handle)
{
    private const bool WithChildren = true;

    /// <summary>It or one below it has particles, or more are to come.</summary>
    public bool IsAlive => Call.To(MethodSigCS.ParticleSystem_IsAlive).With(Handle).With(WithChildren).Send().Read<bool>();

    public int ParticleCount => Call.To(MethodSigCS.ParticleSystem_GetParticleCount).With(Handle).Send().Read<int>();

    /// <summary>Makes this system's particles the same in every run.</summary>
    public void Seed(uint seed) => Call.To(MethodSigCS.ParticleSystem_SetRandomSeed).With(Handle).With(seed).Send();

    /// <summary>Emits from where its object is at the end of the frame. Particles of an earlier play live on.</summary>
    public void Play() => Call.To(MethodSigCS.ParticleSystem_Play).With(Handle).With(WithChildren).Send();

    public void Pause() => Call.To(MethodSigCS.ParticleSystem_Pause).With(Handle).With(WithChildren).Send();

    public void Stop(ParticleStopBehaviour behaviour = ParticleStopBehaviour.StopEmitting) =>
        Call.To(MethodSigCS.ParticleSystem_Stop).With(Handle).With(WithChildren).With(behaviour).Send();
}
