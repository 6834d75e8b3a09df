/*
 * Guards the way to WwiseExternalSourceManager, which does the playing. Each overload first checks
 * IsWwiseRunning, and without it answers InValidPlayingID and leaves the manager alone. The
 * overloads differ in what names the sound, a key or its bytes, and in where it plays. The other
 * arguments are handed through unchanged, nulls included.
 */
using System.Numerics;
using Engine;
using SoundEngine;

namespace Tulk.Audio;

/// <summary>Sound data from outside the banks: by its key or as bytes; on an object, on an id or at a place.</summary>
public sealed partial class WwiseAudioManager
{
    public Dictionary<string, uint> ExternalSourceEventInfoDict => WwiseExternalSourceManager.ExternalSourceEventInfoDict;

    /// <summary>
    /// Nothing is kept for later: a call made before the engine runs is lost, and the caller must
    /// repeat it.
    /// </summary>
    public uint PlayExternalSource(string? externalSourceHash, GameObject? gameObject, string? externalSourceEvent = null,
        string? tag = null, int seekTime = 0, SoundCallbackType callbackFlag = 0, SoundCallback? callback = null, object? callbackCookie = null) =>
        IsWwiseRunning
            ? WwiseExternalSourceManager.PlayExternalSource(externalSourceHash, gameObject, externalSourceEvent, tag, seekTime,
                callbackFlag, callback, callbackCookie)
            : InValidPlayingID;

    /// <summary>
    /// For callers that hold only the engine's object id and no GameObject.
    /// </summary>
    public uint PlayExternalSource(string? externalSourceHash, ulong akGameObjectID, string? externalSourceEvent = null,
        string? tag = null, int seekTime = 0, SoundCallbackType callbackFlag = 0, SoundCallback? callback = null, object? callbackCookie = null) =>
        IsWwiseRunning
            ? WwiseExternalSourceManager.PlayExternalSource(externalSourceHash, akGameObjectID, externalSourceEvent, tag, seekTime,
                callbackFlag, callback, callbackCookie)
            : InValidPlayingID;

    /// <summary>
    /// The manager supplies the object id for the place, and the caller gets it back through
    /// akGameObjectID.
    /// </summary>
    public uint PlayExternalSource(string? externalSourceHash, Vector3 position, out ulong akGameObjectID, string? externalSourceEvent = null,
        string? tag = null, int seekTime = 0, SoundCallbackType callbackFlag = 0, SoundCallback? callback = null, object? callbackCookie = null)
    {
        // Set before the check, since the manager fills it only when it is called. With the engine
        // down the caller gets NoObject together with InValidPlayingID.
        akGameObjectID = SoundIds.NoObject;
        return IsWwiseRunning
            ? WwiseExternalSourceManager.PlayExternalSource(
                externalSourceHash, position, out akGameObjectID, externalSourceEvent, tag, seekTime, callbackFlag, callback, callbackCookie)
            : InValidPlayingID;
    }

    /// <summary>
    /// The sound comes from the caller's bytes here, so no key is involved.
    /// </summary>
    public uint PlayExternalSource(byte[]? data, GameObject? gameObject, string? externalSourceEvent = null,
        string? tag = null, int seekTime = 0, SoundCallbackType callbackFlag = 0, SoundCallback? callback = null, object? callbackCookie = null) =>
        IsWwiseRunning
            ? WwiseExternalSourceManager.PlayExternalSource(data, gameObject, externalSourceEvent, tag, seekTime, callbackFlag, callback,
                callbackCookie)
            : InValidPlayingID;

    public uint PlayExternalSource(byte[]? data, ulong akGameObjectID, string? externalSourceEvent = null,
        string? tag = null, int seekTime = 0, SoundCallbackType callbackFlag = 0, SoundCallback? callback = null, object? callbackCookie = null) =>
        IsWwiseRunning
            ? WwiseExternalSourceManager.PlayExternalSource(data, akGameObjectID, externalSourceEvent, tag, seekTime, callbackFlag,
                callback, callbackCookie)
            : InValidPlayingID;

    public uint PlayExternalSource(byte[]? data, Vector3 position, out ulong akGameObjectID, string? externalSourceEvent = null,
        string? tag = null, int seekTime = 0, SoundCallbackType callbackFlag = 0, SoundCallback? callback = null, object? callbackCookie = null)
    {
        // As with a key: NoObject stands unless the manager is reached and writes its own id.
        akGameObjectID = SoundIds.NoObject;
        return IsWwiseRunning
            ? WwiseExternalSourceManager.PlayExternalSource(
                data, position, out akGameObjectID, externalSourceEvent, tag, seekTime, callbackFlag, callback, callbackCookie)
            : InValidPlayingID;
    }

    public bool GetExternalSourcePlayPosition(uint playingID, out int sourcePosition)
    {
        // Gives -1 with false when the engine is not running, because && then skips the manager.
        // Otherwise both the position and the answer are the manager's, so check the result before
        // using the position.
        sourcePosition = -1;
        return IsWwiseRunning && WwiseExternalSourceManager.GetExternalSourcePlayPosition(playingID, out sourcePosition);
    }
}
