using System.Numerics;
using Game.Client;
using Tulk;

namespace Game.Calls;

/// <summary>The game posts no sounds itself: its templates carry them. It says from where they are heard.</summary>
internal static class Sound
{
    /// <summary>The sound engine runs. Ambients and rooms do nothing when they are enabled before that.</summary>
    public static bool IsReady { get; private set; }

    /// <summary>A new game waits for its own tables.</summary>
    public static void Reset() => IsReady = false;

    /// <summary>Takes what the system sends when it has set up the sound.</summary>
    public static void TakeTables(ref MessageReader tables)
    {
        tables.Read<(ulong Default, ulong Interface)>(); // the listeners' ids
        tables.Read<uint>(); // the music's event,
        tables.Read<ulong>(); // object
        tables.Read<uint>(); // and playing id
        IsReady = tables.Read<long>() != 0; // the listener's twin; the emitters and the events follow
    }

    public static void MoveListener(Vector3 position, Quaternion rotation) =>
        Call.To(MethodSigCS.WwiseAudioManager_UpdateAudioListenerLocation).With(position).With(rotation).Send();
}
