using Engine.Json;
using Event = Ferrow.SDKResultName;
using Target = Ferrow.SDKMethodName;

namespace Ferrow;

// Logging in and out, and the accounts that the device knows.
public sealed partial class MainSDK
{
    public void SdkLogin(Action<LoginResultRet>? cb, Action<CallbackResult>? panelClosedCallback = null)
    {
        Listen(Event.SDKLoginResult, new() { loginCallback = cb }, h => h.OnLoginCallBack);
        Listen(Event.SDKLoginPanelClosedResult, new() { panelClosedResult = panelClosedCallback }, h => h.OnPanelClosedCallBack);
        Send(Target.SDKLogin);
    }

    public void SdkSwitchLoginWithUI(Action<LoginResultRet>? cb, Action<CallbackResult>? panelClosedCallback = null)
    {
        Listen(Event.SDKLoginResult, new() { loginCallback = cb }, h => h.OnLoginInterfaceCallBack);
        Listen(Event.SDKLoginPanelClosedResult, new() { panelClosedResult = panelClosedCallback }, h => h.OnPanelClosedCallBack);
        Send(Target.SDKSwitchLoginWithUI);
    }

    public void SdkCloudGameLogin(Action<LoginResultRet>? cb) =>
        SendFor(Event.SDKLoginResult, Target.SDKCloudGameLogin, null, new() { loginCallback = cb }, h => h.OnLoginCallBack);

    public void SdkCloudGameLoginV2(Action<LoginResultRet>? cb) =>
        SendFor(Event.SDKLoginResult, Target.SDKCloudGameLoginV2, null, new() { loginCallback = cb }, h => h.OnLoginCallBack);

    public void SdkCloudGameLoginV3(Action<LoginResultRet>? cb) =>
        SendFor(Event.SDKLoginResult, Target.SDKCloudGameLoginV3, null, new() { loginCallback = cb }, h => h.OnLoginCallBack);

    public void SdkCloudGameLoginV4(Action<LoginResultRet>? cb) =>
        SendFor(Event.SDKLoginResult, Target.SDKCloudGameLoginV4, null, new() { loginCallback = cb }, h => h.OnLoginCallBack);

    public void SdkAuthLoginInterface(HoxUserType type, Action<LoginResultRet>? cb) =>
        SendFor(Event.SDKAuthLoginResult, Target.SDKAuthLogin, new() { ["type"] = (int)type },
            new() { loginCallback = cb }, h => h.OnAuthLoginInterfaceCallBack);

    /// <summary>The request has no place for the token.</summary>
    public void SdkScanQRCodeAuthLogin(string? token, Action<QRCodeAuthResult>? cb) =>
        SendFor(Event.QRCodeAuthResult, Target.SdkQRCodeAuthLogin, null,
            new() { qrcodeAuthCallback = cb }, h => h.OnQRCodeAuthCallBack);

    public void SdkGuestLoginInterface(Action<LoginResultRet>? cb) =>
        Ask(Target.SDKGuestLogin, null, new() { loginCallback = cb }, h => h.OnLoginInterfaceCallBack);

    public void SdkMultiGuestLoginInterface(Action<LoginResultRet>? cb) =>
        Ask(Target.SdkMultiGuestLoginInterface, null, new() { loginCallback = cb }, h => h.OnLoginInterfaceCallBack);

    public void SdkAutoLoginInterface(Action<LoginResultRet>? cb) =>
        Ask(Target.SDKAutoLogin, null, new() { loginCallback = cb }, h => h.OnLoginInterfaceCallBack);

    public void SdkLastLoginInterface(Action<LoginResultRet>? cb) =>
        Ask(Target.SDKLastLogin, null, new() { loginCallback = cb }, h => h.OnLoginInterfaceCallBack);

    public void SDKAutoLoginPoorNetworkInterface(Action<LoginWithPoorNetworkResultRet>? cb) =>
        Ask(Target.SDKAutoLoginPoorNetwork, null,
            new() { loginWithPoorNetworkCallback = cb }, h => h.OnLoginWithpoorNetworkInterfaceCallBack);

    public void SdkSwitchLoginInterface(string? userId, Action<LoginResultRet>? cb) =>
        Ask(Target.SDKSwitchLogin, new() { ["userId"] = userId }, new() { loginCallback = cb }, h => h.OnLoginInterfaceCallBack);

    /// <exception cref="InvalidCastException">The data is not a <see cref="HoxOSSwitchData"/>.</exception>
    public void SdkSwitchLogin(HoxSwitchData switchData, Action<LoginResultRet>? cb)
    {
        Trace("SdkSwitchLogin - 切换 OS 登录");
        var account = (HoxOSSwitchData)switchData;
        var param = new JsonValue { ["OSType"] = (int)account.OSType, ["sdkOpenId"] = account.sdkOpenId, ["switchLoginType"] = 1 };
        Ask(Target.SDKSwitchOSLogin, param, new() { loginCallback = cb }, h => h.OnLoginInterfaceCallBack);
    }

    public void SdkQueryAllOSAccountsList(Action<HoxOSAccountDataResult>? cb)
    {
        Trace();
        Ask(Target.SdkQueryAllOSAccountsList, null,
            new() { queryAllOSAccountsListCallBack = cb }, h => h.OnQueryAllOSAccountsListCallBack);
    }

    public void SdkLoginWithAccountCode(string? accountCode, string? accountPassword, Action<LoginResultRet>? cb)
    {
        Trace();
        SendFor(Event.SDKAccountCodeLoginResult, Target.SdkLoginWithAccountCode,
            new() { ["accountCode"] = accountCode, ["accountPassword"] = accountPassword },
            new() { loginWithAccountCodeCallback = cb }, h => h.OnLoginWithAccountCodeCallback);
    }

    public void SdkLoginWithPassword(HoxUserType type, string? account, string? password, Action<LoginResultRet>? cb)
    {
        Trace();
        SendFor(Event.SDKLoginWithPasswordResult, Target.SdkLoginWithPassword,
            new() { ["userType"] = (int)type, ["account"] = account, ["password"] = password },
            new() { accountLoginWithUserTypeCallback = cb }, h => h.OnAccountLoginWithUserTypeCallbackCallback);
    }

    public void SdkLoginWithPhone(string? mobile, string? code, Action<LoginResultRet>? cb)
    {
        Trace();
        SendFor(Event.SDKPhoneLoginResult, Target.SdkPhoneLogin, new() { ["mobile"] = mobile, ["code"] = code },
            new() { loginWithPhoneCallback = cb }, h => h.OnLoginWithPhoneCallback);
    }

    public void SdkSuccessionCodeLoginInterface(string? successionId, string? successionCode, Action<LoginResultRet>? cb) =>
        SendFor(Event.SDKSuccessionLoginInterfaceResult, Target.SDKSuccessionLogin,
            new() { ["successionId"] = successionId, ["successionCode"] = successionCode },
            new() { loginCallback = cb }, h => h.OnLoginInterfaceCallBack);

    public LoginResultFullRet SdkGetLoginResult() => KovaBridge.CallSync(Target.SDKGetLoginResultSync, new JsonValue()) switch
    {
        null => new LoginResultFullRet(),
        JsonValue { Kind: JsonKind.Object } result => SdkUtil.ToObject<LoginResultFullRet>(result.ToJson())!,
        _ => throw new InvalidCastException("The login result is not a JSON object."),
    };

    public bool SdkGetLoginState() => SyncCall.Bool(Target.SDKLoginState);

    public bool SdkIsFirstLogin() => SyncCall.Bool(Target.SdkIsFirstLogin);

    public bool SdkCanAutoLogin() => SyncCall.Bool(Target.SDKCanAutoLogin);

    public void SdkLogoutAccount(Action<CallbackResult>? cb)
    {
        Trace("Logout");
        Ask(Target.SDKLogout, null, new() { logoutCallback = cb }, h => h.OnLogoutCallBack);
    }

    public void SdkLogoutAndSetTokenExpired(Action<CallbackResult>? cb)
    {
        Trace();
        Ask(Target.SDKLogoutAndSetTokenExpired, null,
            new() { logoutAndSetTokenExpiredCallback = cb }, h => h.OnLogoutAndSetTokenExpiredCallBack);
    }

    public void SdkResetGuest(Action<ResetGuestResult>? cb) =>
        Ask(Target.SDKResetGuest, null, new() { resetGuestCallback = cb }, h => h.OnResetGuestCallback);

    public void SdkHistoryUsers(Action<HistoryUserResult>? cb) =>
        Ask(Target.SDKHistoryUsers, null, new() { historyUserCallback = cb }, h => h.OnHistoryUserInterfaceCallback);

    public bool SdkDeleteUser(string? userId) => SyncCall.Bool(Target.SDKDeleteUser, new() { ["userId"] = userId });

    public void SdkQuerySdkOpenId(string? userId, Action<QuerySdkOpenIdResult>? cb) =>
        Ask(Target.SdkQuerySdkOpenId, new() { ["userId"] = userId },
            new() { querySdkOpenIdCallback = cb }, h => h.OnQuerySdkOpenIdCallback);

    public void SdkCancelLogoff(Action<CallbackResult>? cb)
    {
        Trace();
        Ask(Target.SdkCancelLogoff, null, new() { cancelLogoffCallback = cb }, h => h.OnCancelLogoffCallback);
    }

    public void SdkPassCancelLogoff(Action<CallbackResult>? cb)
    {
        Trace();
        Ask(Target.SdkPassCancelLogoff, null, new() { passCancelLogoffCallback = cb }, h => h.OnPassCancelLogoffCallback);
    }
}
