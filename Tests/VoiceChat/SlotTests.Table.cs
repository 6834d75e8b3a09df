/*
 * Lists what each callback slot is fired with and what its log line has to say, for the engine and
 * for the room. The test pairs rows and slots by position, so a row that is moved, added or
 * removed shifts all that follow. The sent values also serve as the expected event arguments,
 * apart from the flags, the audio frames and one length that the event does not carry. Other tests
 * fire slots by number, and these numbers are the zero-based places of the rows here.
 */
using kelprtc;

namespace Tests.VoiceChat;

// In the order of the slots. Enumerations are given as the numbers that the library sends.
public sealed partial class SlotTests
{
    /// <summary>
    /// A report of null means that no log line may appear, while an empty one asks for a line with
    /// nothing after the name and comma. Reports are compared character by character, so leading
    /// spaces and spellings count. The values are chosen to show a wrong conversion: "é" needs more
    /// than ASCII, 5000000000 does not fit in 32 bits, and Flag(2) is a true other than 1. Filled
    /// records give a text its field's name, hence "RoomID: RoomID". Rows whose name starts with
    /// OnProcess expect an answer at once, the others arrive with the next frame of the main loop.
    /// </summary>
    private static Row[] EngineRows =>
    [
        new("OnWarning", [11], "warn: 11"),
        new("OnError", [11], "error: 11"),
        new("OnLogReport", ["aé", "bé"], null),
        new("OnConnectionStateChanged", [2], "ConnectionState: kConnectionStateConnecting"),
        new("OnNetworkTypeChanged", [0], "NetworkType: kNetworkTypeDisconnected"),
        new("OnSysStats", [Filled<SysStats>()], null),
        new("OnAudioRouteChanged", [1], "AudioRouteDevice: kAudioRouteDeviceHeadset"),
        new(
            "OnAudioDeviceStateChanged", ["aé", 2, 2, 13],
            "deviceID: aé, RTCAudioDeviceType: kRTCAudioDeviceTypeScreenCaptureDevice, MediaDeviceState: kMediaDeviceStateStopped," +
            " MediaDeviceError: kMediaDeviceErrorAudioServerNeedRestart"),
        new(
            "OnAudioDeviceWarning", ["aé", 2, 1],
            "deviceID: aé, RTCAudioDeviceType: kRTCAudioDeviceTypeScreenCaptureDevice, MeidaDeviceWarning: kMediaDeviceWarningOperationDenied"),
        new("OnLocalAudioPropertiesReport", [Two<LocalAudioPropertiesInfo>(), 2], "audioPropertiesInfoNumber: 2"),
        new("OnRemoteAudioPropertiesReport", [Two<RemoteAudioPropertiesInfo>(), 2, 11], "audioPropertiesInfoNumber: 2, totalRemoteVolume: 11"),
        new(
            "OnAudioRecordingStateUpdate", [1, -6],
            "AudioRecordingState: kAudioRecordingStateProcessing, AudioRecordingErrorCode: kAudioRecordingErrorCodeOther"),
        new("OnRecordAudioFrameOriginal", [Frame], ""),
        new("OnRecordAudioFrame", [Frame], ""),
        new("OnPlaybackAudioFrame", [Frame], ""),
        new("OnRemoteUserAudioFrame", [Filled<RemoteStreamKey>(), Frame], "roomID: RoomID, userID: UserID"),
        new("OnMixedAudioFrame", [Frame], ""),
        new("OnProcessRecordAudioFrame", [Frame], null),
        new("OnProcessPlaybackAudioFrame", [Frame], null),
        new("OnProcessRemoteUserAudioFrame", [Filled<RemoteStreamKey>(), Frame], null),
        new("OnProcessEarMonitorAudioFrame", [Frame], null),
        new(
            "OnStreamSyncInfoReceived", [Filled<RemoteStreamKey>(), 0, Bytes, 3],
            "RoomID: RoomID, UserID: UserID, SyncInfoStreamType: kSyncInfoStreamTypeAudio, data:xyz, length:3"),
        new("OnUserStartAudioCapture", ["aé", "bé"], "roomID:aé, UserID:bé"),
        new("OnUserStopAudioCapture", ["aé", "bé"], "roomID:aé, UserID:bé"),
        new("OnFirstLocalAudioFrame", [1], "streamIndex: kStreamIndexScreen"),
        new("OnLocalAudioStateChanged", [1, 6], "state: kLocalAudioStreamStateRecording, error: kLocalAudioStreamErrorNoRecordingDevice"),
        new(
            "OnRemoteAudioStateChanged", [Filled<RemoteStreamKey>(), 1, 7],
            "UserID:UserID, state:kRemoteAudioStateStarting, reason:kRemoteAudioStateChangeReasonRemoteOffline"),
        new("OnAudioFrameSendStateChanged", ["aé", Filled<RtcUser>(), 2], "userID: UserID, metaData: MetaData, state: kFirstFrameSendStateEnd"),
        new("OnAudioFramePlayStateChanged", ["aé", Filled<RtcUser>(), 2], "userID: UserID, metaData: MetaData, state: kFirstFramePlayStateEnd"),
        new("OnFirstRemoteAudioFrame", [Filled<RemoteStreamKey>()], "UserID:UserID"),
        new("OnActiveSpeaker", ["aé", "bé"], " room_id:aé,user_id:bé"),
        new("OnAudioPlaybackDeviceTestVolume", [11], " volume:11"),
        new("OnAudioDeviceVolumeChanged", [0, 12, new Flag(2)], " AudioDeviceType:kRTCAudioDeviceTypeRenderDevice, volume:12, muted:True"),
        new("OnHardwareEchoDetectionResult", [1], " hardware_echo_detection_result:kHardwareEchoDetectionResultUnknown"),
        new(
            "OnNetworkDetectionResult", [1, 6, 13, 4.5, 15, 16],
            "networkDetectionLinkType:kNetworkDetectionLinkTypeDown, networkQuality:kNetworkQualityDown, rtt:13, lost_rate:4.5, bitrate:15," +
            " jitter:16"),
        new("OnNetworkDetectionStopped", [1], "reason:kNetworkDetectionStopReasonTimeout"),
        new("OnEchoTestResult", [1], "result:kTestTimeout"),
        new("OnNetworkTimeSynchronized", [], ""),
        new("OnLoginResult", ["aé", 12, 13], "uid:aé, error_code:12, elapsed:13"),
        new("OnLogout", [1], "reason:kLogoutReasonDuplicateLogin"),
        new("OnServerParamsSetResult", [11], "error:11"),
        new("OnGetPeerOnlineStatus", ["aé", 12], "peer_user_id:aé, status:12"),
        new("OnUserMessageReceivedOutsideRoom", ["aé", "bé"], "uid:aé, message:bé"),
        new("OnUserBinaryMessageReceivedOutsideRoom", ["aé", 3, Bytes], "UserID: aé, size: 3, data:xyz"),
        new("OnUserMessageSendResultOutsideRoom", [5000000000, 12], "msgid:5000000000, error:12"),
        new(
            "OnServerMessageSendResult", [5000000000, 12, Filled<ServerACKMsg>()],
            "msgid:5000000000, error:12, message length:1, message message:ack_msg"),
    ];

    /// <summary>
    /// Where the callback names a room, the row starts with Room, and this has to be the id under
    /// which the test created its room, or no event would be raised. Seven rows carry no room: the
    /// two stream statistics, the two forward stream rows, OnAVSyncStateChange and the two binary
    /// messages. Such a callback goes to all rooms, which still gives a single event here because
    /// there is only one. The 3 in "rtt:3" is the place of that field in its record. Negative codes
    /// such as -500 have to arrive as the named member of their enumeration.
    /// </summary>
    private static Row[] RoomRows =>
    [
        new(
            "OnRoomStateChangedWithReason", [Room, "aé", 2, 1],
            "roomID:hall, userID:aé, state:kRoomStateLeft, RoomStateChangeReason:kRoomStateChangeReasonReconnect"),
        new("OnLeaveRoom", [Room, Filled<RtcRoomStats>()], "roomID:hall, rtt:3"),
        new("OnRoomWarning", [Room, 11], "roomID:hall, warn:11"),
        new("OnUserJoined", [Room, Filled<UserInfo>(), 11], "roomID:hall, UserID:UserID, elapsed:11"),
        new("OnUserLeave", [Room, "aé", 3], "roomID:hall, UserID:aé, reason:kUserOfflineReasonKickedByAdmin"),
        new(
            "OnAudioPublishStateChanged", [Room, "aé", 1, 1],
            "roomID:hall, userID:aé, state:kPublishStateUnpublished, reason:kPublishStateChangeReasonUnpublish"),
        new(
            "OnAudioSubscribeStateChanged", [Room, "aé", 1, 1],
            "roomID:hall, userID:aé, state:kSubscribeStateUnsubscribed, reason:kSubscribeStateChangeReasonUnsubscribe"),
        new("OnRoomMessageReceived", [Room, "aé", "bé"], "roomID:hall userID:aé message:bé"),
        new("OnUserMessageReceived", [Room, "aé", "bé"], "roomID:hall userID:aé message:bé"),
        new("OnUserMessageSendResult", [Room, 5000000000, 12], "roomID:hall msgID:5000000000 error:12"),
        new("OnRoomMessageSendResult", [Room, 5000000000, 12], "roomID:hall msgID:5000000000 error:12"),
        new("OnUserPublishStreamAudio", [Room, "aé", new Flag(2)], "roomID:hall, UserID:aé, is_published:True"),
        new("OnTokenWillExpire", [Room], "roomID:hall"),
        new("OnAudioStreamBanned", [Room, "aé", new Flag(2)], "roomID:hall userID:aé banned:True"),
        new("OnNetworkQuality", [Room, Filled<NetworkQualityStats>(), Two<NetworkQualityStats>(), 2], null),
        new("OnLocalStreamStats", [Filled<LocalStreamStats>()], null),
        new("OnRemoteStreamStats", [Filled<RemoteStreamStats>()], null),
        new("OnForwardStreamStateChanged", [Two<ForwardStreamStateInfo>(), 2], null),
        new("OnForwardStreamEvent", [Two<ForwardStreamEventInfo>(), 2], null),
        new("OnAVSyncStateChange", [1], null),
        new("OnPublishPrivilegeTokenWillExpire", [Room], ""),
        new("OnSubscribePrivilegeTokenWillExpire", [Room], ""),
        new(
            "OnUserVisibilityChanged", [Room, new Flag(2), 2],
            "current_user_visibility:True, user visibility change error:kUserVisibilityChangeErrorTooManyVisibleUser"),
        new("OnRoomStats", [Room, Filled<RtcRoomStats>()], null),
        new("OnSetRoomExtraInfoResult", [Room, 5000000000, -500], "task_id:5000000000, erorr_code:kSetRoomExtraInfoResultErrorServer"),
        new(
            "OnRoomExtraInfoUpdate", [Room, "aé", "bé", "cé", 5000000003],
            "key:aé, value:bé, last_update_user_id:cé, last_update_time_ms:5000000003"),
        new("OnRoomBinaryMessageReceived", ["aé", 3, Bytes], "UserID: aé, size: 3, data:xyz"),
        new("OnUserBinaryMessageReceived", ["aé", 3, Bytes], "UserID: aé, size: 3, data:xyz"),
    ];
}
