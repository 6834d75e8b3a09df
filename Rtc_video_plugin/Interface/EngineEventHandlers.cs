/*
 * Declares the handler signatures for events that concern the engine as a whole rather than one
 * joined room. A subscriber's method must match the parameters and the return type exactly as
 * listed, so changing a signature breaks its subscribers at compile time. Strings are declared
 * nullable, and a handler has to allow for null. The four OnProcess delegates return an int and
 * take an AudioFrameCallback; the rest return nothing.
 */
namespace kelprtc;

public delegate void OnWarningEventHandler(int warn);

public delegate void OnErrorEventHandler(int err);

public delegate void OnLogReportEventHandler(string? logType, string? logContent);

public delegate void OnConnectionStateChangedEventHandler(ConnectionState state);

public delegate void OnNetworkTypeChangedEventHandler(NetworkType type);

public delegate void OnSysStatsEventHandler(SysStats stats);

public delegate void OnAudioRouteChangedEventHandler(AudioRouteDevice device);

/// <summary>
/// The type comes along with the id, so a handler can tell a render device from a capture device
/// without looking the id up.
/// </summary>
public delegate void OnAudioDeviceStateChangedEventHandler(
    string? deviceID, RTCAudioDeviceType deviceType, MediaDeviceState deviceState, MediaDeviceError deviceError);

public delegate void OnAudioDeviceWarningEventHandler(string? deviceID, RTCAudioDeviceType deviceType, MediaDeviceWarning deviceWarning);

/// <summary>
/// The list is one object shared by all subscribers of the event, so a handler that sorts or clears
/// it changes what the next one sees. The count is passed separately from the list's own Count.
/// </summary>
public delegate void OnLocalAudioPropertiesReportEventHandler(List<LocalAudioPropertiesInfo> infos, int count);

public delegate void OnRemoteAudioPropertiesReportEventHandler(List<RemoteAudioPropertiesInfo> infos, int count, int totalRemoteVolume);

public delegate void OnAudioRecordingStateUpdateEventHandler(AudioRecordingState state, AudioRecordingErrorCode errorCode);

/// <summary>
/// Same signature as the next delegate but a separate type: a variable of one cannot be assigned to
/// the other, though one method can serve both.
/// </summary>
public delegate void OnRecordAudioFrameOriginalEventHandler(AudioFrame frame);

public delegate void OnRecordAudioFrameEventHandler(AudioFrame frame);

public delegate void OnPlaybackAudioFrameEventHandler(AudioFrame frame);

/// <summary>
/// The key tells which remote stream the frame belongs to; the recorded, playback and mixed
/// variants have no key.
/// </summary>
public delegate void OnRemoteUserAudioFrameEventHandler(RemoteStreamKey key, AudioFrame frame);

public delegate void OnMixedAudioFrameEventHandler(AudioFrame frame);

/// <summary>
/// With several subscribers, invoking the delegate returns only the last one's int, and the earlier
/// results are lost. One subscriber per event keeps the answer unambiguous.
/// </summary>
public delegate int OnProcessRecordAudioFrameEventHandler(AudioFrameCallback frame);

public delegate int OnProcessPlaybackAudioFrameEventHandler(AudioFrameCallback frame);

public delegate int OnProcessRemoteUserAudioFrameEventHandler(RemoteStreamKey key, AudioFrameCallback frame);

public delegate int OnProcessEarMonitorAudioFrameEventHandler(AudioFrameCallback frame);

/// <summary>
/// The bytes arrive as one array shared by all subscribers; a handler that wants to alter them
/// should work on a copy.
/// </summary>
public delegate void OnStreamSyncInfoReceivedEventHandler(RemoteStreamKey key, SyncInfoStreamType streamType, byte[] data);

/// <summary>
/// Both arguments are strings, so the compiler does not notice if a handler swaps them: the room
/// comes first, then the user.
/// </summary>
public delegate void OnUserStartAudioCaptureEventHandler(string? roomID, string? userID);

public delegate void OnUserStopAudioCaptureEventHandler(string? roomID, string? userID);

public delegate void OnFirstLocalAudioFrameEventHandler(StreamIndex index);

public delegate void OnLocalAudioStateChangedEventHandler(LocalAudioStreamState state, LocalAudioStreamError error);

public delegate void OnRemoteAudioStateChangedEventHandler(
    RemoteStreamKey key, RemoteAudioState state, RemoteAudioStateChangeReason reason);

public delegate void OnAudioFrameSendStateChangedEventHandler(string? roomID, RtcUser user, FirstFrameSendState state);

public delegate void OnAudioFramePlayStateChangedEventHandler(string? roomID, RtcUser user, FirstFramePlayState state);

public delegate void OnFirstRemoteAudioFrameEventHandler(RemoteStreamKey key);

public delegate void OnActiveSpeakerEventHandler(string? room_id, string? uid);

public delegate void OnAudioPlaybackDeviceTestVolumeEventHandler(int volume);

public delegate void OnAudioDeviceVolumeChangedEventHandler(RTCAudioDeviceType deviceType, int volume, bool muted);

public delegate void OnHardwareEchoDetectionResultEventHandler(HardwareEchoDetectionResult result);

/// <summary>
/// The loss rate is a double while the other measurements are ints, and the link type says whether
/// they describe the up or the down direction.
/// </summary>
public delegate void OnNetworkDetectionResultEventHandler(
    NetworkDetectionLinkType type, NetworkQuality quality, int rtt, double lost_rate, int bitrate, int jitter);

public delegate void OnNetworkDetectionStoppedEventHandler(NetworkDetectionStopReason reason);

public delegate void OnEchoTestResultEventHandler(EchoTestResult result);

public delegate void OnNetworkTimeSynchronizedEventHandler();

public delegate void OnLoginResultEventHandler(string? uid, int error_code, int elapsed);

public delegate void OnLogoutEventHandler(LogoutReason reason);

public delegate void OnServerParamsSetResultEventHandler(int error);

/// <summary>
/// The status is a bare int, not an enum of this namespace, so the compiler offers no named values
/// to compare it with.
/// </summary>
public delegate void OnGetPeerOnlineStatusEventHandler(string? peer_user_id, int status);

public delegate void OnUserMessageReceivedOutsideRoomEventHandler(string? uid, string? message);

public delegate void OnUserBinaryMessageReceivedOutsideRoomEventHandler(string? uid, int size, byte[] message);

/// <summary>
/// Carries only the number of the message and not its text, so a sender that wants to match results
/// must remember the numbers.
/// </summary>
public delegate void OnUserMessageSendResultOutsideRoomEventHandler(long msgid, int error);

public delegate void OnServerMessageSendResultEventHandler(long msgid, int error, ServerACKMsg msg);

public delegate void OnCreateRoomStateChangedEventHandler(string? room_id, int error_code);
