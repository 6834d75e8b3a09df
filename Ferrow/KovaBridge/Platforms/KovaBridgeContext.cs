using Engine.Json;

namespace Ferrow;

/// <summary>Answers one call of the device side. Answers are JSON text, whatever the protocol version.</summary>
public sealed class KovaBridgeContext(BridgeMsg msg)
{
    public BridgeMsg Msg { get; } = msg;

    public void CallBackResult(JsonValue? data)
    {
        AndroidUtils.CallNative(MsgUtils.PacketSuccessBackMsg(Msg, data).ToJson());
        LogUtils.D("Android CallBackResult");
    }

    public void CallBackFailed(int code, string failMsg)
    {
        AndroidUtils.CallNative(MsgUtils.PacketFailedMsg(Msg, code, failMsg).ToJson());
        LogUtils.D("Android CallBackFailed");
    }
}
