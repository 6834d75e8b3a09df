using Engine.Json;
using Ferrow;
using static Tamber.AccountInnerTools;

namespace Tamber;

/// <summary>Keeps the record of the current login, which is only ever replaced as a whole. This file: logging in and out.</summary>
public sealed partial class AccountCorvaneService : IAccountCorvaneService
{
    private readonly MainSDK tamber = FerrowMgr.instance.SDK;
    private AccountInfo _accountInfo = new();

    public event AccountLoginEventHandler? LoginEvent;

    public event AccountLogoutEventHandler? LogoutEvent;

    public event AccountBindAccountEventHandler? BindAccountEvent;

    public event AccountRealNameAuthEventHandler? RealNameAuthEvent { add { } remove { } }

    public bool HasLogined => _accountInfo is { OpenID.Length: > 0, Token.Length: > 0 } && tamber.SdkGetLoginState();

    public AccountInfo GetLoginRecord() => _accountInfo;

    public bool CanAutoLogin() => tamber.SdkCanAutoLogin();

    public bool IsCloudRuntime()
    {
        GLog.LogInfo("IsCloudRuntime");
        return tamber.SdkIsCloudRuntime();
    }

    public void LoginWithUI(AccountPanelClosedDelegate? panelClosedCallback)
    {
        GLog.LogInfo("LoginWithUI");
        tamber.SdkLogin(ProcessLoginResult, WhenClosed(panelClosedCallback));
    }

    public void LoginWithoutUI(AccountType accountType)
    {
        GLog.LogInfo("ThirdPartyAuthLogin: " + accountType);
        switch (accountType)
        {
            case AccountType.CloudGame:
                GLog.LogInfo("CloudGameLogin");
                tamber.SdkCloudGameLogin(ProcessLoginResult);
                break;
            case AccountType.Guest:
                tamber.SdkGuestLoginInterface(ProcessLoginResult);
                break;
            case AccountType.Auto:
                GLog.LogInfo("AutoLogin");
                tamber.SdkAutoLoginInterface(ProcessLoginResult);
                break;
            default:
                ThirdPartyAuthLogin(accountType);
                break;
        }
    }

    public void LoginWithToken(AccountType accountType, string? token)
    {
        var handler = new AccountCallbackHandler { LoginCallback = ProcessLoginResult };
        handler.OnSuccess = handler.HandleLoginResult;
        KovaBridge.Listen(AccountConstants.SDKLoginResult, handler);
        KovaBridge.Call(AccountConstants.MethodLoginWithToken,
            new JsonValue { ["userType"] = (int)Convert(accountType), ["token"] = token });
    }

    public void LoginWithAccountCode(string? accountCode, string? accountPassword)
    {
        GLog.LogInfo("LoginWithAccountCode");
        tamber.SdkLoginWithAccountCode(accountCode, accountPassword, ProcessLoginResult);
    }

    public void LoginWithPassword(AccountType accountType, string? account, string? password)
    {
        GLog.LogInfo("LoginWithPassword");
        tamber.SdkLoginWithPassword(Convert(accountType), account, password, ProcessLoginResult);
    }

    public void LoginWithPhone(string? mobile, string? code)
    {
        GLog.LogInfo("LoginWithPhone");
        tamber.SdkLoginWithPhone(mobile, code, ProcessLoginResult);
    }

    public void LoginWithSuccessionCode(string? successionID, string? successionCode) =>
        tamber.SdkSuccessionCodeLoginInterface(successionID, successionCode, ProcessLoginResult);

    public void SwitchLoginWithUI(AccountPanelClosedDelegate? panelClosedCallback)
    {
        GLog.LogInfo("Switch with UI");
        tamber.SdkSwitchLoginWithUI(ProcessLoginResult, WhenClosed(panelClosedCallback));
    }

    public void SwitchLogin(string? userID)
    {
        GLog.LogInfo("Switch Account Login, userID: " + userID);
        tamber.SdkSwitchLoginInterface(userID, ProcessLoginResult);
    }

    public void SwitchLogin(SwitchData? switchData)
    {
        OSSwitchData account = (OSSwitchData?)switchData ?? new OSSwitchData();
        GLog.LogInfo($"SwitchLogin, [sdkOpenId:] {account.sdkOpenId}[OSType:] {account.OSType}");
        tamber.SdkSwitchLogin(Convert(account), ProcessLoginResult);
    }

    public void Logout()
    {
        GLog.LogInfo("Logout");
        tamber.SdkLogoutAccount(ret =>
        {
            GLog.LogDebug("LogoutResult: " + ret);
            if (ret.IsSuccess())
                GLog.LogInfo("Logout Success.");
            else
                GLog.LogError("Logout Failed.");
            _accountInfo = new AccountInfo();
            RaiseLogout(InnerTools.ConvertToResult(ret));
        });
    }

    public void GetLoginRecordForCloudGame(string? targetDeviceId, AccountLoginRecordForCloudGame? callback)
    {
        GLog.LogDebug("GetLoginRecordForCloudGame");
        var handler = new AccountCallbackHandler { LoginRecordForCloudGameCallback = callback };
        handler.OnSuccess = handler.HandleGetLoginRecordForCloudGame;
        KovaBridge.Call(AccountConstants.MethodGetLoginResultForCloudGame, new JsonValue { ["targetDeviceId"] = targetDeviceId }, handler);
    }

    private static Action<CallbackResult> WhenClosed(AccountPanelClosedDelegate? callback) =>
        _ => InnerTools.SafeInvoke(() => callback?.Invoke());

    private void ThirdPartyAuthLogin(AccountType accountType)
    {
        GLog.LogInfo("ThirdPartyAuthLogin: " + accountType);
        tamber.SdkAuthLoginInterface(Convert(accountType), ProcessLoginResult);
    }

    private void ProcessLoginResult(LoginResultRet ret)
    {
        GLog.LogInfo("LoginResult: " + ret);
        if (!ret.IsSuccess())
        {
            GLog.LogDebug("Login Failed");
            RaiseLogin(InnerTools.ConvertToResult(ret), null);
            return;
        }
        GLog.LogDebug("Login Success.");
        if (ret.userInfo is { } user)
            GLog.LogDebug($"isGuest: {user.isGuest}, userType: {user.userType}, channel: {user.channel}, channelId: {user.channelId}");
        _accountInfo = WithOpenId(Convert(ret));
        RaiseLogin(new Result(ErrorCode.Success, "Login Success!", ""), _accountInfo);
    }

    /// <summary>Replies do not carry the open id: the device side is asked for it.</summary>
    private AccountInfo WithOpenId(AccountInfo info)
    {
        info.OpenID = tamber.SdkGetSdkOpenId();
        return info;
    }

    private void RaiseLogin(Result result, AccountInfo? info) => InnerTools.TryInvoke(() => LoginEvent?.Invoke(result, info));

    private void RaiseLogout(Result result) => InnerTools.TryInvoke(() => LogoutEvent?.Invoke(result));
}
