using System.Text.Json;
using System.Text.RegularExpressions;

namespace Engine.Json;

/// <summary>
/// Blanks what nobody may read in a log or a file: passwords, tokens, and the codes with which accounts are entered or
/// gifts are taken. It goes by their names, as keys of JSON and in the queries of addresses.
/// </summary>
public static partial class SecretFilter
{
    private const string Blank = "***";

    private static readonly string[] SecretParts = ["password", "token", "signature", "secret"];

    private static readonly HashSet<string> SecretNames = new(StringComparer.OrdinalIgnoreCase)
    {
        "accountCode", "successionCode", "smsCode", "emailCode", "verifyCode", "loginCode", "giftCode", "cdKey", "qrCode", "sign",
    };

    /// <summary>What a packet carries, as it would stand in the cleaned packet.</summary>
    public static string Clean(JsonValue? data) => Clean(data?.ToJson() ?? "null", level: 1);

    /// <summary>Text that is not JSON is not shown at all: nothing tells what is in it.</summary>
    public static string Clean(string packet) => Clean(packet, level: 0);

    private static string Clean(string packet, int level)
    {
        if (packet.Length == 0)
            return packet;
        try
        {
            JsonValue? value = JsonValue.Parse(packet);
            CleanMembers(value, level, inParameters: false);
            return value?.ToJson() ?? "null";
        }
        catch (JsonException)
        {
            return $"({packet.Length} characters that are not JSON)";
        }
    }

    private static void CleanMembers(JsonValue? value, int level, bool inParameters)
    {
        if (value?.Kind == JsonKind.Array)
        {
            for (int i = 0; i < value.Count; i++)
                value[i] = CleanValue(value[i], level, inParameters);
        }
        else if (value?.Kind == JsonKind.Object)
        {
            foreach (string key in value.Members.Keys.ToArray())
            {
                value[key] = IsSecret(key, value[key], level, inParameters)
                    ? Blank
                    : CleanValue(value[key], level + 1, inParameters || key == "param");
            }
        }
    }

    private static JsonValue? CleanValue(JsonValue? value, int level, bool inParameters)
    {
        if (value?.Kind != JsonKind.String)
        {
            CleanMembers(value, level, inParameters);
            return value;
        }

        string text = value.AsString();
        if (!text.AsSpan().TrimStart().StartsWith('{') && !text.AsSpan().TrimStart().StartsWith('['))
            return CleanQueries(text);
        try
        {
            JsonValue? nested = JsonValue.Parse(text);
            CleanMembers(nested, level, inParameters);
            return nested?.ToJson();
        }
        catch (JsonException)
        {
            return CleanQueries(text); // it only looks like JSON
        }
    }

    private static string CleanQueries(string text) => QueryPair().Replace(text, static pair =>
        pair.Groups["name"].Value is var name && (IsCode(name) || IsSecretName(name)) ? $"{name}={Blank}" : pair.Value);

    /// <summary>
    /// "code" is the result at the packet's own level and, as a number, in results; a code that a player typed stands in
    /// the parameters, or is a text.
    /// </summary>
    private static bool IsSecret(string key, JsonValue? value, int level, bool inParameters)
    {
        if (value is null)
            return false;
        if (IsCode(key))
            return level > 0 && (inParameters || value.Kind == JsonKind.String);
        return IsSecretName(key);
    }

    private static bool IsCode(string name) => name.Equals("code", StringComparison.OrdinalIgnoreCase);

    private static bool IsSecretName(string name) =>
        SecretNames.Contains(name) || SecretParts.Any(part => name.Contains(part, StringComparison.OrdinalIgnoreCase));

    [GeneratedRegex(@"(?<=[?&#])(?<name>[\w.-]+)=[^?&#\s]*")]
    private static partial Regex QueryPair();
}
