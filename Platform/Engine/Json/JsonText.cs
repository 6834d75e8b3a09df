using System.Buffers;
using System.Globalization;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace Engine.Json;

/// <summary>A writer of JSON text whose buffer its thread uses again. Dispose it when the text is taken.</summary>
public sealed class JsonText : IDisposable
{
    /// <summary>
    /// How deep values may nest, in writing and in reading. A cycle ends here with an error.
    /// </summary>
    public const int MaximumDepth = 128;

    private const int LargestKeptBuffer = 1 << 20;

    [ThreadStatic]
    private static JsonText? _spare;

    private readonly ArrayBufferWriter<byte> _buffer = new(512);

    private JsonText(bool indented) => Writer = new Utf8JsonWriter(_buffer, new JsonWriterOptions
    {
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping, // the text goes to JSON readers, never into a web page
        Indented = indented,
        MaxDepth = MaximumDepth,
        SkipValidation = true,
    });

    public Utf8JsonWriter Writer { get; }

    public static JsonText Rent(bool indented = false)
    {
        if (indented || _spare is not { } spare)
            return new JsonText(indented);
        _spare = null; // whoever writes a text while another is being written gets a buffer of its own
        return spare;
    }

    public override string ToString()
    {
        Writer.Flush();
        return Encoding.UTF8.GetString(_buffer.WrittenSpan);
    }

    public void Dispose()
    {
        Writer.Reset();
        _buffer.ResetWrittenCount();
        if (!Writer.Options.Indented && _buffer.Capacity <= LargestKeptBuffer)
            _spare = this;
    }
}

public static class JsonWriterExtensions
{
    /// <summary>
    /// Writes a double so that it is read as one again: 3 becomes 3.0. What JSON cannot express (infinite, not a
    /// number) becomes null.
    /// </summary>
    public static void WriteRealValue(this Utf8JsonWriter writer, double value)
    {
        if (!double.IsFinite(value))
        {
            writer.WriteNullValue();
            return;
        }

        Span<byte> text = stackalloc byte[40];
        value.TryFormat(text, out int length, provider: CultureInfo.InvariantCulture);
        if (text[..length].IndexOfAny((byte)'.', (byte)'E') < 0)
        {
            text[length++] = (byte)'.';
            text[length++] = (byte)'0';
        }
        writer.WriteRawValue(text[..length], skipInputValidation: true);
    }
}
