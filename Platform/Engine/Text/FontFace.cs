using System.Numerics;
using System.Runtime.InteropServices;
using HarfBuzzSharp;
using SkiaSharp;
using Buffer = HarfBuzzSharp.Buffer;

namespace Engine;

/// <summary>One face of a font file: measures, shapes and draws its glyphs. Main thread only, once it is made.</summary>
internal sealed class FontFace : IDisposable
{
    /// <summary>HarfBuzz counts in whole numbers: 64 to a pixel.</summary>
    private const float ShapeUnits = 64;
    private const float ItalicSlant = -0.25f;

    /// <summary>In pixels of width and height: no font's texture has room for more.</summary>
    private const int LargestGlyph = 4096;

    private readonly SKTypeface _typeface;
    private readonly HarfBuzzSharp.Font _shaper;
    private readonly Buffer _buffer = new();
    private readonly SKFont _pen;

    private FontFace(SKTypeface typeface, string path)
    {
        _typeface = typeface;
        using Blob blob = Blob.FromFile(path);
        using var face = new Face(blob, 0);
        _shaper = new HarfBuzzSharp.Font(face);
        _shaper.SetFunctionsOpenType();
        _pen = new SKFont(typeface) { Edging = SKFontEdging.Antialias, Hinting = SKFontHinting.Slight, Subpixel = false };
    }

    internal string FamilyName => _typeface.FamilyName;

    /// <summary>Reads a font file, of a collection its first face. Null when the file is no font.</summary>
    internal static FontFace? Read(string path) => SKTypeface.FromFile(path) is { } typeface ? new FontFace(typeface, path) : null;

    internal ushort FindGlyph(int codePoint) => _pen.GetGlyph(codePoint);

    internal (float Ascent, float LineHeight) Measure(int size)
    {
        _pen.Size = size;
        SKFontMetrics metrics = _pen.Metrics;
        return (-metrics.Ascent, metrics.Descent - metrics.Ascent + metrics.Leading);
    }

    internal float GetAdvance(ushort glyph, int size, FontStyle style)
    {
        float advance = 0;
        SetPen(size, style).GetGlyphWidths(new ReadOnlySpan<ushort>(in glyph), new Span<float>(ref advance), default);
        return advance;
    }

    /// <summary>Appends the glyphs of a run of text that this face can write.</summary>
    internal void Shape(ReadOnlySpan<char> text, int start, int face, int size, List<ShapedGlyph> glyphs)
    {
        _shaper.SetScale((int)(size * ShapeUnits), (int)(size * ShapeUnits));
        _buffer.ClearContents();
        _buffer.AddUtf16(text);
        _buffer.GuessSegmentProperties();
        _shaper.Shape(_buffer);
        ReadOnlySpan<GlyphInfo> infos = _buffer.GetGlyphInfoSpan();
        ReadOnlySpan<GlyphPosition> places = _buffer.GetGlyphPositionSpan();
        for (int i = 0; i < infos.Length; i++)
        {
            int cluster = (int)infos[i].Cluster, next = i + 1 < infos.Length ? (int)infos[i + 1].Cluster : text.Length;
            bool isFirst = i == 0 || infos[i - 1].Cluster < infos[i].Cluster; // in text from right to left they fall
            var length = (ushort)(isFirst ? Math.Clamp(next - cluster, 1, ushort.MaxValue) : 1);
            glyphs.Add(new ShapedGlyph(face, (ushort)infos[i].Codepoint, length, start + cluster,
                places[i].XAdvance / ShapeUnits, new Vector2(places[i].XOffset, places[i].YOffset) / ShapeUnits));
        }
    }

    /// <summary>Draws a glyph: coverage in bytes, rows from the top down.</summary>
    /// <param name="margin">Empty pixels on each side.</param>
    /// <param name="bounds">The picture's place relative to the pen, y up.</param>
    internal byte[] Draw(ushort glyph, int size, FontStyle style, int margin, out RectInt bounds)
    {
        SKRect box = default;
        SKFont pen = SetPen(size, style);
        pen.GetGlyphWidths(new ReadOnlySpan<ushort>(in glyph), default, new Span<SKRect>(ref box));
        if (box.IsEmpty)
        {
            bounds = default;
            return [];
        }

        int left = (int)MathF.Floor(box.Left) - margin, top = (int)MathF.Floor(box.Top) - margin;
        int width = (int)MathF.Ceiling(box.Right) + margin - left, height = (int)MathF.Ceiling(box.Bottom) + margin - top;
        if (width > LargestGlyph || height > LargestGlyph)
            throw new ArgumentException($"A glyph of {width} x {height} pixels is too large to be drawn.");
        bounds = new RectInt(left, -top - height, width, height);
        var pixels = new byte[width * height];
        GCHandle pinned = GCHandle.Alloc(pixels, GCHandleType.Pinned);
        try
        {
            var info = new SKImageInfo(width, height, SKColorType.Alpha8, SKAlphaType.Premul);
            using SKSurface surface = SKSurface.Create(info, pinned.AddrOfPinnedObject(), width);
            using var paint = new SKPaint { Color = SKColors.White, IsAntialias = true };
            using var builder = new SKTextBlobBuilder();
            builder.AddRun([glyph], pen, new SKPoint(-left, -top));
            using SKTextBlob blob = builder.Build()!;
            surface.Canvas.DrawText(blob, 0, 0, paint);
            surface.Flush();
        }
        finally
        {
            pinned.Free();
        }
        return pixels;
    }

    public void Dispose()
    {
        _pen.Dispose();
        _buffer.Dispose();
        _shaper.Dispose();
        _typeface.Dispose();
    }

    private SKFont SetPen(int size, FontStyle style)
    {
        _pen.Size = size;
        _pen.Embolden = (style & FontStyle.Bold) != 0; // the files have one weight: the others are made from it
        _pen.SkewX = (style & FontStyle.Italic) != 0 ? ItalicSlant : 0;
        return _pen;
    }
}
