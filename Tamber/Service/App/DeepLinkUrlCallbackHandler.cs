/*
 * Takes a deep link reply from the bridge, logs it filtered, and passes the link to the
 * subscribers that AppService supplied.
 */
using Engine.Json;
using Ferrow;

namespace Tamber;

public sealed class DeepLinkUrlCallbackHandler : BridgeCallBack
{
    public DeeplinkURLEventHandler? DeepLinkUrlEventHandler;

    public DeepLinkUrlCallbackHandler() => OnSuccess = OnDeeplinkDataCallback;

    private void OnDeeplinkDataCallback(JsonValue? data)
    {
        GLog.LogInfo("Handle OnDeeplinkDataCallback:" + SecretFilter.Clean(data), AppService.Tag);
        // A reply without "data" still calls the handlers, with null as the link, so they have to
        // accept null.
        InnerTools.TryInvoke(() => DeepLinkUrlEventHandler?.Invoke(data?["data"]?.ToString()));
    }
}
