namespace kelprtc;

/// <summary>What the library calls for an engine. It crosses as a table of function pointers, in this order.</summary>
public struct KelpRTCEngineCallback
{
    public OnWarningEventHandler? OnWarning;
    public OnErrorEventHandler? OnError;
    public OnLogReportEventHandler? OnLogReport;
    public OnConnectionStateChangedEventHandler? OnConnectionStateChanged;
    public OnNetworkTypeChangedEventHandler? OnNetworkTypeChanged;
    public OnSysStatsEventHandler? OnSysStats;
    public OnAudioRouteChangedEventHandler? OnAudioRouteChanged;
    public OnAudioDeviceStateChangedEventHandler? OnAudioDeviceStateChanged;
    public OnAudioDeviceWarningEventHandler? OnAudioDeviceWarning;
    public OnLocalAudioPropertiesReportCallback? OnLocalAudioPropertiesReport;
    public OnRemoteAudioPropertiesReportCallback? OnRemoteAudioPropertiesReport;
    public OnAudioRecordingStateUpdateEventHandler? OnAudioRecordingStateUpdate;
    public OnRecordAudioFrameOriginalCallback? OnRecordAudioFrameOriginal;
    public OnRecordAudioFrameCallback? OnRecordAudioFrame;
    public OnPlaybackAudioFrameCallback? OnPlaybackAudioFrame;
    public OnRemoteUserAudioFrameCallback? OnRemoteUserAudioFrame;
    public OnMixedAudioFrameCallback? OnMixedAudioFrame;
    public OnProcessRecordAudioFrameEventHandler? OnProcessRecordAudioFrame;
    public OnProcessPlaybackAudioFrameEventHandler? OnProcessPlaybackAudioFrame;
    public OnProcessRemoteUserAudioFrameEventHandler? OnProcessRemoteUserAudioFrame;
    public OnProcessEarMonitorAudioFrameEventHandler? OnProcessEarMonitorAudioFrame;
    public OnStreamSyncInfoReceivedCallback? OnStreamSyncInfoReceived;
    public OnUserStartAudioCaptureEventHandler? OnUserStartAudioCapture;
    public OnUserStopAudioCaptureEventHandler? OnUserStopAudioCapture;
    public OnFirstLocalAudioFrameEventHandler? OnFirstLocalAudioFrame;
    public OnLocalAudioStateChangedEventHandler? OnLocalAudioStateChanged;
    public OnRemoteAudioStateChangedEventHandler? OnRemoteAudioStateChanged;
    public OnAudioFrameSendStateChangedEventHandler? OnAudioFrameSendStateChanged;
    public OnAudioFramePlayStateChangedEventHandler? OnAudioFramePlayStateChanged;
    public OnFirstRemoteAudioFrameEventHandler? OnFirstRemoteAudioFrame;
    public OnActiveSpeakerEventHandler? OnActiveSpeaker;
    public OnAudioPlaybackDeviceTestVolumeEventHandler? OnAudioPlaybackDeviceTestVolume;
    public OnAudioDeviceVolumeChangedEventHandler? OnAudioDeviceVolumeChanged;
    public OnHardwareEchoDetectionResultEventHandler? OnHardwareEchoDetectionResult;
    public OnNetworkDetectionResultEventHandler? OnNetworkDetectionResult;
    public OnNetworkDetectionStoppedEventHandler? OnNetworkDetectionStopped;
    public OnEchoTestResultEventHandler? OnEchoTestResult;
    public OnNetworkTimeSynchronizedEventHandler? OnNetworkTimeSynchronized;
    public OnLoginResultEventHandler? OnLoginResult;
    public OnLogoutEventHandler? OnLogoutEvent;
    public OnServerParamsSetResultEventHandler? OnServerParamsSetResult;
    public OnGetPeerOnlineStatusEventHandler? OnGetPeerOnlineStatus;
    public OnUserMessageReceivedOutsideRoomEventHandler? OnUserMessageReceivedOutsideRoom;
    public OnUserBinaryMessageReceivedOutsideRoomCallback? OnUserBinaryMessageReceivedOutsideRoom;
    public OnUserMessageSendResultOutsideRoomEventHandler? OnUserMessageSendResultOutsideRoom;
    public OnServerMessageSendResultEventHandler? OnServerMessageSendResult;
}

// The slots that are lent memory of the library, which their events get as a copy.

public delegate void OnLocalAudioPropertiesReportCallback(nint infos, int count);

public delegate void OnRemoteAudioPropertiesReportCallback(nint infos, int count, int totalRemoteVolume);

public delegate void OnRecordAudioFrameOriginalCallback(AudioFrameCallback frame);

public delegate void OnRecordAudioFrameCallback(AudioFrameCallback frame);

public delegate void OnPlaybackAudioFrameCallback(AudioFrameCallback frame);

public delegate void OnRemoteUserAudioFrameCallback(RemoteStreamKey key, AudioFrameCallback frame);

public delegate void OnMixedAudioFrameCallback(AudioFrameCallback frame);

public delegate void OnStreamSyncInfoReceivedCallback(RemoteStreamKey key, SyncInfoStreamType streamType, nint data, int size);

public delegate void OnUserBinaryMessageReceivedOutsideRoomCallback(string? uid, int size, nint message);
