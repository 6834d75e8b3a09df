/*
 * Lays out a string with a TextLayout and turns the result into character records, line records
 * and textured quads for drawing. Populate picks the size, by search if best fit is on, then runs
 * Lay and Place, and skips all of it while text and settings equal those of the last call. The two
 * measuring methods use the same TextLayout but produce no vertices, and they make the next
 * Populate start anew. Everything is in pixels with y up, so callers divide by the scale factor to
 * get units.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Engine.UI;

namespace Engine;

/// <summary>A character's place: its left edge at the top of the line, and its width.</summary>
[StructLayout(LayoutKind.Sequential)]
public record struct TextCharacter(Vector2 Cursor, float Width);

[StructLayout(LayoutKind.Sequential)]
public record struct TextLine(int FirstCharacter, int Height, float Top, float Leading);

/// <summary>
/// Turns a text into characters, lines and vertices, in pixels around the pivot. Every character of the text has a
/// record and four vertices, those that show nothing too, so that both can be counted through.
/// </summary>
public sealed class TextGenerator
{
    /// <summary>
    /// Limits only what the constructor reserves; the list still grows beyond it.
    /// </summary>
    private const int MostReserved = 16_384;

    private readonly TextLayout _layout = new();
    private readonly List<TextCharacter> _characters;
    private readonly List<TextLine> _lines = [];
    private readonly List<UIVertex> _vertices = [];
    /// <summary>
    /// Numbers of the quads that show a glyph, gathered by AddLine for AlignQuads. Filled and
    /// emptied within one Place.
    /// </summary>
    private readonly List<int> _quads = [];
    private string? _text;
    private TextGenerationSettings _settings;

    /// <param name="capacity">A hint: for so many characters there is room from the start.</param>
    public TextGenerator(int capacity = 0) => _characters = new(Math.Clamp(capacity, 0, MostReserved));

    public ReadOnlySpan<TextCharacter> Characters => CollectionsMarshal.AsSpan(_characters);

    public ReadOnlySpan<TextLine> Lines => CollectionsMarshal.AsSpan(_lines);

    public ReadOnlySpan<UIVertex> Vertices => CollectionsMarshal.AsSpan(_vertices);

    /// <summary>The characters that were not cut off, without the record of the end.</summary>
    public int VisibleCharacterCount { get; private set; }

    /// <summary>The room that the text takes.</summary>
    public Rect Bounds { get; private set; }

    /// <summary>
    /// The size last used, before scaling: the result of the search with best fit, otherwise the
    /// font size from the settings.
    /// </summary>
    public int BestFitSize { get; private set; }

    /// <summary>The next call lays out anew even when nothing changed.</summary>
    public void Invalidate() => _text = null;

    /// <summary>False when there is no font: then there is nothing to draw.</summary>
    public bool Populate(string text, in TextGenerationSettings settings)
    {
        if (_text == text && _settings == settings)
            return settings.Font != null;
        // Stored before any glyph is fetched, so an Invalidate that arrives during Place stays in
        // force and the next call lays out again.
        _text = text;
        _settings = settings;
        _characters.Clear();
        _lines.Clear();
        _vertices.Clear();
        VisibleCharacterCount = 0;
        Bounds = default;
        BestFitSize = settings.FontSize;
        if (settings.Font == null)
            return false;

        if (settings.BestFit)
            BestFitSize = FindBestSize(text, settings);
        // Needed after the search too, because _layout then holds the last size tried, which may
        // not be the one chosen.
        Lay(text, settings, BestFitSize);
        Place(text, settings);
        return true;
    }

    /// <summary>As <see cref="Populate"/>, with a warning that names an object when there is no font.</summary>
    public bool PopulateWithErrors(string text, in TextGenerationSettings settings, GameObject context)
    {
        if (Populate(text, settings))
            return true;
        Log.Warning("Could not generate text: there is no font.", context);
        return false;
    }

    /// <summary>
    /// Measures the widest line with wrapping off, in pixels. With best fit it assumes the upper
    /// size limit, since there is no room yet to fit into.
    /// </summary>
    public float GetPreferredWidth(string text, in TextGenerationSettings settings)
    {
        TextGenerationSettings free = settings with { HorizontalOverflow = HorizontalWrapMode.Overflow, VerticalOverflow = VerticalWrapMode.Overflow };
        if (settings.Font == null)
            return 0;
        Lay(text, free, settings.BestFit ? settings.BestFitMaxSize : settings.FontSize);
        // _layout now holds the measured text, so the cached result is given up. A caller that
        // alternates measuring and drawing should use two generators.
        _text = null;
        return _layout.Width;
    }

    /// <summary>The height of the text at the width of the extents.</summary>
    public float GetPreferredHeight(string text, in TextGenerationSettings settings)
    {
        if (settings.Font == null)
            return 0;
        Lay(text, settings with { VerticalOverflow = VerticalWrapMode.Overflow }, settings.BestFit ? settings.BestFitMaxSize : settings.FontSize);
        _text = null;
        return _layout.Height;
    }

    /// <summary>
    /// Turns units into pixels: size 14 at a scale of 2 becomes 28, and a tag of size=20 becomes
    /// 40. ShapeSize stays 0, so each size is shaped by itself and glyph scales are 1. Needs a
    /// font; an infinite width means no line breaks.
    /// </summary>
    internal static TextLayoutSettings LayoutSettingsOf(in TextGenerationSettings settings, int size) => new()
    {
        Font = settings.Font!,
        Size = (size > 0 ? size : settings.Font!.FontSize) * settings.ScaleFactor,
        PixelsPerPoint = settings.ScaleFactor,
        Style = settings.FontStyle,
        Color = (Color32)settings.Color,
        IsRichText = settings.RichText,
        LineSpacing = settings.LineSpacing,
        TabSize = 4,
        Width = settings.HorizontalOverflow == HorizontalWrapMode.Wrap ? settings.Extents.X * settings.ScaleFactor : float.PositiveInfinity,
    };

    private void Lay(string text, in TextGenerationSettings settings, int size) => _layout.Build(text, LayoutSettingsOf(settings, size));

    /// <summary>
    /// Binary search that assumes a smaller size fits wherever a larger one does. The lower limit
    /// itself is not tried, so it is returned even if the text is too large at it.
    /// </summary>
    private int FindBestSize(string text, in TextGenerationSettings settings)
    {
        Vector2 room = settings.Extents * settings.ScaleFactor;
        int low = Math.Max(1, settings.BestFitMinSize), high = Math.Max(low, settings.BestFitMaxSize);
        while (low < high)
        {
            // Rounds up, so that low = middle makes progress when the two are neighbours. From 10
            // to 40 it tries 25; if that fits, 33 comes next.
            int middle = high - (high - low) / 2;
            Lay(text, settings, middle);
            if (_layout.Width <= room.X + 0.01f && _layout.Height <= room.Y + 0.01f)
                low = middle;
            else
                high = middle - 1;
        }
        return low;
    }

    /// <summary>
    /// Builds all records and vertices from the finished _layout, which must hold this same text,
    /// because its characters are indexed by place in the string.
    /// </summary>
    private void Place(string text, in TextGenerationSettings settings)
    {
        Vector2 room = settings.Extents * settings.ScaleFactor;
        int shownLines = _layout.Lines.Count;
        if (settings.VerticalOverflow == VerticalWrapMode.Truncate)
        {
            shownLines = 0;
            while (shownLines < _layout.Lines.Count && _layout.Lines[shownLines].Height - _layout.Lines[shownLines].Top <= room.Y + 0.5f)
                shownLines++;
        }
        float height = shownLines > 0 ? _layout.Lines[shownLines - 1].Height - _layout.Lines[shownLines - 1].Top : 0;

        // From the top left of the text to the pivot of the rectangle.
        int column = (int)settings.Anchor % 3, row = (int)settings.Anchor / 3;
        // With the pivot in the middle, a room of 200 by 100 gives (-100, 50). A text 40 high in
        // the middle row then starts at 50 - 60 / 2 = 20 and ends at -20.
        var corner = new Vector2(-settings.Pivot.X * room.X, (1 - settings.Pivot.Y) * room.Y);
        corner.Y -= (room.Y - height) * row / 2;

        ReadOnlySpan<PlacedGlyph> glyphs = CollectionsMarshal.AsSpan(_layout.Glyphs);
        foreach (LayoutLine line in _layout.Lines)
            _lines.Add(new TextLine(line.FirstCharacter, (int)MathF.Round(line.Height), corner.Y + line.Top, line.Height * (settings.LineSpacing - 1)));

        int count = text.Length;
        CollectionsMarshal.SetCount(_vertices, count * 4);
        // SetCount does not initialise the elements it adds, so each must be written. Quad i
        // belongs to character i, which AddLine relies on.
        CollectionsMarshal.AsSpan(_vertices).Fill(UIVertex.Default with { Color = (Color32)settings.Color });
        for (int i = 0; i <= count; i++)
        {
            LayoutCharacter character = _layout.Characters[i];
            LayoutLine line = _layout.Lines[character.Line];
            var cursor = new Vector2(corner.X + Indent(line, room.X, column) + character.X, corner.Y + line.Top);
            _characters.Add(new TextCharacter(cursor, character.Width));
            // The end of the text gets a record but has no quad; characters in cut-off lines keep
            // the default position.
            if (i == count || character.Line >= shownLines)
                continue;
            VisibleCharacterCount = i + 1;
            // Gathers all four corners in one point, so a character without a glyph, such as a
            // space or a tag, shows nothing.
            foreach (ref UIVertex vertex in CollectionsMarshal.AsSpan(_vertices).Slice(i * 4, 4))
                vertex.Position = new Vector3(cursor, 0);
        }

        for (int l = 0; l < _layout.Lines.Count && (l < shownLines || settings.GenerateOutOfBounds); l++)
        {
            int end = l + 1 < _layout.Lines.Count ? _layout.Lines[l + 1].FirstGlyph : glyphs.Length;
            LayoutLine line = _layout.Lines[l];
            // Marks where this line's quads begin, so that the horizontal alignment moves each
            // line on its own.
            int firstQuad = _quads.Count;
            AddLine(glyphs[line.FirstGlyph..end], settings, corner + new Vector2(Indent(line, room.X, column), 0));
            if (settings.AlignByGeometry)
                AlignQuads(firstQuad, axis: 0, -settings.Pivot.X * room.X, room.X, column / 2f);
        }
        // Vertically the text moves as one block. The part is 1 for the top row because y points
        // up and the start is the lower edge. Character and line records are not moved.
        if (settings.AlignByGeometry)
            AlignQuads(0, axis: 1, -settings.Pivot.Y * room.Y, room.Y, 1 - row / 2f);
        _quads.Clear();
        Bounds = new Rect(corner.X + (room.X - _layout.Width) * column / 2, corner.Y - height, _layout.Width, height);
    }

    /// <summary>
    /// The line's width leaves out trailing spaces. A line of 140 in a room of 200 is indented by
    /// 30 when centred; one of 240 gets -20 and sticks out evenly on both sides.
    /// </summary>
    private static float Indent(in LayoutLine line, float width, int column) => (width - line.Width) * column / 2;

    private void AddLine(ReadOnlySpan<PlacedGlyph> glyphs, in TextGenerationSettings settings, Vector2 origin)
    {
        int lastCharacter = -1;
        foreach (PlacedGlyph placed in glyphs)
        {
            Glyph glyph = placed.Cut(settings.Font!.GetGlyph(placed.Shape, placed.Size, placed.Style));
            if (glyph.Uv.Width <= 0)
                continue;

            // A character that needs several glyphs has the others behind those of all characters.
            int quad = placed.Shape.Cluster;
            // Compares only with the glyph drawn just before, so the glyphs of one character must
            // follow one another. The first takes the character's own quad and later ones are
            // appended.
            if (quad == lastCharacter)
            {
                quad = _vertices.Count / 4;
                CollectionsMarshal.SetCount(_vertices, _vertices.Count + 4);
            }
            lastCharacter = placed.Shape.Cluster;
            _quads.Add(quad);

            // On whole pixels letters are as sharp as they were drawn.
            Vector2 pen = origin + placed.Pen + placed.Shape.Offset;
            Vector2 min = new Vector2(MathF.Round(pen.X), MathF.Round(pen.Y)) + glyph.Vertices.Min, max = min + glyph.Vertices.Size;
            SetQuad(quad, min, max, glyph.Uv, placed.Color);
        }
    }

    /// <summary>Upper left, upper right, lower right, lower left.</summary>
    private void SetQuad(int quad, Vector2 min, Vector2 max, Rect uv, Color32 color)
    {
        // Taken anew on each call, since AddLine may have grown the list and a span from before
        // could point to the old array.
        Span<UIVertex> corners = CollectionsMarshal.AsSpan(_vertices).Slice(quad * 4, 4);
        corners.Fill(UIVertex.Default with { Color = color });
        (corners[0].Position, corners[0].TexCoord0) = (new Vector3(min.X, max.Y, 0), new Vector4(uv.X, uv.YMax, 0, 0));
        (corners[1].Position, corners[1].TexCoord0) = (new Vector3(max, 0), new Vector4(uv.XMax, uv.YMax, 0, 0));
        (corners[2].Position, corners[2].TexCoord0) = (new Vector3(max.X, min.Y, 0), new Vector4(uv.XMax, uv.Y, 0, 0));
        (corners[3].Position, corners[3].TexCoord0) = (new Vector3(min, 0), new Vector4(uv.X, uv.Y, 0, 0));
    }

    /// <summary>Moves letters so that what is seen of them, not their room, stands where the anchor wants it.</summary>
    private void AlignQuads(int firstQuad, int axis, float start, float room, float part)
    {
        Span<UIVertex> vertices = CollectionsMarshal.AsSpan(_vertices);
        ReadOnlySpan<int> quads = CollectionsMarshal.AsSpan(_quads)[firstQuad..];
        float low = float.MaxValue, high = float.MinValue;
        foreach (int quad in quads)
        {
            // Relies on the corner order of SetQuad: corner 3 holds the minimum on both axes and
            // corner 1 the maximum.
            low = Math.Min(low, vertices[quad * 4 + 3].Position[axis]);
            high = Math.Max(high, vertices[quad * 4 + 1].Position[axis]);
        }
        // Whole pixels keep the letters sharp. Letters seen from -97 to -37, centred in a room of
        // 200 that starts at -100, belong at -30 and move by 67.
        float shift = MathF.Round(start + (room - (high - low)) * part - low);
        foreach (int quad in quads)
        {
            for (int i = 0; i < 4; i++)
                vertices[quad * 4 + i].Position[axis] += shift;
        }
    }
}
