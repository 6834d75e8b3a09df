using Engine.Json;

namespace Ferrow;

/// <summary>A web page as host: packets are JSON throughout, are logged, and nothing answers.</summary>
public static class WebGlUtils
{
    public static void Init()
    {
    }

    public static void CallNative(int type, string target, JsonValue? param, long callbackId) =>
        PacketLog.D("CallNative:", MsgUtils.PacketCallMsg(type, target, param, callbackId).ToJson().UnicodeToUtf8());

    public static object? CallNativeSync(int type, string target, JsonValue? param)
    {
        PacketLog.D("CallNativeSync:", MsgUtils.PacketCallSyncMsg(type, target, param).ToJson().UnicodeToUtf8());
        LogUtils.D("CallNativeSync result:");
        return null;
    }
}
