using Engine.Native;

namespace kelprtc;

// Network tests, login and messages outside rooms.
public static unsafe partial class RTCEngineCXXBridge
{
    private static readonly NativeFunction CXX_KelpRTCStartNetworkDetection = new(libname, "KelpRTCStartNetworkDetection");
    private static readonly NativeFunction CXX_KelpRTCStopNetworkDetection = new(libname, "KelpRTCStopNetworkDetection");
    private static readonly NativeFunction CXX_KelpRTCStartEchoTest = new(libname, "KelpRTCStartEchoTest");
    private static readonly NativeFunction CXX_KelpRTCStopEchoTest = new(libname, "KelpRTCStopEchoTest");
    private static readonly NativeFunction CXX_KelpRTCGetNetworkTimeInfo = new(libname, "KelpRTCGetNetworkTimeInfo");
    private static readonly NativeFunction CXX_KelpRTCLogin = new(libname, "KelpRTCLogin");
    private static readonly NativeFunction CXX_KelpRTCLogout = new(libname, "KelpRTCLogout");
    private static readonly NativeFunction CXX_KelpRTCUpdateLoginToken = new(libname, "KelpRTCUpdateLoginToken");
    private static readonly NativeFunction CXX_KelpRTCSetServerParams = new(libname, "KelpRTCSetServerParams");
    private static readonly NativeFunction CXX_KelpRTCGetPeerOnlineStatus = new(libname, "KelpRTCGetPeerOnlineStatus");
    private static readonly NativeFunction CXX_KelpRTCSendUserMessageOutsideRoom = new(libname, "KelpRTCSendUserMessageOutsideRoom");
    private static readonly NativeFunction CXX_KelpRTCSendUserBinaryMessageOutsideRoom =
        new(libname, "KelpRTCSendUserBinaryMessageOutsideRoom");
    private static readonly NativeFunction CXX_KelpRTCSendServerMessage = new(libname, "KelpRTCSendServerMessage");
    private static readonly NativeFunction CXX_KelpRTCSendServerBinaryMessage = new(libname, "KelpRTCSendServerBinaryMessage");

    public static int StartNetworkDetection(
        nint engine, bool is_test_uplink, int expected_uplink_bitrate, bool is_test_downlink, int expected_downlink_biterate) =>
        ((delegate* unmanaged<nint, bool, int, bool, int, int>)CXX_KelpRTCStartNetworkDetection.Address)(
            engine, is_test_uplink, expected_uplink_bitrate, is_test_downlink, expected_downlink_biterate);

    public static int StopNetworkDetection(nint engine) =>
        ((delegate* unmanaged<nint, int>)CXX_KelpRTCStopNetworkDetection.Address)(engine);

    public static int StartEchoTest(nint engine, EchoTestConfig echo_test_config, uint play_delay_time) =>
        ((delegate* unmanaged<nint, EchoTestConfig, uint, int>)CXX_KelpRTCStartEchoTest.Address)(engine, echo_test_config, play_delay_time);

    public static int StopEchoTest(nint engine) =>
        ((delegate* unmanaged<nint, int>)CXX_KelpRTCStopEchoTest.Address)(engine);

    public static NetworkTimeInfo GetNetworkTimeInfo(nint engine) =>
        ((delegate* unmanaged<nint, NetworkTimeInfo>)CXX_KelpRTCGetNetworkTimeInfo.Address)(engine);

    public static int Login(nint engine, string? token, string? uid) =>
        ((delegate* unmanaged<nint, string?, string?, int>)CXX_KelpRTCLogin.Address)(engine, token, uid);

    public static int Logout(nint engine) =>
        ((delegate* unmanaged<nint, int>)CXX_KelpRTCLogout.Address)(engine);

    public static int UpdateLoginToken(nint engine, string? token) =>
        ((delegate* unmanaged<nint, string?, int>)CXX_KelpRTCUpdateLoginToken.Address)(engine, token);

    public static int SetServerParams(nint engine, string? signature, string? url) =>
        ((delegate* unmanaged<nint, string?, string?, int>)CXX_KelpRTCSetServerParams.Address)(engine, signature, url);

    public static int GetPeerOnlineStatus(nint engine, string? peer_user_id) =>
        ((delegate* unmanaged<nint, string?, int>)CXX_KelpRTCGetPeerOnlineStatus.Address)(engine, peer_user_id);

    public static long SendUserMessageOutsideRoom(nint engine, string? user_id, string? message, MessageConfig config) =>
        ((delegate* unmanaged<nint, string?, string?, MessageConfig, int>)CXX_KelpRTCSendUserMessageOutsideRoom.Address)(
            engine, user_id, message, config);

    public static long SendUserBinaryMessageOutsideRoom(nint engine, string? user_id, int length, byte[]? message, MessageConfig config) =>
        ((delegate* unmanaged<nint, string?, int, byte[]?, MessageConfig, int>)CXX_KelpRTCSendUserBinaryMessageOutsideRoom.Address)(
            engine, user_id, length, message, config);

    public static long SendServerMessage(nint engine, string? message) =>
        ((delegate* unmanaged<nint, string?, int>)CXX_KelpRTCSendServerMessage.Address)(engine, message);

    public static long SendServerBinaryMessage(nint engine, int length, byte[]? message) =>
        ((delegate* unmanaged<nint, int, byte[]?, int>)CXX_KelpRTCSendServerBinaryMessage.Address)(engine, length, message);
}
