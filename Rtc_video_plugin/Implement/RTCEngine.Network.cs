using Bridge = kelprtc.RTCEngineCXXBridge;

namespace kelprtc;

// The service's settings, network tests, login and messages outside rooms.
public sealed partial class RTCEngine
{
    public int SetBusinessId(string? businessID) => Begin(businessID) ? Bridge.SetBusinessId(_videoEngine, businessID) : -1;

    public void SetRuntimeParameters(string? jsonString)
    {
        if (Begin(jsonString))
            Bridge.SetRuntimeParameters(_videoEngine, jsonString);
    }

    public int StartNetworkDetection(
        bool is_test_uplink, int expected_uplink_bitrate, bool is_test_downlink, int expected_downlink_biterate) =>
        Begin($"is_test_uplink: {is_test_uplink}, expected_uplink_bitrate: {expected_uplink_bitrate}," +
            $" is_test_downlink:{is_test_downlink}, expected_downlink_biterate:{expected_downlink_biterate}")
            ? Bridge.StartNetworkDetection(_videoEngine, is_test_uplink, expected_uplink_bitrate, is_test_downlink, expected_downlink_biterate)
            : -1;

    public int StopNetworkDetection() => Begin() ? Bridge.StopNetworkDetection(_videoEngine) : -1;

    public int StartEchoTest(EchoTestConfig echo_test_config, uint play_delay_time) =>
        Begin($"enable_audio: {echo_test_config.enable_audio}, enable_video: {echo_test_config.enable_video}," +
            $" audio_properties_report_interval:{echo_test_config.audio_properties_report_interval}," +
            $" uid: {echo_test_config.uid}, room_id: {echo_test_config.room_id}, token: {Secret}," +
            $" play_delay_time: {play_delay_time}")
            ? Bridge.StartEchoTest(_videoEngine, echo_test_config, play_delay_time)
            : -1;

    public int StopEchoTest() => Begin() ? Bridge.StopEchoTest(_videoEngine) : -1;

    public NetworkTimeInfo GetNetworkTimeInfo() =>
        Begin() ? Bridge.GetNetworkTimeInfo(_videoEngine) : new NetworkTimeInfo { timestamp = -1 };

    public int Login(string? token, string? uid) => Begin($"token: {Secret}, uid: {uid}") ? Bridge.Login(_videoEngine, token, uid) : -1;

    public int Logout() => Begin() ? Bridge.Logout(_videoEngine) : -1;

    public int UpdateLoginToken(string? token) => Begin($"token: {Secret}") ? Bridge.UpdateLoginToken(_videoEngine, token) : -1;

    public int SetServerParams(string? signature, string? url) =>
        Begin($"signature: {Secret}, url: {url}") ? Bridge.SetServerParams(_videoEngine, signature, url) : -1;

    public int GetPeerOnlineStatus(string? peer_user_id) =>
        Begin($"peer_user_id: {peer_user_id}") ? Bridge.GetPeerOnlineStatus(_videoEngine, peer_user_id) : -1;

    public long SendUserMessageOutsideRoom(string? uid, string? message, MessageConfig config) =>
        Begin($"uid: {uid}, message: {message}") ? Bridge.SendUserMessageOutsideRoom(_videoEngine, uid, message, config) : -1;

    public long SendUserBinaryMessageOutsideRoom(string? uid, int length, byte[]? message, MessageConfig config) =>
        Begin($"uid: {uid}, length:{length}, message: {RTCUtils.Decode(message)}, config:{config}")
        && RTCUtils.CheckLength(length, message)
            ? Bridge.SendUserBinaryMessageOutsideRoom(_videoEngine, uid, length, message, config)
            : -1;

    public long SendServerMessage(string? message) => Begin($"message: {message}") ? Bridge.SendServerMessage(_videoEngine, message) : -1;

    public long SendServerBinaryMessage(int length, byte[]? message) =>
        Begin($"length:{length}, message: {RTCUtils.Decode(message)}")
        && RTCUtils.CheckLength(length, message)
            ? Bridge.SendServerBinaryMessage(_videoEngine, length, message)
            : -1;
}
