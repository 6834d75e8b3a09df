/*
 * Asks the device side about the age gate over KovaBridge, in a different way for each kind of
 * answer. The pass status is read synchronously, the data for a game's own age screen comes back
 * to a handler sent along with the call, and the panel reports through a named event. Constructing
 * the service registers the age gate, so that call goes out before the others.
 */
using Engine.Json;
using Ferrow;

namespace Tamber;

/// <summary>
/// Numbered from 0 in this order and matched with the integer in the reply, so 3 is BirthYear.
/// Inserting or moving a member changes the meaning of the ones after it.
/// </summary>
public enum ComplianceAgeGateWindowType
{
    Undefined,
    Date,
    Age,
    BirthYear,
    CheckedPassAgeGate,
    NotCheckedPassAgeGate,
    MutiCheckboxAgeGate,
}

public delegate void FetchAgeInfoDelegate(
    Result result, long currentTimestamp, ComplianceAgeGateWindowType windowType, int limitAge, bool isInCoolingPeriod);

public delegate void ShowAgeGatePanelDelegate(Result result, bool hasPassedAgeGate);

public interface IAgeGateService : IService
{
    bool HasPassedAgeGate();

    /// <summary>What a game needs to ask for the age on a screen of its own.</summary>
    void FetchInfoForInferUserAge(FetchAgeInfoDelegate? callback);

    void ModifyAgeGateStatus(bool status);

    void ShowAgeGatePanel(ShowAgeGatePanelDelegate? callback);
}

public sealed class AgeGateService : IAgeGateService
{
    private const string Init = "registerAgeGate";
    private const string SdkQueryAgeGateStatus = SDKMethodName.SdkQueryAgeGateStatus;
    private const string SdkModifyAgeGateStatus = SDKMethodName.SdkModifyAgeGateStatus;
    private const string SdkJudgeAgeGate = "complianceJudgeAgeGateInterface";
    private const string SdkAgeGateInterface = SDKMethodName.SdkAgeGateInterface;
    private const string SDKAgeGateResult = SDKResultName.SDKAgeGateResult;

    public AgeGateService() => KovaBridge.Call(Init);

    public bool HasPassedAgeGate() => SyncCall.Bool(SdkQueryAgeGateStatus);

    public void FetchInfoForInferUserAge(FetchAgeInfoDelegate? callback)
    {
        GLog.LogInfo("FetchInfoForInferUserAge");
        Action<JudgeAgeGateResult> answer = Replies.Guarded<JudgeAgeGateResult>((result, ret) => callback?.Invoke(
            result, ret.currentTimestamp, AgeGateInnerTools.ConvertAgeGateWindowType(ret.windowType), ret.limitAge, ret.isInCoolingPeriod));
        // The handler goes with the call itself, so no event name is needed; null stands for no
        // parameters.
        KovaBridge.Call(SdkJudgeAgeGate, null, new AgeGateCallbackHandler<JudgeAgeGateResult>(answer));
    }

    public void ModifyAgeGateStatus(bool status)
    {
        GLog.LogInfo("ModifyAgeGateStatus: " + status);
        // No handler is sent along, so the caller is not told how the change went.
        KovaBridge.Call(SdkModifyAgeGateStatus, new JsonValue { ["status"] = status });
    }

    public void ShowAgeGatePanel(ShowAgeGatePanelDelegate? callback)
    {
        GLog.LogInfo("ShowAgeGatePanel");
        // Two outcomes reach the callback: result tells how the operation went, ret.result whether
        // the user passed the gate. Check the first before relying on the second.
        Action<AgeGateResult> answer = Replies.Guarded<AgeGateResult>((result, ret) => callback?.Invoke(result, ret.result));
        // The panel's outcome is an event and not a reply to the call below, so the listener has
        // to be in place before the panel opens.
        KovaBridge.Listen(SDKAgeGateResult, new AgeGateCallbackHandler<AgeGateResult>(answer));
        KovaBridge.Call(SdkAgeGateInterface);
    }
}

public static class AgeGateInnerTools
{
    /// <summary>
    /// Undefined is the fallback for a number that has no member, so a window type unknown to this
    /// enum is not passed on as a bare number.
    /// </summary>
    public static ComplianceAgeGateWindowType ConvertAgeGateWindowType(int windowType) =>
        Replies.MemberOr(windowType, ComplianceAgeGateWindowType.Undefined);
}
