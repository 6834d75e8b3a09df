using Ferrow;
using static Tamber.AccountInnerTools;
using static Tamber.Replies;

namespace Tamber;

// Earlier accounts, succession and account codes, passwords, and what the law asks about an account.
public sealed partial class AccountCorvaneService
{
    public void GetHistoryUsers(AccountFetchHistoryUsersDelegate? callback)
    {
        GLog.LogInfo("GetHistoryUsers");
        tamber.SdkHistoryUsers(Guarded<HistoryUserResult>((result, ret) => callback?.Invoke(result, ConvertAll(ret.userInfos, Convert))));
    }

    public bool DeleteHistoryUser(string? userID)
    {
        GLog.LogInfo("Delete user: " + userID);
        return tamber.SdkDeleteUser(userID);
    }

    public void ResetGuest(AccountResetGuestDelegate? callback) =>
        tamber.SdkResetGuest(Guarded<ResetGuestResult>((result, ret) => callback?.Invoke(result, ret.needLogout)));

    public void GenerateSuccessionCode(string? successionCode, AccountFetchSuccessionCodeDelegate? callback)
    {
        GLog.LogInfo("GenerateSuccessionCode");
        tamber.SdkCreateSuccessionCodeInterface(successionCode,
            Guarded<CreateSuccessionResult>((result, ret) => callback?.Invoke(result, ret.successionId, ret.successionCode)));
    }

    public void ChangeSuccessionCode(string? successionCode, AccountFetchSuccessionCodeDelegate? callback)
    {
        GLog.LogInfo("ChangeSuccessionCode");
        tamber.SdkChangeSuccessionCodeInterface(successionCode,
            Guarded<ChangeSuccessionResult>((result, ret) => callback?.Invoke(result, ret.successionId, ret.successionCode)));
    }

    public void QuerySuccessionCode(AccountFetchSuccessionCodeDelegate? callback)
    {
        GLog.LogInfo("QuerySuccessionCode");
        tamber.SdkQuerySuccessionCodeInterface(
            Guarded<QuerySuccessionResult>((result, ret) => callback?.Invoke(result, ret.successionId, ret.successionCode)));
    }

    public void QueryAllOSAccountsList(AccountQueryAllOSAccountsListDelegate? callback)
    {
        GLog.LogInfo("SdkQueryAllOSAccountsList");
        tamber.SdkQueryAllOSAccountsList(Guarded<HoxOSAccountDataResult>((result, ret) =>
        {
            GLog.LogDebug("SdkQueryAllOSAccountsList111: " + ret);
            callback?.Invoke(result, Convert(ret));
        }));
    }

    public void QueryOpenIDByUserID(string? userID, QueryOpenIDDelegate? callback)
    {
        GLog.LogInfo("QueryOpenIDByUserID: " + userID);
        tamber.SdkQuerySdkOpenId(userID, Guarded<QuerySdkOpenIdResult>((result, ret) => callback?.Invoke(result, ret.sdkOpenId)));
    }

    public void CreateAccountCode(string? accountCode, string? accountPassword, CreateAccountCodeDelegate? callback)
    {
        GLog.LogInfo("CreateAccountCode");
        tamber.SdkCreateAccountCode(accountCode, accountPassword,
            Guarded<AccountCodeResult>((result, ret) => callback?.Invoke(result, ret.accountCode)));
    }

    public void ModifyAccountPassword(string? newAccountPassword, string? oldAccountPassword, ModifyAccountPasswordDelegate? callback)
    {
        GLog.LogInfo("SdkModifyAccountPassword");
        tamber.SdkModifyAccountPassword(oldAccountPassword: oldAccountPassword, newAccountPassword: newAccountPassword,
            Guarded<AccountCodeResult>((result, ret) => callback?.Invoke(result, ret.accountCode)));
    }

    public void GetLoginRecord(GetLoginRecordDelegate? callback)
    {
        GLog.LogInfo("GetLoginRecordDelegate");
        tamber.SdkGetLoginRecord(Guarded<DetailedAccountInfoResult>((result, ret) =>
        {
            GLog.LogInfo("GetLoginRecordDelegate ret:" + ret);
            DetailedAccountInfo details = Convert(_accountInfo);
            details.account = ret.account;
            details.email = ret.email;
            details.mobile = ret.mobile;
            details.hasPassword = ret.hasPassword;
            details.changeAccountCodeTime = ret.changeAccountCodeTime;
            details.lastChangeAccountCodeTime = ret.lastChangeAccountCodeTime;
            callback?.Invoke(result, details);
        }));
    }

    public void SendEmailCode(string? email, EmailOperationType type, EmailSendCodeDelegate? callback)
    {
        GLog.LogInfo("SendEmailCode");
        tamber.SdkSendEmailCode(email, ConvertEmailOptType(type),
            Logged(_ => "SendEmailCode SafeInvoke", result => callback?.Invoke(result)));
    }

    public void RegisterAccount(AccountType accountType, string? account, string? code, string? password, RegisterAccountDelegate? callback)
    {
        GLog.LogInfo("RegisterAccount");
        tamber.SdkRegisterAccount(Convert(accountType), account, code, password,
            Logged(_ => "SdkRegisterAccount SafeInvoke", result => callback?.Invoke(result)));
    }

    public void IsAccountRegistered(AccountType accountType, string? account, IsAccountRegisteredDelegate? callback)
    {
        GLog.LogInfo("IsAccountRegistered");
        tamber.SdkIsAccountRegistered(Convert(accountType), account, Guarded<RegisterInfoResult>((result, ret) =>
        {
            GLog.LogInfo("SdkIsAccountRegistered SafeInvoke");
            callback?.Invoke(result, ret.isRegistered);
        }));
    }

    public void SendSMSCode(string? mobile, PhoneOptType type, SendSMSCodeDelegate? callback)
    {
        GLog.LogInfo("SendSMSCode");
        tamber.SdkSendSMSCode(mobile, type, Logged(_ => "SendSMSCode SafeInvoke", result => callback?.Invoke(result)));
    }

    public void ModifyPassword(AccountType accountType, string? account, string? code, string? password, ModifyPasswordDelegate? callback)
    {
        GLog.LogInfo("ModifyPassword");
        tamber.SdkModifyPassword(Convert(accountType), account, code, password,
            Logged(ret => "ModifyPassword ret:" + ret, result => callback?.Invoke(result)));
    }

    public void ModifyAccount(string? account, string? password, ModifyAccountDelegate? callback)
    {
        GLog.LogInfo("ModifyAccount");
        tamber.SdkModifyAccount(account, password, Logged(ret => "ModifyAccount ret:" + ret, result => callback?.Invoke(result)));
    }

    public void QRCodeAuthLogin(QRCodeAuthLoginDelegate? callback) =>
        tamber.SdkScanQRCodeAuthLogin(_accountInfo.Token, ret => callback?.Invoke(InnerTools.ConvertToResult(ret), ret.status));

    public void CancelLogoff(CancelLogoffDelegate? callback)
    {
        GLog.LogDebug("CancelLogoff");
        tamber.SdkCancelLogoff(Logged(ret => "CancelLogoff ret:" + ret, result => callback?.Invoke(result)));
    }

    public void passCancelLogoffInterface(CancelLogoffDelegate? callback)
    {
        GLog.LogDebug("SdkPassCancelLogoff");
        tamber.SdkPassCancelLogoff(Logged(ret => "CancelLogoff ret:" + ret, result => callback?.Invoke(result)));
    }

    public bool IsProtocolUpdated() => tamber.SdkIsProtocolVersionUpdated();

    public bool isQuaverInstalledAndSupportAuthorization()
    {
        GLog.LogInfo("isQuaverInstalledAndSupportAuthorization");
        return tamber.SdkIsQuaverInstalledAndSupportAuthorization();
    }

    public bool IsOxleyAccount()
    {
        GLog.LogInfo("IsOxleyAccount");
        return tamber.SdkIsOxleyAccount();
    }

    public bool HasPassedAgeGate() => tamber.SdkQueryAgeGateStatus();

    public void FetchInfoForInferUserAge(FetchInfoForInferUserAgeDelegate? callback)
    {
        GLog.LogInfo("FetchInfoForInferUserAge");
        tamber.SdkJudgeAgeGate(Guarded<Ferrow.JudgeAgeGateResult>((result, ret) =>
            callback?.Invoke(result, ret.currentTimestamp, ConvertAgeGateWindowType(ret.windowType), ret.limitAge, ret.isInCoolingPeriod)));
    }

    public void ModifyAgeGateStatus(bool status)
    {
        GLog.LogInfo("ModifyAgeGateStatus: " + status);
        tamber.SdkModifyAgeGateStatus(status);
    }

    public void ShowAgeGatePanel(AccountShowAgeGatePanelDelegate? callback)
    {
        GLog.LogInfo("ShowAgeGatePanel");
        tamber.SdkAgeGateInterface(Guarded<Ferrow.AgeGateResult>((result, ret) => callback?.Invoke(result, ret.result)));
    }

    public void QueryIsCookieUsed(QueryIsCookieUsedDelegate? callback)
    {
        GLog.LogInfo("QueryIsCookieUsed");
        tamber.SdkQueryIsCookieUsed(Guarded<Ferrow.QueryIsCookieUsedResult>((result, ret) => callback?.Invoke(result, ret.status)));
    }

    public void ModifyCookieUseStatus(bool useCookie, ModifyCookieUseStatusDelegate? callback)
    {
        GLog.LogInfo("ModifyCookieUseStatus, useCookie: " + useCookie);
        tamber.SdkModifyCookieUseStatus(useCookie, Guarded<CallbackResult>((result, _) => callback?.Invoke(result)));
    }

    /// <summary>For a reply that is only a result: writes its line, then tells the caller under the guard.</summary>
    private static Action<CallbackResult> Logged(Func<CallbackResult, string> line, Action<Result> tell) =>
        Guarded<CallbackResult>((result, ret) =>
        {
            GLog.LogInfo(line(ret));
            tell(result);
        });
}
