/*
 * Wraps the voice engine in static calls that the game can make without holding any object.
 * CreateRtcVideo makes the single instance and its engine, JoinRoom adds a room, and LeaveRoom and
 * Destroy undo these in reverse order. All state hangs on _instance: when it or its room is null,
 * the calls that need it return early or give a negative code. Engine and room events are only
 * written to the log here.
 */
using Engine;

namespace kelprtc;

/// <summary>The game's way into voice chat: one engine, at most one room. Main thread only.</summary>
public sealed class RtcVideo
{
    /// <summary>
    /// A destroyed room also answers -1, so this number alone does not tell the two cases apart.
    /// </summary>
    private const int NoFacade = -1;
    private const int AlreadyInRoom = -2;
    private const int NoRoom = -3;

    private static RtcVideo? _instance;

    private readonly IRTCEngine _VideoEngineInstance = new RTCEngine();
    private IRTCGameRoom? _RTCVideoRoom;

    private RtcVideo()
    {
    }

    /// <summary>
    /// Null before CreateRtcVideo and again after Destroy, so callers should not keep an old
    /// reference.
    /// </summary>
    public static RtcVideo? instance => _instance;

    public IRTCEngine VideoEngineInstance => _VideoEngineInstance;

    public IRTCGameRoom? RTCVideoRoom => _RTCVideoRoom;

    /// <summary>Does nothing when the facade exists. It exists afterwards even when the library made no engine.</summary>
    public static void CreateRtcVideo(string AppID)
    {
        if (_instance is not null)
            return;
        _instance = new RtcVideo();
        IRTCEngine engine = _instance._VideoEngineInstance;
        // Subscribed before the engine is created, so that warnings and errors raised during
        // creation already reach the log.
        engine.OnWarningEvent += OnWarningEventHandler;
        engine.OnErrorEvent += OnErrorEventHandler;
        engine.CreateRTCEngine(new RTCEngineParams { AppID = AppID, IsGameScene = true, Params = new() { ["rtc.env"] = 0 } });
    }

    public static void Destroy()
    {
        // The room has to go first, while its engine still exists; the engine is released only
        // afterwards.
        LeaveRoom();
        if (_instance?._VideoEngineInstance is { } engine)
        {
            engine.OnWarningEvent -= OnWarningEventHandler;
            engine.OnErrorEvent -= OnErrorEventHandler;
            engine.Release();
        }
        _instance = null;
    }

    /// <summary>Answers -1, -2, -3 or the room's own result. A room whose join failed is held until <see cref="LeaveRoom"/> too.</summary>
    public static int JoinRoom(string roomID, string UserID, string Token)
    {
        if (_instance is null)
            return NoFacade;
        // Joining another channel needs a LeaveRoom first. After JoinRoom for room A, a call for
        // room B returns -2 and leaves A untouched.
        if (_instance._RTCVideoRoom is not null)
            return AlreadyInRoom;

        var config = new GameRoomConfig
        {
            game_room_type = GameRoomType.kGameRoomTypeWorld,
            game_scene_type = GameSceneType.kGameSceneTypeNormal,
        };
        // A null room leaves _RTCVideoRoom empty, so a later JoinRoom can try again without
        // LeaveRoom.
        if (_instance._VideoEngineInstance.CreateGameRoom(roomID, config) is not { } room)
        {
            Log.Error("创建房间失败了：");
            return NoRoom;
        }
        // Stored before the join, so that LeaveRoom can find and destroy the room even if the join
        // fails.
        _instance._RTCVideoRoom = room;
        room.OnRoomStateChangedWithReasonEvent += OnRoomStateChangedWithReasonEventHandler;
        return room.JoinRoom(Token, new UserInfo { UserID = UserID, ExtraInfo = "" });
    }

    public static void LeaveRoom()
    {
        if (_instance?._RTCVideoRoom is not { } room)
            return;
        // Leaves while the handler is still attached, so a state change raised during the call is
        // logged; then detaches it and destroys the room. Clearing the field last allows the next
        // JoinRoom.
        room.LeaveRoom();
        room.OnRoomStateChangedWithReasonEvent -= OnRoomStateChangedWithReasonEventHandler;
        room.Destroy();
        _instance._RTCVideoRoom = null;
    }

    /// <summary>Asks for the permission when it is missing, but does not wait for the answer.</summary>
    public static void SetEnableMicrophone(bool enable)
    {
        if (_instance?._RTCVideoRoom is not { } room)
            return;
        // Switching off never asks. When the permission is missing, the microphone is still
        // switched on right after the request, before the user may have answered.
        if (enable && !Permissions.IsGranted(Permissions.Microphone))
            Permissions.Request(Permissions.Microphone);
        room.EnableMicrophone(enable);
    }

    /// <summary>
    /// Without an instance or a room nothing happens, and the room's result is dropped, so the
    /// caller learns of no failure.
    /// </summary>
    public static void SetEnableSpeakerphone(bool enable) => _instance?._RTCVideoRoom?.EnableSpeakerphone(enable);

    private static void OnWarningEventHandler(int warn) => Log.Warning($"实时语音警告：{warn}");

    private static void OnErrorEventHandler(int warn) => Log.Warning($"实时语音报错：{warn}");

    private static void OnRoomStateChangedWithReasonEventHandler(
        string? roomID, string? userID, RoomState state, RoomStateChangeReason reason) =>
        Log.Info($"实时语音房间状态改变,  roomID:{roomID} userID:{userID} state:{state} reason:{reason}");
}
