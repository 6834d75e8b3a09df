using Bridge = kelprtc.RTCEngineCXXBridge;

namespace kelprtc;

// Voice effects, frame callbacks and recording.
public sealed partial class RTCEngine
{
    public int SetVoiceReverbType(VoiceReverbType voiceReverb) =>
        Begin($"VoiceReverbType: {voiceReverb}", missing: NoAudio) ? Bridge.SetVoiceReverbType(_videoEngine, voiceReverb) : -1;

    public int SetVoiceChangerType(VoiceChangerType voice_changer) =>
        Begin($"voice_changer: {voice_changer}") ? Bridge.SetVoiceChangerType(_videoEngine, voice_changer) : -1;

    public int SetLocalVoicePitch(int pitch) => Begin($"pitch: {pitch}") ? Bridge.SetLocalVoicePitch(_videoEngine, pitch) : -1;

    public int SetLocalVoiceEqualization(VoiceEqualizationConfig config) =>
        Begin($"VoiceEqualizationConfig: {config}") ? Bridge.SetLocalVoiceEqualization(_videoEngine, config) : -1;

    public int SetLocalVoiceReverbParam(VoiceReverbConfig param) =>
        Begin($"VoiceReverbConfig room_size: {param.room_size},pre_delay: {param.pre_delay},wet_gain: {param.wet_gain}," +
            $"dry_gain: {param.dry_gain},decay_time: {param.decay_time},damping: {param.damping}")
            ? Bridge.SetLocalVoiceReverbParam(_videoEngine, param)
            : -1;

    public int EnableLocalVoiceReverb(bool enable) =>
        Begin($"enable: {enable}") ? Bridge.EnableLocalVoiceReverb(_videoEngine, enable) : -1;

    public int EnableAudioFrameCallback(AudioFrameCallbackMethod method, AudioFormat format) =>
        Begin($"AudioFrameCallbackMethod: {method}, AudioFormat: {format}")
            ? Bridge.EnableAudioFrameCallback(_videoEngine, method, format)
            : -1;

    public int DisableAudioFrameCallback(AudioFrameCallbackMethod method) =>
        Begin($"AudioFrameCallbackMethod: {method}") ? Bridge.DisableAudioFrameCallback(_videoEngine, method) : -1;

    public int StartAudioRecording(AudioRecordingConfig config) =>
        Begin($"absolute_file_name: {config.absolute_file_name}, frame_source: {config.frame_source}," +
            $" sample_rate: {config.sample_rate}, channel: {config.channel}, quality: {config.quality}")
            ? Bridge.StartAudioRecording(_videoEngine, config)
            : -1;

    public int StopAudioRecording() => Begin() ? Bridge.StopAudioRecording(_videoEngine) : -1;

    public int SendStreamSyncInfo(byte[]? data, int length, int stream_index, int repeat_count) =>
        Begin($"data: {RTCUtils.Decode(data)}, length: {length}, streamIndex: {stream_index}, repeatCount: {repeat_count}")
        && RTCUtils.CheckLength(length, data)
            ? Bridge.SendStreamSyncInfo(_videoEngine, stream_index, data, length, repeat_count)
            : -1;

    public int EnableAudioProcessor(AudioProcessorMethod method, AudioFormat format) =>
        Begin($"AudioProcessMethod: {method}, AudioFormat: {format}") ? Bridge.EnableAudioProcessor(_videoEngine, method, format) : -1;

    public int DisableAudioProcessor(AudioProcessorMethod method) =>
        Begin($"AudioProcessMethod: {method}") ? Bridge.DisableAudioProcessor(_videoEngine, method) : -1;
}
