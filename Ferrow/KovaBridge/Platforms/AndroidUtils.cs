using Engine.Json;
using Engine.Native;
using Tamber;

namespace Ferrow;

/// <summary>
/// Carries packets to the device side, as native value trees or as JSON text, on the caller's thread. Answers to
/// synchronous calls come back here; everything else reaches the bridge's scene object or its native callback later.
/// </summary>
public class AndroidUtils
{
    /// <summary>The native values that a packet usually needs.</summary>
    internal const int FrameCapacity = 32;

    private static DeviceClass? _messageClass;

    protected AndroidUtils()
    {
    }

    private static DeviceClass MessageClass => _messageClass ??= new DeviceClass("com.corvane.kovabridge.KovaBridge");

    /// <summary>There is nothing to prepare on this platform.</summary>
    public static void Init()
    {
    }

    public static void CallNative(int type, string target, JsonValue? param, long callbackId)
    {
        if (BridgeCore.EnableDataLink)
        {
            SendValueTree(type, target, param, callbackId);
            return;
        }

        TamberProfilerTools.BeginSample("KovaBridge PacketCallMsgV2");
        string packet = MsgUtils.PacketCallMsgV2(type, target, param, callbackId).UnicodeToUtf8();
        TamberProfilerTools.EndSample();
        TamberProfilerTools.BeginSample("KovaBridge CallNative - JSON");
        CallNative(packet);
        TamberProfilerTools.EndSample();
    }

    /// <summary>Sends a value tree whatever the protocol version. The caller's parameters stay its own.</summary>
    public static void CallNative(CallOptions<DataLinkValue> options) =>
        SendValueTree(options.type, options.target, options.param, options.callbackId);

    public static void CallNative(string msg)
    {
        PacketLog.D("CallNative:", msg);
        MessageClass.CallStatic("handleMsgFromUnity", msg);
    }

    public static void CallNative(DataLinkDictionary packet)
    {
        PacketLog.D("CallNative(DataLink):", packet);
        NativeAPI.gbridge_call_native(packet.NativePtr, sync: false);
        GC.KeepAlive(packet);
    }

    /// <summary>The answer's value as <see cref="MsgUtils.ParseResult(string)"/> gives it.</summary>
    public static object? CallNativeSync(int type, string target, JsonValue? param)
    {
        if (!BridgeCore.EnableDataLink)
            return CallNativeSync(MsgUtils.PacketCallSyncMsgV2(type, target, param).UnicodeToUtf8());

        ScopedFrame.Push(FrameCapacity);
        try
        {
            return CallNativeSync(MsgUtils.PacketCallSyncMsgV3(type, target, param));
        }
        finally
        {
            ScopedFrame.Pop();
        }
    }

    public static object? CallNativeSync(string msg)
    {
        PacketLog.D("CallNativeSync:", msg);
        string result = MessageClass.CallStatic<string>("handleMsgFromUnitySync", msg);
        PacketLog.D("CallNativeSync result:", result);
        return MsgUtils.ParseResult(result);
    }

    public static object? CallNativeSync(DataLinkDictionary packet)
    {
        PacketLog.D("CallNativeSync<DataLink>:", packet);
        nint answer = NativeAPI.gbridge_call_native(packet.NativePtr, sync: true);
        GC.KeepAlive(packet);
        if (answer == 0)
            return null;
        if (DataLinkValue.FromNative(answer, retain: false) is not DataLinkDictionary result)
        {
            LogUtils.D("CallNativeSync(DataLink) result:", null);
            return null;
        }
        PacketLog.D("CallNativeSync(DataLink) result:", result);
        return MsgUtils.ParseResult(result);
    }

    private static void SendValueTree<T>(int type, string target, T? param, long callbackId) where T : class
    {
        ScopedFrame.Push(FrameCapacity);
        try
        {
            TamberProfilerTools.BeginSample("KovaBridge PacketCallMsgV3");
            DataLinkDictionary packet = MsgUtils.PacketCallMsgV3(type, target, param, callbackId);
            TamberProfilerTools.EndSample();
            TamberProfilerTools.BeginSample("KovaBridge CallNative - DataLink");
            CallNative(packet);
            TamberProfilerTools.EndSample();
        }
        finally
        {
            ScopedFrame.Pop();
        }
    }
}
