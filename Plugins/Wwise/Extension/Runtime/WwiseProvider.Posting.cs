/*
 * Starts sounds by turning an event name and a target into a playing id. The public play methods
 * choose the emitter and the default tag, then meet in PostEventImp. That checks the tag and the
 * target, loads the event's banks, posts the event and passes the new id to Track. Track records
 * the id and ties the banks to it, so code that posts to the engine by another way must call Track
 * too.
 */
using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Engine;
using SoundEngine;
using static Tulk.Audio.WwiseBanksManifest;

namespace Tulk.Audio;

/// <summary>Every post answers its playing id, or 0 when it is refused. Seek times are milliseconds.</summary>
public sealed partial class WwiseProvider
{
    /// <summary>Gets the files that an event needs, before any of them is loaded.</summary>
    public static event Action<HashSet<string>>? OnPostEventPreloadResource;

    /// <summary>Without an object, on the sound emitter.</summary>
    public uint PlaySound(string eventName, GameObject? gameObject, string? tag = null, int seekTime = 0,
        SoundCallbackType callbackFlag = 0, SoundCallback? callback = null) =>
        RegisterEmitter(gameObject, out ulong id) ? PostEventImp(eventName, id, tag, seekTime, callbackFlag, callback) : InValidPlayingID;

    /// <summary>
    /// The id must be registered beforehand, since Admits refuses any other and nothing here
    /// registers it.
    /// </summary>
    public uint PlaySound(string eventName, ulong akGameObjectID, string? tag = null, int seekTime = 0,
        SoundCallbackType callbackFlag = 0, SoundCallback? callback = null) =>
        PostEventImp(eventName, akGameObjectID, tag, seekTime, callbackFlag, callback);

    /// <summary>On a free automatic emitter, which is put there.</summary>
    public uint PlaySound(string eventName, Vector3 position, out ulong akGameObjectID, string? tag = null, int seekTime = 0,
        SoundCallbackType callbackFlag = 0, SoundCallback? callback = null) =>
        PlaceEmitter(position, out akGameObjectID)
            ? PostEventImp(eventName, akGameObjectID, tag, seekTime, callbackFlag, callback)
            : InValidPlayingID;

    /// <summary>
    /// Falls back on the voice emitter and the tag "Voice", so that BlockSoundByTag("Voice") also
    /// covers voices posted without a tag. Note that seekTime comes last here, unlike in PlaySound.
    /// </summary>
    public uint PlayVoice(string eventName, GameObject? gameObject, string? tag = null, SoundCallbackType callbackFlag = 0,
        SoundCallback? callback = null, int seekTime = 0) =>
        AkGameObjectManager.RegisterGameObject(gameObject != null ? gameObject : VoiceGameObject, out ulong id)
            ? PostEventImp(eventName, id, tag.Or("Voice"), seekTime, callbackFlag, callback)
            : InValidPlayingID;

    /// <summary>Heard by the interface's own listener, when there is one.</summary>
    public uint PlayUISound(string eventName, GameObject? gameObject, string? tag = null, int seekTime = 0)
    {
        // Registration must succeed before the dictionary is indexed below, which would throw for
        // an id without an entry.
        if (!IsInited || !RegisterEmitter(gameObject, out ulong id))
            return InValidPlayingID;
        AkGameObjectManager registry = AkGameObjectManager;
        if (gameObject != null)
        {
            // Set even while the interface's listener is off; only the routing below depends on
            // IsEnableUIListener.
            registry.AkGameObjectInfoDict[id].IsUseUIListener = true;
            if (registry.IsEnableUIListener)
                registry.SetEmitterListener(id, registry.UIListenerID);
        }
        else if (registry.IsEnableUIListener)
        {
            // Replaces the sound emitter's id: without an object the sound is posted on the
            // interface's listener itself. While that listener is off, the sound emitter keeps it.
            id = registry.UIListenerID;
        }
        return PostEventImp(eventName, id, tag.Or("UI"), seekTime);
    }

    public uint PostEvent(uint eventID, GameObject? gameObject, SoundCallbackType callbackFlags = 0, SoundCallback? callback = null,
        object? callbackCookie = null)
    {
        if (!IsInited)
            return InValidPlayingID;
        // A missing object is an error here, where PlaySound would use the sound emitter.
        if (gameObject == null)
        {
            Fail("游戏对象为空.");
            return InValidPlayingID;
        }
        // An unknown event id gives an empty name, already logged by the lookup, and so ends the
        // post before the object is registered. The name is needed because PostEventImp finds the
        // event's banks by it.
        return GetEventNameFromID(eventID) is { Length: > 0 } eventName && RegisterEmitter(gameObject, out ulong id)
            ? PostEventImp(eventName, id, null, 0, callbackFlags, callback, callbackCookie)
            : InValidPlayingID;
    }

    public uint PostEventImp(string eventName, ulong akGameObjectID, string? tag = null, int seekTime = 0,
        SoundCallbackType callbackFlag = 0, SoundCallback? callback = null, object? callbackCookie = null)
    {
        // The default goes in before the check, so that blocking SoundTag also stops sounds posted
        // without a tag.
        tag = tag.Or(WwiseDefine.SoundTag);
        // Admits is asked first, so a blocked tag or an unregistered target loads no banks.
        if (!Admits(tag, akGameObjectID) || !LoadAudioResource(eventName, out WwiseAkEvent? wwiseAkEvent))
            return InValidPlayingID;
        uint playingID = SoundSystem.PostEvent(wwiseAkEvent.ID, akGameObjectID, callbackFlag, callback, callbackCookie);
        return Track(playingID, wwiseAkEvent, tag, seekTime);
    }

    /// <summary>True when at least one of the event's banks is there.</summary>
    public bool LoadAudioResource(string eventName, [NotNullWhen(true)] out WwiseAkEvent? wwiseAkEvent)
    {
        if (!GetEventDependencyInfo(eventName, out wwiseAkEvent))
            return false;
        // The handlers get a newly built set, which they may change without touching the event's
        // record.
        OnPostEventPreloadResource?.Invoke([.. FilesOf(wwiseAkEvent)]);
        bool any = false;
        // |= tries every bank, even after one has loaded. With three banks of which the second
        // fails, the answer is still true; with no banks at all it is false.
        foreach (string bank in wwiseAkEvent.SoundBankList)
            any |= WwiseResourceManager.LoadSoundBank(bank);
        return any;
    }

    /// <summary>The object's id, or without one the sound emitter's.</summary>
    internal bool RegisterEmitter(GameObject? gameObject, out ulong id) =>
        AkGameObjectManager.RegisterGameObject(gameObject != null ? gameObject : SoundGameObject, out id);

    /// <summary>
    /// The id is filled in even when placing fails, so callers must go by the returned value.
    /// </summary>
    internal bool PlaceEmitter(Vector3 position, out ulong id)
    {
        id = AkGameObjectManager.AllocateFreeAutoRegisterAkGameObject();
        return AkGameObjectManager.SetAkGameObjectPosition(id, position);
    }

    /// <summary>What follows every post: the seek, and the entries that keep its banks loaded. Answers the playing id.</summary>
    internal uint Track(uint playingID, WwiseAkEvent wwiseAkEvent, string? tag, int seekTime = 0, string externalSourceHash = "")
    {
        // A refused post must leave no entry and no bank reference, as there is no sound behind
        // it.
        if (playingID == InValidPlayingID)
            return playingID;
        // 0 means the start, so no seek is sent.
        if (seekTime != 0)
            SoundSystem.Seek(playingID, seekTime);
        WwisePlayingIDManager.AddPlayingID(playingID, tag, externalSourceHash);
        // One reference for each bank under the same playing id: an event with two banks adds two.
        foreach (string bank in wwiseAkEvent.SoundBankList)
            WwiseResourceManager.AddSoundBankReference(bank, playingID);
        return playingID;
    }
}
