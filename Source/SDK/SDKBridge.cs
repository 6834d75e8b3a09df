/*
 * Decodes requests from the script and passes them to the platform services. Bridge reads the
 * request number, then whatever arguments its case expects, from one store. A delayed reply runs
 * from the service's callback to Answer, which lets BeginAnswer write the script's signature and
 * the request number, adds the fields and pushes the call. The request number in the reply tells
 * the script what is being answered, and the state number after it has its own meaning for each
 * request.
 */
using Engine;
using Tamber;
using App = Tamber.App;

namespace Tulk.SDK;

/// <summary>
/// The script's way to the platform services. Simple questions are answered in the call's result, the others by a call
/// into the script. That call may come before the request has returned: a request reads all its arguments first, and
/// touches the store no more once it has called its service.
/// </summary>
public static partial class SDKBridge
{
    public static partial void Bind();

    /// int SDKSig, its arguments as in platform-services.md -> text, int or bool for the simple questions; the others answer by a call
    [Serves(MethodSigCS.SDK_Bridge)]
    private static void Bridge(MemoryStore store)
    {
        // Has to be read before any argument, since the fields are taken from the store in the
        // order in which the script wrote them.
        var request = store.Read<SDKSig>();
        switch (request)
        {
            case SDKSig.Login:
                // This callback reports just the closing of the panel. Success and failure reach
                // the script through AnswerLogin, which _SetupImpl subscribes, so without the
                // set-up a login would go unanswered.
                Account.Service.LoginWithUI(static () => AnswerState(SDKSig.Login, (int)LoginState.Closed));
                break;
            case SDKSig.Logout:
                // The outcome comes back through the logout event and AnswerLogout.
                Account.Service.Logout();
                break;
            case SDKSig.GetAppID:
                SharedInvokeStack.Return(App.Service.AppID);
                break;
            case SDKSig.GetDeviceID:
                SharedInvokeStack.Return(App.Service.DeviceID);
                break;
            case SDKSig.GetChannelOP:
                SharedInvokeStack.Return(App.Service.ChannelOp);
                break;
            case SDKSig.GetChannel:
                SharedInvokeStack.Return(App.Service.Channel);
                break;
            case SDKSig.IsDebugMode:
                SharedInvokeStack.Return(App.Service.EnableSandboxMode);
                break;
            case SDKSig.SetLanguage:
                App.Service.SetLanguage(store.ReadString());
                break;
            case SDKSig.Bind3rdParty:
                // The script hears 0 for a bind that succeeded, 1 for one that failed and 2 for a
                // closed panel. The account details of the reply are dropped.
                Account.Service.BindThirdPartyWithUI(
                    static (result, _, _, _) => AnswerState(SDKSig.Bind3rdParty, result.IsSuccess ? 0 : 1),
                    static () => AnswerState(SDKSig.Bind3rdParty, 2));
                break;
            case SDKSig.Agegate:
                // The result is tested before the age: a failed call gives 1 whatever passed says,
                // a player who passed gives 0 and one who did not gives 2.
                Compliance.Service.AgeGate.ShowAgeGatePanel(
                    static (result, passed) => AnswerState(SDKSig.Agegate, !result.IsSuccess ? 1 : passed ? 0 : 2));
                break;
            case SDKSig.GetLocation:
                Location.Service.FetchLocationInfoByIp(AnswerLocation);
                break;
            case SDKSig.Deregister:
                OpenDeregistration(ReadWebView(store));
                break;
            case SDKSig.WebView:
                OpenWebView(ReadWebView(store));
                break;
            case SDKSig.OpenURL:
                UrlOpener.Open(store.ReadString());
                break;
            case SDKSig.Report:
                // Arguments are evaluated in the order they are written here, so the event name is
                // read before its JSON. Swapping the two would swap the texts.
                Report.Service.ET.ReportTrackEventRapid(eventName: store.ReadString(), jsonParams: store.ReadString());
                break;
            case SDKSig.VigilMonitor_BeginScene:
                string scene = store.ReadString();
                VigilMonitor.Service.OnSceneStart(scene);
                break;
            case SDKSig.VigilMonitor_EndScene:
                VigilMonitor.Service.OnSceneEnd(upload: true);
                break;
            case SDKSig.VigilMonitor_OnSceneLoaded:
                VigilMonitor.Service.OnSceneLoadFinish();
                break;
            case SDKSig.VigilMonitor_AddSceneInfo:
                (string key, string value) = (store.ReadString(), store.ReadString());
                VigilMonitor.Service.AddSceneInfo(key, value);
                break;
            case SDKSig.VigilMonitor_GetGraphicLevel:
                SharedInvokeStack.Return(VigilMonitor.Service.GetGraphicLevel());
                break;
            case SDKSig.FetchZonesList:
                Role.Service.FetchZonesList(store.ReadString(), AnswerZones);
                break;
            case SDKSig.FetchZonesAndRolesList:
                FetchZonesAndRoles(store.ReadString());
                break;
            case SDKSig.PingServerList:
                PingServers(store);
                break;
            // Accepted without effect or answer. Without this case the request would fall to
            // Refuse and log an error.
            case SDKSig.SaveRoleInfo:
                break;
            default:
                Refuse(request);
                break;
        }
    }

    /// <summary>
    /// Takes any enumeration because SVCBridge refuses its own requests here too. A number without
    /// a member is logged as the number itself. Nothing is sent to the script.
    /// </summary>
    internal static void Refuse(Enum request) => Log.Error($"[Tamber] request<{request}> is not permitted!");

    /// <summary>
    /// The title precedes the URL in the store, and the order of these two reads has to match.
    /// </summary>
    private static WebviewParameter ReadWebView(MemoryStore store) => new(title: store.ReadString(), url: store.ReadString());

    /// <summary>The page on which an account is deleted. Its states are not those of other web views.</summary>
    private static void OpenDeregistration(WebviewParameter page) => Webview.Service.Open(page,
        static shown =>
        {
            // A page that opens is not reported. The states are 0 for a page that failed to open,
            // 1 for data from the page and 2 for its closing.
            if (!shown.IsSuccess)
                AnswerPage(SDKSig.Deregister, 0);
        },
        static () => AnswerPage(SDKSig.Deregister, 2),
        static data => AnswerPage(SDKSig.Deregister, 1, data));

    /// <summary>
    /// Here 0 means shown, 1 failed to show, 2 closed and 3 data from the page. One request can
    /// therefore have several answers, such as 0, 3 and 2.
    /// </summary>
    private static void OpenWebView(WebviewParameter page) => Webview.Service.Open(page,
        static shown => AnswerPage(SDKSig.WebView, shown.IsSuccess ? 0 : 1),
        static () => AnswerPage(SDKSig.WebView, 2),
        static data => AnswerPage(SDKSig.WebView, 3, data));

    /// <summary>
    /// Writes the text even when there is none, so that each state has the same two fields.
    /// </summary>
    private static void AnswerPage(SDKSig request, int state, string? data = null) => Answer(request, store =>
    {
        store.Write(state);
        store.Write(data);
    });

    /// <summary>
    /// The second field depends on the first: a country code after true, which may be null when no
    /// location came, and the error message after false.
    /// </summary>
    private static void AnswerLocation(Result result, LocationInfo? location) => Answer(SDKSig.GetLocation, store =>
    {
        store.Write(result.IsSuccess);
        store.Write(result.IsSuccess ? location?.CountryCode : result.Message);
    });

    private static void AnswerState(SDKSig request, int state) => Answer(request, store => store.Write(state));

    /// <summary>
    /// The fields are written between the header and the push. When BeginAnswer gives null,
    /// writeFields is not run and the answer is dropped.
    /// </summary>
    private static void Answer(SDKSig request, Action<MemoryStore> writeFields)
    {
        if (BeginAnswer(request) is not { } store)
            return;
        writeFields(store);
        InvokerForScript.PushInvoke();
    }

    /// <summary>Null while no script runs: the device side may answer after it has stopped, or on its own before it starts.</summary>
    private static MemoryStore? BeginAnswer(SDKSig request)
    {
        if (!ManagedInvokeBridge.setup)
            return null;
        // From here the call is under way: whoever receives the store has to write the fields and
        // then call PushInvoke.
        MemoryStore store = SharedInvokeStack.BeforePush();
        store.Write(MethodSigScript.SDK_Bridge);
        store.Write(request);
        return store;
    }
}
