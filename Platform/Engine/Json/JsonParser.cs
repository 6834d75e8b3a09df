/*
 * Parses a whole text in one pass over its UTF-8 bytes, building the tree by recursion. Parse
 * moves the reader to the first token, and ReadValue turns the current token into a node, calling
 * itself for members and items. It leaves the reader on the last token of that value, which the
 * loops and the final check in Parse rely on.
 */
using System.Buffers;
using System.Text;
using System.Text.Json;

namespace Engine.Json;

/// <summary>Reads JSON text into values.</summary>
internal static class JsonParser
{
    /// <summary>
    /// Also bounds the recursion of ReadValue, as the reader fails on deeper nesting.
    /// </summary>
    private static readonly JsonReaderOptions Options = new() { MaxDepth = JsonText.MaximumDepth };

    internal static JsonValue? Parse(string text, Func<JsonValue> createNode)
    {
        byte[] bytes = ArrayPool<byte>.Shared.Rent(Encoding.UTF8.GetMaxByteCount(text.Length));
        try
        {
            // The rented array may be longer than the text needs, so the reader gets only the
            // bytes written.
            var reader = new Utf8JsonReader(bytes.AsSpan(0, Encoding.UTF8.GetBytes(text, bytes)), Options);
            reader.Read();
            JsonValue? value = ReadValue(ref reader, createNode);
            reader.Read(); // fails when something follows
            return value;
        }
        finally
        {
            // Nodes hold strings and numbers of their own, so none still points into the buffer.
            ArrayPool<byte>.Shared.Return(bytes);
        }
    }

    private static JsonValue? ReadValue(ref Utf8JsonReader reader, Func<JsonValue> createNode)
    {
        if (reader.TokenType == JsonTokenType.Null)
            return null;

        JsonValue value = createNode();
        switch (reader.TokenType)
        {
            case JsonTokenType.StartObject:
                value.MakeObject();
                while (reader.Read() && reader.TokenType != JsonTokenType.EndObject)
                {
                    string key = ReadText(ref reader);
                    reader.Read();
                    // A repeated key keeps its first place but takes the last value:
                    // {"a":1,"b":2,"a":3} gives a=3, b=2.
                    value.Members[key] = ReadValue(ref reader, createNode);
                }
                break;
            case JsonTokenType.StartArray:
                value.MakeArray();
                while (reader.Read() && reader.TokenType != JsonTokenType.EndArray)
                    value.Items.Add(ReadValue(ref reader, createNode));
                break;
            case JsonTokenType.String:
                value.SetTo(ReadText(ref reader));
                break;
            case JsonTokenType.True or JsonTokenType.False:
                value.SetTo(reader.GetBoolean());
                break;
            default:
                SetNumber(value, ref reader);
                break;
        }
        return value;
    }

    /// <summary>The reader finds an escape for half a character only here, and does not call it an error of the JSON.</summary>
    private static string ReadText(ref Utf8JsonReader reader)
    {
        try
        {
            return reader.GetString()!;
        }
        catch (InvalidOperationException error)
        {
            throw new JsonException(error.Message, error);
        }
    }

    /// <summary>The narrowest of the three kinds that holds the number as it is written.</summary>
    private static void SetNumber(JsonValue value, ref Utf8JsonReader reader)
    {
        // 5 becomes Int32 and 3000000000 Int64; 3.0 and 1e2 fail both integer reads and become
        // Double.
        if (reader.TryGetInt32(out int small))
            value.SetTo(small);
        else if (reader.TryGetInt64(out long large))
            value.SetTo(large);
        else
            value.SetTo(reader.GetDouble());
    }
}
