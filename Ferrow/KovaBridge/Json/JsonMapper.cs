using System.Collections;
using System.Globalization;
using System.Text.Json;
using Engine.Json;

namespace Ferrow;

/// <summary>
/// Turns objects into JSON and back. An object's public properties and fields are the members of the JSON object, under
/// their own names; enumerations are numbers.
/// </summary>
public class JsonMapper
{
    /// <summary>How deep objects may nest. A cycle ends here with an error.</summary>
    protected internal const int MaximumDepth = 100;

    private static readonly TypeMetadata Types = new(includeStaticFields: false);
    private static readonly JsonObjectReader Reader = new(Types);

    protected JsonMapper()
    {
    }

    public static IReadOnlyList<PropertyMetadata> GetTypeProperties(Type type) => Types.GetProperties(type);

    public static ArrayMetadata GetArrayMetadata(Type type) => Types.GetArray(type);

    public static ObjectMetadata GetObjectMetadata(Type type) => Types.GetObject(type);

    public static JsonValue? ToJsonData(object? value) => ToJsonData(value, 0);

    public static string ToJson(object? value) => ToJsonData(value)?.ToJson() ?? "null";

    /// <summary>Members that the type lacks are skipped, missing ones keep their default. What does not fit is an error.</summary>
    public static T? ToObject<T>(string json) => (T?)Reader.Read(JsonValue.Parse(json), typeof(T), skipUnknownMembers: true);

    public static object? ToObject(string json, Type type) => Reader.Read(JsonValue.Parse(json), type, skipUnknownMembers: true);

    public static JsonValue? ToObject(string json) => JsonValue.Parse(json);

    /// <summary>A dictionary's key as text.</summary>
    internal static string? KeyText(object key) => key as string ?? Convert.ToString(key, CultureInfo.InvariantCulture);

    internal static void CheckDepth(int depth, object? value)
    {
        if (depth > MaximumDepth)
            throw new JsonException($"Max allowed object depth reached while trying to export from type {value?.GetType()}");
    }

    private static JsonValue? ToJsonData(object? value, int depth)
    {
        switch (value)
        {
            case null:
                return null;
            case JsonValue json:
                return json;
            case string text:
                return text;
            case double number:
                return number;
            case int number:
                return number;
            case bool flag:
                return flag;
            case long number:
                return number;
            case HybridString text:
                return text.ToString();
            case DataLinkValue native:
                return DataLinkMapper.ToObject(native);
        }
        if (ScalarKinds.Widen(value) is { } scalar)
            return ToJsonData(scalar, depth);

        CheckDepth(depth, value);
        if (value is IDictionary dictionary)
        {
            JsonValue entries = JsonValue.NewObject(dictionary.Count);
            foreach (DictionaryEntry entry in dictionary)
                entries[KeyText(entry.Key)!] = ToJsonData(entry.Value, depth + 1);
            return entries;
        }
        if (value is IEnumerable items)
        {
            JsonValue array = JsonValue.NewArray((value as ICollection)?.Count ?? 0);
            foreach (object? item in items)
                array.Add(ToJsonData(item, depth + 1));
            return array;
        }

        IReadOnlyList<PropertyMetadata> members = GetTypeProperties(value.GetType());
        JsonValue result = JsonValue.NewObject(members.Count);
        foreach (PropertyMetadata member in members)
        {
            if (member.CanRead)
                result[member.Name] = ToJsonData(member.GetValue(value), depth + 1);
        }
        return result;
    }
}
