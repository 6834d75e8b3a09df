using System.Globalization;
using System.Runtime.InteropServices;

namespace Engine.UI;

/// <summary>
/// A stretch of text in one size and style, up to the next run. Its letters are shaped together, whatever colours they have.
/// </summary>
internal readonly record struct RichTextRun(int Start, float Size, FontStyle Style);

/// <summary>
/// Takes the tags out of a text: b, i, size=N and color=NAME or #RRGGBB[AA], each closed by its own. What is no such
/// tag, or is never closed, stays as text.
/// </summary>
internal sealed class RichText
{
    /// <summary>A longer stretch between two angle brackets is no tag.</summary>
    private const int MaximumTagLength = 64;

    private readonly List<char> _text = [];
    private readonly List<(int Source, Color32 Color)> _characters = [];
    private readonly Stack<(string Tag, Look Outer)> _open = new();

    /// <summary>The next closing tag of each name as it was last looked for, so that a text of thousands of tags is not searched for each.</summary>
    private readonly Dictionary<string, int> _closings = [];

    private readonly record struct Look(float Size, FontStyle Style, Color32 Color);

    internal List<RichTextRun> Runs { get; } = [];

    internal ReadOnlySpan<char> Text => CollectionsMarshal.AsSpan(_text);

    /// <summary>The place in the source of a character that was kept.</summary>
    internal int SourceOf(int index) => _characters[index].Source;

    internal Color32 ColorOf(int index) => _characters[index].Color;

    internal void Parse(string source, in TextLayoutSettings settings)
    {
        _text.Clear();
        _characters.Clear();
        _open.Clear();
        _closings.Clear();
        Runs.Clear();
        var look = new Look(Math.Min(settings.Size, settings.MaximumSize), settings.Style, settings.Color);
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

    private void Append(char character, int source, in Look look)
    {
        if (Runs.Count == 0 || Runs[^1].Size != look.Size || Runs[^1].Style != look.Style)
            Runs.Add(new RichTextRun(_text.Count, look.Size, look.Style));
        _text.Add(character);
        _characters.Add((source, look.Color));
    }

    private bool TryReadTag(string source, int start, ref Look look, in TextLayoutSettings settings, out int length)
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
        Look inner = look;
        switch (name)
        {
            case "b" when equals < 0:
                inner = look with { Style = look.Style | FontStyle.Bold & settings.Styles };
                break;
            case "i" when equals < 0:
                inner = look with { Style = look.Style | FontStyle.Italic & settings.Styles };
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
