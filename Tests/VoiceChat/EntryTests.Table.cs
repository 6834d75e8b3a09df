/*
 * Lists the calls that the entry tests make through the wrappers, one row per call, with the text
 * expected at the library's entry and the text expected in the log. The rows are plain data and
 * hold no state. The tests run them first against live objects, where both texts must match, and
 * then against objects whose engine has been released, where nothing may reach the library. Each
 * call drops its return value, so results are checked by the tests and not here. Calls with
 * several numbers tend to use distinct ones, such as 12 and 14, so that swapped arguments show.
 */
using kelprtc;

namespace Tests.VoiceChat;

public sealed partial class EntryTests
{
    /// <summary>
    /// Both texts are compared letter by letter, so spelling, the trailing ", " of a call without
    /// arguments and the order of values must stay as the wrapper and the entry give them. The two
    /// orders can differ: SendStreamSyncInfo takes data, length, 13 and 14, yet its entry gets 13
    /// first, and its report reads the bytes 120 121 122 as "xyz". SECRET must arrive whole at the
    /// entry, while the report shows ******. The last argument is the warning expected without an
    /// engine. It is left out for the usual one, is "RTCAudio is null" for three rows, and null
    /// means that no warning follows the report.
    /// </summary>
    private static readonly Row<IRTCEngine>[] EngineRows =
    [
        new(e => e.EnableExternalSoundCard(true), "EnableExternalSoundCard(1)", "EnableExternalSoundCard:, enable: True"),
        new(e => e.SetBusinessId("aé"), "SetBusinessId(aé)", "SetBusinessId, aé"),
        new(e => e.EnableAGC(true), "EnableAGC(1)", "enableAGC:, enable: True"),
        new(e => e.SetRuntimeParameters("aé"), "SetRuntimeParameters(aé)", "SetRuntimeParameters, aé"),
        new(
            e => e.MuteAudioCapture(StreamIndex.kStreamIndexScreen, false), "MuteAudioCapture(1 0)",
            "MuteAudioCapture, index: kStreamIndexScreen, mute: False"),
        new(
            e => e.SetCaptureVolume(StreamIndex.kStreamIndexScreen, 12), "SetCaptureVolume(1 12)",
            "SetCaptureVolume, index: kStreamIndexScreen, volume: 12"),
        new(e => e.SetPlaybackVolume(11), "SetPlaybackVolume(11)", "SetPlaybackVolume, volume: 11"),
        new(e => e.StartAudioCapture(), "StartAudioCapture()", "StartAudioCapture, "),
        new(e => e.StopAudioCapture(), "StopAudioCapture()", "StopAudioCapture, "),
        new(
            e => e.SetAudioProfile(AudioProfileType.kAudioProfileTypeFluent), "SetAudioProfile(1)",
            "SetAudioProfile, AudioProfileType: kAudioProfileTypeFluent"),
        new(
            e => e.SetAudioScenario(AudioScenarioType.kAudioScenarioTypeChatRoom), "SetAudioScenario(1)",
            "SetAudioScenario, AudioScenrioType: kAudioScenarioTypeChatRoom"),
        new(e => e.SetAnsMode(AnsMode.kAnsModeLow), "SetAnsMode(1)", "SetAnsMode, AnsMode: kAnsModeLow"),
        new(
            e => e.EnableAudioPropertiesReport(new() { Interval = 12, EnableSpectrum = true, EnableVad = false, EnableVoicePitch = true,
                LocalMainReportModel = (AudioReportMode)2, AudioPropertiesMode = (AudioPropertiesMode)1, Smooth = 8.5f }),
            "EnableAudioPropertiesReport({12 1 0 1 2 1 8.5})", "EnableAudioPropertiesReport, interval: 12, enableSpectrum: True, enableVad: False"),
        new(
            e => e.SetVoiceReverbType(VoiceReverbType.kVoiceReverbTypeEcho), "SetVoiceReverbType(1)",
            "SetVoiceReverbType, VoiceReverbType: kVoiceReverbTypeEcho", "RTCAudio is null"),
        new(
            e => e.SetVoiceChangerType(VoiceChangerType.kVoiceChangerTypeGiant), "SetVoiceChangerType(1)",
            "SetVoiceChangerType, voice_changer: kVoiceChangerTypeGiant"),
        new(e => e.SetLocalVoicePitch(11), "SetLocalVoicePitch(11)", "SetLocalVoicePitch, pitch: 11"),
        new(
            e => e.SetLocalVoiceEqualization(new() { frequency = (VoiceEqualizationBandFrequency)9, gain = 13 }), "SetLocalVoiceEqualization({9 13})",
            "SetLocalVoiceEqualization, VoiceEqualizationConfig: kelprtc.VoiceEqualizationConfig"),
        new(
            e => e.SetLocalVoiceReverbParam(new() { room_size = 2.5f, decay_time = 3.5f, damping = 4.5f, wet_gain = 5.5f, dry_gain = 6.5f,
                pre_delay = 7.5f }),
            "SetLocalVoiceReverbParam({2.5 3.5 4.5 5.5 6.5 7.5})",
            "SetLocalVoiceReverbParam, VoiceReverbConfig room_size: 2.5,pre_delay: 7.5,wet_gain: 5.5,dry_gain: 6.5,decay_time: 3.5,damping: 4.5"),
        new(e => e.EnableLocalVoiceReverb(true), "EnableLocalVoiceReverb(1)", "EnableLocalVoiceReverb, enable: True"),
        new(
            e => e.SetEarMonitorMode(EarMonitorMode.kEarMonitorModeOn), "SetEarMonitorMode(1)",
            "SetEarMonitorMode, EarMonitorMode: kEarMonitorModeOn", "RTCAudio is null"),
        new(e => e.SetEarMonitorVolume(11), "SetEarMonitorVolume(11)", "SetEarMonitorVolume, volume: 11", "RTCAudio is null"),
        new(e => e.EnableVocalInstrumentBalance(true), "EnableVocalInstrumentBalance(1)", "EnableVocalInstrumentBalance, enable: True"),
        new(
            e => e.SetRemoteAudioPlaybackVolume(new() { RoomID = "bé", UserID = "cé", streamIndex = (StreamIndex)1 }, 15),
            "SetRemoteAudioPlaybackVolume({bé cé 1} 15)",
            "SetRemoteAudioPlaybackVolume, room_id: bé, user_id: cé, volume: 15 index:kStreamIndexScreen", null),
        new(
            e => e.SetDefaultAudioRoute(AudioRouteDevice.kAudioRouteDeviceHeadset), "SetDefaultAudioRoute(1)",
            "SetDefaultAudioRoute, AudioRouteDevice: kAudioRouteDeviceHeadset"),
        new(
            e => e.SetAudioRoute(AudioRouteDevice.kAudioRouteDeviceHeadset), "SetAudioRoute(1)",
            "SetAudioRoute, AudioRouteDevice: kAudioRouteDeviceHeadset"),
        new(e => e.GetAudioRoute(), "GetAudioRoute()", "GetAudioRoute, "),
        new(
            e => e.EnableAudioFrameCallback(AudioFrameCallbackMethod.kAudioFrameCallbackPlayback, new() { SampleRate = (AudioSampleRate)8000,
                Channel = (AudioChannel)2, SamplesPerCall = 15 }),
            "EnableAudioFrameCallback(1 {8000 2 15})",
            "EnableAudioFrameCallback, AudioFrameCallbackMethod: kAudioFrameCallbackPlayback, AudioFormat: kelprtc.AudioFormat"),
        new(
            e => e.DisableAudioFrameCallback(AudioFrameCallbackMethod.kAudioFrameCallbackPlayback), "DisableAudioFrameCallback(1)",
            "DisableAudioFrameCallback, AudioFrameCallbackMethod: kAudioFrameCallbackPlayback"),
        new(
            e => e.StartAudioRecording(new() { absolute_file_name = "bé", frame_source = (AudioFrameSource)1,
                sample_rate = (AudioSampleRate)48000, channel = (AudioChannel)1, quality = (AudioQuality)3 }),
            "StartAudioRecording({bé 1 48000 1 3})",
            "StartAudioRecording, absolute_file_name: bé, frame_source: kAudioFrameSourcePlayback, sample_rate: kAudioSampleRate48000," +
            " channel: kAudioChannelMono, quality: kAudioQualityUltraHigh"),
        new(e => e.StopAudioRecording(), "StopAudioRecording()", "StopAudioRecording, "),
        new(
            e => e.SendStreamSyncInfo([120, 121, 122], 3, 13, 14), "SendStreamSyncInfo(13 [120 121 122] 3 14)",
            "SendStreamSyncInfo, data: xyz, length: 3, streamIndex: 13, repeatCount: 14"),
        new(
            e => e.EnableAudioProcessor(AudioProcessorMethod.kAudioFrameProcessorPlayback, new() { SampleRate = (AudioSampleRate)8000,
                Channel = (AudioChannel)2, SamplesPerCall = 15 }),
            "EnableAudioProcessor(1 {8000 2 15})",
            "EnableAudioProcessor, AudioProcessMethod: kAudioFrameProcessorPlayback, AudioFormat: kelprtc.AudioFormat"),
        new(
            e => e.StartNetworkDetection(true, 12, true, 14), "StartNetworkDetection(1 12 1 14)",
            "StartNetworkDetection, is_test_uplink: True, expected_uplink_bitrate: 12, is_test_downlink:True, expected_downlink_biterate:14"),
        new(e => e.StopNetworkDetection(), "StopNetworkDetection()", "StopNetworkDetection, "),
        new(
            e => e.StartEchoTest(new() { view = 12, enable_audio = true, enable_video = false, audio_properties_report_interval = 15,
                uid = "fé", room_id = "gé", token = "SECRET" }, 19),
            "StartEchoTest({12 1 0 15 fé gé SECRET} 19)",
            "StartEchoTest, enable_audio: True, enable_video: False, audio_properties_report_interval:15, uid: fé, room_id: gé," +
            " token: ******, play_delay_time: 19"),
        new(e => e.StopEchoTest(), "StopEchoTest()", "StopEchoTest, "),
        new(e => e.GetNetworkTimeInfo(), "GetNetworkTimeInfo()", "GetNetworkTimeInfo, "),
        new(e => e.Login("SECRET", "bé"), "Login(SECRET bé)", "Login, token: ******, uid: bé"),
        new(e => e.Logout(), "Logout()", "Logout, "),
        new(e => e.UpdateLoginToken("SECRET"), "UpdateLoginToken(SECRET)", "UpdateLoginToken, token: ******"),
        new(e => e.SetServerParams("SECRET", "bé"), "SetServerParams(SECRET bé)", "SetServerParams, signature: ******, url: bé"),
        new(e => e.GetPeerOnlineStatus("aé"), "GetPeerOnlineStatus(aé)", "GetPeerOnlineStatus, peer_user_id: aé"),
        new(
            e => e.SendUserMessageOutsideRoom("aé", "bé", MessageConfig.kMessageConfigUnreliableOrdered), "SendUserMessageOutsideRoom(aé bé 1)",
            "SendUserMessageOutsideRoom, uid: aé, message: bé"),
        new(
            e => e.SendUserBinaryMessageOutsideRoom("aé", 3, [120, 121, 122], MessageConfig.kMessageConfigUnreliableUnordered),
            "SendUserBinaryMessageOutsideRoom(aé 3 [120 121 122] 2)",
            "SendUserBinaryMessageOutsideRoom, uid: aé, length:3, message: xyz, config:kMessageConfigUnreliableUnordered"),
        new(e => e.SendServerMessage("aé"), "SendServerMessage(aé)", "SendServerMessage, message: aé"),
        new(
            e => e.SendServerBinaryMessage(3, [120, 121, 122]), "SendServerBinaryMessage(3 [120 121 122])",
            "SendServerBinaryMessage, length:3, message: xyz"),
        new(
            e => e.DisableAudioProcessor(AudioProcessorMethod.kAudioFrameProcessorPlayback), "DisableAudioProcessor(1)",
            "DisableAudioProcessor, AudioProcessMethod: kAudioFrameProcessorPlayback"),
        new(
            e => e.SetAudioRenderType(AudioRenderType.kAudioRenderTypeInternal), "SetAudioRenderType(1)",
            "SetAudioRenderType, audio render type: kAudioRenderTypeInternal"),
        new(
            e => e.SetAudioSourceType(AudioSourceType.kAudioSourceTypeInternal), "SetAudioSourceType(1)",
            "SetAudioSourceType, type: kAudioSourceTypeInternal"),
    ];

    /// <summary>
    /// The entry names start with an underscore because only the leading "KelpRTC" is cut from
    /// them. Getters expect empty parentheses, since the place for their output is not among the
    /// recorded values, and they write into static fields that the lambdas can pass by ref. The
    /// warning of these rows is left at its default and is not what the test without an engine
    /// compares: a manager that has lost its engine answers "SDKEngine is null" for each of them. A
    /// new row therefore needs only its call, its entry and its report.
    /// </summary>
    private static readonly Row<IAudioDeviceManager>[] DeviceRows =
    [
        new(d => d.EnumerateAudioPlaybackDevices(), "_AudioDevice_EnumerateAudioPlaybackDevices()", "EnumerateAudioPlaybackDevices, "),
        new(d => d.EnumerateAudioCaptureDevices(), "_AudioDevice_EnumerateAudioCaptureDevices()", "EnumerateAudioCaptureDevices, "),
        new(d => d.FollowSystemPlaybackDevice(true), "_AudioDevice_FollowSystemPlaybackDevice(1)", "FollowSystemPlaybackDevice, followed: True"),
        new(d => d.FollowSystemCaptureDevice(true), "_AudioDevice_FollowSystemCaptureDevice(1)", "FollowSystemCaptureDevice, followed: True"),
        new(d => d.SetAudioPlaybackDevice("aé"), "_AudioDevice_SetAudioPlaybackDevice(aé)", "SetAudioPlaybackDevice, deviceID: aé"),
        new(d => d.SetAudioCaptureDevice("aé"), "_AudioDevice_SetAudioCaptureDevice(aé)", "SetAudioCaptureDevice, deviceID: aé"),
        new(d => d.SetAudioPlaybackDeviceVolume(11), "_AudioDevice_SetAudioPlaybackDeviceVolume(11)", "SetAudioPlaybackDeviceVolume, volume: 11"),
        new(d => d.GetAudioPlaybackDeviceVolume(ref s_volume), "_AudioDevice_GetAudioPlaybackDeviceVolume()", "GetAudioPlaybackDeviceVolume, "),
        new(d => d.SetAudioCaptureDeviceVolume(11), "_AudioDevice_SetAudioCaptureDeviceVolume(11)", "SetAudioCaptureDeviceVolume, volume: 11"),
        new(d => d.GetAudioCaptureDeviceVolume(ref s_volume), "_AudioDevice_GetAudioCaptureDeviceVolume()", "GetAudioCaptureDeviceVolume, "),
        new(d => d.SetAudioPlaybackDeviceMute(true), "_AudioDevice_SetAudioPlaybackDeviceMute(1)", "SetAudioPlaybackDeviceMute, mute: True"),
        new(d => d.GetAudioPlaybackDeviceMute(ref s_flag), "_AudioDevice_GetAudioPlaybackDeviceMute()", "GetAudioPlaybackDeviceMute, "),
        new(d => d.SetAudioCaptureDeviceMute(true), "_AudioDevice_SetAudioCaptureDeviceMute(1)", "SetAudioCaptureDeviceMute, mute: True"),
        new(d => d.GetAudioCaptureDeviceMute(ref s_flag), "_AudioDevice_GetAudioCaptureDeviceMute()", "GetAudioCaptureDeviceMute, "),
        new(d => d.GetAudioPlaybackDevice(ref s_text), "_AudioDevice_GetAudioPlaybackDevice()", "GetAudioPlaybackDevice, "),
        new(d => d.GetAudioCaptureDevice(ref s_text), "_AudioDevice_GetAudioCaptureDevice()", "GetAudioCaptureDevice, "),
        new(
            d => d.StartAudioPlaybackDeviceTest("aé", 12), "_AudioDevice_StartAudioPlaybackDeviceTest(aé 12)",
            "StartAudioPlaybackDeviceTest, test_audio_file_path: aé, indication_interval: 12"),
        new(d => d.StopAudioPlaybackDeviceTest(), "_AudioDevice_StopAudioPlaybackDeviceTest()", "StopAudioPlaybackDeviceTest, "),
        new(
            d => d.InitAudioPlaybackDeviceForTest("aé"), "_AudioDevice_InitAudioPlaybackDeviceForTest(aé)",
            "InitAudioPlaybackDeviceForTest, deviceID: aé"),
        new(
            d => d.InitAudioCaptureDeviceForTest("aé"), "_AudioDevice_InitAudioCaptureDeviceForTest(aé)",
            "InitAudioCaptureDeviceForTest, deviceID: aé"),
        new(
            d => d.StartAudioDeviceRecordTest(11), "_AudioDevice_StartAudioDeviceRecordTest(11)",
            "StartAudioDeviceRecordTest, indication_interval: 11"),
        new(d => d.StopAudioDeviceRecordAndPlayTest(), "_AudioDevice_StopAudioDeviceRecordAndPlayTest()", "StopAudioDeviceRecordAndPlayTest, "),
        new(d => d.StopAudioDevicePlayTest(), "_AudioDevice_StopAudioDevicePlayTest()", "StopAudioDevicePlayTest, "),
    ];

    /// <summary>
    /// The order matters when the rows run against a live room: Destroy ends the room, so it stays
    /// last, and rows for the room's range audio have to run before this table. The entry names do
    /// not follow the method names by one rule, as UpdateToken reaches GameRoomUpdateToken and
    /// EnableMicrophone reaches GameEnableMicrophone. An empty user ID still counts as a value: ""
    /// and 1 joined by a space give "( 1)" with a leading space. The token reaches the entry but
    /// has no place in the report, which names only the user for JoinRoom and nothing for
    /// UpdateToken.
    /// </summary>
    private static readonly Row<IRTCGameRoom>[] RoomRows =
    [
        new(r => r.JoinRoom("SECRET", new() { UserID = "äda", ExtraInfo = null }), "JoinGameRoom(SECRET {äda null})", "JoinRoom, UserID:äda"),
        new(r => r.UpdateToken("SECRET"), "GameRoomUpdateToken(SECRET)", "UpdateToken, "),
        new(r => r.EnableMicrophone(false), "GameEnableMicrophone(0)", "EnableMicrophone, enable:False"),
        new(r => r.EnableSpeakerphone(true), "GameEnableSpeakerphone(1)", "EnableSpeakerphone, enable:True"),
        new(r => r.EnableAudioSend(true), "GameEnableAudioSend(1)", "EnableAudioSend, enable:True"),
        new(r => r.EnableAudioReceive("", true), "GameEnableAudioReceive( 1)", "EnableAudioReceive, userID:, enable:True"),
        new(r => r.SetRemoteRoomAudioPlaybackVolume(7), "GameSetRemoteRoomAudioPlaybackVolume(7)", "SetRemoteRoomAudioPlaybackVolume, volume:7"),
        new(r => r.LeaveRoom(), "LeaveGameRoom()", "LeaveRoom, "),
        new(r => r.Destroy(), "DestoryGameRoom()", "Destroy, "),
    ];

    /// <summary>
    /// SetNoAttenuationFlags appears three times because its array has three cases. With two flags
    /// the entry gets both, [ä b], while the report names only the first, ä, next to len:2. An
    /// empty array and null give the same report, "flags:, len:0", but must stay apart at the
    /// entry, as [] and null. The lengths here agree with their arrays, since a length that does
    /// not is refused before it reaches the entry and has a test of its own. The ä lies outside
    /// ASCII, so text that is passed in the wrong encoding comes out different.
    /// </summary>
    private static readonly Row<IRangeAudio>[] RangeRows =
    [
        new(r => r.EnableRangeAudio(true), "RangeAudioEnableRangeAudio(1)", "EnableRangeAudio, enable:True"),
        new(r => r.UpdateReceiveRange(new() { min = 2, max = 9 }), "RangeAudioUpdateReceiveRange({2 9})",
            "UpdateReceiveRange, range.min:2, range.max:9"),
        new(r => r.UpdatePosition(new() { x = 1, y = 2, z = 3 }), "RangeAudioUpdatePosition({1 2 3})", "UpdatePosition, pos.x:1, pos.y:2, pos.z:3"),
        new(r => r.SetAttenuationModel(AttenuationType.kAttenuationTypeLinear, 0.5f), "RangeAudioSetAttenuationModel(1 0.5)",
            "SetAttenuationModel, AttenuationType:kAttenuationTypeLinear, coefficient:0.5"),
        new(r => r.SetNoAttenuationFlags(["ä", "b"], 2), "RangeAudioSetNoAttenuationFlags([ä b] 2)", "SetNoAttenuationFlags, flags:ä, len:2"),
        new(r => r.SetNoAttenuationFlags([], 0), "RangeAudioSetNoAttenuationFlags([] 0)", "SetNoAttenuationFlags, flags:, len:0"),
        new(r => r.SetNoAttenuationFlags(null, 0), "RangeAudioSetNoAttenuationFlags(null 0)", "SetNoAttenuationFlags, flags:, len:0"),
    ];
}
