using Game.Client;
using Tulk;

namespace Game.Calls;

internal static class Time
{
    /// <summary>While the engine's time stands, so do physics, agents, figures and particles.</summary>
    public static void SetRunning(bool isRunning) => Call.To(MethodSigCS.Time_SetScale).With(isRunning ? 1f : 0f).Send();
}
