using Engine;
using Engine.Json;

namespace Ferrow;

/// <summary>
/// Takes the answer to one request of the older facade. The facade puts its caller's callback into a slot and makes one
/// of the handler methods the success delegate; that method reads the answer into its record and hands it to the slot.
/// </summary>
public sealed partial class HoxKvbCallbackHandler : BridgeCallBack
{
    public const int TimeoutCode = -321;

    public Action<CallbackResult>? initCallback;
    public Action<CallbackResult>? triggerInitCallback;

    public HoxKvbCallbackHandler()
    {
        OnFailed = OnFailCallBack;
        OnTimeout = OnTimeoutCallBack;
    }

    public void OnInitCallBack(JsonValue? data)
    {
        PacketLog.D("OnInitCallBack: ", data);
        CallbackResult result = SdkUtil.ReadReply<CallbackResult>(data);
        if (result.IsSuccess())
        {
            KovaBridge.NegotiateProtocol(KovaBridge.PreferredVersion, force: false);
            SdkUtil.SdkMonitorEvent("tamber_unity_sdk_init");
            SdkUtil.SdkTrackSDKEvent("tamber_version_upload", new JsonValue
            {
                ["platform"] = "unity",
                ["component_name"] = "unity",
                ["component_version"] = MainSDK.Version,
                ["game_version"] = App.Version,
            });
        }
        SdkUtil.InvokeAction(initCallback, result);
    }

    public void OnTriggerBridgeInitCallBack(JsonValue? data) =>
        AnswerAndShow(triggerInitCallback, data, "OnTriggerBridgeInitCallBack: ");

    /// <summary>A failure of the packet itself. The caller hears nothing of it.</summary>
    public void OnFailCallBack(int code, string failMsg) => LogUtils.E($"接口访问失败 {code} {failMsg}");

    /// <summary>The same for a request whose caller cannot go on without an answer.</summary>
    public void OnFailCallBackToCaller(int code, string failMsg)
    {
        OnFailCallBack(code, failMsg);
        AnswerFailure(code, failMsg);
    }

    public void OnTimeoutCallBack() => AnswerFailure(TimeoutCode, "Kvb - request time out");

    private static void Answer<T>(Action<T>? slot, JsonValue? data) where T : CallbackResult, new() =>
        SdkUtil.InvokeAction(slot, SdkUtil.ReadReply<T>(data));

    private static void Answer<T>(Action<T>? slot, JsonValue? data, string debugLine) where T : CallbackResult, new()
    {
        LogUtils.D(debugLine);
        Answer(slot, data);
    }

    /// <summary>The debug line goes on with the reply, its secrets blanked.</summary>
    private static void AnswerAndShow<T>(Action<T>? slot, JsonValue? data, string debugLine) where T : CallbackResult, new()
    {
        PacketLog.D(debugLine, data);
        Answer(slot, data);
    }

    private void AnswerFailure(int code, string message) => OnSuccess?.Invoke(new JsonValue { ["code"] = code, ["message"] = message });
}
