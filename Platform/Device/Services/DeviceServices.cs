using Engine.Json;

namespace Device.Services;

/// <summary>
/// The services of the local device side, which fill its table of targets. A listener has no time-out: a service that
/// declares an event serves every target that answers through it, if only with a failure.
/// </summary>
internal sealed class DeviceServices
{
    private const int InitNetworkError = -901003;

    private static readonly string[] Modules =
    [
        "WebView", "Crash", "FriendChainModule", "AppService", "AppsFlyer", "Firebase", "AgeGate", "Cookie", "Protocol", "RealName",
    ];

    private static DeviceServices? _current;

    private readonly Panels _panels;
    private readonly PingService _pings;

    private DeviceServices(LocalDevice device, DeviceSettings settings)
    {
        Settings = settings;
        var files = new DeviceFiles(settings.KeepsFiles);
        var stored = new StoredValues(files);
        _panels = new Panels(settings.ShowsPanels);
        _pings = new PingService(device);
        Telemetry = new Telemetry(device, files);
        Phone = new PhoneService(device);
        var accounts = new AccountService(device, stored, _panels);
        IdentityService.Serve(device, stored);
        PermissionService.Serve(device);
        AgreementService.Serve(device, stored, _panels, settings.AgreementVersion);
        ZoneService.Serve(device, accounts, settings.ZonesFile);
        WebViewService.Serve(device, _panels, settings.WebPageData);
        ServeStart(device, settings.InitFailures);
    }

    internal static DeviceServices Current => _current ??= new DeviceServices(LocalDevice.Current, new DeviceSettings());

    internal DeviceSettings Settings { get; }

    internal Telemetry Telemetry { get; }

    internal PhoneService Phone { get; }

    /// <summary>The modules that the program has registered, in order. Only noted.</summary>
    internal List<string> Registered { get; } = [];

    /// <summary>Starts the services, or starts them anew as the next run would: only the files are left of the earlier ones.</summary>
    internal static void Start(DeviceSettings settings)
    {
        _current?._panels.CloseAll();
        _current?._pings.Cancel();
        _current = new DeviceServices(LocalDevice.Current, settings);
    }

    private void ServeStart(LocalDevice device, int failuresLeft)
    {
        device.Serve("requestSDKInit", _ =>
        {
            if (failuresLeft <= 0)
                return Outcome.Success();
            failuresLeft--;
            return Outcome.Failure(InitNetworkError, "the initialisation was set to fail");
        });
        foreach (string module in Modules)
            device.Accept("register" + module, _ => Registered.Add(module));

        // No link ever opens a desktop program. Unknown events would reach the listeners at once, as empty links.
        device.DeclareEvent("requestDeepLinkURLResult");
        device.DeclareEvent("requestAppsFlyerDataResult");
    }
}

/// <summary>The start of every answer. Failures travel in the data like this; the packet's own code stays 0.</summary>
internal static class Outcome
{
    internal static JsonValue Success() => Failure(0, "success");

    internal static JsonValue Failure(int code, string message) => new() { ["code"] = code, ["message"] = message };

    internal static JsonValue With(this JsonValue outcome, string key, JsonValue? value)
    {
        outcome[key] = value;
        return outcome;
    }
}
