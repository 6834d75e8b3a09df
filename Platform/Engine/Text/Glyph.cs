using System.Numerics;

namespace Engine;

/// <summary>Where a drawn character lies in its font's texture, and how it is placed.</summary>
/// <param name="Index">The character.</param>
/// <param name="Uv">The part of the texture, 0 to 1.</param>
/// <param name="Vertices">The rectangle to draw, in pixels, with the pen on the baseline at (0, 0) and y up.</param>
/// <param name="Advance">How far the pen moves on.</param>
/// <param name="Size">The font size that it was drawn in; 0 stands for the font's own.</param>
/// <param name="Flipped">Only for tables that somebody sets: the picture lies on its side in the texture.</param>
public record struct Glyph(int Index, Rect Uv, Rect Vertices, float Advance, int Size, FontStyle Style, bool Flipped = false);

/// <summary>A glyph that shaping has chosen. One may stand for several characters, and one character may need several.</summary>
/// <param name="Face">Which of the font's faces has the glyph.</param>
/// <param name="Id">The glyph's number in its face.</param>
/// <param name="Length">How many places in the text it stands for by itself: of a ligature, those of all its letters.</param>
/// <param name="Cluster">The place in the text of the first character that it stands for.</param>
/// <param name="Advance">How far the pen moves on, kerning included.</param>
/// <param name="Offset">Added to the pen for this glyph alone.</param>
public readonly record struct ShapedGlyph(int Face, ushort Id, ushort Length, int Cluster, float Advance, Vector2 Offset);
