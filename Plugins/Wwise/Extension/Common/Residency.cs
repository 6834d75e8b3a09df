using Engine;

namespace Tulk.Audio;

/// <summary>How long banks and external data stay loaded: while a playing id uses them, and two minutes of game time more.</summary>
internal static class Residency
{
    internal const float Seconds = 120;

    /// <summary>One frame's bookkeeping. True when the time is up.</summary>
    internal static bool Tick(List<uint> references, ref float countdown)
    {
        if (references.Count > 0)
        {
            references.RemoveAll(static playingID => !WwisePlayingIDManager.Instance.IsPlayingIDValid(playingID));
            countdown = Seconds;
            return false;
        }
        if (countdown <= 0)
            return true;
        countdown -= Time.DeltaTime;
        return false;
    }

    /// <param name="references">Null when the resource is not loaded.</param>
    internal static bool AddReference(List<uint>? references, uint playingID)
    {
        if (references is null || !WwisePlayingIDManager.Instance.IsPlayingIDValid(playingID))
            return false;
        references.Add(playingID);
        return true;
    }
}
