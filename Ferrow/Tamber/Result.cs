using System.Globalization;
using Engine.Json;

namespace Tamber;

/// <summary>How an operation of a service ended.</summary>
public sealed class Result
{
    /// <summary>0 for success, else one of <see cref="ErrorCode"/> or a code of the bridge.</summary>
    public int Error;
    public string? Message;

    /// <summary>A secondary code of the device side.</summary>
    public int ExtraCode;
    public string? ExtraMessage;
    public string? AddtionalInfo;

    public Result()
    {
    }

    public Result(int code) : this(code, null, "")
    {
    }

    public Result(int code, string? message, string? additionalInfo) : this(code, message, 0, null, additionalInfo)
    {
    }

    public Result(int code, string? message, int extraCode, string? extraMessage, string? additionalInfo)
    {
        Error = code;
        Message = message;
        ExtraCode = extraCode;
        ExtraMessage = extraMessage;
        AddtionalInfo = additionalInfo;
    }

    public Result(int code, int extraCode, int optionalCode, string? message, string? extraMessage, string? optionalMessage)
        : this(code, message, extraCode, extraMessage, null)
    {
        if (!string.IsNullOrEmpty(optionalMessage))
            AddtionalInfo = $"ExtraCode2: {optionalCode}, ExtraMessage2: {optionalMessage}";
    }

    public bool IsSuccess => Error == ErrorCode.Success;

    /// <summary>Null without a "code". Codes may be numbers or their texts; anything else is the parser's error.</summary>
    public static Result? ResultFromJson(JsonValue? json)
    {
        if (json?["code"] is not { } code)
        {
            GLog.LogWarning("JsonData don't contain \"code\"");
            return null;
        }
        int extraCode = json["extraErrorCode"] is { } extra ? Parse(extra) : 0;
        return new Result(Parse(code), Text("message"), extraCode, Text("extraErrorMessage"), Text("additionalInfo"));

        string Text(string key) => json[key]?.ToString() ?? "";
        static int Parse(JsonValue number) => int.Parse(number.ToString(), CultureInfo.InvariantCulture);
    }

    public override string ToString() => Describe("");

    public string ToDetailedString() => Describe($"[{InnerTools.ConvertErrorCode(Error)}]");

    private string Describe(string codeName) =>
        $"ErrorCode:{Error}{codeName}, Message:{Message}, ExtraCode:{ExtraCode}, ExtraMessage:{ExtraMessage}, AddtionalInfo:{AddtionalInfo}";
}
