using Engine;

namespace Drovan;

/// <summary>What a device needs for a tier.</summary>
[Serializable]
public sealed class DevicePerformanceTierSettingItem
{
    public int deviceTier;

    /// <summary>In thousands of megabytes.</summary>
    public float memoryLimit;

    /// <summary>In gigahertz.</summary>
    public float processorFrequency;
}

/// <summary>Rates a device that the platform's services have not rated.</summary>
public sealed class DevicePerformanceTierSetting : SettingsAsset
{
    public DevicePerformanceTierSettingItem[] settingItems = [];

    /// <summary>The highest tier whose needs the device meets, at least 0.</summary>
    public int GetDeviceTier()
    {
        DeviceInfo device = DeviceInfo.Current;
        float frequency = device.ProcessorMegahertz / 1000f;
        float memory = device.SystemMemoryMegabytes / 1000f;
        Log.Info($"DevicePerformanceTierSetting: device info core:{device.ProcessorCount} freq:{frequency} memory:{memory}");
        int tier = 0;
        foreach (DevicePerformanceTierSettingItem item in settingItems)
        {
            if (frequency >= item.processorFrequency && memory >= item.memoryLimit)
                tier = Math.Max(tier, item.deviceTier);
        }
        Log.Info("DevicePerformanceTierSetting: device tier:" + tier);
        return tier;
    }
}
