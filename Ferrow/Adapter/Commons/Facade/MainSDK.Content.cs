using Engine.Json;
using Tamber;
using Event = Ferrow.SDKResultName;
using Target = Ferrow.SDKMethodName;

namespace Ferrow;

// Web views, bulletins, gift codes, the floating view and the exit dialog.
public sealed partial class MainSDK
{
    public void SdkShowWebViewController(
        WebviewParameter parameter, Action<CallbackResult>? exitCallback = null, Action<CallbackResult>? showCallback = null,
        Action<OnWebViewCustomParamResult>? paramCallback = null)
    {
        JsonValue view = DescribeWebView(parameter.Title, parameter.URL, parameter.Source, (int)parameter.Orientation);
        view["customsize_screen"] = parameter.CustomsizeScreen;
        view["x"] = parameter.LocationX;
        view["y"] = parameter.LocationY;
        view["height"] = parameter.Height;
        view["width"] = parameter.Width;
        view["horizontal_scrollbar_hidden"] = parameter.HorizontalScrollbarHidden;
        view["vertical_scrollbar_hidden"] = parameter.VerticalScrollbarHidden;
        ShowWebView(view, exitCallback, showCallback, paramCallback);
    }

    public void SdkShowWebViewController(
        string? title, string? url, string? source = "", int orientation = 0, Action<CallbackResult>? exitCallback = null,
        Action<CallbackResult>? showCallback = null, Action<OnWebViewCustomParamResult>? paramCallback = null) =>
        ShowWebView(DescribeWebView(title, url, source, orientation), exitCallback, showCallback, paramCallback);

    public void SdkCloseWebView() => Send(Target.SDKCloseWebView);

    /// <summary>What is null is left out of the request.</summary>
    public void SdkGetBulletins(
        string? openId, string? language, string? region, int scene, Action<BulletinRet>? cb,
        string? serverId = "", string? zoneId = "", string? roleId = "", JsonValue? extraInfo = null)
    {
        var query = new JsonValue
        {
            ["openId"] = openId,
            ["serverId"] = serverId,
            ["zoneId"] = zoneId,
            ["language"] = language,
            ["scene"] = scene,
            ["region"] = region,
            ["extraInfo"] = extraInfo?.ToJson(),
            ["roleId"] = roleId,
        };
        foreach (string key in query.Members.Keys.Where(key => query[key] is null).ToArray())
            query.Members.Remove(key);
        Ask(Target.SDKGetBulletins, InData(query), new() { bulletinCallBack = cb }, h => h.OnRequestBulletinCallBack);
    }

    public void SdkGetCDKeyInfo(string? roleId, string? serverId, string? cdKey, Action<CallbackResult>? cb) =>
        Ask(Target.SdkGetCDKey, InData(new() { ["role_id"] = roleId, ["server_id"] = serverId, ["cdKey"] = cdKey }),
            new() { cdKeyCallBack = cb }, h => h.OnCDKInfoCallBack);

    public void SdkShowFloatingView() => Send(Target.SdkShowFloating);

    public void SdkHideFloatingView() => Send(Target.SdkHideFloating);

    public void SdkOnExit(Action<OnExitResult>? cb)
    {
        Trace("onExit");
        Ask(Target.SdkOnExit, null, new() { onExitCallBack = cb }, h => h.OnExitCallBack);
    }

    private static JsonValue DescribeWebView(string? title, string? url, string? source, int orientation) =>
        new() { ["title"] = title, ["url"] = url, ["fromSource"] = source, ["orientation"] = orientation };

    private static void ShowWebView(
        JsonValue view, Action<CallbackResult>? exitCallback, Action<CallbackResult>? showCallback,
        Action<OnWebViewCustomParamResult>? paramCallback)
    {
        if (exitCallback is not null)
            Listen(Event.SDKWebViewExitResult, new() { webViewExitCallback = exitCallback }, h => h.OnWebViewExitCallback);
        if (paramCallback is not null)
            Listen(Event.SDKWebViewCustomParamEvent,
                new() { customParamWebviewCallback = paramCallback }, h => h.onCustomParamWebviewCallback);
        bool listens = exitCallback is not null || paramCallback is not null;
        Ask(listens ? Target.SDKShowWebViewWithCallbackController : Target.SDKShowWebViewController, InData(view),
            new() { showWebViewCallback = showCallback }, h => h.OnWebViewCallback);
    }
}
