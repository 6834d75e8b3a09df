using Engine.Json;

namespace Ferrow;

/// <summary>A host that debugs the game: packets are built, which uses up their ids, and go nowhere.</summary>
public static class MurkUtils
{
    public static void Init()
    {
    }

    public static void CallNative(int type, string target, JsonValue? param, long callbackId) =>
        CallNative(MsgUtils.PacketCallMsgV2(type, target, param, callbackId).UnicodeToUtf8(), hasRetValue: false);

    public static object? CallNativeSync(int type, string target, JsonValue? param) =>
        CallNative(MsgUtils.PacketCallSyncMsgV2(type, target, param).UnicodeToUtf8(), hasRetValue: true);

    public static object? CallNative(string packet, bool hasRetValue) => null;
}
