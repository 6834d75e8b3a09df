using Engine.Json;

namespace Ferrow;

// Permissions, privacy, age, cookies and real names.
public sealed partial class HoxKvbCallbackHandler
{
    public IRequestPermissionCallback? permissionRequestCallback;
    public Action<HoxShowPrivacyResult>? showPrivacyCallBack;
    public Action<JudgeAgeGateResult>? judgeAgeGateCallback;
    public Action<AgeGateResult>? ageGateCallback;
    public Action<QueryIsCookieUsedResult>? queryIsCookieUsedCallback;
    public Action<CallbackResult>? modifyCookieUseStatusCallback;
    public Action<VerifiedResult>? isVerifiedCallBack;
    public Action<RealNameAuthRet>? realNameCallback;
    public Action<CallbackResult>? realNameAuthCallBack;
    public Action<RealNameResultRet>? checkRealNameCallback;

    public void OnShowPrivacyCallBack(JsonValue? data) => Answer(showPrivacyCallBack, data);

    public void OnJudgeAgeGateCallback(JsonValue? data) => AnswerAndShow(judgeAgeGateCallback, data, "judgeAgeGateCallback:");

    public void OnAgeGateCallback(JsonValue? data) => Answer(ageGateCallback, data);

    public void OnQueryIsCookieUsedCallback(JsonValue? data) => Answer(queryIsCookieUsedCallback, data);

    public void OnModifyCookieUseStatusCallback(JsonValue? data) => Answer(modifyCookieUseStatusCallback, data);

    public void OnIsVerifiedCallBack(JsonValue? data) => Answer(isVerifiedCallBack, data, "OnIsVerifiedCallBack --- ");

    public void OnRealNameAuthCallback(JsonValue? data) => Answer(realNameAuthCallBack, data, "OnRealNameAuthCallback --- ");

    public void OnPermissionCallBack(JsonValue? data) => AnswerAndShow<PermissionRequestResult>(
        result => permissionRequestCallback?.OnPermissionResult(result), data, "OnPermissionCallBack: ");

    public void OnPrivacyCallBack(JsonValue? data) =>
        AnswerAndShow<PrivacyResult>(result => permissionRequestCallback?.onPrivacyResult(result), data, "OnPrivacyCallBack: ");

    public void OnProtocolAddressCallBack(JsonValue? data)
    {
    }

    public void OnCheckRealNameResultCallBack(JsonValue? data)
    {
        const string flag = "hasRealName";
        PacketLog.D("OnCheckRealNameResultCallBack:", data);
        if (data is not null && data.ContainsKey(flag))
            data[flag] = SdkUtil.ReadFlag(data[flag]);
        Answer(checkRealNameCallback, data);
        KovaBridge.UnListen(SDKResultName.SDKCheckRealNameResult);
    }
}
