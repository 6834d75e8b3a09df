/*
 * Packets take the JSON route as far as the debug log and stop there; with value trees enabled,
 * both calls return before building anything.
 */
using Engine.Json;
using Tamber;

namespace Ferrow;

/// <summary>A host without a device side: packets are built and logged, and nothing answers.</summary>
public static class IosUtils
{
    public static void Init()
    {
    }

    public static void CallNative(int type, string target, JsonValue? param, long callbackId)
    {
        if (BridgeCore.EnableDataLink)
            return;
        TamberProfilerTools.BeginSample("KovaBridge PacketCallMsgV2");
        // Building takes a message id from the shared counter even when debug logging is off.
        string packet = MsgUtils.PacketCallMsgV2(type, target, param, callbackId).UnicodeToUtf8();
        TamberProfilerTools.EndSample();
        TamberProfilerTools.BeginSample("KovaBridge CallNative - JSON");
        PacketLog.D("CallNative:", packet);
        TamberProfilerTools.EndSample();
    }

    public static object? CallNativeSync(int type, string target, JsonValue? param)
    {
        if (BridgeCore.EnableDataLink)
            return null;
        PacketLog.D("CallNativeSync:", MsgUtils.PacketCallSyncMsgV2(type, target, param).UnicodeToUtf8());
        LogUtils.D("CallNativeSync result:");
        // Callers see the same null that MsgUtils.ParseResult gives for an empty answer.
        return null;
    }
}
