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
    /// <summary>A longer stretch between two angle brackets is no tag.</summary>
    private const int MaximumTagLength = 64;

    private readonly List<char> _text = [];
    private readonly List<int> _sources = [];
    private readonly Stack<(string Tag, RichTextRun Outer)> _open = new();

    /// <summary>The next closing tag of each name as it was last looked for, so that a text of thousands of tags is not searched for each.</summary>
    private readonly Dictionary<string, int> _closings = [];

    internal List<RichTextRun> Runs { get; } = [];

    internal ReadOnlySpan<char> Text => CollectionsMarshal.AsSpan(_text);

    /// <summary>The place in the source of a character that was kept.</summary>
    internal int SourceOf(int index) => _sources[index];

    internal void Parse(string source, in TextLayoutSettings settings)
    {
        _text.Clear();
        _sources.Clear();
        _open.Clear();
        _closings.Clear();
        Runs.Clear();
        var look = new RichTextRun(0, 0, Math.Min(settings.Size, settings.MaximumSize), settings.Style, settings.Color);
        for (int i = 0; i < source.Length; i++)
        {
            if (settings.IsRichText && source[i] == '<' && TryReadTag(source, i, ref look, settings, out int length))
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

    private bool TryReadTag(string source, int start, ref RichTextRun look, in TextLayoutSettings settings, out int length)
    {
        length = source.AsSpan(start, Math.Min(MaximumTagLength, source.Length - start)).IndexOf('>') + 1;
        if (length == 0)
            return false;
        ReadOnlySpan<char> tag = source.AsSpan(start + 1, length - 2);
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
                inner = look with { Size = Math.Min(size * settings.PixelsPerPoint, settings.MaximumSize) };
                break;
            case "color" when ColorNames.TryParse(value, out Color32 color):
                inner = look with { Color = color with { A = (byte)(color.A * look.Color.A / 255) } };
                break;
            default:
                return false;
        }
        if (!IsClosedAfter(source, name, start + length))
            return false;
        _open.Push((name, look));
        look = inner;
        return true;
    }

    private bool IsClosedAfter(string source, string name, int place)
    {
        if (!_closings.TryGetValue(name, out int closing) || closing >= 0 && closing < place)
            _closings[name] = closing = source.IndexOf($"</{name}>", place, StringComparison.OrdinalIgnoreCase);
        return closing >= 0;
    }
}
