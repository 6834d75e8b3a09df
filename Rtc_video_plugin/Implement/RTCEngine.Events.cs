using System.Runtime.CompilerServices;

namespace kelprtc;

// The events, and the ways by which a callback of the library becomes one.
public sealed partial class RTCEngine
{
    public event OnWarningEventHandler? OnWarningEvent;
    public event OnErrorEventHandler? OnErrorEvent;
    public event OnLogReportEventHandler? OnLogReportEvent;
    public event OnConnectionStateChangedEventHandler? OnConnectionStateChangedEvent;
    public event OnNetworkTypeChangedEventHandler? OnNetworkTypeChangedEvent;
    public event OnSysStatsEventHandler? OnSysStatsEvent;
    public event OnAudioRouteChangedEventHandler? OnAudioRouteChangedEvent;
    public event OnAudioDeviceStateChangedEventHandler? OnAudioDeviceStateChangedEvent;
    public event OnAudioDeviceWarningEventHandler? OnAudioDeviceWarningEvent;
    public event OnLocalAudioPropertiesReportEventHandler? OnLocalAudioPropertiesReportEvent;
    public event OnRemoteAudioPropertiesReportEventHandler? OnRemoteAudioPropertiesReportEvent;
    public event OnUserStartAudioCaptureEventHandler? OnUserStartAudioCaptureEvent;
    public event OnUserStopAudioCaptureEventHandler? OnUserStopAudioCaptureEvent;
    public event OnFirstLocalAudioFrameEventHandler? OnFirstLocalAudioFrameEvent;
    public event OnLocalAudioStateChangedEventHandler? OnLocalAudioStateChangedEvent;
    public event OnRemoteAudioStateChangedEventHandler? OnRemoteAudioStateChangedEvent;
    public event OnAudioFrameSendStateChangedEventHandler? OnAudioFrameSendStateChangedEvent;
    public event OnAudioFramePlayStateChangedEventHandler? OnAudioFramePlayStateChangedEvent;
    public event OnCreateRoomStateChangedEventHandler? OnCreateRoomStateChangedEvent;
    public event OnAudioRecordingStateUpdateEventHandler? OnAudioRecordingStateUpdateEvent;
    public event OnRecordAudioFrameOriginalEventHandler? OnRecordAudioFrameOriginalEvent;
    public event OnRecordAudioFrameEventHandler? OnRecordAudioFrameEvent;
    public event OnPlaybackAudioFrameEventHandler? OnPlaybackAudioFrameEvent;
    public event OnRemoteUserAudioFrameEventHandler? OnRemoteUserAudioFrameEvent;
    public event OnMixedAudioFrameEventHandler? OnMixedAudioFrameEvent;
    public event OnProcessRecordAudioFrameEventHandler? OnProcessRecordAudioFrameEvent;
    public event OnProcessPlaybackAudioFrameEventHandler? OnProcessPlaybackAudioFrameEvent;
    public event OnProcessRemoteUserAudioFrameEventHandler? OnProcessRemoteUserAudioFrameEvent;
    public event OnProcessEarMonitorAudioFrameEventHandler? OnProcessEarMonitorAudioFrameEvent;
    public event OnStreamSyncInfoReceivedEventHandler? OnStreamSyncInfoReceivedEvent;
    public event OnFirstRemoteAudioFrameEventHandler? OnFirstRemoteAudioFrameEvent;
    public event OnActiveSpeakerEventHandler? OnActiveSpeakerEvent;
    public event OnAudioPlaybackDeviceTestVolumeEventHandler? OnAudioPlaybackDeviceTestVolumeEvent;
    public event OnAudioDeviceVolumeChangedEventHandler? OnAudioDeviceVolumeChangedEvent;
    public event OnHardwareEchoDetectionResultEventHandler? OnHardwareEchoDetectionResultEvent;
    public event OnNetworkDetectionResultEventHandler? OnNetworkDetectionResultEvent;
    public event OnNetworkDetectionStoppedEventHandler? OnNetworkDetectionStoppedEvent;
    public event OnEchoTestResultEventHandler? OnEchoTestResultEvent;
    public event OnNetworkTimeSynchronizedEventHandler? OnNetworkTimeSynchronizedEvent;
    public event OnLoginResultEventHandler? OnLoginResultEvent;
    public event OnLogoutEventHandler? OnLogoutEvent;
    public event OnServerParamsSetResultEventHandler? OnServerParamsSetResultEvent;
    public event OnGetPeerOnlineStatusEventHandler? OnGetPeerOnlineStatusEvent;
    public event OnUserMessageReceivedOutsideRoomEventHandler? OnUserMessageReceivedOutsideRoomEvent;
    public event OnUserBinaryMessageReceivedOutsideRoomEventHandler? OnUserBinaryMessageReceivedOutsideRoomEvent;
    public event OnUserMessageSendResultOutsideRoomEventHandler? OnUserMessageSendResultOutsideRoomEvent;
    public event OnServerMessageSendResultEventHandler? OnServerMessageSendResultEvent;

    private static KelpRTCEngineCallback NewCallbackTable() => new()
    {
        OnWarning = OnWarning,
        OnError = OnError,
        OnLogReport = OnLogReport,
        OnConnectionStateChanged = OnConnectionStateChanged,
        OnNetworkTypeChanged = OnNetworkTypeChanged,
        OnSysStats = OnSysStats,
        OnAudioRouteChanged = OnAudioRouteChanged,
        OnAudioDeviceStateChanged = OnAudioDeviceStateChanged,
        OnAudioDeviceWarning = OnAudioDeviceWarning,
        OnLocalAudioPropertiesReport = OnLocalAudioPropertiesReport,
        OnRemoteAudioPropertiesReport = OnRemoteAudioPropertiesReport,
        OnAudioRecordingStateUpdate = OnAudioRecordingStateUpdate,
        OnRecordAudioFrameOriginal = OnRecordAudioFrameOriginal,
        OnRecordAudioFrame = OnRecordAudioFrame,
        OnPlaybackAudioFrame = OnPlaybackAudioFrame,
        OnRemoteUserAudioFrame = OnRemoteUserAudioFrame,
        OnMixedAudioFrame = OnMixedAudioFrame,
        OnProcessRecordAudioFrame = OnProcessRecordAudioFrame,
        OnProcessPlaybackAudioFrame = OnProcessPlaybackAudioFrame,
        OnProcessRemoteUserAudioFrame = OnProcessRemoteUserAudioFrame,
        OnProcessEarMonitorAudioFrame = OnProcessEarMonitorAudioFrame,
        OnStreamSyncInfoReceived = OnStreamSyncInfoReceived,
        OnUserStartAudioCapture = OnUserStartAudioCapture,
        OnUserStopAudioCapture = OnUserStopAudioCapture,
        OnFirstLocalAudioFrame = OnFirstLocalAudioFrame,
        OnLocalAudioStateChanged = OnLocalAudioStateChanged,
        OnRemoteAudioStateChanged = OnRemoteAudioStateChanged,
        OnAudioFrameSendStateChanged = OnAudioFrameSendStateChanged,
        OnAudioFramePlayStateChanged = OnAudioFramePlayStateChanged,
        OnFirstRemoteAudioFrame = OnFirstRemoteAudioFrame,
        OnActiveSpeaker = OnActiveSpeaker,
        OnAudioPlaybackDeviceTestVolume = OnAudioPlaybackDeviceTestVolume,
        OnAudioDeviceVolumeChanged = OnAudioDeviceVolumeChanged,
        OnHardwareEchoDetectionResult = OnHardwareEchoDetectionResult,
        OnNetworkDetectionResult = OnNetworkDetectionResult,
        OnNetworkDetectionStopped = OnNetworkDetectionStopped,
        OnEchoTestResult = OnEchoTestResult,
        OnNetworkTimeSynchronized = OnNetworkTimeSynchronized,
        OnLoginResult = OnLoginResult,
        OnLogoutEvent = OnLogout,
        OnServerParamsSetResult = OnServerParamsSetResult,
        OnGetPeerOnlineStatus = OnGetPeerOnlineStatus,
        OnUserMessageReceivedOutsideRoom = OnUserMessageReceivedOutsideRoom,
        OnUserBinaryMessageReceivedOutsideRoom = OnUserBinaryMessageReceivedOutsideRoom,
        OnUserMessageSendResultOutsideRoom = OnUserMessageSendResultOutsideRoom,
        OnServerMessageSendResult = OnServerMessageSendResult,
    };

    private static void Report(string text, [CallerMemberName] string callback = "") => KelpRTCLog.ReportCallback(callback, text);

    private static void Queue<THandler>(Func<RTCEngine, THandler?> subscribers, Action<THandler> raise, string missing = NoEngine)
        where THandler : Delegate
    {
        if (_instance is not { } engine)
            KelpRTCLog.LogWarning(missing);
        else if (subscribers(engine) is not null)
            Loom.QueueOnMainThread(() => Events.Raise(_instance is { } current ? subscribers(current) : null, raise));
    }

    /// <summary>Answers the last subscriber's result; -1 when there is none, or when it fails. Allocates nothing.</summary>
    private static int Process<THandler, TLent>(Func<RTCEngine, THandler?> subscribers, TLent lent, Func<THandler, TLent, int> process)
        where THandler : Delegate
    {
        if (_instance is not { } engine)
        {
            KelpRTCLog.LogWarning(NoAudio);
            return -1;
        }

        int result = -1;
        foreach (THandler subscriber in Delegate.EnumerateInvocationList(subscribers(engine)))
        {
            try
            {
                result = process(subscriber, lent);
            }
            catch (Exception error)
            {
                KelpRTCLog.LogException(error); // the caller is native code
                result = -1;
            }
        }
        return result;
    }
}
