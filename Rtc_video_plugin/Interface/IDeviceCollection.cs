namespace kelprtc;

/// <summary>A list of devices that the library holds until it is released.</summary>
public interface IDeviceCollection
{
    int GetCount();
    int GetDevice(int index, ref string? deviceName, ref string? deviceID);
    void Release();
}
