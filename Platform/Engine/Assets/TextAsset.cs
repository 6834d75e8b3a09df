/*
 * Keeps a file's bytes and decodes them as UTF-8 text when that is first asked for.
 */
using System.Text;

namespace Engine;

/// <summary>A file as it is: bytes, or a text in UTF-8.</summary>
public sealed class TextAsset(byte[] bytes) : EngineObject
{
    private string? _text;

    public TextAsset(string text)
        : this(Encoding.UTF8.GetBytes(text))
    {
    }

    public ReadOnlySpan<byte> Bytes
    {
        get
        {
            ThrowIfDestroyed();
            return bytes;
        }
    }

    public long DataSize => Bytes.Length;

    public string Text
    {
        get
        {
            // Going through Bytes makes a destroyed asset throw even when the text is already
            // cached.
            ReadOnlySpan<byte> content = Bytes;
            // Decoding would otherwise leave the byte order mark as a first character.
            if (content.StartsWith(Encoding.UTF8.Preamble))
                content = content[Encoding.UTF8.Preamble.Length..];
            return _text ??= Encoding.UTF8.GetString(content);
        }
    }

    public override long RuntimeMemorySize => bytes.Length;

    /// <summary>
    /// The copy shares the same byte array.
    /// </summary>
    protected override EngineObject CopyAsset() => new TextAsset(bytes);
}
