/*
 * Passes settings on to the class that keeps them: parameters, states, switches and object volumes
 * to the provider, bus volumes and mutes to the runtime settings, listeners and object positions
 * to AkGameObjectManager. The position updates and the listener switches test IsWwiseRunning first
 * and do nothing without a running engine. The parameter and volume calls have no such test, so
 * their result comes from the class behind them. No values are stored here.
 */
using System.Numerics;
using Engine;
using static Tulk.Audio.WwiseDefine;

namespace Tulk.Audio;

/// <summary>Parameters, volumes, listeners and emitters.</summary>
public sealed partial class WwiseAudioManager
{
    public GameObject? DefaultListener => AkGameObjectManager.DefaultListener;

    public ulong UIListenerID => AkGameObjectManager.UIListenerID;

    public bool IsEnableUIListener => AkGameObjectManager.IsEnableUIListener;

    /// <summary>
    /// The three default emitters are read from the current provider at each call. UnInit drops
    /// that provider, so read them again after a restart through UnInit and Init instead of keeping
    /// the reference.
    /// </summary>
    public GameObject? DefaultSoundEmitter => WwiseProvider.SoundGameObject;

    public GameObject? DefaultMusicEmitter => WwiseProvider.MusicGameObject;

    public GameObject? DefaultVoiceEmitter => WwiseProvider.VoiceGameObject;

    /// <summary>
    /// A default argument has to be a constant, and the compiler copies it into each caller. After
    /// a change to NoTransition, code that calls this has to be built again.
    /// </summary>
    public bool SetRTPC(string? rtpcName, float value, GameObject? gameObject = null, int valueChangeDuration = WwiseProvider.NoTransition,
        bool bypassInternalValueInterpolation = false) =>
        WwiseProvider.SetRTPC(rtpcName, value, gameObject, valueChangeDuration, bypassInternalValueInterpolation);

    /// <summary>
    /// Aims at one playing id where SetRTPC takes a game object, so two sounds on the same object
    /// can be given different values.
    /// </summary>
    public bool SetRTPCByPlayingID(string? rtpcName, float value, uint playingID, int valueChangeDuration = WwiseProvider.NoTransition,
        bool bypassInternalValueInterpolation = false) =>
        WwiseProvider.SetRTPCByPlayingID(rtpcName, value, playingID, valueChangeDuration, bypassInternalValueInterpolation);

    /// <summary>
    /// Takes no game object, unlike SetSwitch.
    /// </summary>
    public bool SetState(string stateGroup, string stateName) => WwiseProvider.SetState(stateGroup, stateName);

    public bool SetSwitch(string switchGroup, string switchName, GameObject? gameObject = null) =>
        WwiseProvider.SetSwitch(switchGroup, switchName, gameObject);

    public bool SetSwitch(string switchGroup, string switchName, ulong akGameObjectID) =>
        WwiseProvider.SetSwitch(switchGroup, switchName, akGameObjectID);

    public bool SetGameObjectVolume(GameObject? gameObject, float volume) => WwiseProvider.SetGameObjectVolume(gameObject, volume);

    public void SetVolume(VolumeBusType volumeBusType, float volume, bool changeImmediately = false) =>
        WwiseRuntimeSettingManager.SetVolume(volumeBusType, volume, changeImmediately);

    public void SetMute(VolumeBusType volumeBusType, bool mute) => WwiseRuntimeSettingManager.SetMute(volumeBusType, mute);

    public void SetKeepRenderingDuringFocusLoss(bool keepRenderingDuringFocusLoss) =>
        WwiseRuntimeSettingManager.IsKeepRenderingDuringFocusLoss = keepRenderingDuringFocusLoss;

    public bool GetKeepRenderingDuringFocusLoss() => WwiseRuntimeSettingManager.IsKeepRenderingDuringFocusLoss;

    /// <summary>
    /// Leaves listenerObject at null, so AkGameObjectManager decides which listener is meant.
    /// </summary>
    public bool UpdateAudioListenerLocation(Vector3 position, Quaternion rotation) => UpdateListenerPosition(position, rotation);

    public bool UpdateListenerPosition(Vector3 position, Quaternion rotation, GameObject? listenerObject = null) =>
        IsWwiseRunning && AkGameObjectManager.UpdateListenerPosition(position, rotation, listenerObject);

    /// <summary>
    /// The first argument's type picks the overload: a Vector3 alone passes on only a position, a
    /// Quaternion alone only a rotation.
    /// </summary>
    public bool UpdateListenerPosition(Vector3 position, GameObject? listenerObject = null) =>
        IsWwiseRunning && AkGameObjectManager.UpdateListenerPosition(position, listenerObject);

    public bool UpdateListenerPosition(Quaternion rotation, GameObject? listenerObject = null) =>
        IsWwiseRunning && AkGameObjectManager.UpdateListenerPosition(rotation, listenerObject);

    public bool EnableUIListener() => IsWwiseRunning && AkGameObjectManager.EnableUIListener();

    public void EnableSpatialAudio(bool enable)
    {
        if (IsWwiseRunning)
            AkGameObjectManager.EnableSpatialAudio(enable);
    }

    public bool SetAkGameObjectPosition(ulong akGameObjectID, Vector3 position) =>
        IsWwiseRunning && AkGameObjectManager.SetAkGameObjectPosition(akGameObjectID, position);

    /// <summary>
    /// Takes the direction as two vectors, forward and up, where the shorter overload passes on the
    /// position alone.
    /// </summary>
    public bool SetAkGameObjectPosition(ulong akGameObjectID, Vector3 position, Vector3 forward, Vector3 up) =>
        IsWwiseRunning && AkGameObjectManager.SetAkGameObjectPosition(akGameObjectID, position, forward, up);

    /// <summary>
    /// With no running check before it, the call is made in either state, and the out id is
    /// whatever the manager sets.
    /// </summary>
    public bool AutoRegisterAkGameObject(out ulong akGameObjectID, string? name = null) =>
        AkGameObjectManager.AutoRegisterAkGameObject(out akGameObjectID, name);
}
