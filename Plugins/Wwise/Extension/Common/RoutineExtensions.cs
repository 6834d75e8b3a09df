using Engine;

namespace Tulk.Audio;

internal static class RoutineExtensions
{
    /// <summary>Stops a routine, if there is one, and forgets it.</summary>
    internal static void Cancel(this SceneComponent host, ref Routine? routine)
    {
        if (routine is not null)
            host.StopRoutine(routine);
        routine = null;
    }
}
