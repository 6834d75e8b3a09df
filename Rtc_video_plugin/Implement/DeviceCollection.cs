using Bridge = kelprtc.RTCEngineCXXBridge;

namespace kelprtc;

public sealed class DeviceCollection(nint deviceCollection) : IDeviceCollection
{
    private nint _deviceCollection = deviceCollection;

    public int GetCount() => Begin("DeviceCollection_GetCount") ? Bridge.DeviceCollection_GetCount(_deviceCollection) : -1;

    public int GetDevice(int index, ref string? deviceName, ref string? deviceID)
    {
        if (!Begin("DeviceCollection_GetDevice", $"index: {index}"))
            return -1;
        byte[] name = new byte[RTCUtils.DeviceTextSize], id = new byte[RTCUtils.DeviceTextSize];
        int result = Bridge.DeviceCollection_GetDevice(_deviceCollection, index, name, id);
        deviceName = RTCUtils.DecodeTerminated(name);
        deviceID = RTCUtils.DecodeTerminated(id);
        return result;
    }

    public void Release()
    {
        if (!Begin("DeviceCollection_Release"))
            return;
        Bridge.DeviceCollection_Release(_deviceCollection);
        _deviceCollection = 0;
        KelpRTCLog.ReportApiCall("-DeviceCollection_Release", "");
    }

    private bool Begin(string name, string text = "")
    {
        KelpRTCLog.ReportApiCall(name, text);
        if (_deviceCollection == 0)
            KelpRTCLog.LogWarning("DeviceCollection is null");
        return _deviceCollection != 0;
    }
}
