using System.Numerics;

namespace Engine;

/// <summary>How a text generator lays a text out. Lengths are in units of the text; the scale turns them into pixels.</summary>
public record struct TextGenerationSettings
{
    public Font? Font;
    public Color Color;
    public int FontSize;
    public float ScaleFactor;
    public int BestFitMinSize;
    public int BestFitMaxSize;
    public float LineSpacing;
    public FontStyle FontStyle;
    public bool RichText;
    public TextAnchor Anchor;

    /// <summary>Aligns what is seen of the letters, not the room that they are given.</summary>
    public bool AlignByGeometry;

    /// <summary>Takes the largest size between the two limits that fits, in place of the font size.</summary>
    public bool BestFit;
    public bool UpdateBounds;
    public HorizontalWrapMode HorizontalOverflow;
    public VerticalWrapMode VerticalOverflow;
    public Vector2 Extents;
    public Vector2 Pivot;

    /// <summary>Lines that are cut off still get their vertices.</summary>
    public bool GenerateOutOfBounds;
}
