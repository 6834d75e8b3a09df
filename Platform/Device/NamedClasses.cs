using System.Net.NetworkInformation;
using Device.Services;
using Engine;

namespace Device;

// The classes of the device side that the program calls by name, past the message bridge.

/// <summary>"com.corvane.quarl.channel.broadcast.Manager"</summary>
internal static class BroadcastManager
{
    public static int getCurrentNetState() => DeviceState.Current.NetworkState ?? (NetworkInterface.GetIsNetworkAvailable() ? 1 : 0);

    public static bool isCharging() => DeviceState.Current.IsCharging;

    public static double getBatteryLevel() => DeviceState.Current.BatteryLevel;

    public static double getScreenBrightness() => DeviceState.Current.ScreenBrightness;

    public static int isConcaveDevice() => DeviceState.Current.HasConcaveScreen ? 1 : 0;
}

/// <summary>"com.corvane.quarl.core.event.EventClient": takes tracking events.</summary>
internal static class EventClient
{
    public static void sendEventData(string? eventName, string? json) => DeviceServices.Current.Telemetry.WriteEvent(eventName, json);
}

/// <summary>"com.corvane.attribution.Attribution": would tell advertisers where an installation came from. It tells nobody.</summary>
internal static class Attribution
{
    public static void start(string appToken, string environment) => Log.Info($"Attribution started in the {environment} environment.");
}
