/*
 * Plays external sound data through an event whose placeholder is filled with the data's pinned
 * address and size. The overloads first turn bytes into a key, or an object or position into an
 * emitter id, and all end in the one that takes a key and an id. That one posts the event, has the
 * provider track the playing id and notes the id on the data. NoteDuration later uses this note to
 * find the data again and store its length.
 */
using System.Numerics;
using Engine;
using SoundEngine;

namespace Tulk.Audio;

/// <summary>Without an event the default one plays, without an object on the sound emitter. An empty tag stays empty.</summary>
public sealed partial class WwiseExternalSourceManager
{
    /// <summary>
    /// The data must be loaded under the key already, and the event must be listed in
    /// ExternalSourceEventInfoDict; otherwise nothing is posted and InValidPlayingID comes back.
    /// </summary>
    public uint PlayExternalSource(string? key, ulong akGameObjectID, string? externalSourceEvent = null,
        string? tag = null, int seekTime = 0, SoundCallbackType callbackFlag = 0, SoundCallback? callback = null, object? callbackCookie = null)
    {
        WwiseProvider provider = WwiseProvider.Current;
        string eventName = externalSourceEvent.Or(WwiseDefine.DefaultExternalSourceEventName);
        // The checks stop at the first failure. LoadAudioResource stands last, so a call that is
        // refused for its key, tag or event name loads nothing.
        if (!IsExternalSourceLoaded(key) || !provider.Admits(tag, akGameObjectID)
            || !ExternalSourceEventInfoDict.TryGetValue(eventName, out uint placeholder)
            || !provider.LoadAudioResource(eventName, out WwiseBanksManifest.WwiseAkEvent? wwiseAkEvent))
            return WwiseDefine.InValidPlayingID;

        ExternalSourceInfo info = m_loaded[key];
        // NoteDuration depends on the Duration flag. Both flags are added to the caller's own, so
        // a caller's callback also receives Duration notices that it did not ask for.
        callbackFlag |= SoundCallbackType.Duration | SoundCallbackType.SourcePlayPosition;
        // The caller's callback runs first, then NoteDuration; with a null callback NoteDuration
        // is alone.
        uint playingID = SoundSystem.PostEvent(wwiseAkEvent.ID, akGameObjectID, callbackFlag, callback + NoteDuration, callbackCookie,
            [new ExternalSource(placeholder, info.Address, info.DataSize)]);
        provider.Track(playingID, wwiseAkEvent, tag, seekTime, key);
        // While the id is listed the data counts as in use, and NoteDuration can match it.
        AddExternalSourceReference(key, playingID);
        return playingID;
    }

    /// <summary>
    /// The key is the hash of the bytes, so equal data is pinned once and shared. Data that loads
    /// stays loaded even if the play is then refused.
    /// </summary>
    public uint PlayExternalSource(byte[]? data, ulong akGameObjectID, string? externalSourceEvent = null,
        string? tag = null, int seekTime = 0, SoundCallbackType callbackFlag = 0, SoundCallback? callback = null, object? callbackCookie = null) =>
        LoadExternalSource(data, out string? key)
            ? PlayExternalSource(key, akGameObjectID, externalSourceEvent, tag, seekTime, callbackFlag, callback, callbackCookie)
            : WwiseDefine.InValidPlayingID;

    /// <summary>
    /// The object is registered before the key is checked, so it may stay registered although
    /// nothing plays.
    /// </summary>
    public uint PlayExternalSource(string? key, GameObject? gameObject, string? externalSourceEvent = null,
        string? tag = null, int seekTime = 0, SoundCallbackType callbackFlag = 0, SoundCallback? callback = null, object? callbackCookie = null) =>
        WwiseProvider.Current.RegisterEmitter(gameObject, out ulong id)
            ? PlayExternalSource(key, id, externalSourceEvent, tag, seekTime, callbackFlag, callback, callbackCookie)
            : WwiseDefine.InValidPlayingID;

    public uint PlayExternalSource(string? key, Vector3 position, out ulong akGameObjectID, string? externalSourceEvent = null,
        string? tag = null, int seekTime = 0, SoundCallbackType callbackFlag = 0, SoundCallback? callback = null, object? callbackCookie = null) =>
        WwiseProvider.Current.PlaceEmitter(position, out akGameObjectID)
            ? PlayExternalSource(key, akGameObjectID, externalSourceEvent, tag, seekTime, callbackFlag, callback, callbackCookie)
            : WwiseDefine.InValidPlayingID;

    /// <summary>
    /// The emitter comes first: if it fails, the bytes are neither hashed nor pinned.
    /// </summary>
    public uint PlayExternalSource(byte[]? data, GameObject? gameObject, string? externalSourceEvent = null,
        string? tag = null, int seekTime = 0, SoundCallbackType callbackFlag = 0, SoundCallback? callback = null, object? callbackCookie = null) =>
        WwiseProvider.Current.RegisterEmitter(gameObject, out ulong id)
            ? PlayExternalSource(data, id, externalSourceEvent, tag, seekTime, callbackFlag, callback, callbackCookie)
            : WwiseDefine.InValidPlayingID;

    public uint PlayExternalSource(byte[]? data, Vector3 position, out ulong akGameObjectID, string? externalSourceEvent = null,
        string? tag = null, int seekTime = 0, SoundCallbackType callbackFlag = 0, SoundCallback? callback = null, object? callbackCookie = null) =>
        WwiseProvider.Current.PlaceEmitter(position, out akGameObjectID)
            ? PlayExternalSource(data, akGameObjectID, externalSourceEvent, tag, seekTime, callbackFlag, callback, callbackCookie)
            : WwiseDefine.InValidPlayingID;

    public bool GetExternalSourcePlayPosition(uint playingID, out int position)
    {
        // Stays -1 for an id that is not tracked, because the provider is not asked then.
        position = -1;
        return WwisePlayingIDManager.Instance.IsPlayingIDValid(playingID)
            && WwiseProvider.Current.GetPlayingIDSourcePlayPosition(playingID, out position);
    }

    private void NoteDuration(object? cookie, SoundCallbackType type, SoundCallbackInfo callbackInfo)
    {
        if (type != SoundCallbackType.Duration)
            return;
        float seconds = callbackInfo.EstimatedDuration / 1000;
        // Null when the data was freed while its sound went on; the notice is then dropped.
        ExternalSourceInfo? info = m_loaded.Values.FirstOrDefault(source => source.ReferencedPlayingIDList.Contains(callbackInfo.PlayingId));
        // A first length is stored, since Duration starts at -1. Later ones replace it only if
        // they differ by more than 0.01 s: 2.504 leaves 2.5 as it is.
        if (info is not null && Math.Abs(info.Duration - seconds) > 0.01)
            info.Duration = seconds;
    }
}
