using Engine.Native;

namespace kelprtc;

/// <summary>The voice library's functions for a room. Values cross as in <see cref="RTCEngineCXXBridge"/>.</summary>
public static unsafe class RTCGameRoomCXXBridge
{
    public const string libname = LibName.libname;

    private static readonly NativeFunction CXX_KelpRTCJoinGameRoom = new(libname, "KelpRTCJoinGameRoom");
    private static readonly NativeFunction CXX_KelpRTCLeaveGameRoom = new(libname, "KelpRTCLeaveGameRoom");
    private static readonly NativeFunction CXX_KelpRTCDestoryGameRoom = new(libname, "KelpRTCDestoryGameRoom");
    private static readonly NativeFunction CXX_KelpRTCGameRoomUpdateToken = new(libname, "KelpRTCGameRoomUpdateToken");
    private static readonly NativeFunction CXX_KelpRTCGameGetRangeAudio = new(libname, "KelpRTCGameGetRangeAudio");
    private static readonly NativeFunction CXX_KelpRTCSetGameRoomEventHandler = new(libname, "KelpRTCSetGameRoomEventHandler");
    private static readonly NativeFunction CXX_KelpRTCGameEnableMicrophone = new(libname, "KelpRTCGameEnableMicrophone");
    private static readonly NativeFunction CXX_KelpRTCGameEnableSpeakerphone = new(libname, "KelpRTCGameEnableSpeakerphone");
    private static readonly NativeFunction CXX_KelpRTCGameEnableAudioSend = new(libname, "KelpRTCGameEnableAudioSend");
    private static readonly NativeFunction CXX_KelpRTCGameEnableAudioReceive = new(libname, "KelpRTCGameEnableAudioReceive");
    private static readonly NativeFunction CXX_KelpRTCGameSetRemoteRoomAudioPlaybackVolume =
        new(libname, "KelpRTCGameSetRemoteRoomAudioPlaybackVolume");

    public static int JoinRoom(nint room, string? token, UserInfo info) =>
        ((delegate* unmanaged<nint, string?, UserInfo, int>)CXX_KelpRTCJoinGameRoom.Address)(room, token, info);

    public static void LeaveRoom(nint room) =>
        ((delegate* unmanaged<nint, void>)CXX_KelpRTCLeaveGameRoom.Address)(room);

    public static void Destroy(nint room) =>
        ((delegate* unmanaged<nint, void>)CXX_KelpRTCDestoryGameRoom.Address)(room);

    public static void UpdateToken(nint room, string? token) =>
        ((delegate* unmanaged<nint, string?, void>)CXX_KelpRTCGameRoomUpdateToken.Address)(room, token);

    public static nint GetRangeAudio(nint room) =>
        ((delegate* unmanaged<nint, nint>)CXX_KelpRTCGameGetRangeAudio.Address)(room);

    public static void SetRTCRoomEventHandler(nint room, RTCKelpRTCRoomCallback callback) =>
        ((delegate* unmanaged<nint, RTCKelpRTCRoomCallback, void>)CXX_KelpRTCSetGameRoomEventHandler.Address)(room, callback);

    public static int EnableMicrophone(nint room, bool enable) =>
        ((delegate* unmanaged<nint, bool, int>)CXX_KelpRTCGameEnableMicrophone.Address)(room, enable);

    public static int EnableSpeakerphone(nint room, bool enable) =>
        ((delegate* unmanaged<nint, bool, int>)CXX_KelpRTCGameEnableSpeakerphone.Address)(room, enable);

    public static int EnableAudioSend(nint room, bool enable) =>
        ((delegate* unmanaged<nint, bool, int>)CXX_KelpRTCGameEnableAudioSend.Address)(room, enable);

    public static int EnableAudioReceive(nint room, string? userID, bool enable) =>
        ((delegate* unmanaged<nint, string?, bool, int>)CXX_KelpRTCGameEnableAudioReceive.Address)(room, userID, enable);

    public static int SetRemoteRoomAudioPlaybackVolume(nint room, int volume) =>
        ((delegate* unmanaged<nint, int, int>)CXX_KelpRTCGameSetRemoteRoomAudioPlaybackVolume.Address)(room, volume);
}
