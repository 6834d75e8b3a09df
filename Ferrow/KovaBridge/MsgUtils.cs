using System.Text.Json;
using Engine.Json;

namespace Ferrow;

/// <summary>
/// Builds the packets that go to the device side and reads those that come from it. Message ids and callback ids come
/// from one counter, so no two are alike in a run. Any thread.
/// </summary>
public static class MsgUtils
{
    private static long _currentId;

    /// <summary>The first id of a run is 1.</summary>
    public static long GenerateId() => Interlocked.Increment(ref _currentId);

    public static long GetMsgId() => GenerateId();

    public static long GetCallBackId() => GenerateId();

    public static JsonValue PacketCallMsg(int type, string target, JsonValue? param, long callbackId)
    {
        JsonValue packet = NewPacket();
        packet["source"] = BridgeCore.SOURCE_UNITY;
        packet["type"] = type;
        packet["target"] = target;
        if (callbackId > 0)
            packet["callback_id"] = callbackId;
        SetUnlessEmpty(packet, "param", param);
        return packet;
    }

    public static JsonValue PacketCallSyncMsg(int type, string target, JsonValue? param)
    {
        JsonValue packet = NewPacket();
        packet["type"] = type;
        packet["source"] = BridgeCore.SOURCE_UNITY;
        packet["target"] = target;
        SetUnlessEmpty(packet, "param", param);
        return packet;
    }

    public static JsonValue PacketEventMsg(string target, JsonValue? data)
    {
        JsonValue packet = NewPacket();
        packet["type"] = BridgeCore.TYPE_EVENT;
        packet["target"] = target;
        SetUnlessEmpty(packet, "data", data);
        packet["code"] = BridgeCore.SUCCESS;
        packet["failMsg"] = null;
        packet["source"] = BridgeCore.SOURCE_UNITY;
        return packet;
    }

    /// <summary>The answer to a call of the device side.</summary>
    public static JsonValue PacketSuccessBackMsg(BridgeMsg msg, JsonValue? data)
    {
        JsonValue packet = NewReply(msg);
        packet["code"] = BridgeCore.SUCCESS;
        packet["failMsg"] = null;
        if (data is not null)
            packet["data"] = data;
        return packet;
    }

    /// <summary>The refusal of a call of the device side.</summary>
    public static JsonValue PacketFailedMsg(BridgeMsg msg, int code, string failMsg)
    {
        JsonValue packet = NewReply(msg);
        packet["code"] = code;
        packet["failMsg"] = failMsg;
        packet["data"] = null;
        return packet;
    }

    public static string PacketCallMsgV2(int type, string target, JsonValue? param, long callbackId) =>
        ToText(NewModel(type, target, param?.ToJson() ?? "", callbackId));

    public static string PacketCallSyncMsgV2(int type, string target, JsonValue? param) => PacketCallMsgV2(type, target, param, 0);

    /// <summary>The dictionary belongs to the calling thread's current frame. T is a JSON value or a native value.</summary>
    public static DataLinkDictionary PacketCallMsgV3<T>(int type, string target, T? param, long callbackId) where T : class =>
        ToDictionary(NewModel(type, target, param, callbackId));

    public static DataLinkDictionary PacketCallSyncMsgV3<T>(int type, string target, T? param) where T : class =>
        PacketCallMsgV3(type, target, param, 0);

    /// <summary>Fails on text that is not JSON and on numbers that are none.</summary>
    public static BridgeMsg ParseMsg(string text)
    {
        JsonValue packet = JsonValue.Parse(text) ?? throw new JsonException("The packet is null.");
        return ReadMsg(key => packet[key]);
    }

    public static BridgeMsg ParseMsg(DataLinkDictionary packet) => ReadMsg(packet.GetJson);

    /// <summary>
    /// The value of a synchronous answer: text, int, long, double, bool, a JSON value for objects and arrays, or null. An
    /// empty answer has none; one that cannot be read has none either and is logged.
    /// </summary>
    public static object? ParseResult(string text)
    {
        if (text.Length == 0)
            return null;
        try
        {
            if (JsonValue.Parse(text) is not { Kind: JsonKind.Object } answer)
                return null;
            ReportFailure(DataUtils.GetInt(answer, "code"), DataUtils.GetString(answer, "failMsg"));
            return DataUtils.GetObject(answer, "value");
        }
        catch (Exception error) when (error is JsonException or FormatException or OverflowException)
        {
            LogUtils.E(error.Message);
            return null;
        }
    }

    public static object? ParseResult(DataLinkDictionary answer)
    {
        try
        {
            ReportFailure(DataUtils.GetInt(answer, "code"), DataUtils.GetString(answer, "failMsg"));
            return DataUtils.GetObject(answer, "value");
        }
        catch (Exception error) when (error is JsonException or FormatException or OverflowException)
        {
            LogUtils.E(error.Message);
            return null;
        }
    }

    private static JsonValue NewPacket() => new() { ["unity_sdk_ver"] = BridgeVersion.VERSION_CODE, ["msg_id"] = GetMsgId() };

    private static JsonValue NewReply(BridgeMsg msg) => new()
    {
        ["unity_sdk_ver"] = BridgeVersion.VERSION_CODE,
        ["msg_id"] = msg.Id,
        ["source"] = msg.Source,
        ["type"] = msg.Type,
        ["target"] = msg.Target,
        ["callback_id"] = msg.CallbackId,
    };

    private static void SetUnlessEmpty(JsonValue packet, string key, JsonValue? value)
    {
        if (value is not null && value.Kind != JsonKind.None)
            packet[key] = value;
    }

    private static CallModel<T> NewModel<T>(int type, string target, T? param, long callbackId) => new()
    {
        unity_sdk_ver = BridgeVersion.VERSION_CODE,
        msg_id = GetMsgId(),
        source = BridgeCore.SOURCE_UNITY,
        type = type,
        target = target,
        callback_id = Math.Max(0, callbackId),
        param = param,
    };

    /// <summary>The parameters stay a text inside the text.</summary>
    private static string ToText(in CallModel<string> model)
    {
        using JsonText text = JsonText.Rent();
        Utf8JsonWriter writer = text.Writer;
        writer.WriteStartObject();
        writer.WriteNumber("unity_sdk_ver"u8, model.unity_sdk_ver);
        writer.WriteNumber("msg_id"u8, model.msg_id);
        writer.WriteNumber("source"u8, model.source);
        writer.WriteNumber("type"u8, model.type);
        writer.WriteString("target"u8, model.target);
        writer.WriteNumber("callback_id"u8, model.callback_id);
        writer.WriteString("param"u8, model.param);
        writer.WriteEndObject();
        return text.ToString();
    }

    private static DataLinkDictionary ToDictionary<T>(in CallModel<T> model) where T : class
    {
        DataLinkDictionary packet = DataLinkValue.Object(7);
        nint members = packet.NativePtr; // alive in the frame
        DataLinkTree.Set(members, "unity_sdk_ver", DataLinkNative.dlink_new_int64(model.unity_sdk_ver));
        DataLinkTree.Set(members, "msg_id", DataLinkNative.dlink_new_int64(model.msg_id));
        DataLinkTree.Set(members, "source", DataLinkNative.dlink_new_int64(model.source));
        DataLinkTree.Set(members, "type", DataLinkNative.dlink_new_int64(model.type));
        DataLinkTree.Set(members, "target", DataLinkTree.Build(model.target, 0));
        DataLinkTree.Set(members, "callback_id", DataLinkNative.dlink_new_int64(model.callback_id));
        packet.Set("param", DataLinkMapper.ToDataLink((object?)model.param));
        return packet;
    }

    private static void ReportFailure(int code, string failMsg)
    {
        if (code != BridgeCore.SUCCESS)
            LogUtils.E($"{{code:{code}],failMsg:{failMsg}}}");
    }

    /// <summary>The two forms of a packet differ only in how a member is found.</summary>
    private static BridgeMsg ReadMsg(Func<string, JsonValue?> member) => new()
    {
        Id = DataUtils.ToLong(member("msg_id")),
        Type = DataUtils.ToInt(member("type")),
        CallbackId = DataUtils.ToLong(member("callback_id")),
        Code = DataUtils.ToInt(member("code")),
        Source = DataUtils.ToInt(member("source")),
        NativeSdkVer = DataUtils.ToInt(member("native_sdk_ver")),
        UnitySdkVer = BridgeVersion.VERSION_CODE,
        Target = member("target")?.ToString() ?? "",
        FailMsg = member("failMsg")?.ToString() ?? "",
        Data = member("data"),
        Param = member("param"),
    };
}
