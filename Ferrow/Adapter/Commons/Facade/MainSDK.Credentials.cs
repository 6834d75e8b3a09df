using Event = Ferrow.SDKResultName;
using Target = Ferrow.SDKMethodName;

namespace Ferrow;

// Succession codes, account codes, passwords, and the codes that come by e-mail or SMS.
public sealed partial class MainSDK
{
    public void SdkCreateSuccessionCodeInterface(string? successionCode, Action<CreateSuccessionResult>? cb) =>
        Ask(Target.SDKCreateSuccessionCode, new() { ["successionCode"] = successionCode },
            new() { createSuccessionCallback = cb }, h => h.OnCreateSuccessionCallback);

    public void SdkChangeSuccessionCodeInterface(string? successionCode, Action<ChangeSuccessionResult>? cb) =>
        SendFor(Event.SDKChangeSuccessionCodeInterfaceResult, Target.SdkChangeSuccessionCodeInterface,
            new() { ["successionCode"] = successionCode },
            new() { changeSuccessionCallback = cb }, h => h.OnChangeSuccessionCallback);

    public void SdkQuerySuccessionCodeInterface(Action<QuerySuccessionResult>? cb) =>
        Ask(Target.SdkQuerySuccessionCodeInterface, null, new() { querySuccessionCallback = cb }, h => h.OnQuerySuccessionCallback);

    public void SdkCreateAccountCode(string? accountCode, string? accountPassword, Action<AccountCodeResult>? cb)
    {
        Trace();
        Ask(Target.SdkCreateAccountCode, new() { ["accountCode"] = accountCode, ["accountPassword"] = accountPassword },
            new() { createAccountCodeCallback = cb }, h => h.OnCreateAccountCodeCallback);
    }

    public void SdkModifyAccountPassword(string? oldAccountPassword, string? newAccountPassword, Action<AccountCodeResult>? cb)
    {
        Trace();
        SendFor(Event.SDKModifyAccountPasswordResult, Target.SdkModifyAccountPassword,
            new() { ["newAccountPassword"] = newAccountPassword, ["oldAccountPassword"] = oldAccountPassword ?? "" },
            new() { modifyAccountCodeCallback = cb }, h => h.OnModifyAccountPasswordCallback);
    }

    public void SdkGetLoginRecord(Action<DetailedAccountInfoResult>? cb)
    {
        Trace();
        Ask(Target.SdkGetDetailedLoginRecord, null,
            new() { getDetailedLoginRecordCallback = cb }, h => h.OnGetDetailedLoginRecordCallback);
    }

    public void SdkSendEmailCode(string? email, HoxEmailOperationType type, Action<CallbackResult>? cb)
    {
        Trace();
        SendFor(Event.SDKEmailSendCodeResult, Target.SdkEmailSendCode, new() { ["email"] = email, ["emailType"] = (int)type },
            new() { emailSendCodeCallback = cb }, h => h.OnEmailSendCodeCallback);
    }

    public void SdkRegisterAccount(HoxUserType type, string? account, string? code, string? password, Action<CallbackResult>? cb)
    {
        Trace();
        SendFor(Event.SDKRegisterAccountResult, Target.SdkRegisterAccount,
            new() { ["userType"] = (int)type, ["account"] = account, ["code"] = code, ["password"] = password },
            new() { registerAccountCallback = cb }, h => h.OnRegisterAccountCallback);
    }

    public void SdkIsAccountRegistered(HoxUserType type, string? account, Action<RegisterInfoResult>? cb)
    {
        Trace();
        Ask(Target.SdkIsAccountRegistered, new() { ["userType"] = (int)type, ["account"] = account },
            new() { isAccountRegisteredCallback = cb }, h => h.OnIsAccountRegisteredCallback);
    }

    public void SdkSendSMSCode(string? mobile, PhoneOptType type, Action<CallbackResult>? cb)
    {
        Trace();
        SendFor(Event.SDKSMSSendCodeResult, Target.SdkSMSSendCode, new() { ["mobile"] = mobile, ["smsCodeType"] = (int)type },
            new() { sendSmsCodeCallback = cb }, h => h.OnSMSSendCodeCallback);
    }

    public void SdkModifyPassword(HoxUserType userType, string? account, string? code, string? password, Action<CallbackResult>? cb)
    {
        Trace();
        SendFor(Event.SDKModifyPasswordResult, Target.SdkModifyPassword,
            new() { ["userType"] = (int)userType, ["account"] = account, ["code"] = code, ["password"] = password },
            new() { modifyPasswordCallback = cb }, h => h.OnModifyPasswordCallback);
    }

    public void SdkModifyAccount(string? account, string? password, Action<CallbackResult>? cb)
    {
        Trace();
        Ask(Target.SdkModifyAccount, new() { ["account"] = account, ["password"] = password },
            new() { modifyAccountCallback = cb }, h => h.OnModifyAccountCallback);
    }
}
