/*
 * Answers the program's questions about who and where it is. Serve registers the handlers on the
 * device when DeviceServices is built. The ids and the language live in StoredValues, so they
 * carry over to the next run where files are kept, while the switches sit in a table that belongs
 * to one call of Serve and starts empty.
 */
using Engine;
using Engine.Json;

namespace Device.Services;

/// <summary>The ids of device and installation, the channel, and the switches of the SDK.</summary>
internal static class IdentityService
{
    private const string DeviceId = "deviceId";
    private const string InstallId = "installId";
    private const string PlayerDeviceId = "playerDeviceId";
    private const string DeviceInfoEvent = "fetchDeviceInfoResultEvent";

    private static readonly string[] ChannelTargets =
        ["getChannel", "getChannelOp", "getPayChannelOp", "getLoginChannelOp", "getChannelModel", "requestDownloadSource"];

    /// <summary>
    /// Taken once per process, so it stays the same when the services are started anew.
    /// </summary>
    private static readonly long LaunchTime = DateTimeOffset.UtcNow.ToUnixTimeMilliseconds();

    internal static void Serve(LocalDevice device, StoredValues stored)
    {
        device.Serve("requestDeviceId", _ => stored.Id(DeviceId));
        device.Serve("getClientDID", _ => stored.Id(DeviceId));
        device.Serve("requestInstallId", _ => stored.Id(InstallId));
        device.Serve("requestClearDidAndIid", _ =>
        {
            // Clearing makes no new ids. The next call of Id finds null and makes a number then,
            // unless the shared file has gained one meanwhile.
            stored[DeviceId] = stored[InstallId] = null;
            return true;
        });
        device.DeclareEvent(DeviceInfoEvent);
        device.Accept("fetchDeviceInfo", _ =>
            device.RaiseEvent(DeviceInfoEvent, Outcome.Success().With("deviceID", stored.Id(DeviceId))
                .With("installID", stored.Id(InstallId))));
        device.Accept("setPlayerDeviceId", parameters => stored[PlayerDeviceId] = parameters.Text(PlayerDeviceId));
        device.Serve("getPlayerDeviceId", _ => stored[PlayerDeviceId]?.ToString() ?? "");

        device.Serve("requestAppId", _ => App.Identifier);
        device.Serve("getTamberVersion", _ => "local");
        device.Serve("getLaunchTimeStamp", _ => LaunchTime);
        foreach (string target in ChannelTargets)
            device.Serve(target, _ => AccountService.Channel);

        // The switches last for one run and act on nothing here.
        var switches = new Dictionary<string, bool>();
        // This setter and the next write the same entry from different parameter keys, so the
        // later call decides what SdkIsDebugEnable returns.
        ServeSwitch("setDebug", "enable", "SdkIsDebugEnable");
        ServeSwitch("requestSetDebugMode", "debug", "SdkIsDebugEnable");
        ServeSwitch("setRNDebugEnable", "enable", "SdkIsRNDebugEnable");
        ServeSwitch("setPtxEnable", "enable", "SdkIsPtxEnable");
        ServeSwitch("setSandboxEnable", "enable", "SdkIsSandboxEnable");

        // Only stored: the panels speak English.
        device.Accept("requestSetLanguage", parameters => stored["language"] = parameters.Text("language"));

        // The value is filed under the getter's name. A switch that was never set reads as false,
        // and a setter call whose key is missing or not a boolean turns it off.
        void ServeSwitch(string setter, string key, string getter)
        {
            device.Accept(setter, parameters => switches[getter] = parameters.Flag(key));
            device.Serve(getter, _ => new JsonValue(switches.GetValueOrDefault(getter)));
        }
    }
}
