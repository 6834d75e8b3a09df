namespace kelprtc;

/// <summary>What the library calls for a room. It crosses as a table of function pointers, in this order.</summary>
public struct RTCKelpRTCRoomCallback
{
    public OnRoomStateChangedWithReasonEventHandler? OnRoomStateChangedWithReasonEvent;
    public OnLeaveRoomEventHandler? OnLeaveRoomEvent;
    public OnRoomWarningEventHandler? OnRoomWarningEvent;
    public OnUserJoinedEventHandler? OnUserJoinedEvent;
    public OnUserLeaveEventHandler? OnUserLeaveEvent;
    public OnAudioPublishStateChangedEventHandler? OnAudioPublishStateChanged;
    public OnAudioSubscribeStateChangedEventHandler? OnAudioSubscribeStateChanged;
    public OnRoomMessageReceivedEventHandler? OnRoomMessageReceived;
    public OnUserMessageReceivedEventHandler? OnUserMessageReceived;
    public OnUserMessageSendResultEventHandler? OnUserMessageSendResult;
    public OnRoomMessageSendResultEventHandler? OnRoomMessageSendResult;
    public OnUserPublishStreamAudioEventHandler? OnUserPublishStreamAudioEvent;
    public OnTokenWillExpireEventHandler? OnTokenWillExpireEvent;
    public OnAudioStreamBannedEventHandler? OnAudioStreamBannedEvent;
    public OnNetworkQualityCallback? OnNetworkQualityEvent;
    public OnLocalStreamStatsEventHandler? OnLocalStreamStatsEvent;
    public OnRemoteStreamStatsEventHandler? OnRemoteStreamStatsEvent;
    public OnForwardStreamStateChangedCallback? OnForwardStreamStateChangedEvent;
    public OnForwardStreamEventCallback? OnForwardStreamEventEvent;
    public OnAVSyncStateChangeEventHandler? OnAVSyncStateChangeEvent;
    public OnPublishPrivilegeTokenWillExpireEventHandler? OnPublishPrivilegeTokenWillExpireEvent;
    public OnSubscribePrivilegeTokenWillExpireEventHandler? OnSubscribePrivilegeTokenWillExpireEvent;
    public OnUserVisibilityChangedEventHandler? OnUserVisibilityChangedEvent;
    public OnRoomStatsEventHandler? OnRoomStatsEvent;
    public OnSetRoomExtraInfoResultEventHandler? OnSetRoomExtraInfoResultEvent;
    public OnRoomExtraInfoUpdateEventHandler? OnRoomExtraInfoUpdateEvent;
    public OnRoomBinaryMessageReceivedCallback? OnRoomBinaryMessageReceivedEvent;
    public OnUserBinaryMessageReceivedCallback? OnUserBinaryMessageReceivedEvent;
}

// The slots that are lent memory of the library, which their events get as a copy.

public delegate void OnNetworkQualityCallback(string? roomID, NetworkQualityStats localQuality, nint remoteQualities, int remoteQualityNum);

public delegate void OnForwardStreamStateChangedCallback(nint infos, int info_count);

public delegate void OnForwardStreamEventCallback(nint infos, int info_count);

public delegate void OnRoomBinaryMessageReceivedCallback(string? uid, int size, nint message);

public delegate void OnUserBinaryMessageReceivedCallback(string? uid, int size, nint message);
