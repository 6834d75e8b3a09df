/*
 * Gives the game its app-level access to the SDK: identifiers, channel, switches, language, device
 * information and permissions. Many members forward directly to the SDK object, while others go
 * over KovaBridge, where a handler is registered under an event name and a separate call sets the
 * device side to work. Permission results take a third way: the service passes itself to the SDK
 * as the callback object and keeps the caller's delegate in a field until OnPermissionResult runs.
 */
using System.Globalization;
using Engine.Json;
using Ferrow;

namespace Tamber;

public sealed class AppService : IAppService, IRequestPermissionCallback
{
    internal const string Tag = "AppService";

    private readonly MainSDK tamber = FerrowMgr.instance.SDK;
    /// <summary>
    /// Built from the public constants of Language, so a new constant there is accepted without a
    /// change here. A public field that is not a constant would make GetRawConstantValue throw
    /// while the service is constructed. Matching is case-sensitive: "zh-Hans" is found, "zh-hans"
    /// is not.
    /// </summary>
    private readonly HashSet<string?> languageSet = [.. typeof(Language).GetFields().Select(static f => (string?)f.GetRawConstantValue())];
    private string? ptxHeader = "prod";
    /// <summary>
    /// Stays set after a result has been delivered, until the next request replaces it. A request
    /// with a null callback empties it.
    /// </summary>
    private RequestPermissionDelegate? permissionDelegate;

    public event DeeplinkURLEventHandler? DeeplinkURLEvent;

    /// <summary>Nothing raises it: a report of logs tells its own callback.</summary>
    public event ReportALogByUsersEventHandler? ReportLogEvent { add { } remove { } }

    public string ClientDID => tamber.SdkGetClientDID();

    public string DeviceID => tamber.SdkGetDeviceId();

    public string InstalledID => tamber.SdkGetInstallId();

    public string AppID => tamber.SdkGetAppId();

    public string DownloadSource => tamber.SDKGetDownloadSource();

    public string ChannelOp => tamber.SdkGetChannelOp();

    public string LoginChannelOp => tamber.SdkGetLoginChannelOp();

    public string ChannelModel => tamber.SdkGetChannelModel();

    public string PayChannelOp => tamber.SdkGetPayChannelOp();

    public string Channel => tamber.SdkGetChannel();

    public string TamberNativeVersion => tamber.SdkGetSDKVersion();

    public string PlayerDeviceId
    {
        get => tamber.SdkGetPlayerDeviceId();
        set => tamber.SdkSetPlayerDeviceId(value);
    }

    public bool EnableDebugMode
    {
        get => tamber.SdkIsDebugEnable();
        set => tamber.SdksetDebug(value);
    }

    public bool EnableRNDebugMode
    {
        get => tamber.SdkIsRNDebugEnable();
        set => tamber.SdksetRnDebug(value);
    }

    public bool EnableSandboxMode
    {
        get => tamber.SdkIsSandboxEnable();
        set => tamber.SdksetSandboxEnable(value);
    }

    public bool EnablePtxMode
    {
        get => tamber.SdkIsPtxEnable();
        // The header goes out with false as well as true. To apply a new one, assign PtxHeader
        // first and then this property; until something is assigned, "prod" is sent.
        set => tamber.SdksetPtxEnable(value, ptxHeader);
    }

    public string? PtxHeader
    {
        get => ptxHeader;
        set => ptxHeader = value;
    }

    public void Initialize()
    {
        GLog.LogInfo("Initialize", Tag);
        // Delegates are immutable, so the handler gets a snapshot of the subscribers, and a later
        // += builds a new delegate that it does not see. Listening comes before the register call,
        // so that a link reported at once already has a handler.
        KovaBridge.Listen("requestDeepLinkURLResult", new DeepLinkUrlCallbackHandler { DeepLinkUrlEventHandler = DeeplinkURLEvent });
        KovaBridge.Call("registerAppService");
    }

    public void updateConfiguration(Dictionary<string, object?> configuration) => tamber.SDKUpdateConfig(configuration);

    public void FetchDeviceInfo(int timeout, FetchDeviceInfoDelegate? callback)
    {
        GLog.LogInfo("FetchDeviceInfo timeout:" + timeout);
        // With nobody to tell, nothing is sent to the device side.
        if (callback is null)
            return;
        var handler = new AppServiceCallbackHandler { DeviceInfoCallback = callback };
        // Set in a second step because an object initializer cannot refer to the object it is
        // creating.
        handler.OnSuccess = handler.onRequestDeviceInfocallback;
        KovaBridge.Listen(AppServiceCallbackHandler.DeviceInfoEvent, handler);
        KovaBridge.Call("fetchDeviceInfo", new JsonValue { ["timeout"] = timeout });
    }

    public void RegisterDeviceInfoUpdateHandler(DeviceInfoUpdateEventHandler? handler)
    {
        GLog.LogInfo("RegisterDeviceInfoUpdateHandler");
        if (handler is null)
            return;
        (string deviceId, string installId) = (DeviceID, InstalledID);
        // A device id with an empty install id is not enough and leads to the listener below. When
        // both are present, the handler runs synchronously, before this method returns, and no
        // listener is registered, so it hears of no later update.
        if (deviceId.Length > 0 && installId.Length > 0)
        {
            GLog.LogInfo("RegisterDeviceInfoUpdateHandler from local");
            handler(deviceId, installId);
            return;
        }
        var listener = new AppServiceCallbackHandler { DeviceInfoUpdateHandler = handler };
        listener.OnSuccess = listener.onDeviceInfoUpdateEventHandler;
        KovaBridge.Listen(AppServiceCallbackHandler.DeviceInfoUpdateEvent, listener);
        GLog.LogInfo("RegisterDeviceInfoUpdateHandler from server");
    }

    /// <summary>
    /// The answer comes back as text. "true" in any letter case gives true; "false", an empty text
    /// or one that does not parse gives false, so false does not tell a refusal from a missing
    /// answer.
    /// </summary>
    public bool ClearDeviceIdAndInstallId() => bool.TryParse(SyncCall.Text(SDKMethodName.SDKClearDidAndIid), out bool cleared) && cleared;

    public Dictionary<TamberPermissionTypeKey, bool> RequestAllPermissionsStates()
    {
        string json = SyncCall.Text("getAllPermissionsStates");
        // An empty reply is not parsed, and a null from the parser is replaced too, so the caller
        // gets an empty dictionary instead of null.
        Dictionary<string, int> states = (json.Length > 0 ? SdkUtil.ToObject<Dictionary<string, int>>(json) : null) ?? [];
        GLog.LogInfo("RequestAllPermissionsStates");
        // Keys are permission numbers written as text, and a value other than 0 means true:
        // {"1":1,"4":0} gives camera true and microphone false. A key that is not an integer makes
        // int.Parse throw, while a number without a member is kept as an unnamed enum value.
        return states.ToDictionary(
            static state => (TamberPermissionTypeKey)int.Parse(state.Key, CultureInfo.InvariantCulture), static state => state.Value != 0);
    }

    public void changePermissionStates(TamberPermissionTypeKey key, bool newState) =>
        KovaBridge.Call("changePermissionState", new JsonValue { ["permission"] = (int)key, ["newState"] = newState });

    public void SetLanguage(string? language)
    {
        // Null is not in the set either, so it is logged and dropped like an unknown code, and the
        // SDK is not called.
        if (!languageSet.Contains(language))
        {
            GLog.LogErrorFormat("Internationalization not support language:{0}", language);
            return;
        }
        tamber.SdkChangeLanguage(language);
        GLog.LogInfoFormat("Internationalization SetLanguage to {0}", language);
    }

    public bool IsPCAndroidGameEnv() => tamber.IsPCAndroidGameEnv();

    public void RequestPermission(List<string> permissions, RequestPermissionDelegate? callback, string? extraJson = null)
    {
        // Stored before the request goes out, so that an answer arriving during the SDK call finds
        // the right callback.
        permissionDelegate = callback;
        // The game info has to be in place before the request. Text that does not parse throws
        // here, before the user is asked but after the callback above has been replaced.
        if (extraJson is not null)
            tamber.SDKSetGameInfo(JsonValue.Parse(extraJson));
        tamber.SDKRequestPermission(permissions, this);
    }

    public void OnPermissionResult(PermissionRequestResult result)
    {
        // Taken from the reply as it stands, not worked out from the codes below.
        var info = new PermissionInfo { IsAllGranted = result.isAllGranted };
        List<int> codes = result.grantResults ?? [];
        // Names and codes are paired by position: permissions A and B with the single code 0 give
        // A AlwaysAllow and B Deny. Surplus codes are ignored.
        foreach ((int i, string name) in (result.permissions ?? []).Index())
            info.GrantResults[name] = i < codes.Count ? (PermissionCode)codes[i] : PermissionCode.Deny; // 0 would grant it
        permissionDelegate?.Invoke(InnerTools.ConvertToResult(result), info);
    }

    public void onPrivacyResult(PrivacyResult result)
    {
    }
}
