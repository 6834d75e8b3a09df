using System.Globalization;
using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine.UI;

/// <summary>What a layout needs to know. Lengths are in pixels.</summary>
internal readonly record struct TextLayoutSettings
{
    internal required Font Font { get; init; }

    internal required float Size { get; init; }

    /// <summary>What sizes in tags are multiplied with.</summary>
    internal float PixelsPerPoint { get; init; }

    /// <summary>Shapes in this size and scales, for letters that are drawn once for all sizes; 0 shapes in each size itself.</summary>
    internal int ShapeSize { get; init; }

    /// <summary>Every letter is drawn for its size, and a text from outside may ask for any.</summary>
    internal float MaximumSize => ShapeSize > 0 ? 100_000 : 1000;

    /// <summary>What tags can ask for: letters that are drawn once for all sizes have one style.</summary>
    internal FontStyle Styles => ShapeSize > 0 ? FontStyle.Normal : FontStyle.Bold | FontStyle.Italic;

    internal FontStyle Style { get; init; }

    internal Color32 Color { get; init; }

    internal bool IsRichText { get; init; }

    internal float LineSpacing { get; init; }

    /// <summary>Spaces to a tab.</summary>
    internal float TabSize { get; init; }

    /// <summary>Lines break before they are wider than this; infinite for no breaks.</summary>
    internal float Width { get; init; }
}

/// <summary>
/// A glyph in its place: the pen stands on the baseline, y up, with the top of the text at 0. A ligature is placed once
/// for each of its letters, which may differ in colour, and shows that letter's part each time.
/// </summary>
internal readonly record struct PlacedGlyph(ShapedGlyph Shape, Vector2 Pen, float Scale, int Size, FontStyle Style, Color32 Color, int Letter, int LetterCount)
{
    /// <summary>What is to be drawn of the glyph.</summary>
    internal Glyph Cut(in Glyph glyph) => LetterCount == 1 || glyph.Uv.Width <= 0 ? glyph : CutLetter(glyph);

    private Glyph CutLetter(in Glyph glyph)
    {
        Rect all = glyph.Vertices;
        float left = Letter == 0 ? all.X : CutAt(Letter, all), right = Letter == LetterCount - 1 ? all.XMax : CutAt(Letter + 1, all);
        float texels = glyph.Uv.Width / all.Width;
        return glyph with
        {
            Vertices = all with { X = left, Width = right - left },
            Uv = glyph.Uv with { X = glyph.Uv.X + (left - all.X) * texels, Width = (right - left) * texels },
        };
    }

    /// <summary>On whole pixels, so that the parts stay as sharp as the whole.</summary>
    private float CutAt(int letter, in Rect all) => Math.Clamp(MathF.Round(Shape.Advance * letter / LetterCount), all.X, all.XMax);
}

/// <summary>A line: its first character, and its place and height in pixels.</summary>
internal record struct LayoutLine(int FirstCharacter, float Top, float Height, float Baseline, float Width)
{
    internal int FirstGlyph { get; set; }
}

/// <summary>Where a character of the source stands.</summary>
internal record struct LayoutCharacter(float X, float Width, int Line);

/// <summary>
/// Breaks a text into lines and places its glyphs, from the left and from the top. One instance serves one text after
/// the other without new memory.
/// </summary>
internal sealed class TextLayout
{
    private const int NotPlaced = -1;

    private readonly RichText _parsed = new();
    private readonly List<ShapedGlyph> _shaped = [];
    private readonly List<Piece> _pieces = [];

    /// <summary>A shaped glyph before it has a line.</summary>
    private record struct Piece(ShapedGlyph Shape, float Advance, float Scale, int Run, bool IsSpace, bool CanBreakAfter, bool EndsLine);

    internal List<PlacedGlyph> Glyphs { get; } = [];

    internal List<LayoutLine> Lines { get; } = [];

    /// <summary>One for each character of the source, tags included, and one for the end.</summary>
    internal List<LayoutCharacter> Characters { get; } = [];

    internal float Width { get; private set; }

    internal float Height { get; private set; }

    internal void Build(string text, in TextLayoutSettings settings)
    {
        Glyphs.Clear();
        Lines.Clear();
        _pieces.Clear();
        CollectionsMarshal.SetCount(Characters, text.Length + 1);
        CollectionsMarshal.AsSpan(Characters).Fill(new LayoutCharacter(0, 0, NotPlaced));
        _parsed.Parse(text, settings);
        ShapeRuns(settings);
        PlaceLines(settings);
    }

    private void ShapeRuns(in TextLayoutSettings settings)
    {
        for (int run = 0; run < _parsed.Runs.Count; run++)
        {
            RichTextRun style = _parsed.Runs[run];
            int size = settings.ShapeSize > 0 ? settings.ShapeSize : Math.Max(1, (int)MathF.Round(style.Size));
            float scale = settings.ShapeSize > 0 ? style.Size / size : 1;
            int start = style.Start, runEnd = run + 1 < _parsed.Runs.Count ? _parsed.Runs[run + 1].Start : _parsed.Text.Length;
            while (start < runEnd)
            {
                int end = _parsed.Text[start..runEnd].IndexOfAny('\n', '\t');
                end = end < 0 ? runEnd : start + end;
                ShapePart(start, end, run, size, scale, settings);
                if (end == runEnd)
                    break;
                AddControl(_parsed.Text[end], end, run, size, scale, settings);
                start = end + 1;
            }
        }
    }

    private void ShapePart(int start, int end, int run, int size, float scale, in TextLayoutSettings settings)
    {
        ReadOnlySpan<char> text = _parsed.Text;
        _shaped.Clear();
        settings.Font.Shape(text[start..end], size, _shaped);
        for (int i = 0; i < _shaped.Count; i++)
        {
            ShapedGlyph glyph = _shaped[i];
            glyph = glyph with { Cluster = start + glyph.Cluster };
            char character = text[glyph.Cluster];
            bool isSpace = char.IsWhiteSpace(character) && character != '\u00A0';
            int next = i + 1 < _shaped.Count ? start + _shaped[i + 1].Cluster : end;
            bool canBreak = isSpace || character is '-' or '\u200B'
                || IsIdeograph(character) && (next >= text.Length || !IsClosing(text[next]))
                || next < text.Length && IsIdeograph(text[next]) && !IsClosing(text[next]);
            _pieces.Add(new Piece(glyph, glyph.Advance * scale, scale, run, isSpace, canBreak, EndsLine: false));
        }
    }

    /// <summary>Tabs and line ends have no glyph of their own.</summary>
    private void AddControl(char control, int place, int run, int size, float scale, in TextLayoutSettings settings)
    {
        float advance = 0;
        if (control == '\t')
        {
            _shaped.Clear();
            settings.Font.Shape(" ", size, _shaped);
            advance = (_shaped.Count > 0 ? _shaped[0].Advance : size / 4f) * scale * settings.TabSize;
        }
        _pieces.Add(new Piece(new ShapedGlyph(-1, 0, 1, place, advance, default), advance, scale, run, IsSpace: true, CanBreakAfter: true, EndsLine: control == '\n'));
    }

    private void PlaceLines(in TextLayoutSettings settings)
    {
        Width = 0;
        float top = 0;
        int first = 0;
        while (first < _pieces.Count)
        {
            int end = FindLineEnd(first, settings.Width, out int next);
            top = PlaceLine(first, end, next, top, settings);
            first = next;
        }

        // An empty text, or one that ends with a line end, has a last line without glyphs.
        if (_pieces.Count == 0 || _pieces[^1].EndsLine)
            PlaceLine(first, first, first, top, settings);
        Height = Lines[^1].Height - Lines[^1].Top;
        PlaceRest();
    }

    /// <summary>Tags, and what belongs to the letter before it, stand without width behind what comes before them.</summary>
    private void PlaceRest()
    {
        LayoutCharacter before = default;
        foreach (ref LayoutCharacter character in CollectionsMarshal.AsSpan(Characters))
        {
            if (character.Line == NotPlaced)
                character = new LayoutCharacter(before.X + before.Width, 0, before.Line);
            before = character;
        }
    }

    /// <summary>The end of what is shown in the line, and where the next one begins: spaces at a break belong to neither.</summary>
    private int FindLineEnd(int first, float width, out int next)
    {
        float x = 0;
        int breakAt = -1;
        for (int i = first; i < _pieces.Count; i++)
        {
            Piece piece = _pieces[i];
            if (piece.EndsLine)
            {
                next = i + 1;
                return i;
            }
            bool canBeginLine = i > first && piece.Shape.Cluster != _pieces[i - 1].Shape.Cluster; // an accent stays with its letter
            if (!piece.IsSpace && canBeginLine && x + piece.Advance > width + 0.01f)
            {
                next = breakAt > first ? breakAt : i;
                return next;
            }
            x += piece.Advance;
            if (piece.CanBreakAfter)
                breakAt = i + 1;
        }
        next = _pieces.Count;
        return next;
    }

    private float PlaceLine(int first, int end, int next, float top, in TextLayoutSettings settings)
    {
        (float ascent, float height) = MeasureLine(first, next, settings);
        int firstSource = first < _pieces.Count ? _parsed.SourceOf(_pieces[first].Shape.Cluster) : Characters.Count - 1;
        float baseline = top - ascent;
        var line = new LayoutLine(firstSource, top, height, baseline, 0) { FirstGlyph = Glyphs.Count };
        float x = 0, visibleEnd = 0;
        for (int i = first; i < next; i++)
        {
            Piece piece = _pieces[i];
            PlaceLetters(piece, new Vector2(x, baseline), isShown: piece.Shape.Face >= 0 && i < end, settings);
            x += piece.Advance;
            if (!piece.IsSpace)
                visibleEnd = x;
        }
        Characters[^1] = new LayoutCharacter(x, 0, Lines.Count);
        Lines.Add(line with { Width = visibleEnd });
        Width = Math.Max(Width, visibleEnd);
        return top - height * settings.LineSpacing;
    }

    /// <summary>All letters of a ligature have an equal share of its width.</summary>
    private void PlaceLetters(in Piece piece, Vector2 pen, bool isShown, in TextLayoutSettings settings)
    {
        RichTextRun run = _parsed.Runs[piece.Run];
        int size = settings.ShapeSize > 0 ? settings.ShapeSize : Math.Max(1, (int)MathF.Round(run.Size));
        int place = piece.Shape.Cluster, end = place + piece.Shape.Length, count = piece.Shape.Length == 1 ? 1 : CountLetters(place, end);
        float width = piece.Advance / count;
        for (int letter = 0; letter < count; letter++)
        {
            int source = _parsed.SourceOf(place);
            if (isShown)
                Glyphs.Add(new PlacedGlyph(piece.Shape with { Cluster = source }, pen, piece.Scale, size, run.Style, _parsed.ColorOf(place), letter, count));
            ref LayoutCharacter character = ref CollectionsMarshal.AsSpan(Characters)[source];
            if (character.Line == NotPlaced)
                character = new LayoutCharacter(pen.X + width * letter, width, Lines.Count);
            else
                character.Width = pen.X + width - character.X; // a letter and its accent can be two glyphs
            if (count > 1)
                place += LetterLength(place, end);
        }
    }

    private int CountLetters(int place, int end)
    {
        int count = 0;
        for (; place < end; place += LetterLength(place, end))
            count++;
        return count;
    }

    /// <summary>Accents belong to their letter, and some letters take two places.</summary>
    private int LetterLength(int place, int end) => StringInfo.GetNextTextElementLength(_parsed.Text[place..end]);

    private (float Ascent, float Height) MeasureLine(int first, int end, in TextLayoutSettings settings)
    {
        float size = first < end ? 0 : settings.Size;
        for (int i = first; i < end; i++)
            size = Math.Max(size, _parsed.Runs[_pieces[i].Run].Size);
        int measured = settings.ShapeSize > 0 ? settings.ShapeSize : Math.Max(1, (int)MathF.Round(size));
        float scale = settings.ShapeSize > 0 ? size / measured : 1;
        return (settings.Font.GetAscent(measured) * scale, settings.Font.GetLineHeight(measured) * scale);
    }

    /// <summary>Letters between which a line may break without a space.</summary>
    private static bool IsIdeograph(char character) => character is >= '\u2E80' and <= '\uD7AF' or >= '\uF900' and <= '\uFAFF' or >= '\uFF00' and <= '\uFFEF';

    /// <summary>Signs that must not begin a line.</summary>
    private static bool IsClosing(char character) => "、。，．：；？！）】》」』〉…%,.!?:;)]}\u201D\u2019".Contains(character);
}
