using Ferrow;

namespace Tamber;

public interface IAccountService : IService
{
    /// <summary>The record has an open id and a token, and the device side agrees.</summary>
    bool HasLogined { get; }

    /// <summary>An empty record while nobody is logged in.</summary>
    AccountInfo GetLoginRecord();

    /// <summary>The record is emptied whether the device side succeeds or not.</summary>
    void Logout();
}

/// <summary>Accounts. A failure of a callback or of a subscriber is logged and goes no further.</summary>
public interface IAccountCorvaneService : IAccountService
{
    /// <summary>After a failed login the record is null, and the earlier one stays current.</summary>
    event AccountLoginEventHandler? LoginEvent;

    event AccountLogoutEventHandler? LogoutEvent;

    /// <summary>A bind or unbind inside the user centre.</summary>
    event AccountBindAccountEventHandler? BindAccountEvent;

    /// <summary>Never raised: such results come from <see cref="IRealNameService"/>.</summary>
    event AccountRealNameAuthEventHandler? RealNameAuthEvent;

    bool CanAutoLogin();

    bool IsCloudRuntime();

    /// <summary>Shows the login panel. The result of this and of every other login comes through <see cref="LoginEvent"/>.</summary>
    void LoginWithUI(AccountPanelClosedDelegate? panelClosedCallback);

    void LoginWithoutUI(AccountType accountType);

    void LoginWithToken(AccountType accountType, string? token);

    void LoginWithAccountCode(string? accountCode, string? accountPassword);

    void LoginWithPassword(AccountType accountType, string? account, string? password);

    void LoginWithPhone(string? mobile, string? code);

    void LoginWithSuccessionCode(string? successionID, string? successionCode);

    void SwitchLoginWithUI(AccountPanelClosedDelegate? panelClosedCallback);

    void SwitchLogin(string? userID);

    /// <summary>The data has to be an <see cref="OSSwitchData"/>.</summary>
    void SwitchLogin(SwitchData? switchData);

    void GetLoginRecordForCloudGame(string? targetDeviceId, AccountLoginRecordForCloudGame? callback);

    /// <summary>Leaves the current record as it is; a successful bind or unbind without a panel replaces it.</summary>
    void BindThirdPartyWithUI(AccountBindAccountDelegate? bindCallback, AccountPanelClosedDelegate? panelClosedCallback);

    void BindThirdPartyWithoutUI(AccountType accountType, AccountBindWithoutUIAccountDelegate? callback);

    /// <summary>Repeats the last bind, after it failed because the account is bound elsewhere.</summary>
    void ForceMultipleBind(bool force, AccountBindWithoutUIAccountDelegate? callback);

    void ForceMultipleBind(BindInfo? bindInfo, AccountBindWithoutUIAccountDelegate? callback);

    void BindEmailWithoutUI(string? email, string? code, string? password, AccountBindWithoutUIAccountDelegate? callback);

    void BindPhoneWithoutUI(string? mobile, string? code, AccountBindWithoutUIAccountDelegate? callback);

    void Unbind(AccountType accountType, AccountUnbindWithoutUIAccountDelegate? callback);

    void UnbindPhone(string? mobile, string? code, AccountUnbindWithoutUIAccountDelegate? callback);

    void UnbindEmail(string? email, string? code, AccountUnbindWithoutUIAccountDelegate? callback);

    /// <summary>A logout in the panel raises <see cref="LogoutEvent"/> and leaves the current record as it is.</summary>
    void ShowUserCenter(AccountShowUserCenterDelegate? showUserCenterCallback, AccountPanelClosedDelegate? panelClosedCallback);

    void GetHistoryUsers(AccountFetchHistoryUsersDelegate? callback);

    bool DeleteHistoryUser(string? userID);

    void ResetGuest(AccountResetGuestDelegate? callback);

    /// <summary>With the id that comes back and the code, the account can be entered on another device.</summary>
    void GenerateSuccessionCode(string? successionCode, AccountFetchSuccessionCodeDelegate? callback);

    void ChangeSuccessionCode(string? successionCode, AccountFetchSuccessionCodeDelegate? callback);

    void QuerySuccessionCode(AccountFetchSuccessionCodeDelegate? callback);

    void QueryAllOSAccountsList(AccountQueryAllOSAccountsListDelegate? callback);

    void QueryOpenIDByUserID(string? userID, QueryOpenIDDelegate? callback);

    void CreateAccountCode(string? accountCode, string? accountPassword, CreateAccountCodeDelegate? callback);

    void ModifyAccountPassword(string? newAccountPassword, string? oldAccountPassword, ModifyAccountPasswordDelegate? callback);

    void GetLoginRecord(GetLoginRecordDelegate? callback);

    void SendEmailCode(string? email, EmailOperationType type, EmailSendCodeDelegate? callback);

    void RegisterAccount(AccountType accountType, string? account, string? code, string? password, RegisterAccountDelegate? callback);

    void IsAccountRegistered(AccountType accountType, string? account, IsAccountRegisteredDelegate? callback);

    void SendSMSCode(string? mobile, PhoneOptType type, SendSMSCodeDelegate? callback);

    void ModifyPassword(AccountType accountType, string? account, string? code, string? password, ModifyPasswordDelegate? callback);

    void ModifyAccount(string? account, string? password, ModifyAccountDelegate? callback);

    void QRCodeAuthLogin(QRCodeAuthLoginDelegate? callback);

    /// <summary>Takes back the wish to delete the account.</summary>
    void CancelLogoff(CancelLogoffDelegate? callback);

    void passCancelLogoffInterface(CancelLogoffDelegate? callback);

    bool IsProtocolUpdated();

    bool isQuaverInstalledAndSupportAuthorization();

    bool IsOxleyAccount();

    bool HasPassedAgeGate();

    void FetchInfoForInferUserAge(FetchInfoForInferUserAgeDelegate? callback);

    void ModifyAgeGateStatus(bool status);

    void ShowAgeGatePanel(AccountShowAgeGatePanelDelegate? callback);

    void QueryIsCookieUsed(QueryIsCookieUsedDelegate? callback);

    void ModifyCookieUseStatus(bool useCookie, ModifyCookieUseStatusDelegate? callback);
}
