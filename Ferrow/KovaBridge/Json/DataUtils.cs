using System.Globalization;
using Engine.Json;

namespace Ferrow;

/// <summary>
/// Reads members of packets in either form. A member that is absent or null gives 0, the empty text or null; a number's
/// text that is none is an error.
/// </summary>
public static class DataUtils
{
    public static int GetInt(JsonValue data, string key) => ToInt(data[key]);

    public static int GetInt(DataLinkDictionary data, string key) => ToInt(data.GetJson(key));

    public static long GetLong(JsonValue data, string key) => ToLong(data[key]);

    public static long GetLong(DataLinkDictionary data, string key) => ToLong(data.GetJson(key));

    public static double GetDouble(JsonValue data, string key) => ToDouble(data[key]);

    public static double GetDouble(DataLinkDictionary data, string key) => ToDouble(data.GetJson(key));

    public static string GetString(JsonValue data, string key) => data[key]?.ToString() ?? "";

    public static string GetString(DataLinkDictionary data, string key) => data.GetJson(key)?.ToString() ?? "";

    public static JsonValue? GetData(JsonValue data, string key) => data[key];

    public static JsonValue? GetData(DataLinkDictionary data, string key) => data.GetJson(key);

    /// <summary>A scalar as a plain value, anything else as the JSON value.</summary>
    public static object? GetObject(JsonValue data, string key) => data[key]?.ToPlain();

    public static object? GetObject(DataLinkDictionary data, string key) => data.GetJson(key)?.ToPlain();

    internal static int ToInt(JsonValue? value) => value switch
    {
        null => 0,
        { Kind: JsonKind.Int32 } => value.AsInt32(),
        _ => int.Parse(value.ToString(), CultureInfo.InvariantCulture),
    };

    internal static long ToLong(JsonValue? value) => value switch
    {
        null => 0,
        { Kind: JsonKind.Int32 or JsonKind.Int64 } => value.AsInt64(),
        _ => long.Parse(value.ToString(), CultureInfo.InvariantCulture),
    };

    private static double ToDouble(JsonValue? value) => value is null ? 0 : double.Parse(value.ToString(), CultureInfo.InvariantCulture);
}
