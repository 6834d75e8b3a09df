using Engine.Json;

namespace Ferrow;

// Web views, bulletins, gift codes, zones and roles, uploads, and the state of the device.
public sealed partial class HoxKvbCallbackHandler
{
    public Action<CallbackResult>? showWebViewCallback;
    public Action<CallbackResult>? webViewExitCallback;
    public Action<OnWebViewCustomParamResult>? customParamWebviewCallback;
    public Action<BulletinRet>? bulletinCallBack;
    public Action<CallbackResult>? cdKeyCallBack;
    public Action<OnExitResult>? onExitCallBack;
    public Action<ZonesListResult>? zoneListCallBack;
    public Action<RolesListResult>? roleListCallBack;
    public Action<ServersAndRolesResult>? serverAndRoleCallBack;
    public Action<PingServersResult>? pingCallBack;
    public Action<CallbackResult>? uploadFileCallBack;
    public Action<Dictionary<string, string>>? SystemLogUploadCallback;
    public Action<LocationResult>? LocationCallBack;
    public Action<HeadsetPluggedResult>? headsetPluggedCallBack;
    public Action<BatteryInfoCallbackResult>? batteryCallbackResult;
    public Action<HeadsetInfoCallbackResult>? headsetCallbackResult;

    public void OnWebViewExitCallback(JsonValue? data) => Answer(webViewExitCallback, data);

    public void onCustomParamWebviewCallback(JsonValue? data) => Answer(customParamWebviewCallback, data);

    public void OnRequestBulletinCallBack(JsonValue? data) =>
        AnswerAndShow(bulletinCallBack, data, "OnRequestBulletinCallBack --- ");

    public void OnCDKInfoCallBack(JsonValue? data) => Answer(cdKeyCallBack, data);

    public void OnExitCallBack(JsonValue? data) => Answer(onExitCallBack, data, "OnExitCallBack --- ");

    public void OnGetZoneListCallBack(JsonValue? data) => Answer(zoneListCallBack, data, "OnGetZoneListCallBack");

    public void OnGetRoleListCallBack(JsonValue? data) => Answer(roleListCallBack, data, "OnGetRoleListCallBack");

    public void OnServersAndRolesListCallBack(JsonValue? data) =>
        Answer(serverAndRoleCallBack, data, "OnServersAndRolesListCallBack");

    public void OnPingSeversListCallBack(JsonValue? data) => Answer(pingCallBack, data, "OnPingSeversListCallBack");

    public void OnUploadFileCallBack(JsonValue? data) => Answer(uploadFileCallBack, data);

    public void OnHeadsetPluggedCallBack(JsonValue? data) =>
        Answer(headsetPluggedCallBack, data, "OnHeadsetPluggedCallBack --- ");

    public void OnBatteryInfoCallBack(JsonValue? data) => AnswerAndShow(batteryCallbackResult, data, "OnBatteryInfoCallBack:");

    public void OnHeadsetInfoCallBack(JsonValue? data) => AnswerAndShow(headsetCallbackResult, data, "OnHeadsetInfoCallBack:");

    public void OnWebViewCallback(JsonValue? data) => Answer(showWebViewCallback, data);

    public void OnSystemLogUploadCallBack(JsonValue? data) =>
        SdkUtil.InvokeAction(SystemLogUploadCallback, SdkUtil.ToObject<Dictionary<string, string>>(data?.ToJson() ?? "") ?? []);

    public void OnLocationCallBack(JsonValue? data)
    {
        LogUtils.D("OnLocationCallBack --- ");
        if (!SdkUtil.TryRead(data, out HoxLocationModel? model))
            model = new HoxLocationModel { code = SdkUtil.UnreadableCode, message = SdkUtil.UnreadableMessage };
        SdkUtil.InvokeAction(LocationCallBack, new LocationResult(model));
    }
}
