using Engine.Json;

namespace Device;

/// <summary>
/// What the device side answers to a call. Services report their failures inside the data, so everything but the data
/// is there to play a broken device.
/// </summary>
public sealed record DeviceReply
{
    public static DeviceReply Silence { get; } = new() { IsSilent = true };

    public JsonValue? Data { get; init; }

    /// <summary>Time until an asynchronous answer leaves. Synchronous answers never wait.</summary>
    public TimeSpan Delay { get; init; }

    public bool IsSilent { get; init; }

    /// <summary>The result code of the packet itself.</summary>
    public int Code { get; init; }

    public string FailureText { get; init; } = "";

    /// <summary>Sent in place of the packet, whatever it is.</summary>
    public string? RawText { get; init; }

    public static implicit operator DeviceReply(JsonValue? data) => new() { Data = data };

    internal JsonValue ToSynchronousAnswer() => new() { ["code"] = Code, ["failMsg"] = FailureText, ["value"] = Data };
}
