using System.Text.Json;

namespace Engine.Json;

/// <summary>
/// Blanks what nobody may read in a log or a file: passwords, tokens, and the codes with which accounts are entered or
/// gifts are taken.
/// </summary>
public static class SecretFilter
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
            return value;
        try
        {
            JsonValue? nested = JsonValue.Parse(text);
            CleanMembers(nested, level, inParameters);
            return nested?.ToJson();
        }
        catch (JsonException)
        {
            return value; // a text that only looks like JSON
        }
    }

    /// <summary>
    /// "code" is the result at the packet's own level and, as a number, in results; a code that a player typed stands in
    /// the parameters, or is a text.
    /// </summary>
    private static bool IsSecret(string key, JsonValue? value, int level, bool inParameters)
    {
        if (value is null)
            return false;
        if (key.Equals("code", StringComparison.OrdinalIgnoreCase))
            return level > 0 && (inParameters || value.Kind == JsonKind.String);
        return SecretNames.Contains(key) || SecretParts.Any(part => key.Contains(part, StringComparison.OrdinalIgnoreCase));
    }
}
