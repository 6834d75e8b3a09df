/*
 * Connects the game to the AppsFlyer SDK on the device by way of KovaBridge. Requests go out under
 * method names, and deep link data comes back through a handler that Initialize registers. That
 * handler picks two known fields out of the reply and gives them to the subscribers as a plain
 * dictionary. The service keeps no state besides its event subscribers.
 */
using Engine.Json;
using Ferrow;

namespace Tamber;

public delegate void AppsFlyerDataEventHandler(Dictionary<string, string> data);

/// <summary>The platform's door to the attribution service on the device.</summary>
public interface IAppsFlyerService : IService
{
    /// <summary>The data of deep links. Only the handlers that are there at <see cref="Initialize"/> are called.</summary>
    event AppsFlyerDataEventHandler? AppsFlyerDataEvent;

    void Initialize();

    string? GetAppsFlyerUID();

    void SetAdditionData(Dictionary<string, string> data);

    void Start();

    void SetCustomId(string? userId);
}

public sealed class AppsFlyerService : IAppsFlyerService
{
    internal const string Tag = "AppsFlyer";

    public event AppsFlyerDataEventHandler? AppsFlyerDataEvent;

    public void Initialize()
    {
        GLog.LogInfo("Initialize", Tag);
        // Passes the delegate as it is now, which is null if nobody has subscribed yet; the
        // handler then logs that and drops the data. The register call comes second, so that data
        // sent at once already has a listener.
        KovaBridge.Listen("requestAppsFlyerDataResult", new AppsFlyerCallbackHandler { DeepLinkEventHandler = AppsFlyerDataEvent });
        KovaBridge.Call("registerAppsFlyer");
    }

    public string? GetAppsFlyerUID()
    {
        GLog.LogInfo("Get AppsFlyer UID", Tag);
        // A plain cast: null passes through as null, and a reply that is not a string throws
        // instead of being turned into text.
        return (string?)KovaBridge.CallSync("getAppsFlyerUID", null);
    }

    public void SetAdditionData(Dictionary<string, string> data)
    {
        GLog.LogInfo("Set Addition Data", Tag);
        KovaBridge.Call("setAdditionalData", new JsonValue { ["addition"] = JsonMapper.ToJsonData(data) });
    }

    public void Start()
    {
        GLog.LogInfo("Start", Tag);
        KovaBridge.Call("startAppsFlyerSDK");
    }

    public void SetCustomId(string? userId)
    {
        // An empty id is treated like null: an error is logged, the device side is not told, and
        // the caller gets no other sign.
        if (string.IsNullOrEmpty(userId))
            GLog.LogError("userId is null in SetCustomId.");
        else
            KovaBridge.Call("setCustomId", new JsonValue { ["customId"] = userId });
    }
}

public sealed class AppsFlyerCallbackHandler : BridgeCallBack
{
    public AppsFlyerDataEventHandler? DeepLinkEventHandler;

    public AppsFlyerCallbackHandler() => OnSuccess = OnDeepLinkData;

    private void OnDeepLinkData(JsonValue? data)
    {
        // Copies the field into a local, so the lambda below calls the delegate that was checked
        // here, even if the field changes in between.
        if (DeepLinkEventHandler is not { } handlers)
        {
            GLog.LogInfo("DeepLinkEventHandler is null", AppsFlyerService.Tag);
            return;
        }
        var link = new Dictionary<string, string>();
        foreach (string key in (string[])["link", "deep_link_value"])
        {
            // A field that reads as null is left out, not stored as empty, so subscribers should
            // use TryGetValue. A reply with only "link" gives one entry, and one without "data"
            // still calls the handlers, with an empty dictionary.
            if (data?["data"]?[key] is { } value)
                link[key] = value.ToString();
        }
        GLog.LogInfo("Handle DeepLinkEventHandler:" + SecretFilter.Clean(data), AppsFlyerService.Tag);
        InnerTools.TryInvoke(() => handlers(link));
    }
}
