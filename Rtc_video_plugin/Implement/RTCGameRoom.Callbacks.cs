using Engine;

namespace kelprtc;

// What the library says of rooms, on its own threads.
public sealed partial class RTCGameRoom
{
    public static void OnRoomStateChangedWithReason(string? roomID, string? userID, RoomState state, RoomStateChangeReason reason)
    {
        Report($"roomID:{roomID}, userID:{userID}, state:{state}, RoomStateChangeReason:{reason}");
        if (Find(roomID) is { } changed)
            changed.room_state = state == RoomState.kRoomStateJoinSuccess;
        Queue(roomID, static room => room.OnRoomStateChangedWithReasonEvent, raise => raise(roomID, userID, state, reason));
    }

    public static void OnLeaveRoom(string? roomID, RtcRoomStats stats)
    {
        Report($"roomID:{roomID}, rtt:{stats.rtt}");
        Queue(roomID, static room => room.OnLeaveRoomEvent, raise => raise(roomID, stats));
    }

    public static void OnRoomWarning(string? roomID, int warn)
    {
        Report($"roomID:{roomID}, warn:{warn}");
        Queue(roomID, static room => room.OnRoomWarningEvent, raise => raise(roomID, warn));
    }

    public static void OnUserJoined(string? roomID, UserInfo userInfo, int elapsed)
    {
        Report($"roomID:{roomID}, UserID:{userInfo.UserID}, elapsed:{elapsed}");
        Queue(roomID, static room => room.OnUserJoinedEvent, raise => raise(roomID, userInfo, elapsed));
    }

    public static void OnUserLeave(string? roomID, string? userID, UserOfflineReason reason)
    {
        string logInfo = $"roomID:{roomID}, UserID:{userID}, reason:{reason}";
        Log.Info("logInfo=" + logInfo);
        Report(logInfo);
        foreach (RTCGameRoom visited in Rooms())
        {
            Log.Info("logInfo1=" + logInfo);
            if (visited._roomID == roomID)
                Events.Queue(visited, static room => room.OnUserLeaveEvent, raise => raise(roomID, userID, reason));
        }
        Log.Info("logInfo2=" + logInfo);
    }

    public static void OnAudioPublishStateChanged(string? roomID, string? uid, PublishState state, PublishStateChangeReason reason)
    {
        Report($"roomID:{roomID}, userID:{uid}, state:{state}, reason:{reason}");
        Queue(roomID, static room => room.OnAudioPublishStateChangedEvent, raise => raise(roomID, uid, state, reason));
    }

    public static void OnAudioSubscribeStateChanged(string? roomID, string? uid, SubscribeState state, SubscribeStateChangeReason reason)
    {
        Report($"roomID:{roomID}, userID:{uid}, state:{state}, reason:{reason}");
        Queue(roomID, static room => room.OnAudioSubscribeStateChangedEvent, raise => raise(roomID, uid, state, reason));
    }

    public static void OnRoomMessageReceived(string? roomID, string? userID, string? message)
    {
        Report($"roomID:{roomID} userID:{userID} message:{message}");
        Queue(roomID, static room => room.OnRoomMessageReceivedEvent, raise => raise(roomID, userID, message));
    }

    public static void OnUserMessageReceived(string? roomID, string? userID, string? message)
    {
        Report($"roomID:{roomID} userID:{userID} message:{message}");
        Queue(roomID, static room => room.OnUserMessageReceivedEvent, raise => raise(roomID, userID, message));
    }

    public static void OnUserMessageSendResult(string? roomID, long msgID, int error)
    {
        Report($"roomID:{roomID} msgID:{msgID} error:{error}");
        Queue(roomID, static room => room.OnUserMessageSendResultEvent, raise => raise(roomID, msgID, error));
    }

    public static void OnRoomMessageSendResult(string? roomID, long msgID, int error)
    {
        Report($"roomID:{roomID} msgID:{msgID} error:{error}");
        Queue(roomID, static room => room.OnRoomMessageSendResultEvent, raise => raise(roomID, msgID, error));
    }

    public static void OnUserPublishStreamAudio(string? roomID, string? userID, bool is_publish)
    {
        Report($"roomID:{roomID}, UserID:{userID}, is_published:{is_publish}");
        Queue(roomID, static room => room.OnUserPublishStreamAudioEvent, raise => raise(roomID, userID, is_publish));
    }

    public static void OnTokenWillExpire(string? roomID)
    {
        Report($"roomID:{roomID}");
        Queue(roomID, static room => room.OnTokenWillExpireEvent, raise => raise(roomID));
    }

    public static void OnAudioStreamBanned(string? roomID, string? userID, bool banned)
    {
        Report($"roomID:{roomID} userID:{userID} banned:{banned}");
        Queue(roomID, static room => room.OnAudioStreamBannedEvent, raise => raise(roomID, userID, banned));
    }

    public static void OnNetworkQuality(string? roomID, NetworkQualityStats localQuality, nint remoteQualities, int remoteQualityNum)
    {
        List<NetworkQualityStats> records = RTCUtils.ReadRecords<NetworkQualityStats>(remoteQualities, remoteQualityNum);
        Queue(roomID, static room => room.OnNetworkQualityEvent, raise => raise(roomID, localQuality, records, records.Count));
    }

    public static void OnLocalStreamStats(LocalStreamStats stats) =>
        QueueForAll(static room => room.OnLocalStreamStatsEvent, raise => raise(stats));

    public static void OnRemoteStreamStats(RemoteStreamStats stats) =>
        QueueForAll(static room => room.OnRemoteStreamStatsEvent, raise => raise(stats));

    public static void OnForwardStreamStateChanged(nint infos, int info_count)
    {
        List<ForwardStreamStateInfo> records = RTCUtils.ReadRecords<ForwardStreamStateInfo>(infos, info_count);
        QueueForAll(static room => room.OnForwardStreamStateChangedEvent, raise => raise(records, records.Count));
    }

    public static void OnForwardStreamEvent(nint infos, int info_count)
    {
        List<ForwardStreamEventInfo> records = RTCUtils.ReadRecords<ForwardStreamEventInfo>(infos, info_count);
        QueueForAll(static room => room.OnForwardStreamEventEvent, raise => raise(records, records.Count));
    }

    public static void OnAVSyncStateChange(AVSyncState state) =>
        QueueForAll(static room => room.OnAVSyncStateChangeEvent, raise => raise(state));

    public static void OnPublishPrivilegeTokenWillExpire(string? roomID)
    {
        Report("");
        Queue(roomID, static room => room.OnPublishPrivilegeTokenWillExpireEvent, raise => raise(roomID));
    }

    public static void OnSubscribePrivilegeTokenWillExpire(string? roomID)
    {
        Report("");
        Queue(roomID, static room => room.OnSubscribePrivilegeTokenWillExpireEvent, raise => raise(roomID));
    }

    public static void OnUserVisibilityChanged(string? roomID, bool current_user_visibility, UserVisibilityChangeError error_code)
    {
        Report($"current_user_visibility:{current_user_visibility}, user visibility change error:{error_code}");
        Queue(roomID, static room => room.OnUserVisibilityChangedEvent, raise => raise(roomID, current_user_visibility, error_code));
    }

    public static void OnRoomStats(string? roomID, RtcRoomStats stats) =>
        Queue(roomID, static room => room.OnRoomStatsEvent, raise => raise(roomID, stats));

    public static void OnSetRoomExtraInfoResult(string? roomID, long task_id, SetRoomExtraInfoResult error_code)
    {
        Report($"task_id:{task_id}, erorr_code:{error_code}");
        Queue(roomID, static room => room.OnSetRoomExtraInfoResultEvent, raise => raise(roomID, task_id, error_code));
    }

    public static void OnRoomExtraInfoUpdate(
        string? roomID, string? key, string? value, string? last_update_user_id, long last_update_time_ms)
    {
        Report($"key:{key}, value:{value}, last_update_user_id:{last_update_user_id}, last_update_time_ms:{last_update_time_ms}");
        Queue(
            roomID, static room => room.OnRoomExtraInfoUpdateEvent,
            raise => raise(roomID, key, value, last_update_user_id, last_update_time_ms));
    }

    public static void OnRoomBinaryMessageReceived(string? uid, int size, nint message)
    {
        byte[] bytes = RTCUtils.ReadBytes(message, size);
        Report($"UserID: {uid}, size: {bytes.Length}, data:{RTCUtils.Decode(bytes)}");
        QueueForAll(static room => room.OnRoomBinaryMessageReceivedEvent, raise => raise(uid, bytes.Length, bytes));
    }

    public static void OnUserBinaryMessageReceived(string? uid, int size, nint message)
    {
        byte[] bytes = RTCUtils.ReadBytes(message, size);
        Report($"UserID: {uid}, size: {bytes.Length}, data:{RTCUtils.Decode(bytes)}");
        QueueForAll(static room => room.OnUserBinaryMessageReceivedEvent, raise => raise(uid, bytes.Length, bytes));
    }
}
