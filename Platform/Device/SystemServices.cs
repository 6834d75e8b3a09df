using System.Net.NetworkInformation;

namespace Device;

/// <summary>What the device's system services report. Tests and the player's options replace it.</summary>
public sealed record DeviceState
{
    public static DeviceState Current { get; set; } = new();

    /// <summary>-1 unknown, 0 no network, 1 wireless network, 2 to 5 the generation of the mobile network.</summary>
    public int? NetworkState { get; init; }

    public bool IsCharging { get; init; } = true;

    /// <summary>0 to 1.</summary>
    public double BatteryLevel { get; init; } = 1;

    /// <summary>0 to 1.</summary>
    public double ScreenBrightness { get; init; } = 1;

    /// <summary>The screen has a notch or a hole.</summary>
    public bool HasConcaveScreen { get; init; }
}

/// <summary>"com.corvane.quarl.channel.broadcast.Manager"</summary>
internal static class BroadcastManager
{
    public static int getCurrentNetState() => DeviceState.Current.NetworkState ?? (NetworkInterface.GetIsNetworkAvailable() ? 1 : 0);

    public static bool isCharging() => DeviceState.Current.IsCharging;

    public static double getBatteryLevel() => DeviceState.Current.BatteryLevel;

    public static double getScreenBrightness() => DeviceState.Current.ScreenBrightness;

    public static int isConcaveDevice() => DeviceState.Current.HasConcaveScreen ? 1 : 0;
}

/// <summary>"com.corvane.quarl.core.event.EventClient": takes tracking events. Nobody collects them here.</summary>
internal static class EventClient
{
    internal static event Action<string, string>? Received;

    public static void sendEventData(string eventName, string json) => Received?.Invoke(eventName, json);
}
