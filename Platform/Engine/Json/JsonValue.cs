using System.Globalization;
using System.Text.Json;

namespace Engine.Json;

/// <summary>
/// A JSON value that can be changed: an object with its keys in the order of setting, an array or a scalar. JSON's
/// null is C#'s null. A new value has no kind: its text is empty, and the first key or item makes it an object or an
/// array. Numbers and texts never depend on the device's language. Not safe for several threads while it changes.
/// </summary>
public class JsonValue
{
    private long _number; // a whole number, the bits of a double, or 1 for true
    private object? _content; // the text, the members or the items

    public JsonValue()
    {
    }

    public JsonValue(string text) => SetTo(text);

    public JsonValue(int number) => SetTo(number);

    public JsonValue(long number) => SetTo(number);

    public JsonValue(double number) => SetTo(number);

    public JsonValue(bool value) => SetTo(value);

    public JsonKind Kind { get; private set; }

    public int Count => _content switch
    {
        OrderedDictionary<string, JsonValue?> members => members.Count,
        List<JsonValue?> items => items.Count,
        _ => 0,
    };

    /// <summary>The members of an object, in order. Fails on any other kind.</summary>
    public OrderedDictionary<string, JsonValue?> Members => _content as OrderedDictionary<string, JsonValue?> ?? throw IsNot("an object");

    /// <summary>The items of an array. Fails on any other kind.</summary>
    public List<JsonValue?> Items => _content as List<JsonValue?> ?? throw IsNot("an array");

    /// <summary>Reads null where there is no such key. Setting fails on everything but an object or a new value.</summary>
    public JsonValue? this[string key]
    {
        get => _content is OrderedDictionary<string, JsonValue?> members ? members.GetValueOrDefault(key) : null;
        set
        {
            if (Kind == JsonKind.None)
                MakeObject();
            Members[key] = value;
        }
    }

    public JsonValue? this[int index]
    {
        get => Items[index];
        set => Items[index] = value;
    }

    public static implicit operator JsonValue?(string? text) => text is null ? null : new JsonValue(text);

    public static implicit operator JsonValue(int number) => new(number);

    public static implicit operator JsonValue(long number) => new(number);

    public static implicit operator JsonValue(double number) => new(number);

    public static implicit operator JsonValue(bool value) => new(value);

    public static JsonValue NewObject(int capacity = 0)
    {
        var value = new JsonValue();
        value.MakeObject(capacity);
        return value;
    }

    public static JsonValue NewArray(int capacity = 0)
    {
        var value = new JsonValue();
        value.MakeArray(capacity);
        return value;
    }

    /// <summary>Null for the text "null". Raises a <see cref="JsonException"/> when the text is not one JSON value.</summary>
    public static JsonValue? Parse(string text) => JsonParser.Parse(text, static () => new JsonValue());

    /// <summary>The same, with every node made by the caller.</summary>
    public static JsonValue? Parse(string text, Func<JsonValue> createNode) => JsonParser.Parse(text, createNode);

    public bool ContainsKey(string key) => _content is OrderedDictionary<string, JsonValue?> members && members.ContainsKey(key);

    public void Add(JsonValue? item)
    {
        if (Kind == JsonKind.None)
            MakeArray();
        Items.Add(item);
    }

    public string AsString() => _content as string ?? throw IsNot("a text");

    public int AsInt32() => Kind == JsonKind.Int32 ? (int)_number : throw IsNot("a 32-bit number");

    /// <summary>Either width of whole numbers.</summary>
    public long AsInt64() => Kind is JsonKind.Int32 or JsonKind.Int64 ? _number : throw IsNot("a whole number");

    /// <summary>Any number.</summary>
    public double AsDouble() => Kind == JsonKind.Double ? BitConverter.Int64BitsToDouble(_number) : AsInt64();

    public bool AsBoolean() => Kind == JsonKind.Boolean ? _number != 0 : throw IsNot("a boolean");

    /// <summary>A scalar as text, int, long, double or bool; every other kind as this value itself.</summary>
    public object ToPlain() => Kind switch
    {
        JsonKind.String => _content!,
        JsonKind.Int32 => (int)_number,
        JsonKind.Int64 => _number,
        JsonKind.Double => AsDouble(),
        JsonKind.Boolean => _number != 0,
        _ => this,
    };

    /// <summary>JSON text; the empty text for a value without a kind.</summary>
    public string ToJson(bool indented = false)
    {
        if (Kind == JsonKind.None)
            return "";
        using JsonText text = JsonText.Rent(indented);
        WriteTo(text.Writer);
        return text.ToString();
    }

    public void WriteTo(Utf8JsonWriter writer)
    {
        switch (Kind)
        {
            case JsonKind.Object:
                writer.WriteStartObject();
                foreach ((string key, JsonValue? member) in Members)
                {
                    writer.WritePropertyName(key);
                    Write(writer, member);
                }
                writer.WriteEndObject();
                break;
            case JsonKind.Array:
                writer.WriteStartArray();
                foreach (JsonValue? item in Items)
                    Write(writer, item);
                writer.WriteEndArray();
                break;
            case JsonKind.String:
                writer.WriteStringValue((string)_content!);
                break;
            case JsonKind.Int32 or JsonKind.Int64:
                writer.WriteNumberValue(_number);
                break;
            case JsonKind.Double:
                writer.WriteRealValue(AsDouble());
                break;
            case JsonKind.Boolean:
                writer.WriteBooleanValue(_number != 0);
                break;
            default:
                writer.WriteNullValue();
                break;
        }
    }

    /// <summary>The bare text of a text; the JSON text of everything else, with whole doubles written as whole numbers.</summary>
    public override string ToString() => Kind switch
    {
        JsonKind.String => (string)_content!,
        JsonKind.Double => AsDouble().ToString(CultureInfo.InvariantCulture),
        _ => ToJson(),
    };

    internal void MakeObject(int capacity = 0)
    {
        Kind = JsonKind.Object;
        _content = new OrderedDictionary<string, JsonValue?>(capacity);
    }

    internal void MakeArray(int capacity = 0)
    {
        Kind = JsonKind.Array;
        _content = new List<JsonValue?>(capacity);
    }

    internal void SetTo(string text) => Set(JsonKind.String, 0, text ?? throw new ArgumentNullException(nameof(text)));

    internal void SetTo(int number) => Set(JsonKind.Int32, number, null);

    internal void SetTo(long number) => Set(JsonKind.Int64, number, null);

    internal void SetTo(double number) => Set(JsonKind.Double, BitConverter.DoubleToInt64Bits(number), null);

    internal void SetTo(bool value) => Set(JsonKind.Boolean, value ? 1 : 0, null);

    private static void Write(Utf8JsonWriter writer, JsonValue? value)
    {
        if (value is null)
            writer.WriteNullValue();
        else
            value.WriteTo(writer);
    }

    private void Set(JsonKind kind, long number, object? content)
    {
        Kind = kind;
        _number = number;
        _content = content;
    }

    private InvalidOperationException IsNot(string wanted) => new($"The JSON value is not {wanted} but {Kind}.");
}
