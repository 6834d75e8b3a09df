/*
 * Passes player settings on to the sound engine. Volume goes out as a game parameter named after
 * the bus, such as "RTPC_Master_Volume", and mute as an event posted on the provider's own sound
 * object.
 */
using SoundEngine;
using static Tulk.Audio.WwiseDefine;

namespace Tulk.Audio;

/// <summary>What a player sets while the game runs.</summary>
public sealed class WwiseRuntimeSettingManager
{
    private bool m_isKeepRenderingDuringFocusLoss = true;

    public static WwiseRuntimeSettingManager Instance { get; } = new();

    public bool IsKeepRenderingDuringFocusLoss
    {
        get => m_isKeepRenderingDuringFocusLoss;
        // One assignment sets both the engine and the copy that the getter reads.
        set => SoundController.PlaysWithoutFocus = m_isKeepRenderingDuringFocusLoss = value;
    }

    /// <param name="volume">As the bank's curve takes it: 0 to 100 in ours.</param>
    public bool SetVolume(VolumeBusType volumeBusType, float volume, bool changeImmediately = false) =>
        WwiseProvider.Current.SetRTPC($"RTPC_{volumeBusType}_Volume", volume, null, changeImmediately ? 0 : WwiseProvider.NoTransition,
            changeImmediately);

    public bool SetMute(VolumeBusType volumeBusType, bool mute)
    {
        // Refused before anything is posted, so the master bus stays as it is.
        if (volumeBusType == VolumeBusType.Master)
        {
            WwiseLogManager.PrintLog("[WwiseRuntimeSettingManager] 不支持设置主总线的静音状态.");
            return false;
        }
        WwiseProvider provider = WwiseProvider.Current;
        // The bus name completes the event's name, so the banks must hold a "Mute" and an "UnMute"
        // event for each bus used here.
        return provider.PlaySound((mute ? "Mute" : "UnMute") + volumeBusType, provider.SoundGameObject, "System") != InValidPlayingID;
    }
}
