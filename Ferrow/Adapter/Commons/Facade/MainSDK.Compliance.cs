using Engine.Json;
using Event = Ferrow.SDKResultName;
using Target = Ferrow.SDKMethodName;

namespace Ferrow;

// The agreement, the age gate, cookies and real names.
public sealed partial class MainSDK
{
    public bool SdkIsProtocolVersionUpdated() => SyncCall.Bool(Target.SDKProtocolVersion);

    public bool SdkQueryAgeGateStatus() => SyncCall.Bool(Target.SdkQueryAgeGateStatus);

    public void SdkModifyAgeGateStatus(bool status) => Send(Target.SdkModifyAgeGateStatus, new() { ["status"] = status });

    public void SdkJudgeAgeGate(Action<JudgeAgeGateResult>? cb) =>
        Ask(Target.SdkJudgeAgeGate, null, new() { judgeAgeGateCallback = cb }, h => h.OnJudgeAgeGateCallback);

    public void SdkAgeGateInterface(Action<AgeGateResult>? cb) =>
        SendFor(Event.SDKAgeGateResult, Target.SdkAgeGateInterface, null, new() { ageGateCallback = cb }, h => h.OnAgeGateCallback);

    public void SdkQueryIsCookieUsed(Action<QueryIsCookieUsedResult>? cb)
    {
        Trace();
        Ask(Target.SdkQueryIsCookieUsed, null, new() { queryIsCookieUsedCallback = cb }, h => h.OnQueryIsCookieUsedCallback);
    }

    public void SdkModifyCookieUseStatus(bool status, Action<CallbackResult>? cb)
    {
        Trace();
        Ask(Target.SdkModifyCookieUseStatus, new() { ["status"] = status },
            new() { modifyCookieUseStatusCallback = cb }, h => h.OnModifyCookieUseStatusCallback);
    }

    public void SdkIsVerified(Action<VerifiedResult>? cb)
    {
        Trace();
        Ask(Target.SDKIsVerified, new JsonValue(), new() { isVerifiedCallBack = cb }, h => h.OnIsVerifiedCallBack);
    }

    public void SdkRealNameAuth(Action<CallbackResult>? cb)
    {
        Trace();
        SendFor(Event.SDKRealNameResult, Target.SDKRealNameAuth, null,
            new() { realNameAuthCallBack = cb }, h => h.OnRealNameAuthCallback);
    }
}
