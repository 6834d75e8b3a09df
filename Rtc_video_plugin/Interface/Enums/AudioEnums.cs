/*
 * Names the numeric codes for audio settings, audio callbacks and stream states. The numbers are
 * written out, so lines can be moved freely, but a changed number changes what the other side of
 * the bridge reads. A C# enum can also hold a number without a name, so a switch over a received
 * value needs a default branch.
 */
namespace kelprtc;

/// <summary>
/// The numbers do not rise with quality or channel count: HDMono is 5 but HD is 3. Compare for
/// equality, not with less or greater.
/// </summary>
public enum AudioProfileType
{
    kAudioProfileTypeDefault = 0,
    kAudioProfileTypeFluent = 1,
    kAudioProfileTypeStandard = 2,
    kAudioProfileTypeHD = 3,
    kAudioProfileTypeStandardStereo = 4,
    kAudioProfileTypeHDMono = 5,
}

public enum AudioScenarioType
{
    kAudioScenarioTypeDefault = 0,
    kAudioScenarioTypeChatRoom = 1,
    kAudioScenarioTypeGameStreaming = 2,
    kAudioScenarioTypeChorus = 3,
    kAudioScenarioTypeEducation = 4,
    kAudioScenarioTypeAiClient = 5,
}

public enum AudioReportMode
{
    kAudioReportModeNormal = 0,
    kAudioReportModeDisconnect = 1,
    kAudioReportModeReset = 2,
}

public enum AudioPropertiesMode
{
    kAudioPropertiesModeMicrophone = 0,
    kAudioPropertiesModeAudioMixing = 1,
}

/// <summary>
/// Not interchangeable with AudioProcessorMethod, though the names look alike. The remote user is 3
/// here and 2 there, so casting 3 across would select the ear monitor.
/// </summary>
public enum AudioFrameCallbackMethod
{
    kAudioFrameCallbackRecord = 0,
    kAudioFrameCallbackPlayback = 1,
    kAudioFrameCallbackMixed = 2,
    kAudioFrameCallbackRemoteUser = 3,
    kAudioFrameCallbackRecordScreen = 4,
    kAudioFrameCallbackCaptureMixed = 5,
}

public enum AudioProcessorMethod
{
    kAudioFrameProcessorRecord = 0,
    kAudioFrameProcessorPlayback = 1,
    kAudioFrameProcessorRemoteUser = 2,
    kAudioFrameProcessorEarMonitor = 3,
    kAudioFrameSourceScreen = 4,
}

/// <summary>
/// Apart from Auto, the number is the rate in samples per second and can be used in arithmetic.
/// Auto is -1 and must be handled first, or a computed buffer size turns negative.
/// </summary>
public enum AudioSampleRate
{
    kAudioSampleRateAuto = -1,
    kAudioSampleRate8000 = 8000,
    kAudioSampleRate11025 = 11025,
    kAudioSampleRate16000 = 16000,
    kAudioSampleRate22050 = 22050,
    kAudioSampleRate24000 = 24000,
    kAudioSampleRate32000 = 32000,
    kAudioSampleRate44100 = 44100,
    kAudioSampleRate48000 = 48000,
}

/// <summary>
/// Apart from Auto, the number is the channel count. One second of 16-bit stereo at 48000 takes
/// 48000 * 2 channels * 2 bytes = 192000 bytes.
/// </summary>
public enum AudioChannel
{
    kAudioChannelAuto = -1,
    kAudioChannelMono = 1,
    kAudioChannelStereo = 2,
}

public enum AudioFrameType
{
    kFrameTypePCM16 = 0,
}

/// <summary>
/// These three numbers differ from the callback methods: playback is 1 in both, but mixed and
/// remote user must not be carried over by position to AudioProcessorMethod.
/// </summary>
public enum AudioFrameSource
{
    kAudioFrameSourceMic = 0,
    kAudioFrameSourcePlayback = 1,
    kAudioFrameSourceMixed = 2,
}

public enum AudioQuality
{
    kAudioQualityLow = 0,
    kAudioQualityMedium = 1,
    kAudioQualityHigh = 2,
    kAudioQualityUltraHigh = 3,
}

/// <summary>
/// External is 0, so a field that was never set reads as external, not internal. The same holds for
/// AudioRenderType.
/// </summary>
public enum AudioSourceType
{
    kAudioSourceTypeExternal = 0,
    kAudioSourceTypeInternal = 1,
}

public enum AudioRenderType
{
    kAudioRenderTypeExternal = 0,
    kAudioRenderTypeInternal = 1,
}

public enum SyncInfoStreamType
{
    kSyncInfoStreamTypeAudio = 0,
}

/// <summary>
/// Zero means an error here, whereas zero in AudioRecordingErrorCode means no error. A test against
/// zero copied from one to the other gives the opposite answer.
/// </summary>
public enum AudioRecordingState
{
    kAudioRecordingStateError = 0,
    kAudioRecordingStateProcessing = 1,
    kAudioRecordingStateSuccess = 2,
}

public enum AudioRecordingErrorCode
{
    kAudioRecordingErrorCodeOk = 0,
    kAudioRecordingErrorCodeNoPermission = -1,
    kAudioRecordingErrorNotInRoom = -2,
    kAudioRecordingAlreadyStarted = -3,
    kAudioRecordingNotStarted = -4,
    kAudioRecordingErrorCodeNotSupport = -5,
    kAudioRecordingErrorCodeOther = -6,
}

/// <summary>
/// Not a progression: mute and unmute come after Failed, so a test such as "at least Failed" would
/// also catch a stream that was only muted.
/// </summary>
public enum LocalAudioStreamState
{
    kLocalAudioStreamStateStopped = 0,
    kLocalAudioStreamStateRecording = 1,
    kLocalAudioStreamStateEncoding = 2,
    kLocalAudioStreamStateFailed = 3,
    kLocalAudioStreamMute = 4,
    kLocalAudioStreamUnmute = 5,
}

public enum LocalAudioStreamError
{
    kLocalAudioStreamErrorOk = 0,
    kLocalAudioStreamErrorFailure = 1,
    kLocalAudioStreamErrorDeviceNoPermission = 2,
    kLocalAudioStreamErrorDeviceBusy = 3,
    kLocalAudioStreamErrorRecordFailure = 4,
    kLocalAudioStreamErrorEncodeFailure = 5,
    kLocalAudioStreamErrorNoRecordingDevice = 6,
}

public enum RemoteAudioState
{
    kRemoteAudioStateStopped = 0,
    kRemoteAudioStateStarting = 1,
    kRemoteAudioStateDecoding = 2,
    kRemoteAudioStateFrozen = 3,
    kRemoteAudioStateFailed = 4,
}

/// <summary>
/// Local and remote muting have separate codes, 3 and 4 against 5 and 6, so a handler can tell
/// which side silenced the stream.
/// </summary>
public enum RemoteAudioStateChangeReason
{
    kRemoteAudioStateChangeReasonInternal = 0,
    kRemoteAudioStateChangeReasonNetworkCongestion = 1,
    kRemoteAudioStateChangeReasonNetworkRecovery = 2,
    kRemoteAudioStateChangeReasonLocalMuted = 3,
    kRemoteAudioStateChangeReasonLocalUnmuted = 4,
    kRemoteAudioStateChangeReasonRemoteMuted = 5,
    kRemoteAudioStateChangeReasonRemoteUnmuted = 6,
    kRemoteAudioStateChangeReasonRemoteOffline = 7,
}

/// <summary>
/// Has the same numbers as FirstFramePlayState but describes the sending side; a cast between them
/// compiles and hides the mix-up.
/// </summary>
public enum FirstFrameSendState
{
    kFirstFrameSendStateSending = 0,
    kFirstFrameSendStateSent = 1,
    kFirstFrameSendStateEnd = 2,
}

public enum FirstFramePlayState
{
    kFirstFramePlayStatePlaying = 0,
    kFirstFramePlayStatePlayed = 1,
    kFirstFramePlayStateEnd = 2,
}
