namespace Tamber;

public delegate void AccountLoginEventHandler(Result result, AccountInfo? info);
public delegate void AccountLogoutEventHandler(Result result);
public delegate void AccountRealNameAuthEventHandler(Result result);
public delegate void AccountBindAccountEventHandler(
    Result result, AccountInfo info, AccountType accountType, BindOrUnbindOperation operation);

public delegate void AccountPanelClosedDelegate();
public delegate void AccountLoginRecordForCloudGame(Result? result, AccountInfoForCloudGame accountInfoForCloudGame);
public delegate void AccountBindAccountDelegate(Result result, AccountInfo info, AccountType accountType, BindOrUnbindOperation operation);
public delegate void AccountBindWithoutUIAccountDelegate(Result result, AccountInfo info);
public delegate void AccountUnbindWithoutUIAccountDelegate(Result result, AccountInfo info);
public delegate void AccountShowUserCenterDelegate(Result result);
public delegate void ModifyCookieUseStatusDelegate(Result result);
public delegate void EmailSendCodeDelegate(Result result);
public delegate void RegisterAccountDelegate(Result result);
public delegate void SendSMSCodeDelegate(Result result);
public delegate void ModifyPasswordDelegate(Result result);
public delegate void ModifyAccountDelegate(Result result);
public delegate void CancelLogoffDelegate(Result result);
public delegate void AccountFetchHistoryUsersDelegate(Result result, List<AccountInfo> accountInfos);
public delegate void AccountFetchSuccessionCodeDelegate(Result result, string? successionID, string? successionCode);
public delegate void AccountResetGuestDelegate(Result result, bool needLogout);
public delegate void QueryOpenIDDelegate(Result result, string? openID);
public delegate void CreateAccountCodeDelegate(Result result, string? accountCode);
public delegate void ModifyAccountPasswordDelegate(Result result, string? accountCode);
public delegate void GetLoginRecordDelegate(Result result, DetailedAccountInfo detailedAccountInfo);
public delegate void IsAccountRegisteredDelegate(Result result, bool isRegistered);
public delegate void QRCodeAuthLoginDelegate(Result result, int status);
public delegate void AccountQueryAllOSAccountsListDelegate(Result result, List<OSAccountData> osAccountDataResult);
public delegate void AccountShowAgeGatePanelDelegate(Result result, bool hasPassedAgeGate);
public delegate void QueryIsCookieUsedDelegate(Result result, bool isUsed);
public delegate void FetchInfoForInferUserAgeDelegate(
    Result result, long currentTimestamp, AgeGateWindowType windowType, int limitAge, bool isInCoolingPeriod);
