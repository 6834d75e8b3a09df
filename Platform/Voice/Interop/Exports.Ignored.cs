/*
 * Answers the calls that the library accepts but does not act on. An entry packs its arguments
 * into an array in parameter order and hands them to Ignore, which shows them to the watcher and
 * gives back Result.Refused. Handles are not looked up here, so a living engine and a dead one get
 * the same answer and Handles.Gate is not needed. What arrives by pointer is first copied by At,
 * Bytes or Texts, so a watcher may keep it after the call, when the caller's memory may be gone.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Voice;

// The entries without effect: each answers -1, where it answers at all.
internal static unsafe partial class Exports
{
    /// <summary>
    /// Takes no engine, so it can be called before one exists.
    /// </summary>
    [UnmanagedCallersOnly]
    private static int KelpRTCSetLogConfig(LogSetup logConfig) => Ignore([logConfig]);

    [UnmanagedCallersOnly]
    private static int KelpRTCSetRuntimeParameters(nint engine, Text jsonString) => Ignore([engine, jsonString]);

    [UnmanagedCallersOnly]
    private static int KelpRTCSetBusinessId(nint engine, Text businessId) => Ignore([engine, businessId]);

    /// <summary>
    /// RoomInfo can be read only through a problem that is there, hence the check before the arrow.
    /// At then deals with a RoomInfo that is itself null, so the watcher gets null for whichever
    /// record is missing.
    /// </summary>
    [UnmanagedCallersOnly]
    private static int KelpRTCFeedback(nint engine, long options, Problem* problem) =>
        Ignore([engine, options, At(problem), problem == null ? null : At((ProblemRoom*)problem->RoomInfo)]);

    [UnmanagedCallersOnly]
    private static int KelpRTCEnableExternalSoundCard(nint engine, int enable) => Ignore([engine, enable]);

    /// <summary>
    /// The flag is passed on as the int it came as, so a watcher sees 2 as 2 and not as true.
    /// </summary>
    [UnmanagedCallersOnly]
    private static int KelpRTCEnableAGC(nint engine, int enable) => Ignore([engine, enable]);

    [UnmanagedCallersOnly]
    private static int KelpRTCSetAudioProfile(nint engine, int audioProfile) => Ignore([engine, audioProfile]);

    [UnmanagedCallersOnly]
    private static int KelpRTCSetAudioScenario(nint engine, int scenario) => Ignore([engine, scenario]);

    [UnmanagedCallersOnly]
    private static int KelpRTCSetAnsMode(nint engine, int ansMode) => Ignore([engine, ansMode]);

    [UnmanagedCallersOnly]
    private static int KelpRTCSetAudioRoute(nint engine, int device) => Ignore([engine, device]);

    [UnmanagedCallersOnly]
    private static int KelpRTCSetDefaultAudioRoute(nint engine, int route) => Ignore([engine, route]);

    /// <summary>
    /// The -1 comes back in place of a route, so a caller has to check for it before using the
    /// answer as one.
    /// </summary>
    [UnmanagedCallersOnly]
    private static int KelpRTCGetAudioRoute(nint engine) => Ignore([engine]);

    /// <summary>
    /// The setup comes by value and is boxed into the array, which makes the copy that pointers
    /// need At for.
    /// </summary>
    [UnmanagedCallersOnly]
    private static int KelpRTCEnableAudioPropertiesReport(nint engine, ReportSetup config) => Ignore([engine, config]);

    [UnmanagedCallersOnly]
    private static int KelpRTCEnableVocalInstrumentBalance(nint engine, int enable) => Ignore([engine, enable]);

    [UnmanagedCallersOnly]
    private static int KelpRTCSetEarMonitorMode(nint engine, int mode) => Ignore([engine, mode]);

    [UnmanagedCallersOnly]
    private static int KelpRTCSetEarMonitorVolume(nint engine, int volume) => Ignore([engine, volume]);

    [UnmanagedCallersOnly]
    private static int KelpRTCSetVoiceReverbType(nint engine, int voiceReverb) => Ignore([engine, voiceReverb]);

    [UnmanagedCallersOnly]
    private static int KelpRTCSetVoiceChangerType(nint engine, int voiceChanger) => Ignore([engine, voiceChanger]);

    [UnmanagedCallersOnly]
    private static int KelpRTCSetLocalVoicePitch(nint engine, int pitch) => Ignore([engine, pitch]);

    [UnmanagedCallersOnly]
    private static int KelpRTCSetLocalVoiceEqualization(nint engine, EqualizerBand config) => Ignore([engine, config]);

    [UnmanagedCallersOnly]
    private static int KelpRTCSetLocalVoiceReverbParam(nint engine, ReverbSetup param) => Ignore([engine, param]);

    [UnmanagedCallersOnly]
    private static int KelpRTCEnableLocalVoiceReverb(nint engine, int enable) => Ignore([engine, enable]);

    /// <summary>
    /// No callback is switched on, so the format is not checked and goes to the watcher as it came.
    /// </summary>
    [UnmanagedCallersOnly]
    private static int KelpRTCEnableAudioFrameCallback(nint engine, int method, SoundFormat format) => Ignore([engine, method, format]);

    [UnmanagedCallersOnly]
    private static int KelpRTCDisableAudioFrameCallback(nint engine, int method) => Ignore([engine, method]);

    [UnmanagedCallersOnly]
    private static int KelpRTCEnableAudioProcessor(nint engine, int method, SoundFormat format) => Ignore([engine, method, format]);

    [UnmanagedCallersOnly]
    private static int KelpRTCDisableAudioProcessor(nint engine, int method) => Ignore([engine, method]);

    /// <summary>
    /// No recording begins, so the stop below has nothing to end and answers the same whether or
    /// not this was called.
    /// </summary>
    [UnmanagedCallersOnly]
    private static int KelpRTCStartAudioRecording(nint engine, RecordingSetup config) => Ignore([engine, config]);

    [UnmanagedCallersOnly]
    private static int KelpRTCStopAudioRecording(nint engine) => Ignore([engine]);

    /// <summary>
    /// The length goes along beside the copied bytes, because Bytes gives null for a negative
    /// length and a watcher could not see the value otherwise.
    /// </summary>
    [UnmanagedCallersOnly]
    private static int KelpRTCSendStreamSyncInfo(nint engine, int streamIndex, nint data, int length, int repeatCount) =>
        Ignore([engine, streamIndex, Bytes(data, length), length, repeatCount]);

    /// <summary>
    /// The path is only reported; no file is opened.
    /// </summary>
    [UnmanagedCallersOnly]
    private static int KelpRTC_AudioDevice_StartAudioPlaybackDeviceTest(nint engine, Text testAudioFilePath, int indicationInterval) =>
        Ignore([engine, testAudioFilePath, indicationInterval]);

    [UnmanagedCallersOnly]
    private static int KelpRTC_AudioDevice_StopAudioPlaybackDeviceTest(nint engine) => Ignore([engine]);

    /// <summary>
    /// The device id is not compared with the engine's devices, so an unknown one gets the same
    /// answer as a real one.
    /// </summary>
    [UnmanagedCallersOnly]
    private static int KelpRTC_AudioDevice_InitAudioCaptureDeviceForTest(nint engine, Text deviceId) => Ignore([engine, deviceId]);

    [UnmanagedCallersOnly]
    private static int KelpRTC_AudioDevice_InitAudioPlaybackDeviceForTest(nint engine, Text deviceId) => Ignore([engine, deviceId]);

    [UnmanagedCallersOnly]
    private static int KelpRTC_AudioDevice_StartAudioDeviceRecordTest(nint engine, int indicationInterval) =>
        Ignore([engine, indicationInterval]);

    [UnmanagedCallersOnly]
    private static int KelpRTC_AudioDevice_StopAudioDeviceRecordAndPlayTest(nint engine) => Ignore([engine]);

    [UnmanagedCallersOnly]
    private static int KelpRTC_AudioDevice_StopAudioDevicePlayTest(nint engine) => Ignore([engine]);

    /// <summary>
    /// No test runs, and the expected bitrates are not checked against any range.
    /// </summary>
    [UnmanagedCallersOnly]
    private static int KelpRTCStartNetworkDetection(
        nint engine, int isTestUplink, int expectedUplinkBitrate, int isTestDownlink, int expectedDownlinkBitrate) =>
        Ignore([engine, isTestUplink, expectedUplinkBitrate, isTestDownlink, expectedDownlinkBitrate]);

    [UnmanagedCallersOnly]
    private static int KelpRTCStopNetworkDetection(nint engine) => Ignore([engine]);

    [UnmanagedCallersOnly]
    private static int KelpRTCStartEchoTest(nint engine, EchoSetup echoTestConfig, uint playDelayTime) =>
        Ignore([engine, echoTestConfig, playDelayTime]);

    [UnmanagedCallersOnly]
    private static int KelpRTCStopEchoTest(nint engine) => Ignore([engine]);

    /// <summary>
    /// The C side expects a record by value here, so the refusal is wrapped in one instead of being
    /// returned bare.
    /// </summary>
    [UnmanagedCallersOnly]
    private static NetworkTime KelpRTCGetNetworkTimeInfo(nint engine) => new(Ignore([engine]));

    /// <summary>
    /// Token and uid reach nothing but the watcher, so there is no login for the logout below to
    /// end.
    /// </summary>
    [UnmanagedCallersOnly]
    private static int KelpRTCLogin(nint engine, Text token, Text uid) => Ignore([engine, token, uid]);

    [UnmanagedCallersOnly]
    private static int KelpRTCLogout(nint engine) => Ignore([engine]);

    [UnmanagedCallersOnly]
    private static int KelpRTCUpdateLoginToken(nint engine, Text token) => Ignore([engine, token]);

    [UnmanagedCallersOnly]
    private static int KelpRTCSetServerParams(nint engine, Text signature, Text url) => Ignore([engine, signature, url]);

    [UnmanagedCallersOnly]
    private static int KelpRTCGetPeerOnlineStatus(nint engine, Text peerUserId) => Ignore([engine, peerUserId]);

    [UnmanagedCallersOnly]
    private static int KelpRTCSendUserMessageOutsideRoom(nint engine, Text userId, Text message, int config) =>
        Ignore([engine, userId, message, config]);

    /// <summary>
    /// Here the length comes before the pointer, the other way round from the stream sync entry.
    /// The array keeps that order, while Bytes takes the pointer first.
    /// </summary>
    [UnmanagedCallersOnly]
    private static int KelpRTCSendUserBinaryMessageOutsideRoom(nint engine, Text userId, int length, nint message, int config) =>
        Ignore([engine, userId, length, Bytes(message, length), config]);

    [UnmanagedCallersOnly]
    private static int KelpRTCSendServerMessage(nint engine, Text message) => Ignore([engine, message]);

    [UnmanagedCallersOnly]
    private static int KelpRTCSendServerBinaryMessage(nint engine, int length, nint message) =>
        Ignore([engine, length, Bytes(message, length)]);

    /// <summary>
    /// With no return value, the refusal from Ignore is dropped and the caller learns nothing of
    /// it.
    /// </summary>
    [UnmanagedCallersOnly]
    private static void KelpRTCGameRoomUpdateToken(nint room, Text token) => Ignore([room, token]);

    [UnmanagedCallersOnly]
    private static void KelpRTCRangeAudioEnableRangeAudio(nint rangeAudio, int enable) => Ignore([rangeAudio, enable]);

    /// <summary>
    /// The range audio handle is not looked up either, so the range has no effect on what is heard.
    /// </summary>
    [UnmanagedCallersOnly]
    private static int KelpRTCRangeAudioUpdateReceiveRange(nint rangeAudio, HearingRange range) => Ignore([rangeAudio, range]);

    [UnmanagedCallersOnly]
    private static int KelpRTCRangeAudioUpdatePosition(nint rangeAudio, Place pos) => Ignore([rangeAudio, pos]);

    [UnmanagedCallersOnly]
    private static int KelpRTCRangeAudioSetAttenuationModel(nint rangeAudio, int type, float coefficient) =>
        Ignore([rangeAudio, type, coefficient]);

    /// <summary>
    /// The flags must end in a null pointer, as Texts finds their end by it and not by len, which
    /// is just reported.
    /// </summary>
    [UnmanagedCallersOnly]
    private static void KelpRTCRangeAudioSetNoAttenuationFlags(nint rangeAudio, Text* flags, int len) =>
        Ignore([rangeAudio, Texts(flags), len]);

    /// <summary>
    /// The compiler fills entry with the name of the calling method. Arguments are worked out
    /// before the call, so Bytes and Texts read the caller's memory even when no watcher is set.
    /// </summary>
    private static int Ignore(object?[] arguments, [CallerMemberName] string entry = "")
    {
        // The name is passed on by hand; left out, the watcher's own CallerMemberName would report
        // "Ignore" for all of these entries.
        Watcher?.Invoke(arguments, entry);
        return Result.Refused;
    }

    /// <summary>
    /// Null stands for a missing pointer or a negative count. A real pointer with count 0 gives an
    /// empty array instead.
    /// </summary>
    private static byte[]? Bytes(nint first, int count) =>
        first == 0 || count < 0 ? null : new ReadOnlySpan<byte>((void*)first, count).ToArray();

    /// <summary>A list of texts up to the null pointer that ends it.</summary>
    private static List<string>? Texts(Text* first)
    {
        // No list at all gives null, whereas a list whose first pointer is null gives an empty
        // one.
        if (first == null)
            return null;
        List<string> texts = [];
        // Only a null Value ends the loop, so an empty text in the middle is kept. The step moves
        // on by the size of one Text.
        for (Text* next = first; next->Value is { } text; next++)
            texts.Add(text);
        return texts;
    }
}
