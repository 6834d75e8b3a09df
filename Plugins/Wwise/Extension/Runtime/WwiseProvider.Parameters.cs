/*
 * Hands parameter, state, switch and volume changes from game code to the sound engine. The
 * setters that take names check them against the manifest's tables first, and turn them into ids
 * only for the engine call. Targets must be registered objects or known playing ids, so a refused
 * call never reaches the engine. An engine error comes back as false, and the setters with names
 * also log it.
 */
using Engine;
using SoundEngine;

namespace Tulk.Audio;

public sealed partial class WwiseProvider
{
    /// <summary>In place of a change's duration: the parameter moves as its bank says.</summary>
    public const int NoTransition = -1;

    /// <summary>For one object, or without one for all.</summary>
    /// <param name="valueChangeDuration">A duration above 0 counts as 0.</param>
    public bool SetRTPC(string? rtpcName, float value, GameObject? gameObject = null, int valueChangeDuration = NoTransition,
        bool bypassInternalValueInterpolation = false)
    {
        // Keeps this value when no object is given, because the && below then skips the
        // registration. The engine call receives it as the target that stands for all objects.
        ulong id = SoundIds.NoObject;
        if (!IsInited || !IsRTPCValid(rtpcName) || gameObject != null && !AkGameObjectManager.RegisterGameObject(gameObject, out id))
            return false;
        (int transition, bool bypass) = ChangeOf(valueChangeDuration, bypassInternalValueInterpolation);
        SoundResult result = SoundSystem.SetParameter(SoundIds.Of(rtpcName), value, id, transition, bypass);
        return result == SoundResult.Success || Fail($"设置RTPC\"{rtpcName}\"失败: \"{result}\".");
    }

    public bool SetRTPCByPlayingID(string? rtpcName, float value, uint playingID, int valueChangeDuration = NoTransition,
        bool bypassInternalValueInterpolation = false)
    {
        // The object found is thrown away: the lookup serves only to refuse a playing id that the
        // manager cannot match to an object.
        if (!IsInited || !IsRTPCValid(rtpcName) || !WwisePlayingIDManager.GetAkGameObjectFromPlayingID(playingID, out _))
            return false;
        (int transition, bool bypass) = ChangeOf(valueChangeDuration, bypassInternalValueInterpolation);
        SoundResult result = SoundSystem.SetParameterOfPlayingId(SoundIds.Of(rtpcName), value, playingID, transition, bypass);
        return result == SoundResult.Success || Fail($"设置RTPC失败: \"{result}\"; RTPC名: \"{rtpcName}\".");
    }

    public bool SetState(string stateGroup, string state)
    {
        // IsInited comes first, so a call made too early returns false without logging the names
        // as unknown.
        if (!IsInited || !IsStateGroupValid(stateGroup, state))
            return false;
        SoundResult result = SoundSystem.SetState(SoundIds.Of(stateGroup), SoundIds.Of(state));
        return result == SoundResult.Success || Fail($"设置状态失败: \"{result}\"; 组名: \"{stateGroup}\", 值名: \"{state}\".");
    }

    /// <summary>
    /// A null object means the sound emitter here, not all objects as in SetRTPC.
    /// </summary>
    public bool SetSwitch(string switchGroup, string switchName, GameObject? gameObject) =>
        RegisterEmitter(gameObject, out ulong id) && SetSwitch(switchGroup, switchName, id);

    /// <summary>
    /// Registers nothing itself: an id that is not yet registered is refused, while the overload
    /// above registers its object first.
    /// </summary>
    public bool SetSwitch(string switchGroup, string switchName, ulong akGameObjectID)
    {
        if (!IsInited || !IsSwitchGroupValid(switchGroup, switchName) || !AkGameObjectManager.IsAkGameObjectRegister(akGameObjectID))
            return false;
        SoundResult result = SoundSystem.SetSwitch(SoundIds.Of(switchGroup), SoundIds.Of(switchName), akGameObjectID);
        return result == SoundResult.Success
            || Fail($"设置切换失败: \"{result}\"; 组名: \"{switchGroup}\", 值名: \"{switchName}\", Ak游戏对象ID: \"{akGameObjectID}\".");
    }

    /// <summary>0 to 1, on all that the default listener hears of the object.</summary>
    public bool SetGameObjectVolume(GameObject? gameObject, float volume) =>
        IsInited && DefaultListener != null && AkGameObjectManager.RegisterGameObject(gameObject, out ulong id)
        && SoundSystem.SetOutputVolume(id, AkGameObjectManager.DefaultListenerID, Math.Clamp(volume, 0, 1)) == SoundResult.Success;

    /// <summary>
    /// The caller's bypass counts only along with an explicit duration: (0, true) stays (0, true),
    /// but (NoTransition, true) becomes (0, false).
    /// </summary>
    private static (int Transition, bool Bypass) ChangeOf(int duration, bool bypass) =>
        duration == NoTransition ? (0, false) : (Math.Min(duration, 0), bypass);
}
