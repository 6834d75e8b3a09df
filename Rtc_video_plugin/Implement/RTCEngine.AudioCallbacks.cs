namespace kelprtc;

// What the library says of devices, frames and streams, on its own threads.
public sealed partial class RTCEngine
{
    public static void OnAudioRouteChanged(AudioRouteDevice device)
    {
        Report($"AudioRouteDevice: {device}");
        Queue(static engine => engine.OnAudioRouteChangedEvent, raise => raise(device));
    }

    public static void OnAudioDeviceStateChanged(
        string? deviceID, RTCAudioDeviceType deviceType, MediaDeviceState deviceState, MediaDeviceError deviceError)
    {
        Report($"deviceID: {deviceID}, RTCAudioDeviceType: {deviceType}, MediaDeviceState: {deviceState}," +
            $" MediaDeviceError: {deviceError}");
        Queue(static engine => engine.OnAudioDeviceStateChangedEvent, raise => raise(deviceID, deviceType, deviceState, deviceError));
    }

    public static void OnAudioDeviceWarning(string? deviceID, RTCAudioDeviceType deviceType, MediaDeviceWarning deviceWarning)
    {
        Report($"deviceID: {deviceID}, RTCAudioDeviceType: {deviceType}, MeidaDeviceWarning: {deviceWarning}");
        Queue(static engine => engine.OnAudioDeviceWarningEvent, raise => raise(deviceID, deviceType, deviceWarning));
    }

    public static void OnLocalAudioPropertiesReport(nint infos, int count)
    {
        Report($"audioPropertiesInfoNumber: {count}");
        List<LocalAudioPropertiesInfo> records = RTCUtils.ReadRecords<LocalAudioPropertiesInfo>(infos, count);
        Queue(static engine => engine.OnLocalAudioPropertiesReportEvent, raise => raise(records, records.Count));
    }

    public static void OnRemoteAudioPropertiesReport(nint infos, int count, int totalRemoteVolume)
    {
        Report($"audioPropertiesInfoNumber: {count}, totalRemoteVolume: {totalRemoteVolume}");
        List<RemoteAudioPropertiesInfo> records = RTCUtils.ReadRecords<RemoteAudioPropertiesInfo>(infos, count);
        Queue(static engine => engine.OnRemoteAudioPropertiesReportEvent, raise => raise(records, records.Count, totalRemoteVolume));
    }

    public static void OnAudioRecordingStateUpdate(AudioRecordingState state, AudioRecordingErrorCode errorCode)
    {
        Report($"AudioRecordingState: {state}, AudioRecordingErrorCode: {errorCode}");
        Queue(static engine => engine.OnAudioRecordingStateUpdateEvent, raise => raise(state, errorCode));
    }

    public static void OnRecordAudioFrameOriginal(AudioFrameCallback frame)
    {
        ConvertAudioFrameCallback2AudioFrame(frame, out AudioFrame copy);
        Report("");
        Queue(static engine => engine.OnRecordAudioFrameOriginalEvent, raise => raise(copy), NoAudio);
    }

    public static void OnRecordAudioFrame(AudioFrameCallback frame)
    {
        ConvertAudioFrameCallback2AudioFrame(frame, out AudioFrame copy);
        Report("");
        Queue(static engine => engine.OnRecordAudioFrameEvent, raise => raise(copy), NoAudio);
    }

    public static void OnPlaybackAudioFrame(AudioFrameCallback frame)
    {
        ConvertAudioFrameCallback2AudioFrame(frame, out AudioFrame copy);
        Report("");
        Queue(static engine => engine.OnPlaybackAudioFrameEvent, raise => raise(copy), NoAudio);
    }

    public static void OnRemoteUserAudioFrame(RemoteStreamKey key, AudioFrameCallback frame)
    {
        ConvertAudioFrameCallback2AudioFrame(frame, out AudioFrame copy);
        Report($"roomID: {key.RoomID}, userID: {key.UserID}");
        Queue(static engine => engine.OnRemoteUserAudioFrameEvent, raise => raise(key, copy), NoAudio);
    }

    public static void OnMixedAudioFrame(AudioFrameCallback frame)
    {
        ConvertAudioFrameCallback2AudioFrame(frame, out AudioFrame copy);
        Report("");
        Queue(static engine => engine.OnMixedAudioFrameEvent, raise => raise(copy), NoAudio);
    }

    public static int OnProcessRecordAudioFrame(AudioFrameCallback frame) =>
        Process(static engine => engine.OnProcessRecordAudioFrameEvent, frame, static (process, frame) => process(frame));

    public static int OnProcessPlaybackAudioFrame(AudioFrameCallback frame) =>
        Process(static engine => engine.OnProcessPlaybackAudioFrameEvent, frame, static (process, frame) => process(frame));

    public static int OnProcessRemoteUserAudioFrame(RemoteStreamKey key, AudioFrameCallback frame) =>
        Process(static engine => engine.OnProcessRemoteUserAudioFrameEvent, (key, frame), static (process, lent) => process(lent.key, lent.frame));

    public static int OnProcessEarMonitorAudioFrame(AudioFrameCallback frame) =>
        Process(static engine => engine.OnProcessEarMonitorAudioFrameEvent, frame, static (process, frame) => process(frame));

    public static void OnStreamSyncInfoReceived(RemoteStreamKey key, SyncInfoStreamType streamType, nint data, int size)
    {
        byte[] bytes = RTCUtils.ReadBytes(data, size);
        Report($"RoomID: {key.RoomID}, UserID: {key.UserID}, SyncInfoStreamType: {streamType}, data:{RTCUtils.Decode(bytes)}," +
            $" length:{bytes.Length}");
        Queue(static engine => engine.OnStreamSyncInfoReceivedEvent, raise => raise(key, streamType, bytes));
    }

    public static void OnUserStartAudioCapture(string? roomID, string? userID)
    {
        Report($"roomID:{roomID}, UserID:{userID}");
        Queue(static engine => engine.OnUserStartAudioCaptureEvent, raise => raise(roomID, userID));
    }

    public static void OnUserStopAudioCapture(string? roomID, string? userID)
    {
        Report($"roomID:{roomID}, UserID:{userID}");
        Queue(static engine => engine.OnUserStopAudioCaptureEvent, raise => raise(roomID, userID));
    }

    public static void OnFirstLocalAudioFrame(StreamIndex index)
    {
        Report($"streamIndex: {index}");
        Queue(static engine => engine.OnFirstLocalAudioFrameEvent, raise => raise(index));
    }

    public static void OnLocalAudioStateChanged(LocalAudioStreamState state, LocalAudioStreamError error)
    {
        Report($"state: {state}, error: {error}");
        Queue(static engine => engine.OnLocalAudioStateChangedEvent, raise => raise(state, error));
    }

    public static void OnRemoteAudioStateChanged(RemoteStreamKey key, RemoteAudioState state, RemoteAudioStateChangeReason reason)
    {
        Report($"UserID:{key.UserID}, state:{state}, reason:{reason}");
        Queue(static engine => engine.OnRemoteAudioStateChangedEvent, raise => raise(key, state, reason));
    }

    public static void OnAudioFrameSendStateChanged(string? roomID, RtcUser user, FirstFrameSendState state)
    {
        Report($"userID: {user.UserID}, metaData: {user.MetaData}, state: {state}");
        Queue(static engine => engine.OnAudioFrameSendStateChangedEvent, raise => raise(roomID, user, state));
    }

    public static void OnAudioFramePlayStateChanged(string? roomID, RtcUser user, FirstFramePlayState state)
    {
        Report($"userID: {user.UserID}, metaData: {user.MetaData}, state: {state}");
        Queue(static engine => engine.OnAudioFramePlayStateChangedEvent, raise => raise(roomID, user, state));
    }

    public static void OnFirstRemoteAudioFrame(RemoteStreamKey key)
    {
        Report($"UserID:{key.UserID}");
        Queue(static engine => engine.OnFirstRemoteAudioFrameEvent, raise => raise(key));
    }

    public static void OnActiveSpeaker(string? room_id, string? uid)
    {
        Report($" room_id:{room_id},user_id:{uid}");
        Queue(static engine => engine.OnActiveSpeakerEvent, raise => raise(room_id, uid));
    }

    public static void OnAudioPlaybackDeviceTestVolume(int volume)
    {
        Report($" volume:{volume}");
        Queue(static engine => engine.OnAudioPlaybackDeviceTestVolumeEvent, raise => raise(volume));
    }

    public static void OnAudioDeviceVolumeChanged(RTCAudioDeviceType deviceType, int volume, bool muted)
    {
        Report($" AudioDeviceType:{deviceType}, volume:{volume}, muted:{muted}");
        Queue(static engine => engine.OnAudioDeviceVolumeChangedEvent, raise => raise(deviceType, volume, muted));
    }

    public static void OnHardwareEchoDetectionResult(HardwareEchoDetectionResult result)
    {
        Report($" hardware_echo_detection_result:{result}");
        Queue(static engine => engine.OnHardwareEchoDetectionResultEvent, raise => raise(result));
    }
}
