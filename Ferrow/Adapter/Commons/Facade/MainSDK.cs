using System.Runtime.CompilerServices;
using Engine.Json;
using Event = Ferrow.SDKResultName;
using Target = Ferrow.SDKMethodName;

namespace Ferrow;

/// <summary>
/// The facade of the older SDK generation: each operation is one request to the device side. It keeps no state. A
/// callback hears -9999 at once when the device side lacks its target or event, -321 when an asked question times out,
/// and 1000 when the answer cannot be read. An event has one listener, the newest, and no time-out.
/// </summary>
public sealed partial class MainSDK
{
    public const string Version = "2024.3.7.3";

    /// <summary>Picks the method of a handler that reads the answer.</summary>
    private delegate OnSuccessDelegate Reading(HoxKvbCallbackHandler handler);

    public void SdkInit(Action<CallbackResult>? cb)
    {
        var handler = new HoxKvbCallbackHandler { initCallback = cb };
        handler.OnFailed = handler.OnFailCallBackToCaller; // the whole launch waits for this answer
        Ask(Target.SDKInit, null, handler, h => h.OnInitCallBack);
        Send("registerWebView");
        Send(Target.SdkCrashInit);
        Send(Target.SDKFriendChainInit);
    }

    public void SDKUpdateConfig(Dictionary<string, object?>? extraParams)
    {
        Trace();
        Send(Target.SDKUpdateConfig, new() { ["config"] = JsonValue.Parse(JsonMapper.ToJson(extraParams)) });
    }

    public void SDKSetGameInfo(JsonValue? gameInfo)
    {
        LogUtils.D("Sdk -- Unity --SDKSetGameInfo");
        Send(Target.SDKSetGameInfo, new() { ["gameInfo"] = gameInfo });
    }

    public void SdkChangeLanguage(string? language) => Send(Target.SdkSetLanguage, new() { ["language"] = language });

    public void SdkSetupFacebookAutoEnabled(bool autoEnabled) =>
        Send(Target.SdkSetupFacebookAutoEnabled, new() { ["autoEnabled"] = autoEnabled });

    public void SdkSetDebugMode(bool debug) => Send(Target.SDKSetDebugMode, new() { ["debug"] = debug });

    public void SdksetDebug(bool enable) => Send(Target.SdksetDebug, new() { ["enable"] = enable });

    public void SdksetRnDebug(bool enable) => Send(Target.SdksetRNDebugEnable, new() { ["enable"] = enable });

    public void SdksetPtxEnable(bool enable, string? ptxHeader = "prod") =>
        Send(Target.SdksetPtxEnable, new() { ["enable"] = enable, ["ptxHeader"] = ptxHeader });

    public void SdksetSandboxEnable(bool enable) => Send(Target.SdksetSandboxEnable, new() { ["enable"] = enable });

    public bool SdkIsDebugEnable() => SyncCall.Bool(Target.SdkIsDebugEnable);

    public bool SdkIsRNDebugEnable() => SyncCall.Bool(Target.SdkIsRNDebugEnable);

    public bool SdkIsPtxEnable() => SyncCall.Bool(Target.SdkIsPtxEnable);

    public bool SdkIsSandboxEnable() => SyncCall.Bool(Target.SdkIsSandboxEnable);

    public bool SDKIsAvailable(string? apiName)
    {
        LogUtils.D("Sdk -- Unity --IsAvaliable");
        return SyncCall.Bool(Target.SDKIsAvaliable, new() { ["apiName"] = apiName });
    }

    public bool IsPCAndroidGameEnv() => SyncCall.Bool(Target.SdkIsPCAndroidGameEnv);

    public bool SdkIsCloudRuntime() => SyncCall.Bool(Target.SDKIsCloudRuntime);

    public void SDKRequestPermission(List<string> permissions, IRequestPermissionCallback? callback)
    {
        LogUtils.D("SDKRequestPermission");
        JsonValue names = ToArray(permissions);
        ListenPermissionResult(callback);
        ListenPrivacyResult(callback);
        Send(Target.SDKRequestPermissions, new() { ["permissions"] = names });
    }

    public void ListenPermissionResult(IRequestPermissionCallback? callback) =>
        Listen(Event.SDKRequestPermissionsResult, new() { permissionRequestCallback = callback }, h => h.OnPermissionCallBack);

    public void ListenPrivacyResult(IRequestPermissionCallback? callback) =>
        Listen(Event.SDKPrivacyResult, new() { permissionRequestCallback = callback }, h => h.OnPrivacyCallBack);

    public void SDKRequestAppTracking()
    {
        LogUtils.D("SDKRequestAppTracking");
        Send(Target.SDKRequestAppTracking);
    }

    private static void Send(string target, JsonValue? param = null) => KovaBridge.Call(target, param);

    /// <summary>Answered once, or ended by the bridge's time-out.</summary>
    private static void Ask(string target, JsonValue? param, HoxKvbCallbackHandler handler, Reading reading)
    {
        handler.OnSuccess = reading(handler);
        KovaBridge.Call(target, param, handler, timeout: 0);
    }

    private static void Listen(string resultEvent, HoxKvbCallbackHandler handler, Reading reading)
    {
        handler.OnSuccess = reading(handler);
        KovaBridge.Listen(resultEvent, handler);
    }

    /// <summary>A request that is answered through an event.</summary>
    private static void SendFor(string resultEvent, string target, JsonValue? param, HoxKvbCallbackHandler handler, Reading reading)
    {
        Listen(resultEvent, handler, reading);
        Send(target, param);
    }

    private static JsonValue InData(JsonValue? inner) => new() { ["data"] = inner };

    private static JsonValue ToArray(List<string> texts) => JsonMapper.ToJsonData(texts) ?? JsonValue.NewArray();

    private static void Trace([CallerMemberName] string operation = "") =>
        LogUtils.D("Sdk -- Unity -- ", operation);
}
