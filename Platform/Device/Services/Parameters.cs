using Engine.Json;

namespace Device.Services;

/// <summary>Reads the parameters of a call. What is missing or of another kind is empty, false or null.</summary>
internal static class Parameters
{
    internal static string Text(this JsonValue? parameters, string key) => parameters?[key]?.ToString() ?? "";

    internal static bool Flag(this JsonValue? parameters, string key) =>
        parameters?[key] is { Kind: JsonKind.Boolean } flag && flag.AsBoolean();

    internal static double? Number(this JsonValue? parameters, string key) =>
        parameters?[key] is { Kind: JsonKind.Int32 or JsonKind.Int64 or JsonKind.Double } number ? number.AsDouble() : null;

    internal static List<JsonValue?> List(this JsonValue? parameters, string key) =>
        parameters?[key] is { Kind: JsonKind.Array } list ? list.Items : [];
}
