using Engine.Json;

namespace Ferrow;

// Binding, the user centre, friends, codes and passwords.
public sealed partial class HoxKvbCallbackHandler
{
    public IUserCenter? userCenter;
    public Action<BindLoginResultRet>? bindLoginCallback;
    public Action<BindIndependentResult>? bindCallback;
    public Action<BindIndependentResult>? bindPhoneCallback;
    public Action<BindIndependentResult>? bindAuthCallback;
    public Action<HasOpenFriendChainPermissionResultRet>? hasOpenFriendChainPermissionCallback;
    public Action<FriendChainSDKResultRet>? fetchFriendChainCallBack;
    public Action<CreateSuccessionResult>? createSuccessionCallback;
    public Action<QuerySuccessionResult>? querySuccessionCallback;
    public Action<ChangeSuccessionResult>? changeSuccessionCallback;
    public Action<AccountCodeResult>? createAccountCodeCallback;
    public Action<DetailedAccountInfoResult>? getDetailedLoginRecordCallback;
    public Action<AccountCodeResult>? modifyAccountCodeCallback;
    public Action<CallbackResult>? emailSendCodeCallback;
    public Action<CallbackResult>? registerAccountCallback;
    public Action<RegisterInfoResult>? isAccountRegisteredCallback;
    public Action<CallbackResult>? sendSmsCodeCallback;
    public Action<CallbackResult>? modifyPasswordCallback;
    public Action<CallbackResult>? modifyAccountCallback;

    public void OnBindInterfaceCallBack(JsonValue? data) => AnswerAndShow(bindLoginCallback, data, "OnLoginCallBack:");

    public void OnIndependentBindPhoneCallBack(JsonValue? data) =>
        AnswerAndShow(bindPhoneCallback, data, "OnIndependentBindPhoneCallBack:");

    public void OnIndependentAccountManagementCallBack(JsonValue? data) =>
        AnswerAndShow(bindAuthCallback, data, "OnIndependentAccountManagementCallBack:");

    public void OnHasOpenFriendChainPermissionCallback(JsonValue? data) =>
        AnswerAndShow(hasOpenFriendChainPermissionCallback, data, "OnHasOpenFriendChainPermissionCallback:");

    public void OnFriendChainInfoCallback(JsonValue? data) =>
        AnswerAndShow(fetchFriendChainCallBack, data, "OnFriendChainInfoCallback:");

    public void OnCreateSuccessionCallback(JsonValue? data) => Answer(createSuccessionCallback, data);

    public void OnQuerySuccessionCallback(JsonValue? data) => Answer(querySuccessionCallback, data);

    public void OnChangeSuccessionCallback(JsonValue? data) => Answer(changeSuccessionCallback, data);

    public void OnCreateAccountCodeCallback(JsonValue? data) =>
        Answer(createAccountCodeCallback, data, "OnCreateAccountCodeCallback --- ");

    public void OnGetDetailedLoginRecordCallback(JsonValue? data) =>
        Answer(getDetailedLoginRecordCallback, data, "OnGetDetailedLoginRecordCallback --- ");

    public void OnModifyAccountPasswordCallback(JsonValue? data) =>
        Answer(modifyAccountCodeCallback, data, "OnModifyAccountPasswordCallback --- ");

    public void OnEmailSendCodeCallback(JsonValue? data) => Answer(emailSendCodeCallback, data, "OnEmailSendCodeCallback --- ");

    public void OnRegisterAccountCallback(JsonValue? data) =>
        Answer(registerAccountCallback, data, "OnRegisterAccountCallback --- ");

    public void OnIsAccountRegisteredCallback(JsonValue? data) =>
        Answer(isAccountRegisteredCallback, data, "OnIsAccountRegisteredCallback --- ");

    public void OnSMSSendCodeCallback(JsonValue? data) => Answer(sendSmsCodeCallback, data, "OnSMSSendCodeCallback --- ");

    public void OnModifyPasswordCallback(JsonValue? data) =>
        Answer(modifyPasswordCallback, data, "OnModifyPasswordCallback --- ");

    public void OnModifyAccountCallback(JsonValue? data) => Answer(modifyAccountCallback, data, "OnModifyAccountCallback --- ");

    public void OnBindCallBack(JsonValue? data) => OnBindInterfaceCallBack(data);

    public void OnAuthBindInterfaceCallBack(JsonValue? data) => AnswerLoginOnce(SDKResultName.SDKAuthBindResult, data);

    public void OnAuthConnectInterfaceCallBack(JsonValue? data) => AnswerLoginOnce(SDKResultName.SDKAuthConnectResult, data);

    public void OnHandleBindErrorInterfaceCallBack(JsonValue? data) => OnLoginInterfaceCallBack(data);

    public void OnUnBindInterfaceCallBack(JsonValue? data) => OnLoginInterfaceCallBack(data);

    public void OnBindInUserCenterCallBack(JsonValue? data)
    {
        PacketLog.D("OnBindInUserCenterCallBack:", data);
        OnBindInterfaceCallBack(data);
        Answer<BindLoginResultRet>(ret => userCenter?.bindCallback(ret), data);
    }

    public void OnUserCenterClosedCallBack(JsonValue? data) =>
        AnswerAndShow<CallbackResult>(ret => userCenter?.closeCallback(ret), data, "OnUserCenterClosedCallBack:");
}
