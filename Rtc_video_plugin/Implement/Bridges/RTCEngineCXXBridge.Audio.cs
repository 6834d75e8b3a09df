using Engine.Native;

namespace kelprtc;

// Capture, playback and routing.
public static unsafe partial class RTCEngineCXXBridge
{
    private static readonly NativeFunction CXX_KelpRTCEnableExternalSoundCard = new(libname, "KelpRTCEnableExternalSoundCard");
    private static readonly NativeFunction CXX_KelpRTCEnableAGC = new(libname, "KelpRTCEnableAGC");
    private static readonly NativeFunction CXX_KelpRTCMuteAudioCapture = new(libname, "KelpRTCMuteAudioCapture");
    private static readonly NativeFunction CXX_KelpRTCSetCaptureVolume = new(libname, "KelpRTCSetCaptureVolume");
    private static readonly NativeFunction CXX_KelpRTCSetPlaybackVolume = new(libname, "KelpRTCSetPlaybackVolume");
    private static readonly NativeFunction CXX_KelpRTCStartAudioCapture = new(libname, "KelpRTCStartAudioCapture");
    private static readonly NativeFunction CXX_KelpRTCStopAudioCapture = new(libname, "KelpRTCStopAudioCapture");
    private static readonly NativeFunction CXX_KelpRTCSetAudioProfile = new(libname, "KelpRTCSetAudioProfile");
    private static readonly NativeFunction CXX_KelpRTCSetAudioScenario = new(libname, "KelpRTCSetAudioScenario");
    private static readonly NativeFunction CXX_KelpRTCSetAnsMode = new(libname, "KelpRTCSetAnsMode");
    private static readonly NativeFunction CXX_KelpRTCSetAudioRoute = new(libname, "KelpRTCSetAudioRoute");
    private static readonly NativeFunction CXX_KelpRTCSetDefaultAudioRoute = new(libname, "KelpRTCSetDefaultAudioRoute");
    private static readonly NativeFunction CXX_KelpRTCGetAudioRoute = new(libname, "KelpRTCGetAudioRoute");
    private static readonly NativeFunction CXX_KelpRTCEnableAudioPropertiesReport = new(libname, "KelpRTCEnableAudioPropertiesReport");
    private static readonly NativeFunction CXX_KelpRTCEnableVocalInstrumentBalance = new(libname, "KelpRTCEnableVocalInstrumentBalance");
    private static readonly NativeFunction CXX_KelpRTCSetAudioRenderType = new(libname, "KelpRTCSetAudioRenderType");
    private static readonly NativeFunction CXX_KelpRTCSetAudioSourceType = new(libname, "KelpRTCSetAudioSourceType");
    private static readonly NativeFunction CXX_KelpRTCPushExternalAudioFrame = new(libname, "KelpRTCPushExternalAudioFrame");
    private static readonly NativeFunction CXX_KelpRTCPullExternalAudioFrame = new(libname, "KelpRTCPullExternalAudioFrame");
    private static readonly NativeFunction CXX_KelpRTCSetRemoteAudioPlaybackVolume = new(libname, "KelpRTCSetRemoteAudioPlaybackVolume");
    private static readonly NativeFunction CXX_KelpRTCSetEarMonitorMode = new(libname, "KelpRTCSetEarMonitorMode");
    private static readonly NativeFunction CXX_KelpRTCSetEarMonitorVolume = new(libname, "KelpRTCSetEarMonitorVolume");

    public static int EnableExternalSoundCard(nint engine, bool enable) =>
        ((delegate* unmanaged<nint, bool, int>)CXX_KelpRTCEnableExternalSoundCard.Address)(engine, enable);

    public static int EnableAGC(nint engine, bool enable) =>
        ((delegate* unmanaged<nint, bool, int>)CXX_KelpRTCEnableAGC.Address)(engine, enable);

    public static int MuteAudioCapture(nint engine, StreamIndex index, bool mute) =>
        ((delegate* unmanaged<nint, StreamIndex, bool, int>)CXX_KelpRTCMuteAudioCapture.Address)(engine, index, mute);

    public static void SetCaptureVolume(nint engine, StreamIndex index, int volume) =>
        ((delegate* unmanaged<nint, StreamIndex, int, int>)CXX_KelpRTCSetCaptureVolume.Address)(engine, index, volume);

    public static void SetPlaybackVolume(nint engine, int volume) =>
        ((delegate* unmanaged<nint, int, int>)CXX_KelpRTCSetPlaybackVolume.Address)(engine, volume);

    public static void StartAudioCapture(nint engine) =>
        ((delegate* unmanaged<nint, int>)CXX_KelpRTCStartAudioCapture.Address)(engine);

    public static void StopAudioCapture(nint engine) =>
        ((delegate* unmanaged<nint, int>)CXX_KelpRTCStopAudioCapture.Address)(engine);

    public static void SetAudioProfile(nint engine, AudioProfileType audioProfile) =>
        ((delegate* unmanaged<nint, AudioProfileType, int>)CXX_KelpRTCSetAudioProfile.Address)(engine, audioProfile);

    public static void SetAudioScenario(nint engine, AudioScenarioType scenario) =>
        ((delegate* unmanaged<nint, AudioScenarioType, int>)CXX_KelpRTCSetAudioScenario.Address)(engine, scenario);

    public static int SetAnsMode(nint engine, AnsMode ans_mode) =>
        ((delegate* unmanaged<nint, AnsMode, int>)CXX_KelpRTCSetAnsMode.Address)(engine, ans_mode);

    public static int SetAudioRoute(nint engine, AudioRouteDevice device) =>
        ((delegate* unmanaged<nint, AudioRouteDevice, int>)CXX_KelpRTCSetAudioRoute.Address)(engine, device);

    public static int SetDefaultAudioRoute(nint engine, AudioRouteDevice route) =>
        ((delegate* unmanaged<nint, AudioRouteDevice, int>)CXX_KelpRTCSetDefaultAudioRoute.Address)(engine, route);

    public static AudioRouteDevice GetAudioRoute(nint engine) =>
        ((delegate* unmanaged<nint, AudioRouteDevice>)CXX_KelpRTCGetAudioRoute.Address)(engine);

    public static int EnableAudioPropertiesReport(nint engine, AudioPropertiesConfig config) =>
        ((delegate* unmanaged<nint, AudioPropertiesConfig, int>)CXX_KelpRTCEnableAudioPropertiesReport.Address)(engine, config);

    public static int EnableVocalInstrumentBalance(nint engine, bool enable) =>
        ((delegate* unmanaged<nint, bool, int>)CXX_KelpRTCEnableVocalInstrumentBalance.Address)(engine, enable);

    public static int SetAudioRenderType(nint engine, AudioRenderType type) =>
        ((delegate* unmanaged<nint, AudioRenderType, int>)CXX_KelpRTCSetAudioRenderType.Address)(engine, type);

    public static int SetAudioSourceType(nint engine, AudioSourceType sourceType) =>
        ((delegate* unmanaged<nint, AudioSourceType, int>)CXX_KelpRTCSetAudioSourceType.Address)(engine, sourceType);

    public static int PushExternalAudioFrame(nint engine, ref AudioFrameCallback frame) =>
        ((delegate* unmanaged<nint, ref AudioFrameCallback, int>)CXX_KelpRTCPushExternalAudioFrame.Address)(engine, ref frame);

    public static int PullExternalAudioFrame(nint engine, ref AudioFrameCallback frame) =>
        ((delegate* unmanaged<nint, ref AudioFrameCallback, int>)CXX_KelpRTCPullExternalAudioFrame.Address)(engine, ref frame);

    public static int SetRemoteAudioPlaybackVolume(nint engine, RemoteStreamKey key, int volume) =>
        ((delegate* unmanaged<nint, RemoteStreamKey, int, int>)CXX_KelpRTCSetRemoteAudioPlaybackVolume.Address)(engine, key, volume);

    public static int SetEarMonitorMode(nint engine, EarMonitorMode mode) =>
        ((delegate* unmanaged<nint, EarMonitorMode, int>)CXX_KelpRTCSetEarMonitorMode.Address)(engine, mode);

    public static int SetEarMonitorVolume(nint engine, int volume) =>
        ((delegate* unmanaged<nint, int, int>)CXX_KelpRTCSetEarMonitorVolume.Address)(engine, volume);
}
