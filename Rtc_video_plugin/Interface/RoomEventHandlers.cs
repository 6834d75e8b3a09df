/*
 * Gives the shapes of the handlers for the events of IRTCGameRoom, one delegate type for each
 * event. Most pass the room ID first, so that one handler can serve several rooms, and then the
 * member, the state and the reason. Strings can be null. Since the events belong to the main
 * thread, a slow handler holds up that thread.
 */
namespace kelprtc;

/// <summary>
/// RtcVideo subscribes a static method of this shape, so a change of parameters has to be made
/// there as well.
/// </summary>
public delegate void OnRoomStateChangedWithReasonEventHandler(
    string? roomID, string? userID, RoomState state, RoomStateChangeReason reason);

public delegate void OnLeaveRoomEventHandler(string? roomID, RtcRoomStats stats);

public delegate void OnRoomWarningEventHandler(string? roomID, int warn);

public delegate void OnUserJoinedEventHandler(string? roomID, UserInfo userInfo, int elapsed);

public delegate void OnUserLeaveEventHandler(string? roomID, string? userID, UserOfflineReason reason);

public delegate void OnAudioPublishStateChangedEventHandler(
    string? roomID, string? uid, PublishState state, PublishStateChangeReason reason);

public delegate void OnAudioSubscribeStateChangedEventHandler(
    string? roomID, string? uid, SubscribeState state, SubscribeStateChangeReason reason);

public delegate void OnRoomMessageReceivedEventHandler(string? roomID, string? userID, string? message);

public delegate void OnUserMessageReceivedEventHandler(string? roomID, string? userID, string? message);

/// <summary>
/// The ID is the only link back to the message that was sent, because neither text nor receiver is
/// passed.
/// </summary>
public delegate void OnUserMessageSendResultEventHandler(string? roomID, long msgID, int error);

public delegate void OnRoomMessageSendResultEventHandler(string? roomID, long msgID, int error);

public delegate void OnUserPublishStreamAudioEventHandler(string? roomID, string? userID, bool is_publish);

public delegate void OnTokenWillExpireEventHandler(string? roomID);

public delegate void OnAudioStreamBannedEventHandler(string? roomID, string? userID, bool banned);

/// <summary>
/// Local quality is a single value, the remote ones a list that can hold several members. The
/// number is passed beside the list; a loop bounded by the list's own Count cannot run past its
/// end.
/// </summary>
public delegate void OnNetworkQualityEventHandler(
    string? roomID, NetworkQualityStats localQuality, List<NetworkQualityStats> remoteQualities, int remoteQualityNum);

/// <summary>
/// Carries no room ID, and neither does the remote counterpart; a handler that serves several rooms
/// has to know from its subscription which one is speaking.
/// </summary>
public delegate void OnLocalStreamStatsEventHandler(LocalStreamStats stats);

public delegate void OnRemoteStreamStatsEventHandler(RemoteStreamStats stats);

/// <summary>
/// Each entry names its own room, which is why no room ID stands beside the list.
/// </summary>
public delegate void OnForwardStreamStateChangedEventHandler(List<ForwardStreamStateInfo> infos, int info_count);

public delegate void OnForwardStreamEventEventHandler(List<ForwardStreamEventInfo> infos, int info_count);

public delegate void OnAVSyncStateChangeEventHandler(AVSyncState state);

public delegate void OnPublishPrivilegeTokenWillExpireEventHandler(string? roomID);

public delegate void OnSubscribePrivilegeTokenWillExpireEventHandler(string? roomID);

public delegate void OnUserVisibilityChangedEventHandler(
    string? roomID, bool current_user_visibility, UserVisibilityChangeError error_code);

public delegate void OnRoomStatsEventHandler(string? roomID, RtcRoomStats stats);

/// <summary>
/// The task ID ties the answer to one request, so that several pending requests can be told apart.
/// </summary>
public delegate void OnSetRoomExtraInfoResultEventHandler(string? roomID, long task_id, SetRoomExtraInfoResult error_code);

/// <summary>
/// Reports a single key with its value, along with who changed it last and when, in milliseconds.
/// </summary>
public delegate void OnRoomExtraInfoUpdateEventHandler(
    string? roomID, string? key, string? value, string? last_update_user_id, long last_update_time_ms);

/// <summary>
/// The first argument is the sender, not the room, unlike the text message handlers, which pass the
/// room first and then the user.
/// </summary>
public delegate void OnRoomBinaryMessageReceivedEventHandler(string? uid, int size, byte[] message);

public delegate void OnUserBinaryMessageReceivedEventHandler(string? uid, int size, byte[] message);
