using Engine.Native;

namespace kelprtc;

// Voice effects, frame callbacks and recording.
public static unsafe partial class RTCEngineCXXBridge
{
    private static readonly NativeFunction CXX_KelpRTCSetVoiceReverbType = new(libname, "KelpRTCSetVoiceReverbType");
    private static readonly NativeFunction CXX_KelpRTCSetVoiceChangerType = new(libname, "KelpRTCSetVoiceChangerType");
    private static readonly NativeFunction CXX_KelpRTCSetLocalVoicePitch = new(libname, "KelpRTCSetLocalVoicePitch");
    private static readonly NativeFunction CXX_KelpRTCSetLocalVoiceEqualization = new(libname, "KelpRTCSetLocalVoiceEqualization");
    private static readonly NativeFunction CXX_KelpRTCSetLocalVoiceReverbParam = new(libname, "KelpRTCSetLocalVoiceReverbParam");
    private static readonly NativeFunction CXX_KelpRTCEnableLocalVoiceReverb = new(libname, "KelpRTCEnableLocalVoiceReverb");
    private static readonly NativeFunction CXX_KelpRTCEnableAudioFrameCallback = new(libname, "KelpRTCEnableAudioFrameCallback");
    private static readonly NativeFunction CXX_KelpRTCDisableAudioFrameCallback = new(libname, "KelpRTCDisableAudioFrameCallback");
    private static readonly NativeFunction CXX_KelpRTCEnableAudioProcessor = new(libname, "KelpRTCEnableAudioProcessor");
    private static readonly NativeFunction CXX_KelpRTCDisableAudioProcessor = new(libname, "KelpRTCDisableAudioProcessor");
    private static readonly NativeFunction CXX_KelpRTCStartAudioRecording = new(libname, "KelpRTCStartAudioRecording");
    private static readonly NativeFunction CXX_KelpRTCStopAudioRecording = new(libname, "KelpRTCStopAudioRecording");
    private static readonly NativeFunction CXX_KelpRTCSendStreamSyncInfo = new(libname, "KelpRTCSendStreamSyncInfo");

    public static int SetVoiceReverbType(nint engine, VoiceReverbType voiceReverb) =>
        ((delegate* unmanaged<nint, VoiceReverbType, int>)CXX_KelpRTCSetVoiceReverbType.Address)(engine, voiceReverb);

    public static int SetVoiceChangerType(nint engine, VoiceChangerType voice_changer) =>
        ((delegate* unmanaged<nint, VoiceChangerType, int>)CXX_KelpRTCSetVoiceChangerType.Address)(engine, voice_changer);

    public static int SetLocalVoicePitch(nint engine, int pitch) =>
        ((delegate* unmanaged<nint, int, int>)CXX_KelpRTCSetLocalVoicePitch.Address)(engine, pitch);

    public static int SetLocalVoiceEqualization(nint engine, VoiceEqualizationConfig config) =>
        ((delegate* unmanaged<nint, VoiceEqualizationConfig, int>)CXX_KelpRTCSetLocalVoiceEqualization.Address)(engine, config);

    public static int SetLocalVoiceReverbParam(nint engine, VoiceReverbConfig param) =>
        ((delegate* unmanaged<nint, VoiceReverbConfig, int>)CXX_KelpRTCSetLocalVoiceReverbParam.Address)(engine, param);

    public static int EnableLocalVoiceReverb(nint engine, bool enable) =>
        ((delegate* unmanaged<nint, bool, int>)CXX_KelpRTCEnableLocalVoiceReverb.Address)(engine, enable);

    public static int EnableAudioFrameCallback(nint engine, AudioFrameCallbackMethod method, AudioFormat format) =>
        ((delegate* unmanaged<nint, AudioFrameCallbackMethod, AudioFormat, int>)CXX_KelpRTCEnableAudioFrameCallback.Address)(
            engine, method, format);

    public static int DisableAudioFrameCallback(nint engine, AudioFrameCallbackMethod method) =>
        ((delegate* unmanaged<nint, AudioFrameCallbackMethod, int>)CXX_KelpRTCDisableAudioFrameCallback.Address)(engine, method);

    public static int EnableAudioProcessor(nint engine, AudioProcessorMethod method, AudioFormat format) =>
        ((delegate* unmanaged<nint, AudioProcessorMethod, AudioFormat, int>)CXX_KelpRTCEnableAudioProcessor.Address)(
            engine, method, format);

    public static int DisableAudioProcessor(nint engine, AudioProcessorMethod method) =>
        ((delegate* unmanaged<nint, AudioProcessorMethod, int>)CXX_KelpRTCDisableAudioProcessor.Address)(engine, method);

    public static int StartAudioRecording(nint engine, AudioRecordingConfig config) =>
        ((delegate* unmanaged<nint, AudioRecordingConfig, int>)CXX_KelpRTCStartAudioRecording.Address)(engine, config);

    public static int StopAudioRecording(nint engine) =>
        ((delegate* unmanaged<nint, int>)CXX_KelpRTCStopAudioRecording.Address)(engine);

    public static int SendStreamSyncInfo(nint engine, int stream_index, byte[]? data, int length, int repeat_count) =>
        ((delegate* unmanaged<nint, int, byte[]?, int, int, int>)CXX_KelpRTCSendStreamSyncInfo.Address)(
            engine, stream_index, data, length, repeat_count);
}
