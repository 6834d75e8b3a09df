using System.Globalization;
using Engine.Json;

namespace Ferrow;

/// <summary>
/// Reads members of packets in either form. A member that is absent or null gives 0, the empty text or null; a number's
/// text that is none is an error.
/// </summary>
public static class DataUtils
{
    public static int GetInt(JsonValue data, string key) => data[key] switch
    {
        null => 0,
        { Kind: JsonKind.Int32 } number => number.AsInt32(),
        var other => int.Parse(other.ToString(), CultureInfo.InvariantCulture),
    };

    public static long GetLong(JsonValue data, string key) => data[key] switch
    {
        null => 0,
        { Kind: JsonKind.Int32 or JsonKind.Int64 } number => number.AsInt64(),
        var other => long.Parse(other.ToString(), CultureInfo.InvariantCulture),
    };

    public static double GetDouble(JsonValue data, string key) =>
        data[key] is { } entry ? double.Parse(entry.ToString(), CultureInfo.InvariantCulture) : 0;

    public static string GetString(JsonValue data, string key) => data[key]?.ToString() ?? "";

    public static JsonValue? GetData(JsonValue data, string key) => data[key];

    /// <summary>A scalar as a plain value, anything else as the JSON value.</summary>
    public static object? GetObject(JsonValue data, string key) => data[key]?.ToPlain();

    public static int GetInt(DataLinkDictionary data, string key) => data.Get(key) switch
    {
        null or DataLinkNull => 0,
        DataLinkInt64 number => checked((int)number.Value),
        var other => int.Parse(other.ToString(), CultureInfo.InvariantCulture),
    };

    public static long GetLong(DataLinkDictionary data, string key) => data.Get(key) switch
    {
        null or DataLinkNull => 0,
        DataLinkInt64 number => number.Value,
        var other => long.Parse(other.ToString(), CultureInfo.InvariantCulture),
    };

    public static double GetDouble(DataLinkDictionary data, string key) => data.Get(key) switch
    {
        null or DataLinkNull => 0,
        var other => double.Parse(other.ToString(), CultureInfo.InvariantCulture),
    };

    public static string GetString(DataLinkDictionary data, string key) => data.Get(key) switch
    {
        null or DataLinkNull => "",
        var other => other.ToString(),
    };

    public static JsonValue? GetData(DataLinkDictionary data, string key) => DataLinkMapper.ToObject(data.Get(key));

    /// <summary>A scalar as a plain value, anything else as the JSON value.</summary>
    public static object? GetObject(DataLinkDictionary data, string key) => GetData(data, key)?.ToPlain();
}
