using Engine.Json;
using Event = Ferrow.SDKResultName;
using Target = Ferrow.SDKMethodName;

namespace Ferrow;

// The user centre, binding accounts of other providers, and friends.
public sealed partial class MainSDK
{
    public int SdkShowUserCenter(IUserCenter handler)
    {
        ListenLogoutEvent(handler);
        ListenBindInUserCenterAuth(handler);
        ListenPanelClosed(handler);
        return SyncCall.Int(Target.SDKShowUserCenter);
    }

    public void ListenLogoutEvent(IUserCenter handler) =>
        Listen(Event.SDKLogoutResult, new() { userCenter = handler }, h => h.OnLogoutCallBack);

    public void ListenBindInUserCenterAuth(IUserCenter handler) =>
        Listen(Event.SDKBindInUserCenterResult, new() { userCenter = handler }, h => h.OnBindInUserCenterCallBack);

    public void ListenPanelClosed(IUserCenter handler) =>
        Listen(Event.SDKManagementPanelClosedResult, new() { userCenter = handler }, h => h.OnUserCenterClosedCallBack);

    public int SdkBind(Action<BindLoginResultRet>? cb, Action<CallbackResult>? panelClosedCallback = null)
    {
        Listen(Event.SDKBindResult, new() { bindLoginCallback = cb }, h => h.OnBindCallBack);
        Listen(Event.SDKManagementPanelClosedResult,
            new() { panelClosedResult = panelClosedCallback }, h => h.OnPanelClosedCallBack);
        return SyncCall.Int(Target.SDKBind);
    }

    public void SdkAuthBindInterface(HoxUserType type, Action<LoginResultRet>? cb) =>
        SendFor(Event.SDKAuthBindResult, Target.SDKAuthBind, new() { ["type"] = (int)type },
            new() { loginCallback = cb }, h => h.OnAuthBindInterfaceCallBack);

    public void SdkEmailBindInterface(string? email, string? code, string? password, Action<LoginResultRet>? cb) =>
        SendFor(Event.SDKEmailBindResult, Target.SdkEmailBind,
            new() { ["email"] = email, ["code"] = code, ["password"] = password },
            new() { loginCallback = cb }, h => h.OnLoginInterfaceCallBack);

    public void SdkPhoneBindInterface(string? mobile, string? code, Action<LoginResultRet>? cb) =>
        SendFor(Event.SDKPhoneBindResult, Target.SdkPhoneBind, new() { ["mobile"] = mobile, ["code"] = code },
            new() { loginCallback = cb }, h => h.OnLoginInterfaceCallBack);

    public void SdkAuthConnectInterface(HoxUserType type, Action<LoginResultRet>? cb) =>
        SendFor(Event.SDKAuthConnectResult, Target.SDKAuthConnect, new() { ["type"] = (int)type },
            new() { loginCallback = cb }, h => h.OnAuthConnectInterfaceCallBack);

    public void SdkUnbindInterface(HoxUserType type, Action<LoginResultRet>? cb) =>
        Ask(Target.SDKUnBind, new() { ["type"] = (int)type }, new() { loginCallback = cb }, h => h.OnUnBindInterfaceCallBack);

    public void SdkUnbindEmailInterface(string? email, string? code, Action<LoginResultRet>? cb) =>
        SendFor(Event.SDKUnBindEmailResult, Target.SDKUnBindEmail, new() { ["email"] = email, ["code"] = code },
            new() { loginCallback = cb }, h => h.OnUnBindInterfaceCallBack);

    public void SdkUnbindPhoneInterface(string? mobile, string? code, Action<LoginResultRet>? cb) =>
        SendFor(Event.SDKUnBindPhoneResult, Target.SDKUnBindPhone, new() { ["mobile"] = mobile, ["code"] = code },
            new() { loginCallback = cb }, h => h.OnUnBindInterfaceCallBack);

    public void SdkHandleMultipleBindError(HoxUserType type, bool force, Action<LoginResultRet>? cb) =>
        Ask(Target.SDKHandleBindError, new() { ["type"] = (int)type, ["force"] = force },
            new() { loginCallback = cb }, h => h.OnHandleBindErrorInterfaceCallBack);

    public void SdkHandleMultipleBindError(HoxBindInfo? bindInfo, Action<LoginResultRet>? cb)
    {
        JsonValue param = bindInfo is null
            ? new JsonValue()
            : new JsonValue { ["userType"] = (int)bindInfo.type, ["force"] = bindInfo.force, ["password"] = bindInfo.password };
        SendFor(Event.SDKHandleForceBindErrorResult, Target.SDKHandleForceBindError, param,
            new() { loginCallback = cb }, h => h.OnHandleBindErrorInterfaceCallBack);
    }

    public void SdkHasOpenFriendChainPermission(HoxUserType type, Action<HasOpenFriendChainPermissionResultRet>? cb) =>
        Ask(Target.SdkHasOpenFriendChainPermission, new() { ["type"] = (int)type },
            new() { hasOpenFriendChainPermissionCallback = cb }, h => h.OnHasOpenFriendChainPermissionCallback);

    public void SdkFetchFriendChainInfo(HoxUserType type, bool needRoleInfo, Action<FriendChainSDKResultRet>? cb) =>
        Ask(Target.SdkFetchFriendChainInfo, new() { ["type"] = (int)type, ["needRoleInfo"] = needRoleInfo },
            new() { fetchFriendChainCallBack = cb }, h => h.OnFriendChainInfoCallback);

    public void SdkFetchFriendChainInfo(HoxUserType type, bool needRoleInfo, bool nextPage, Action<FriendChainSDKResultRet>? cb) =>
        Ask(Target.SdkFetchFriendChainInfoNew,
            new() { ["type"] = (int)type, ["needRoleInfo"] = needRoleInfo, ["nextPage"] = nextPage },
            new() { fetchFriendChainCallBack = cb }, h => h.OnFriendChainInfoCallback);
}
