/*
 * Opens and closes the SDK's web view and carries its answers back to the caller's delegates. Open
 * reports the outcome through the show callback, while the exit and data callbacks wait for the
 * SDK to call them.
 */
using Ferrow;

namespace Tamber;

public delegate void WebviewShowDelegate(Result result);

public delegate void WebviewExitDelegate();

public delegate void WebviewCustomParamDelegate(string? data);

public interface IWebviewService : IService
{
    /// <summary>The page may send data any number of times. The callbacks hold until the next web view is opened.</summary>
    void Open(
        WebviewParameter? parameter, WebviewShowDelegate? showCallback, WebviewExitDelegate? exitCallback,
        WebviewCustomParamDelegate? customParamCallback);

    void Close();
}

public sealed class WebviewService : IWebviewService
{
    private readonly MainSDK tamber = FerrowMgr.instance.SDK;

    public void Open(
        WebviewParameter? parameter, WebviewShowDelegate? showCallback, WebviewExitDelegate? exitCallback,
        WebviewCustomParamDelegate? customParamCallback)
    {
        GLog.LogDebug("Open");
        // Without parameters the SDK is not called: the show callback gets a WebviewParameterError
        // before Open returns.
        if (parameter is null)
        {
            GLog.LogError("parameter is null.");
            showCallback?.Invoke(new Result(ErrorCode.WebviewParameterError, "WebviewParameter is null.", ""));
            return;
        }
        // Missing callbacks are replaced before the lambdas below capture them, so those need no
        // null check; showCallback may stay null and is checked when its answer comes.
        exitCallback ??= static () => GLog.LogInfo("webviewExitDelegate is null.");
        customParamCallback ??= static _ => GLog.LogInfo("webviewCustomParamDelegate is null.");
        tamber.SdkShowWebViewController(
            parameter,
            exitCallback: _ => InnerTools.SafeInvoke(exitCallback.Invoke),
            showCallback: Replies.Guarded<CallbackResult>((result, _) => showCallback?.Invoke(result)),
            paramCallback: ret => customParamCallback(ret.data));
    }

    public void Close() => tamber.SdkCloseWebView();
}
