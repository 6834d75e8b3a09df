/*
 * Lists, selects, adjusts and tests audio devices by passing calls to the native library. Each
 * public method first calls Begin, which logs the call and checks that there is a handle and that
 * the engine has not been released; only then is the handle given to the library. Without an
 * engine the methods return null or -1, or simply end when they return nothing. The handle and the
 * cancellation token are fixed at construction, so a new engine needs a new object of this class.
 */
using System.Runtime.CompilerServices;
using Bridge = kelprtc.RTCEngineCXXBridge;

namespace kelprtc;

/// <summary>Keeps to the native engine that it was made for: it warns when that is gone, even if there is a new one.</summary>
public sealed class AudioDeviceManager(nint engine, CancellationToken engineReleased) : IAudioDeviceManager
{
    /// <summary>
    /// 0 stands for no engine, and Begin tests for it. The field is never set again, so after a
    /// release only the token shows that the handle must not be used.
    /// </summary>
    private readonly nint _rtcEngine = engine;

    /// <summary>
    /// Null means that there was no engine. Otherwise the result of the native call goes into a new
    /// DeviceCollection as it is.
    /// </summary>
    public IDeviceCollection? EnumerateAudioPlaybackDevices() =>
        Begin() ? new DeviceCollection(Bridge.AudioDevice_EnumerateAudioPlaybackDevices(_rtcEngine)) : null;

    public IDeviceCollection? EnumerateAudioCaptureDevices() =>
        Begin() ? new DeviceCollection(Bridge.AudioDevice_EnumerateAudioCaptureDevices(_rtcEngine)) : null;

    /// <summary>
    /// Returns nothing, so without an engine the warning in the log is the only sign that the
    /// setting was not passed on.
    /// </summary>
    public void FollowSystemPlaybackDevice(bool followed)
    {
        if (Begin($"followed: {followed}"))
            Bridge.AudioDevice_FollowSystemPlaybackDevice(_rtcEngine, followed);
    }

    public void FollowSystemCaptureDevice(bool followed)
    {
        if (Begin($"followed: {followed}"))
            Bridge.AudioDevice_FollowSystemCaptureDevice(_rtcEngine, followed);
    }

    /// <summary>
    /// Returns the library's own result, or -1 when Begin refuses. The id is passed on unchecked,
    /// null included.
    /// </summary>
    public int SetAudioPlaybackDevice(string? deviceID) =>
        Begin($"deviceID: {deviceID}") ? Bridge.AudioDevice_SetAudioPlaybackDevice(_rtcEngine, deviceID) : -1;

    public int SetAudioCaptureDevice(string? deviceID) =>
        Begin($"deviceID: {deviceID}") ? Bridge.AudioDevice_SetAudioCaptureDevice(_rtcEngine, deviceID) : -1;

    public int SetAudioPlaybackDeviceVolume(uint volume) =>
        Begin($"volume: {volume}") ? Bridge.AudioDevice_SetAudioPlaybackDeviceVolume(_rtcEngine, volume) : -1;

    /// <summary>
    /// When Begin refuses, volume keeps the value that the caller put in, so test the result before
    /// reading it. The mute getters work the same way.
    /// </summary>
    public int GetAudioPlaybackDeviceVolume(ref uint volume) =>
        Begin() ? Bridge.AudioDevice_GetAudioPlaybackDeviceVolume(_rtcEngine, ref volume) : -1;

    public int SetAudioCaptureDeviceVolume(uint volume) =>
        Begin($"volume: {volume}") ? Bridge.AudioDevice_SetAudioCaptureDeviceVolume(_rtcEngine, volume) : -1;

    public int GetAudioCaptureDeviceVolume(ref uint volume) =>
        Begin() ? Bridge.AudioDevice_GetAudioCaptureDeviceVolume(_rtcEngine, ref volume) : -1;

    public int SetAudioPlaybackDeviceMute(bool mute) =>
        Begin($"mute: {mute}") ? Bridge.AudioDevice_SetAudioPlaybackDeviceMute(_rtcEngine, mute) : -1;

    public int GetAudioPlaybackDeviceMute(ref bool mute) =>
        Begin() ? Bridge.AudioDevice_GetAudioPlaybackDeviceMute(_rtcEngine, ref mute) : -1;

    public int SetAudioCaptureDeviceMute(bool mute) =>
        Begin($"mute: {mute}") ? Bridge.AudioDevice_SetAudioCaptureDeviceMute(_rtcEngine, mute) : -1;

    public int GetAudioCaptureDeviceMute(ref bool mute) =>
        Begin() ? Bridge.AudioDevice_GetAudioCaptureDeviceMute(_rtcEngine, ref mute) : -1;

    /// <summary>
    /// Without an engine the caller's text stays as it was. With one it is replaced whatever the
    /// result code, because GetDeviceID takes it as out.
    /// </summary>
    public int GetAudioPlaybackDevice(ref string? deviceID) => Begin() ? GetDeviceID(Bridge.AudioDevice_GetAudioPlaybackDevice, out deviceID) : -1;

    public int GetAudioCaptureDevice(ref string? deviceID) => Begin() ? GetDeviceID(Bridge.AudioDevice_GetAudioCaptureDevice, out deviceID) : -1;

    /// <summary>
    /// Neither the path nor the interval is checked here; both go to the library as given.
    /// </summary>
    public int StartAudioPlaybackDeviceTest(string? test_audio_file_path, int indication_interval) =>
        Begin($"test_audio_file_path: {test_audio_file_path}, indication_interval: {indication_interval}")
            ? Bridge.AudioDevice_StartAudioPlaybackDeviceTest(_rtcEngine, test_audio_file_path, indication_interval)
            : -1;

    public int StopAudioPlaybackDeviceTest() => Begin() ? Bridge.AudioDevice_StopAudioPlaybackDeviceTest(_rtcEngine) : -1;

    public int InitAudioPlaybackDeviceForTest(string? device_id) =>
        Begin($"deviceID: {device_id}") ? Bridge.AudioDevice_InitAudioPlaybackDeviceForTest(_rtcEngine, device_id) : -1;

    public int InitAudioCaptureDeviceForTest(string? device_id) =>
        Begin($"deviceID: {device_id}") ? Bridge.AudioDevice_InitAudioCaptureDeviceForTest(_rtcEngine, device_id) : -1;

    public int StartAudioDeviceRecordTest(int indication_interval) =>
        Begin($"indication_interval: {indication_interval}")
            ? Bridge.AudioDevice_StartAudioDeviceRecordTest(_rtcEngine, indication_interval)
            : -1;

    public int StopAudioDeviceRecordAndPlayTest() => Begin() ? Bridge.AudioDevice_StopAudioDeviceRecordAndPlayTest(_rtcEngine) : -1;

    public int StopAudioDevicePlayTest() => Begin() ? Bridge.AudioDevice_StopAudioDevicePlayTest(_rtcEngine) : -1;

    /// <summary>
    /// Shared by the two device getters, which pass the native function to call. It does not call
    /// Begin itself, because the log would then show this method's name and not that of the public
    /// one.
    /// </summary>
    private int GetDeviceID(Func<nint, byte[], int> getter, out string deviceID)
    {
        // The length is the size that the library writes into, so it must not be made smaller. A
        // new array is all zeros, so a call that writes nothing yields an empty text.
        var buffer = new byte[RTCUtils.DeviceTextSize];
        int result = getter(_rtcEngine, buffer);
        // Cuts at the first zero byte: m, i, c, 0 becomes mic, and the rest of the 512 bytes is
        // ignored.
        deviceID = RTCUtils.DecodeTerminated(buffer);
        return result;
    }

    /// <summary>Reports the call, and says whether there is an engine to serve it.</summary>
    private bool Begin(string text = "", [CallerMemberName] string name = "")
    {
        // Comes before the check, so refused calls are in the log too, followed by the warning.
        // The compiler fills in name with the calling method, so the public methods must call
        // Begin directly.
        KelpRTCLog.ReportApiCall(name, text);
        if (_rtcEngine != 0 && !engineReleased.IsCancellationRequested)
            return true;
        // Written both for a handle of 0 and for an engine that has been released.
        KelpRTCLog.LogWarning("SDKEngine is null");
        return false;
    }
}
