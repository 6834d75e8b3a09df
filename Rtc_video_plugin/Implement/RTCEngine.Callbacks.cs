namespace kelprtc;

// What the library says of itself, the network and messages, on its own threads.
public sealed partial class RTCEngine
{
    public static void OnWarning(int warn)
    {
        Report($"warn: {warn}");
        Queue(static engine => engine.OnWarningEvent, raise => raise(warn));
    }

    public static void OnError(int err)
    {
        Report($"error: {err}");
        Queue(static engine => engine.OnErrorEvent, raise => raise(err));
    }

    public static void OnLogReport(string? logType, string? logContent) =>
        Queue(static engine => engine.OnLogReportEvent, raise => raise(logType, logContent));

    public static void OnConnectionStateChanged(ConnectionState state)
    {
        Report($"ConnectionState: {state}");
        Queue(static engine => engine.OnConnectionStateChangedEvent, raise => raise(state));
    }

    public static void OnNetworkTypeChanged(NetworkType type)
    {
        Report($"NetworkType: {type}");
        Queue(static engine => engine.OnNetworkTypeChangedEvent, raise => raise(type));
    }

    public static void OnSysStats(SysStats stats) =>
        Queue(static engine => engine.OnSysStatsEvent, raise => raise(stats));

    public static void OnNetworkDetectionResult(
        NetworkDetectionLinkType type, NetworkQuality quality, int rtt, double lost_rate, int bitrate, int jitter)
    {
        Report($"networkDetectionLinkType:{type}, networkQuality:{quality}, rtt:{rtt}, lost_rate:{lost_rate}, bitrate:{bitrate}," +
            $" jitter:{jitter}");
        Queue(static engine => engine.OnNetworkDetectionResultEvent, raise => raise(type, quality, rtt, lost_rate, bitrate, jitter));
    }

    public static void OnNetworkDetectionStopped(NetworkDetectionStopReason reason)
    {
        Report($"reason:{reason}");
        Queue(static engine => engine.OnNetworkDetectionStoppedEvent, raise => raise(reason));
    }

    public static void OnEchoTestResult(EchoTestResult result)
    {
        Report($"result:{result}");
        Queue(static engine => engine.OnEchoTestResultEvent, raise => raise(result));
    }

    public static void OnNetworkTimeSynchronized()
    {
        Report("");
        Queue(static engine => engine.OnNetworkTimeSynchronizedEvent, raise => raise());
    }

    public static void OnLoginResult(string? uid, int error_code, int elapsed)
    {
        Report($"uid:{uid}, error_code:{error_code}, elapsed:{elapsed}");
        Queue(static engine => engine.OnLoginResultEvent, raise => raise(uid, error_code, elapsed));
    }

    public static void OnLogout(LogoutReason reason)
    {
        Report($"reason:{reason}");
        Queue(static engine => engine.OnLogoutEvent, raise => raise(reason));
    }

    public static void OnServerParamsSetResult(int error)
    {
        Report($"error:{error}");
        Queue(static engine => engine.OnServerParamsSetResultEvent, raise => raise(error));
    }

    public static void OnGetPeerOnlineStatus(string? peer_user_id, int status)
    {
        Report($"peer_user_id:{peer_user_id}, status:{status}");
        Queue(static engine => engine.OnGetPeerOnlineStatusEvent, raise => raise(peer_user_id, status));
    }

    public static void OnUserMessageReceivedOutsideRoom(string? uid, string? message)
    {
        Report($"uid:{uid}, message:{message}");
        Queue(static engine => engine.OnUserMessageReceivedOutsideRoomEvent, raise => raise(uid, message));
    }

    public static void OnUserBinaryMessageReceivedOutsideRoom(string? uid, int size, nint message)
    {
        byte[] bytes = RTCUtils.ReadBytes(message, size);
        Report($"UserID: {uid}, size: {bytes.Length}, data:{RTCUtils.Decode(bytes)}");
        Queue(static engine => engine.OnUserBinaryMessageReceivedOutsideRoomEvent, raise => raise(uid, bytes.Length, bytes));
    }

    public static void OnUserMessageSendResultOutsideRoom(long msgid, int error)
    {
        Report($"msgid:{msgid}, error:{error}");
        Queue(static engine => engine.OnUserMessageSendResultOutsideRoomEvent, raise => raise(msgid, error));
    }

    public static void OnServerMessageSendResult(long msgid, int error, ServerACKMsg msg)
    {
        Report($"msgid:{msgid}, error:{error}, message length:{msg.length}, message message:{msg.ack_msg}");
        Queue(static engine => engine.OnServerMessageSendResultEvent, raise => raise(msgid, error, msg));
    }

    /// <summary>The library's table has no slot for this one.</summary>
    public static void OnCreateRoomStateChanged(string? room_id, int error_code)
    {
        Report($"room_id: {room_id}, error_code: {error_code}");
        Queue(static engine => engine.OnCreateRoomStateChangedEvent, raise => raise(room_id, error_code), NoAudio);
    }
}
