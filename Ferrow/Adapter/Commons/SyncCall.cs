using System.Globalization;
using Engine.Json;

namespace Ferrow;

/// <summary>
/// Synchronous requests by the kind of their result. No answer gives the kind's default; an answer of another kind
/// raises an <see cref="InvalidCastException"/>.
/// </summary>
public static class SyncCall
{
    /// <summary>The text form of an answer of any kind; null without an answer.</summary>
    public static string? TextOrNull(string target, JsonValue? param = null) =>
        KovaBridge.CallSync(target, param) is { } result ? Convert.ToString(result, CultureInfo.InvariantCulture) : null;

    public static string Text(string target, JsonValue? param = null) => TextOrNull(target, param) ?? "";

    public static string StrictText(string target) => (string?)KovaBridge.CallSync(target, null) ?? "";

    public static bool Bool(string target, JsonValue? param = null, bool withoutAnswer = false) =>
        (bool?)KovaBridge.CallSync(target, param) ?? withoutAnswer;

    public static int Int(string target) => (int?)KovaBridge.CallSync(target, null) ?? 0;

    /// <summary>The bridge hands small whole numbers over as int.</summary>
    public static long Long(string target) => KovaBridge.CallSync(target, null) switch
    {
        null => 0,
        int small => small,
        var result => (long)result,
    };

    public static double Number(string target) => KovaBridge.CallSync(target, null) switch
    {
        null => 0,
        int small => small,
        long large => large,
        var result => (double)result,
    };
}
