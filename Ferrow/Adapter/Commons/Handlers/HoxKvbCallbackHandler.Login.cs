using Engine.Json;

namespace Ferrow;

// Logging in and out, and the accounts that the device knows.
public sealed partial class HoxKvbCallbackHandler
{
    public Action<LoginResultRet>? loginCallback;
    public Action<LoginWithPoorNetworkResultRet>? loginWithPoorNetworkCallback;
    public Action<LoginResultRet>? loginWithAccountCodeCallback;
    public Action<LoginResultRet>? accountLoginWithUserTypeCallback;
    public Action<LoginResultRet>? loginWithPhoneCallback;
    public Action<QRCodeAuthResult>? qrcodeAuthCallback;
    public Action<CallbackResult>? panelClosedResult;
    public Action<CallbackResult>? logoutCallback;
    public Action<CallbackResult>? logoutAndSetTokenExpiredCallback;
    public Action<ResetGuestResult>? resetGuestCallback;
    public Action<HoxOSAccountDataResult>? queryAllOSAccountsListCallBack;
    public Action<HistoryUserResult>? historyUserCallback;
    public Action<QuerySdkOpenIdResult>? querySdkOpenIdCallback;
    public Action<CallbackResult>? cancelLogoffCallback;
    public Action<CallbackResult>? passCancelLogoffCallback;
    public IChannelExtraCallbackCenter? channelExtraCallbackCenter;

    public void OnLoginCallBack(JsonValue? data) => AnswerAndShow(loginCallback, data, "OnLoginCallBack:");

    public void OnLoginInterfaceCallBack(JsonValue? data) => AnswerAndShow(loginCallback, data, "OnLoginCallBack:");

    public void OnLoginWithpoorNetworkInterfaceCallBack(JsonValue? data) =>
        AnswerAndShow(loginWithPoorNetworkCallback, data, "OnLoginpoorNetworkCallBack:");

    public void OnLoginWithAccountCodeCallback(JsonValue? data) =>
        Answer(loginWithAccountCodeCallback, data, "OnLoginWithAccountCodeCallback --- ");

    public void OnAccountLoginWithUserTypeCallbackCallback(JsonValue? data) =>
        Answer(accountLoginWithUserTypeCallback, data, "OnAccountLoginWithUserTypeCallbackCallback --- ");

    public void OnLoginWithPhoneCallback(JsonValue? data) =>
        Answer(loginWithPhoneCallback, data, "OnLoginWithPhoneCallback --- ");

    public void OnQRCodeAuthCallBack(JsonValue? data) => AnswerAndShow(qrcodeAuthCallback, data, "OnQRCodeAuthCallBack:");

    public void OnPanelClosedCallBack(JsonValue? data) => AnswerAndShow(panelClosedResult, data, "OnPanelClosedCallBack:");

    public void OnLogoutAndSetTokenExpiredCallBack(JsonValue? data) =>
        AnswerAndShow(logoutAndSetTokenExpiredCallback, data, "OnLogoutAndSetTokenExpiredCallBack:");

    public void OnResetGuestCallback(JsonValue? data) => AnswerAndShow(resetGuestCallback, data, "OnResetGuestCallback:");

    public void OnQueryAllOSAccountsListCallBack(JsonValue? data) =>
        AnswerAndShow(queryAllOSAccountsListCallBack, data, "OnQueryAllOSAccountsListCallBack:");

    public void OnHistoryUserInterfaceCallback(JsonValue? data) => Answer(historyUserCallback, data);

    public void OnQuerySdkOpenIdCallback(JsonValue? data) => Answer(querySdkOpenIdCallback, data);

    public void OnCancelLogoffCallback(JsonValue? data) => Answer(cancelLogoffCallback, data, "OnCancelLogoffCallback --- ");

    public void OnPassCancelLogoffCallback(JsonValue? data) =>
        Answer(passCancelLogoffCallback, data, "OnPassCancelLogoffCallback --- ");

    public void OnAuthLoginInterfaceCallBack(JsonValue? data) => AnswerLoginOnce(SDKResultName.SDKAuthLoginResult, data);

    public void OnLogoutCallBack(JsonValue? data)
    {
        PacketLog.D("OnLogoutCallBack:", data);
        CallbackResult result = SdkUtil.ReadReply<CallbackResult>(data);
        SdkUtil.InvokeAction(logoutCallback, result);
        SdkUtil.InvokeAction(ret => userCenter?.logoutCallback(ret), result);
        KovaBridge.UnListen(SDKResultName.SDKLogoutResult);
    }

    public void OnChannelLogoutCallBack(JsonValue? data) => AnswerAndShow<CallbackResult>(
        ret => channelExtraCallbackCenter?.logoutChannelCallback(ret), data, "OnChannelLogoutCallBack:");

    public void OnChannelSwicthAccountCallBack(JsonValue? data) => AnswerAndShow<LoginResultRet>(
        ret => channelExtraCallbackCenter?.switchAccountChannelCallback(ret), data, "OnChannelSwitchAccountCallBack:");

    public void OnChannelExitCallBack(JsonValue? data) =>
        Answer<ExitResult>(ret => channelExtraCallbackCenter?.onExitChannelCallback(ret), data);

    public void OnChannelGeneralCallback(JsonValue? data)
    {
    }

    /// <summary>The listener goes before the callback runs, so that a callback which tries again keeps its new one.</summary>
    private void AnswerLoginOnce(string resultEvent, JsonValue? data)
    {
        KovaBridge.UnListen(resultEvent);
        OnLoginInterfaceCallBack(data);
    }
}
