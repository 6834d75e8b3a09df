using System.Collections;
using System.Collections.Concurrent;
using System.Globalization;
using System.Text.Json;
using Engine.Json;

namespace Ferrow;

/// <summary>
/// A second mapper between objects and JSON text. It writes an enumeration value as a text with number and name, such as
/// 2(Red), includes static fields, and lets its callers add exporters and importers for types of their own.
/// </summary>
public static class TamberJsonMapper
{
    private static readonly TypeMetadata Types = new(includeStaticFields: true);
    private static readonly JsonObjectReader Reader = new(Types);
    private static readonly ConcurrentDictionary<Type, Action<object, Utf8JsonWriter>> CustomExporters = new();
    private static readonly Dictionary<Type, Action<object, Utf8JsonWriter>> BaseExporters = new()
    {
        [typeof(byte)] = static (value, writer) => writer.WriteNumberValue((byte)value),
        [typeof(char)] = static (value, writer) => writer.WriteStringValue(((char)value).ToString()),
        [typeof(DateTime)] = static (value, writer) => writer.WriteStringValue(((DateTime)value).ToString(CultureInfo.InvariantCulture)),
        [typeof(DateTimeOffset)] = static (value, writer) => writer.WriteStringValue(((DateTimeOffset)value).ToString(CultureInfo.InvariantCulture)),
        [typeof(decimal)] = static (value, writer) => writer.WriteNumberValue((decimal)value),
        [typeof(sbyte)] = static (value, writer) => writer.WriteNumberValue((sbyte)value),
        [typeof(short)] = static (value, writer) => writer.WriteNumberValue((short)value),
        [typeof(ushort)] = static (value, writer) => writer.WriteNumberValue((ushort)value),
        [typeof(uint)] = static (value, writer) => writer.WriteNumberValue((uint)value),
        [typeof(ulong)] = static (value, writer) => writer.WriteNumberValue((ulong)value),
        [typeof(float)] = static (value, writer) => writer.WriteRealValue((float)value),
    };

    public static string ToJson(object? value)
    {
        using JsonText text = JsonText.Rent();
        ToJson(value, text.Writer);
        return text.ToString();
    }

    public static void ToJson(object? value, Utf8JsonWriter writer) => Write(value, writer, 0);

    public static JsonValue? ToObject(JsonReader reader) => JsonValue.Parse(reader.Text);

    public static JsonValue? ToObject(TextReader reader) => ToObject(new JsonReader(reader));

    public static JsonValue? ToObject(string json) => ToObject(new JsonReader(json));

    public static object? ToObject(string json, Type type) => Reader.Read(JsonValue.Parse(json), type, skipUnknownMembers: true);

    public static T? ToObject<T>(JsonReader reader) => (T?)Reader.Read(JsonValue.Parse(reader.Text), typeof(T), reader.SkipNonMembers);

    public static T? ToObject<T>(TextReader reader) => ToObject<T>(new JsonReader(reader));

    public static T? ToObject<T>(string json) => ToObject<T>(new JsonReader(json));

    /// <summary>Reads a JSON value whose nodes the factory makes.</summary>
    public static JsonValue? ToWrapper(Func<JsonValue> factory, JsonReader reader) => JsonValue.Parse(reader.Text, factory);

    public static JsonValue? ToWrapper(Func<JsonValue> factory, string json) => ToWrapper(factory, new JsonReader(json));

    public static void RegisterExporter<T>(Action<T, Utf8JsonWriter> exporter) =>
        CustomExporters[typeof(T)] = (value, writer) => exporter((T)value, writer);

    /// <summary>TJson is what JSON holds: int, long, double, string or bool.</summary>
    public static void RegisterImporter<TJson, TValue>(Func<TJson, TValue> importer) =>
        Reader.Register(typeof(TJson), typeof(TValue), value => importer((TJson)value));

    public static void UnregisterExporters() => CustomExporters.Clear();

    public static void UnregisterImporters() => Reader.ClearImporters();

    private static void Write(object? value, Utf8JsonWriter writer, int depth)
    {
        JsonMapper.CheckDepth(depth, value); // before everything else: a scalar or a null is a level too
        switch (value)
        {
            case null:
                writer.WriteNullValue();
                return;
            case JsonValue json:
                json.WriteTo(writer);
                return;
            case string text:
                writer.WriteStringValue(text);
                return;
            case double number:
                writer.WriteRealValue(number);
                return;
            case int number:
                writer.WriteNumberValue(number);
                return;
            case bool flag:
                writer.WriteBooleanValue(flag);
                return;
            case long number:
                writer.WriteNumberValue(number);
                return;
        }

        Type type = value.GetType();
        switch (value)
        {
            case IList list:
                writer.WriteStartArray();
                foreach (object? item in list)
                    Write(item, writer, depth + 1);
                writer.WriteEndArray();
                break;
            case IDictionary dictionary:
                writer.WriteStartObject();
                foreach (DictionaryEntry entry in dictionary)
                {
                    writer.WritePropertyName(JsonMapper.KeyText(entry.Key)!);
                    Write(entry.Value, writer, depth + 1);
                }
                writer.WriteEndObject();
                break;
            case var _ when CustomExporters.TryGetValue(type, out Action<object, Utf8JsonWriter>? exporter) || BaseExporters.TryGetValue(type, out exporter):
                exporter(value, writer);
                break;
            case Enum member:
                writer.WriteStringValue($"{member:D}({member})");
                break;
            default:
                WriteMembers(value, writer, depth);
                break;
        }
    }

    private static void WriteMembers(object value, Utf8JsonWriter writer, int depth)
    {
        writer.WriteStartObject();
        foreach (PropertyMetadata member in Types.GetProperties(value.GetType()))
        {
            if (!member.CanRead)
                continue;
            writer.WritePropertyName(member.Name);
            Write(member.GetValue(value), writer, depth + 1);
        }
        writer.WriteEndObject();
    }
}
