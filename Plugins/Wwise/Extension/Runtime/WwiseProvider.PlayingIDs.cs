/*
 * Controls sounds that already play, by the playing ids that posting gave out. An id counts only
 * while WwisePlayingIDManager knows it; for others the methods do nothing or return false.
 * Stopping and pausing also set flags on the id's entry, so that the entry agrees with what the
 * engine was told. The entries themselves are not removed here.
 */
using Engine;
using SoundEngine;

namespace Tulk.Audio;

/// <summary>Times are milliseconds.</summary>
public sealed partial class WwiseProvider
{
    /// <summary>
    /// Shared scratch list for StopSound and IsEventPlaying. Its content counts only right after
    /// GetPlayingID has filled it, so neither method may be called from inside a loop over it.
    /// </summary>
    private readonly List<uint> m_playingIDList = [];

    /// <summary>Without a name every event, without an object on all of them.</summary>
    public void StopSound(string? eventName, GameObject? gameObject, int transitionTime = 0)
    {
        WwisePlayingIDManager.GetPlayingID(eventName, gameObject, m_playingIDList);
        foreach (uint playingID in m_playingIDList)
            StopPlayingID(playingID, transitionTime);
    }

    public bool IsEventPlaying(GameObject? gameObject, string? eventName) =>
        WwisePlayingIDManager.GetPlayingID(eventName, gameObject, m_playingIDList) && m_playingIDList.Count > 0;

    public void StopPlayingID(uint playingID, int transitionTime = 0)
    {
        // The entry is marked as well as the engine told, so an id without an entry is passed over
        // silently.
        if (!WwisePlayingIDManager.PlayingInfoDictionary.TryGetValue(playingID, out PlayingIDInfo? info))
            return;
        info.IsStopped = true;
        SoundSystem.ExecuteAction(PlayingIdAction.Stop, playingID, transitionTime);
    }

    public bool ExecuteActionOnPlayingID(PlayingIdAction actionOnEventType, uint playingID, int transitionDuration = 0)
    {
        if (!IsInited || !WwisePlayingIDManager.PlayingInfoDictionary.TryGetValue(playingID, out PlayingIDInfo? info))
            return false;
        // Pause sets the flag and Resume clears it; other actions leave it as it was.
        if (actionOnEventType is PlayingIdAction.Pause or PlayingIdAction.Resume)
            info.IsPaused = actionOnEventType == PlayingIdAction.Pause;
        // With |= a stop is final: a later Pause or Resume does not clear IsStopped.
        info.IsStopped |= actionOnEventType == PlayingIdAction.Stop;
        SoundSystem.ExecuteAction(actionOnEventType, playingID, transitionDuration);
        return true;
    }

    /// <summary>
    /// The type of the second argument picks the overload: 1 seeks to one millisecond, 1f to the
    /// end of the sound.
    /// </summary>
    public bool SeekTimeOnPlayingID(uint playingID, int time) =>
        WwisePlayingIDManager.IsPlayingIDValid(playingID) && SoundSystem.Seek(playingID, Math.Max(time, 0)) == SoundResult.Success;

    /// <param name="percentage">0 to 1.</param>
    public bool SeekTimeOnPlayingID(uint playingID, float percentage) =>
        WwisePlayingIDManager.IsPlayingIDValid(playingID)
            && SoundSystem.SeekToFraction(playingID, Math.Clamp(percentage, 0, 1)) == SoundResult.Success;

    /// <summary>
    /// Unlike the seeks, it logs an unknown id. The position is then still -1, as the engine is not
    /// asked.
    /// </summary>
    public bool GetPlayingIDSourcePlayPosition(uint playingID, out int position)
    {
        position = -1;
        return WwisePlayingIDManager.IsPlayingIDValid(playingID)
            ? SoundSystem.GetPlayPosition(playingID, out position, extrapolate: true) == SoundResult.Success
            : Fail($"PlayingID不合法: \"{playingID}\".");
    }

    public void CancelEventCallback(uint playingID)
    {
        if (IsInited && WwisePlayingIDManager.IsPlayingIDValid(playingID))
            SoundSystem.CancelCallbacks(playingID);
    }
}
