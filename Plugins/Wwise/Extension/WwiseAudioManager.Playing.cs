/*
 * Starts sounds, voices, music and MIDI notes by event name, and controls what plays through the
 * playing id that a start returns. A start first asks IsEventValid, which needs a running sound
 * engine and a non-empty name that the provider accepts; only then does the call go to the
 * provider, the music manager or the MIDI manager. Of the other calls, some test IsWwiseRunning
 * alone and the rest go straight to the class that does the work. No playing id is kept here, so a
 * caller must hold on to the one it gets.
 */
using System.Numerics;
using Engine;
using SoundEngine;

namespace Tulk.Audio;

/// <summary>Starting sounds, and what can be done with their playing ids.</summary>
public sealed partial class WwiseAudioManager
{
    public uint MusicPlayingID => WwiseMusicManager.MusicPlayingID;

    /// <summary>
    /// A refused name gives InValidPlayingID, so compare the result with that before using it as an
    /// id. IsEventValid runs with its default debugLog of true here.
    /// </summary>
    public uint PlaySound(string? soundEventName, GameObject? emitterGameObject = null, string? tag = null, int seekTime = 0,
        SoundCallbackType callbackFlag = 0, SoundCallback? callback = null) =>
        IsEventValid(soundEventName)
            ? WwiseProvider.PlaySound(soundEventName, emitterGameObject, tag, seekTime, callbackFlag, callback)
            : InValidPlayingID;

    /// <summary>
    /// The emitter is given by id here, so NoObject is refused as well, even when the event itself
    /// is valid.
    /// </summary>
    public uint PlaySound(string? eventName, ulong akGameObjectID, string? tag = null, int seekTime = 0,
        SoundCallbackType callbackFlag = 0, SoundCallback? callback = null) =>
        IsEventValid(eventName) && akGameObjectID != SoundIds.NoObject
            ? WwiseProvider.PlaySound(eventName, akGameObjectID, tag, seekTime, callbackFlag, callback)
            : InValidPlayingID;

    public uint PlaySound(string? eventName, Vector3 position, out ulong akGameObjectID, string? tag = null, int seekTime = 0,
        SoundCallbackType callbackFlag = 0, SoundCallback? callback = null)
    {
        // Set before the test because a refused event never reaches the provider; the caller then
        // reads NoObject together with InValidPlayingID.
        akGameObjectID = SoundIds.NoObject;
        return IsEventValid(eventName)
            ? WwiseProvider.PlaySound(eventName, position, out akGameObjectID, tag, seekTime, callbackFlag, callback)
            : InValidPlayingID;
    }

    /// <summary>
    /// seekTime comes last here but before the callback arguments in PlaySound, so positional
    /// arguments cannot be carried over from one to the other.
    /// </summary>
    public uint PlayVoice(string? voiceEventName, GameObject? emitterGameObject = null, string? tag = null,
        SoundCallbackType callbackFlag = 0, SoundCallback? callback = null, int seekTime = 0) =>
        IsEventValid(voiceEventName)
            ? WwiseProvider.PlayVoice(voiceEventName, emitterGameObject, tag, callbackFlag, callback, seekTime)
            : InValidPlayingID;

    public uint PlayUISound(string? soundEvent, GameObject? emitter = null, string? tag = null) =>
        IsEventValid(soundEvent) ? WwiseProvider.PlayUISound(soundEvent, emitter, tag) : InValidPlayingID;

    /// <summary>
    /// The provider checks the name, but the music manager starts the event.
    /// </summary>
    public uint PlayMusic(string? eventName, string? tag = null) =>
        IsEventValid(eventName) ? WwiseMusicManager.PlayMusic(eventName, tag) : InValidPlayingID;

    public uint PostMIDIOnEvent(string? eventName, GameObject? emitter, string? tag, MidiMessageType midiEventType,
        uint midiChannel, uint midiNote, uint midiVelocity) =>
        IsEventValid(eventName)
            ? WwiseMIDIManager.PostMIDIOnEvent(eventName, emitter, tag, midiEventType, midiChannel, midiNote, midiVelocity)
            : InValidPlayingID;

    /// <summary>
    /// The event name is not checked here: a null or empty one still reaches the provider while the
    /// engine runs.
    /// </summary>
    public void StopSound(string? eventName, GameObject? gameObject = null, int transitionTime = 0)
    {
        if (IsWwiseRunning)
            WwiseProvider.StopSound(eventName, gameObject, transitionTime);
    }

    public void StopPlayingID(uint playingID, int transitionTime = 0)
    {
        if (IsWwiseRunning)
            WwiseProvider.StopPlayingID(playingID, transitionTime);
    }

    public void StopMusic()
    {
        if (IsWwiseRunning)
            WwiseMusicManager.StopMusic();
    }

    public bool PausePlayingID(uint playingID, int transitionDuration = 0) =>
        ExecuteActionOnPlayingID(PlayingIdAction.Pause, playingID, transitionDuration);

    public bool ResumePlayingID(uint playingID, int transitionDuration = 0) =>
        ExecuteActionOnPlayingID(PlayingIdAction.Resume, playingID, transitionDuration);

    /// <summary>
    /// Pause and resume both end here. There is no running check on this path, so the provider
    /// decides the result in either state.
    /// </summary>
    public bool ExecuteActionOnPlayingID(PlayingIdAction actionOnEventType, uint playingID, int transitionDuration = 0) =>
        WwiseProvider.ExecuteActionOnPlayingID(actionOnEventType, playingID, transitionDuration);

    public bool SeekTimeOnPlayingID(uint playingID, int time) => WwiseProvider.SeekTimeOnPlayingID(playingID, time);

    /// <summary>
    /// The type of the second argument picks the overload: 1 is a time of one millisecond, while 1f
    /// is a percentage.
    /// </summary>
    public bool SeekTimeOnPlayingID(uint playingID, float percentage) => WwiseProvider.SeekTimeOnPlayingID(playingID, percentage);

    public bool SeekTimeOnMusic(int time) => IsWwiseRunning && WwiseMusicManager.SeekTimeOnMusic(time);

    public bool GetMusicSegmentInfo(out SegmentInfo? akSegmentInfo)
    {
        // The && below skips the call when the engine is not running, so the out value needs its
        // null first.
        akSegmentInfo = null;
        return IsWwiseRunning && WwiseMusicManager.GetMusicSegmentInfo(out akSegmentInfo);
    }

    public bool GetPlayingIDSourcePlayPosition(uint playingID, out int position)
    {
        // A caller sees -1 with false when the engine is not running; otherwise the provider sets
        // the position.
        position = -1;
        return IsWwiseRunning && WwiseProvider.GetPlayingIDSourcePlayPosition(playingID, out position);
    }

    public bool IsSoundEventPlaying(GameObject? gameObject, string? soundEventName) =>
        IsWwiseRunning && WwiseProvider.IsEventPlaying(gameObject, soundEventName);

    /// <summary>
    /// When the engine is not running, the caller's list is left as it was, old entries included,
    /// so go by the result and not by the list.
    /// </summary>
    public bool GetPlayingIDFromGameObject(GameObject? gameObject, List<uint>? playingIDList) =>
        IsWwiseRunning && WwisePlayingIDManager.GetPlayingIDFromGameObject(gameObject, playingIDList);

    public bool IsPlayingIDValid(uint playingID) => WwisePlayingIDManager.IsPlayingIDValid(playingID);

    public void CancelEventCallback(uint playingID) => WwiseProvider.CancelEventCallback(playingID);
}
