using Bridge = kelprtc.RTCEngineCXXBridge;

namespace kelprtc;

// Capture, playback and routing.
public sealed partial class RTCEngine
{
    public int EnableExternalSoundCard(bool enable) =>
        Begin($"enable: {enable}", "EnableExternalSoundCard:") ? Bridge.EnableExternalSoundCard(_videoEngine, enable) : -1;

    public int EnableAGC(bool enable) => Begin($"enable: {enable}", "enableAGC:") ? Bridge.EnableAGC(_videoEngine, enable) : -1;

    public int MuteAudioCapture(StreamIndex index, bool mute) =>
        Begin($"index: {index}, mute: {mute}") ? Bridge.MuteAudioCapture(_videoEngine, index, mute) : -1;

    public void SetCaptureVolume(StreamIndex index, int volume)
    {
        if (Begin($"index: {index}, volume: {volume}"))
            Bridge.SetCaptureVolume(_videoEngine, index, volume);
    }

    public void SetPlaybackVolume(int volume)
    {
        if (Begin($"volume: {volume}"))
            Bridge.SetPlaybackVolume(_videoEngine, volume);
    }

    public void StartAudioCapture()
    {
        if (Begin())
            Bridge.StartAudioCapture(_videoEngine);
    }

    public void StopAudioCapture()
    {
        if (Begin())
            Bridge.StopAudioCapture(_videoEngine);
    }

    public void SetAudioProfile(AudioProfileType audioProfile)
    {
        if (Begin($"AudioProfileType: {audioProfile}"))
            Bridge.SetAudioProfile(_videoEngine, audioProfile);
    }

    public void SetAudioScenario(AudioScenarioType scenario)
    {
        if (Begin($"AudioScenrioType: {scenario}"))
            Bridge.SetAudioScenario(_videoEngine, scenario);
    }

    public int SetAnsMode(AnsMode ans_mode) => Begin($"AnsMode: {ans_mode}") ? Bridge.SetAnsMode(_videoEngine, ans_mode) : -1;

    public int EnableAudioPropertiesReport(AudioPropertiesConfig config) =>
        Begin($"interval: {config.Interval}, enableSpectrum: {config.EnableSpectrum}, enableVad: {config.EnableVad}")
            ? Bridge.EnableAudioPropertiesReport(_videoEngine, config)
            : -1;

    public void SetEarMonitorMode(EarMonitorMode mode)
    {
        if (Begin($"EarMonitorMode: {mode}", missing: NoAudio))
            Bridge.SetEarMonitorMode(_videoEngine, mode);
    }

    public void SetEarMonitorVolume(int volume)
    {
        if (Begin($"volume: {volume}", missing: NoAudio))
            Bridge.SetEarMonitorVolume(_videoEngine, volume);
    }

    public void EnableVocalInstrumentBalance(bool enable)
    {
        if (Begin($"enable: {enable}"))
            Bridge.EnableVocalInstrumentBalance(_videoEngine, enable);
    }

    public int SetRemoteAudioPlaybackVolume(RemoteStreamKey key, int volume) =>
        Begin($"room_id: {key.RoomID}, user_id: {key.UserID}, volume: {volume} index:{key.streamIndex}", missing: null)
            ? Bridge.SetRemoteAudioPlaybackVolume(_videoEngine, key, volume)
            : -1;

    public int SetDefaultAudioRoute(AudioRouteDevice route) =>
        Begin($"AudioRouteDevice: {route}") ? Bridge.SetDefaultAudioRoute(_videoEngine, route) : -1;

    public int SetAudioRoute(AudioRouteDevice device) =>
        Begin($"AudioRouteDevice: {device}") ? Bridge.SetAudioRoute(_videoEngine, device) : -1;

    public AudioRouteDevice GetAudioRoute() => Begin() ? Bridge.GetAudioRoute(_videoEngine) : AudioRouteDevice.kAudioRouteDefault;

    public int SetAudioRenderType(AudioRenderType type) =>
        Begin($"audio render type: {type}") ? Bridge.SetAudioRenderType(_videoEngine, type) : -1;

    public void SetAudioSourceType(AudioSourceType sourceType)
    {
        if (Begin($"type: {sourceType}"))
            Bridge.SetAudioSourceType(_videoEngine, sourceType);
    }
}
