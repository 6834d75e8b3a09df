/*
 * Joins, leaves and steers a voice channel, and reports through events what happens in it.
 * RtcVideo shows the order of calls: it obtains the room from the engine, subscribes, calls
 * JoinRoom, and at the end calls LeaveRoom, unsubscribes and calls Destroy. Results of operations
 * come back at once as numbers, while changes of state arrive later through the events.
 */
namespace kelprtc;

/// <summary>One voice channel. Operations and events belong to the main thread; a destroyed room answers -1, false or 0.</summary>
public interface IRTCGameRoom
{
    /// <summary>
    /// Subscribe before JoinRoom, as RtcVideo does, so that no change of state during the join is
    /// missed.
    /// </summary>
    event OnRoomStateChangedWithReasonEventHandler? OnRoomStateChangedWithReasonEvent;
    event OnLeaveRoomEventHandler? OnLeaveRoomEvent;
    event OnRoomWarningEventHandler? OnRoomWarningEvent;
    event OnUserJoinedEventHandler? OnUserJoinedEvent;
    event OnUserLeaveEventHandler? OnUserLeaveEvent;
    event OnAudioPublishStateChangedEventHandler? OnAudioPublishStateChangedEvent;
    event OnAudioSubscribeStateChangedEventHandler? OnAudioSubscribeStateChangedEvent;
    event OnRoomMessageReceivedEventHandler? OnRoomMessageReceivedEvent;
    event OnUserMessageReceivedEventHandler? OnUserMessageReceivedEvent;
    /// <summary>
    /// The two send results carry a message ID and an error number instead of the text, so a sender
    /// has to remember which ID belongs to which message.
    /// </summary>
    event OnUserMessageSendResultEventHandler? OnUserMessageSendResultEvent;
    event OnRoomMessageSendResultEventHandler? OnRoomMessageSendResultEvent;
    event OnUserPublishStreamAudioEventHandler? OnUserPublishStreamAudioEvent;
    event OnNetworkQualityEventHandler? OnNetworkQualityEvent;
    event OnForwardStreamStateChangedEventHandler? OnForwardStreamStateChangedEvent;
    event OnForwardStreamEventEventHandler? OnForwardStreamEventEvent;
    event OnAVSyncStateChangeEventHandler? OnAVSyncStateChangeEvent;
    event OnLocalStreamStatsEventHandler? OnLocalStreamStatsEvent;
    event OnRemoteStreamStatsEventHandler? OnRemoteStreamStatsEvent;
    event OnTokenWillExpireEventHandler? OnTokenWillExpireEvent;
    event OnAudioStreamBannedEventHandler? OnAudioStreamBannedEvent;
    event OnPublishPrivilegeTokenWillExpireEventHandler? OnPublishPrivilegeTokenWillExpireEvent;
    event OnSubscribePrivilegeTokenWillExpireEventHandler? OnSubscribePrivilegeTokenWillExpireEvent;
    event OnUserVisibilityChangedEventHandler? OnUserVisibilityChangedEvent;
    event OnRoomStatsEventHandler? OnRoomStatsEvent;
    event OnSetRoomExtraInfoResultEventHandler? OnSetRoomExtraInfoResultEvent;
    event OnRoomExtraInfoUpdateEventHandler? OnRoomExtraInfoUpdateEvent;
    event OnRoomBinaryMessageReceivedEventHandler? OnRoomBinaryMessageReceivedEvent;
    event OnUserBinaryMessageReceivedEventHandler? OnUserBinaryMessageReceivedEvent;

    /// <summary>
    /// Comes after LeaveRoom and is the last call on a room. From then on the operations only give
    /// the fixed answers for a destroyed room, so drop the reference.
    /// </summary>
    void Destroy();
    int JoinRoom(string? token, UserInfo info);
    void LeaveRoom();
    void UpdateToken(string? token);
    /// <summary>
    /// Can be null, so check before use. The object has a Release of its own, apart from Destroy
    /// here.
    /// </summary>
    IRangeAudio? GetRangeAudio();
    int EnableMicrophone(bool enable);
    int EnableSpeakerphone(bool enable);
    int EnableAudioSend(bool enable);
    /// <summary>
    /// Works on one member, named by the user ID, whereas EnableAudioSend takes no ID because it
    /// concerns the local side.
    /// </summary>
    int EnableAudioReceive(string? userID, bool enable);
    int SetRemoteRoomAudioPlaybackVolume(int volume);
    bool IsRoomEntered();

    /// <summary>1 when the microphone was last asked to be on, whatever came of it; otherwise 0.</summary>
    int GetMicState();
}
