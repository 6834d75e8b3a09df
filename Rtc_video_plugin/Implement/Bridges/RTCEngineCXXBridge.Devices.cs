using Engine.Native;

namespace kelprtc;

// Devices and their lists. The library writes names and ids into buffers of 512 bytes.
public static unsafe partial class RTCEngineCXXBridge
{
    private static readonly NativeFunction CXX_KelpRTC_AudioDevice_EnumerateAudioPlaybackDevices =
        new(libname, "KelpRTC_AudioDevice_EnumerateAudioPlaybackDevices");
    private static readonly NativeFunction CXX_KelpRTC_AudioDevice_EnumerateAudioCaptureDevices =
        new(libname, "KelpRTC_AudioDevice_EnumerateAudioCaptureDevices");
    private static readonly NativeFunction CXX_KelpRTC_AudioDevice_FollowSystemPlaybackDevice =
        new(libname, "KelpRTC_AudioDevice_FollowSystemPlaybackDevice");
    private static readonly NativeFunction CXX_KelpRTC_AudioDevice_FollowSystemCaptureDevice =
        new(libname, "KelpRTC_AudioDevice_FollowSystemCaptureDevice");
    private static readonly NativeFunction CXX_KelpRTC_AudioDevice_SetAudioPlaybackDevice =
        new(libname, "KelpRTC_AudioDevice_SetAudioPlaybackDevice");
    private static readonly NativeFunction CXX_KelpRTC_AudioDevice_SetAudioCaptureDevice =
        new(libname, "KelpRTC_AudioDevice_SetAudioCaptureDevice");
    private static readonly NativeFunction CXX_KelpRTC_AudioDevice_SetAudioPlaybackDeviceVolume =
        new(libname, "KelpRTC_AudioDevice_SetAudioPlaybackDeviceVolume");
    private static readonly NativeFunction CXX_KelpRTC_AudioDevice_GetAudioPlaybackDeviceVolume =
        new(libname, "KelpRTC_AudioDevice_GetAudioPlaybackDeviceVolume");
    private static readonly NativeFunction CXX_KelpRTC_AudioDevice_SetAudioCaptureDeviceVolume =
        new(libname, "KelpRTC_AudioDevice_SetAudioCaptureDeviceVolume");
    private static readonly NativeFunction CXX_KelpRTC_AudioDevice_GetAudioCaptureDeviceVolume =
        new(libname, "KelpRTC_AudioDevice_GetAudioCaptureDeviceVolume");
    private static readonly NativeFunction CXX_KelpRTC_AudioDevice_SetAudioPlaybackDeviceMute =
        new(libname, "KelpRTC_AudioDevice_SetAudioPlaybackDeviceMute");
    private static readonly NativeFunction CXX_KelpRTC_AudioDevice_GetAudioPlaybackDeviceMute =
        new(libname, "KelpRTC_AudioDevice_GetAudioPlaybackDeviceMute");
    private static readonly NativeFunction CXX_KelpRTC_AudioDevice_SetAudioCaptureDeviceMute =
        new(libname, "KelpRTC_AudioDevice_SetAudioCaptureDeviceMute");
    private static readonly NativeFunction CXX_KelpRTC_AudioDevice_GetAudioCaptureDeviceMute =
        new(libname, "KelpRTC_AudioDevice_GetAudioCaptureDeviceMute");
    private static readonly NativeFunction CXX_KelpRTC_AudioDevice_GetAudioPlaybackDevice =
        new(libname, "KelpRTC_AudioDevice_GetAudioPlaybackDevice");
    private static readonly NativeFunction CXX_KelpRTC_AudioDevice_GetAudioCaptureDevice =
        new(libname, "KelpRTC_AudioDevice_GetAudioCaptureDevice");
    private static readonly NativeFunction CXX_KelpRTC_AudioDevice_StartAudioPlaybackDeviceTest =
        new(libname, "KelpRTC_AudioDevice_StartAudioPlaybackDeviceTest");
    private static readonly NativeFunction CXX_KelpRTC_AudioDevice_StopAudioPlaybackDeviceTest =
        new(libname, "KelpRTC_AudioDevice_StopAudioPlaybackDeviceTest");
    private static readonly NativeFunction CXX_KelpRTC_AudioDevice_InitAudioCaptureDeviceForTest =
        new(libname, "KelpRTC_AudioDevice_InitAudioCaptureDeviceForTest");
    private static readonly NativeFunction CXX_KelpRTC_AudioDevice_InitAudioPlaybackDeviceForTest =
        new(libname, "KelpRTC_AudioDevice_InitAudioPlaybackDeviceForTest");
    private static readonly NativeFunction CXX_KelpRTC_AudioDevice_StartAudioDeviceRecordTest =
        new(libname, "KelpRTC_AudioDevice_StartAudioDeviceRecordTest");
    private static readonly NativeFunction CXX_KelpRTC_AudioDevice_StopAudioDeviceRecordAndPlayTest =
        new(libname, "KelpRTC_AudioDevice_StopAudioDeviceRecordAndPlayTest");
    private static readonly NativeFunction CXX_KelpRTC_AudioDevice_StopAudioDevicePlayTest =
        new(libname, "KelpRTC_AudioDevice_StopAudioDevicePlayTest");
    private static readonly NativeFunction CXX_KelpRTC_DeviceCollection_GetCount = new(libname, "KelpRTC_DeviceCollection_GetCount");
    private static readonly NativeFunction CXX_KelpRTC_DeviceCollection_GetDevice = new(libname, "KelpRTC_DeviceCollection_GetDevice");
    private static readonly NativeFunction CXX_KelpRTC_DeviceCollection_Release = new(libname, "KelpRTC_DeviceCollection_Release");

    public static nint AudioDevice_EnumerateAudioPlaybackDevices(nint engine) =>
        ((delegate* unmanaged<nint, nint>)CXX_KelpRTC_AudioDevice_EnumerateAudioPlaybackDevices.Address)(engine);

    public static nint AudioDevice_EnumerateAudioCaptureDevices(nint engine) =>
        ((delegate* unmanaged<nint, nint>)CXX_KelpRTC_AudioDevice_EnumerateAudioCaptureDevices.Address)(engine);

    public static void AudioDevice_FollowSystemPlaybackDevice(nint engine, bool followed) =>
        ((delegate* unmanaged<nint, bool, nint>)CXX_KelpRTC_AudioDevice_FollowSystemPlaybackDevice.Address)(engine, followed);

    public static void AudioDevice_FollowSystemCaptureDevice(nint engine, bool followed) =>
        ((delegate* unmanaged<nint, bool, nint>)CXX_KelpRTC_AudioDevice_FollowSystemCaptureDevice.Address)(engine, followed);

    public static int AudioDevice_SetAudioPlaybackDevice(nint engine, string? deviceID) =>
        ((delegate* unmanaged<nint, string?, int>)CXX_KelpRTC_AudioDevice_SetAudioPlaybackDevice.Address)(engine, deviceID);

    public static int AudioDevice_SetAudioCaptureDevice(nint engine, string? deviceID) =>
        ((delegate* unmanaged<nint, string?, int>)CXX_KelpRTC_AudioDevice_SetAudioCaptureDevice.Address)(engine, deviceID);

    public static int AudioDevice_SetAudioPlaybackDeviceVolume(nint engine, uint volume) =>
        ((delegate* unmanaged<nint, uint, int>)CXX_KelpRTC_AudioDevice_SetAudioPlaybackDeviceVolume.Address)(engine, volume);

    public static int AudioDevice_GetAudioPlaybackDeviceVolume(nint engine, ref uint volume) =>
        ((delegate* unmanaged<nint, ref uint, int>)CXX_KelpRTC_AudioDevice_GetAudioPlaybackDeviceVolume.Address)(engine, ref volume);

    public static int AudioDevice_SetAudioCaptureDeviceVolume(nint engine, uint volume) =>
        ((delegate* unmanaged<nint, uint, int>)CXX_KelpRTC_AudioDevice_SetAudioCaptureDeviceVolume.Address)(engine, volume);

    public static int AudioDevice_GetAudioCaptureDeviceVolume(nint engine, ref uint volume) =>
        ((delegate* unmanaged<nint, ref uint, int>)CXX_KelpRTC_AudioDevice_GetAudioCaptureDeviceVolume.Address)(engine, ref volume);

    public static int AudioDevice_SetAudioPlaybackDeviceMute(nint engine, bool mute) =>
        ((delegate* unmanaged<nint, bool, int>)CXX_KelpRTC_AudioDevice_SetAudioPlaybackDeviceMute.Address)(engine, mute);

    public static int AudioDevice_GetAudioPlaybackDeviceMute(nint engine, ref bool mute) =>
        GetFlag(CXX_KelpRTC_AudioDevice_GetAudioPlaybackDeviceMute, engine, out mute);

    public static int AudioDevice_SetAudioCaptureDeviceMute(nint engine, bool mute) =>
        ((delegate* unmanaged<nint, bool, int>)CXX_KelpRTC_AudioDevice_SetAudioCaptureDeviceMute.Address)(engine, mute);

    public static int AudioDevice_GetAudioCaptureDeviceMute(nint engine, ref bool mute) =>
        GetFlag(CXX_KelpRTC_AudioDevice_GetAudioCaptureDeviceMute, engine, out mute);

    public static int AudioDevice_GetAudioPlaybackDevice(nint engine, byte[] deviceID) =>
        ((delegate* unmanaged<nint, byte[], int>)CXX_KelpRTC_AudioDevice_GetAudioPlaybackDevice.Address)(engine, deviceID);

    public static int AudioDevice_GetAudioCaptureDevice(nint engine, byte[] deviceID) =>
        ((delegate* unmanaged<nint, byte[], int>)CXX_KelpRTC_AudioDevice_GetAudioCaptureDevice.Address)(engine, deviceID);

    public static int AudioDevice_StartAudioPlaybackDeviceTest(nint engine, string? test_audio_file_path, int indication_interval) =>
        ((delegate* unmanaged<nint, string?, int, int>)CXX_KelpRTC_AudioDevice_StartAudioPlaybackDeviceTest.Address)(
            engine, test_audio_file_path, indication_interval);

    public static int AudioDevice_StopAudioPlaybackDeviceTest(nint engine) =>
        ((delegate* unmanaged<nint, int>)CXX_KelpRTC_AudioDevice_StopAudioPlaybackDeviceTest.Address)(engine);

    public static int AudioDevice_InitAudioCaptureDeviceForTest(nint engine, string? deviceID) =>
        ((delegate* unmanaged<nint, string?, int>)CXX_KelpRTC_AudioDevice_InitAudioCaptureDeviceForTest.Address)(engine, deviceID);

    public static int AudioDevice_InitAudioPlaybackDeviceForTest(nint engine, string? deviceID) =>
        ((delegate* unmanaged<nint, string?, int>)CXX_KelpRTC_AudioDevice_InitAudioPlaybackDeviceForTest.Address)(engine, deviceID);

    public static int AudioDevice_StartAudioDeviceRecordTest(nint engine, int indication_interval) =>
        ((delegate* unmanaged<nint, int, int>)CXX_KelpRTC_AudioDevice_StartAudioDeviceRecordTest.Address)(engine, indication_interval);

    public static int AudioDevice_StopAudioDeviceRecordAndPlayTest(nint engine) =>
        ((delegate* unmanaged<nint, int>)CXX_KelpRTC_AudioDevice_StopAudioDeviceRecordAndPlayTest.Address)(engine);

    public static int AudioDevice_StopAudioDevicePlayTest(nint engine) =>
        ((delegate* unmanaged<nint, int>)CXX_KelpRTC_AudioDevice_StopAudioDevicePlayTest.Address)(engine);

    public static int DeviceCollection_GetCount(nint deviceCollection) =>
        ((delegate* unmanaged<nint, int>)CXX_KelpRTC_DeviceCollection_GetCount.Address)(deviceCollection);

    public static int DeviceCollection_GetDevice(nint deviceCollection, int index, byte[] deviceName, byte[] deviceID) =>
        ((delegate* unmanaged<nint, int, byte[], byte[], int>)CXX_KelpRTC_DeviceCollection_GetDevice.Address)(
            deviceCollection, index, deviceName, deviceID);

    public static void DeviceCollection_Release(nint deviceCollection) =>
        ((delegate* unmanaged<nint, void>)CXX_KelpRTC_DeviceCollection_Release.Address)(deviceCollection);

    /// <summary>A flag that the library does not write reads as false.</summary>
    private static int GetFlag(NativeFunction getter, nint engine, out bool flag)
    {
        int written = 0;
        int result = ((delegate* unmanaged<nint, int*, int>)getter.Address)(engine, &written);
        flag = written != 0;
        return result;
    }
}
