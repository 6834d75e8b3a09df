using System.Globalization;
using System.Runtime.InteropServices;

namespace Engine.UI;

/// <summary>A stretch of text in one look.</summary>
internal readonly record struct RichTextRun(int Start, int Length, float Size, FontStyle Style, Color32 Color);

/// <summary>
/// Takes the tags out of a text: b, i, size=N and color=NAME or #RRGGBB[AA], each closed by its own. What is no such
/// tag, or is never closed, stays as text.
/// </summary>
internal sealed class RichText
{
    private readonly List<char> _text = [];
    private readonly List<int> _sources = [];
    private readonly Stack<(string Tag, RichTextRun Outer)> _open = new();

    internal List<RichTextRun> Runs { get; } = [];

    internal ReadOnlySpan<char> Text => CollectionsMarshal.AsSpan(_text);

    /// <summary>The place in the source of a character that was kept.</summary>
    internal int SourceOf(int index) => _sources[index];

    internal void Parse(string source, in TextLayoutSettings settings)
    {
        _text.Clear();
        _sources.Clear();
        _open.Clear();
        Runs.Clear();
        var look = new RichTextRun(0, 0, settings.Size, settings.Style, settings.Color);
        for (int i = 0; i < source.Length; i++)
        {
            if (settings.IsRichText && source[i] == '<' && TryReadTag(source, i, ref look, settings.PixelsPerPoint, out int length))
            {
                i += length - 1;
                continue;
            }
            if (source[i] == '\r')
                continue;
            Append(source[i], i, look);
        }
    }

    private void Append(char character, int source, in RichTextRun look)
    {
        if (Runs.Count > 0 && Runs[^1] is var last && last.Size == look.Size && last.Style == look.Style && last.Color == look.Color)
            Runs[^1] = last with { Length = last.Length + 1 };
        else
            Runs.Add(look with { Start = _text.Count, Length = 1 });
        _text.Add(character);
        _sources.Add(source);
    }

    private bool TryReadTag(string source, int start, ref RichTextRun look, float pixelsPerPoint, out int length)
    {
        int end = source.IndexOf('>', start);
        length = end - start + 1;
        if (end < 0)
            return false;
        ReadOnlySpan<char> tag = source.AsSpan(start + 1, end - start - 1);
        if (tag.StartsWith("/"))
        {
            if (_open.Count == 0 || !tag[1..].Equals(_open.Peek().Tag, StringComparison.OrdinalIgnoreCase))
                return false;
            look = _open.Pop().Outer;
            return true;
        }

        int equals = tag.IndexOf('=');
        string name = (equals < 0 ? tag : tag[..equals]).ToString().ToLowerInvariant();
        ReadOnlySpan<char> value = equals < 0 ? default : tag[(equals + 1)..].Trim('"');
        RichTextRun inner = look;
        switch (name)
        {
            case "b" when equals < 0:
                inner = look with { Style = look.Style | FontStyle.Bold };
                break;
            case "i" when equals < 0:
                inner = look with { Style = look.Style | FontStyle.Italic };
                break;
            case "size" when float.TryParse(value, NumberStyles.Float, CultureInfo.InvariantCulture, out float size) && size > 0:
                inner = look with { Size = size * pixelsPerPoint };
                break;
            case "color" when ColorNames.TryParse(value, out Color32 color):
                inner = look with { Color = color with { A = (byte)(color.A * look.Color.A / 255) } };
                break;
            default:
                return false;
        }
        if (source.IndexOf($"</{name}>", end, StringComparison.OrdinalIgnoreCase) < 0)
            return false;
        _open.Push((name, look));
        look = inner;
        return true;
    }
}
