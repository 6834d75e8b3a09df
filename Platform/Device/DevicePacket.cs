using Device.Values;
using Engine.Json;

namespace Device;

/// <summary>A packet as it reached the device side.</summary>
public sealed class DevicePacket
{
    /// <summary>The program started the exchange: a call, or the start or end of listening.</summary>
    internal const int FromProgram = 1;

    /// <summary>The device side started it: here, the program's reply.</summary>
    internal const int FromDevice = 2;

    /// <summary>A web host started it: the program's reply as well.</summary>
    internal const int FromWebHost = 3;

    private DevicePacket(JsonValue packet, bool isValueTree)
    {
        IsValueTree = isValueTree;
        MessageId = Number(packet["msg_id"]);
        Source = (int)Number(packet["source"]);
        Type = (int)Number(packet["type"]);
        Target = packet["target"]?.ToString() ?? "";
        CallbackId = Number(packet["callback_id"]);
        Code = (int)Number(packet["code"]);
        FailureText = packet["failMsg"]?.ToString() ?? "";
        Data = packet["data"];
        Parameters = packet["param"];
        if (!isValueTree && Parameters is { Kind: JsonKind.String } nested)
            Parameters = nested.AsString().Length == 0 ? null : JsonValue.Parse(nested.AsString()); // text inside the text
    }

    public bool IsValueTree { get; }

    /// <summary>The sender waits on its thread for the answer.</summary>
    public bool IsSynchronous { get; internal set; }

    public long MessageId { get; }

    public int Source { get; }

    public int Type { get; }

    public string Target { get; }

    /// <summary>Above 0 when the sender waits for a reply.</summary>
    public long CallbackId { get; }

    public JsonValue? Parameters { get; }

    /// <summary>The result code of a reply, 0 for success.</summary>
    public int Code { get; }

    public string FailureText { get; }

    public JsonValue? Data { get; }

    internal static DevicePacket FromText(string text) => new(JsonValue.Parse(text) ?? new JsonValue(), isValueTree: false);

    internal static DevicePacket FromValueTree(nint packet) => new(ValueTable.Read(packet) ?? new JsonValue(), isValueTree: true);

    private static long Number(JsonValue? value) => value is { Kind: JsonKind.Int32 or JsonKind.Int64 } ? value.AsInt64() : 0;
}
