/*
 * Builds the vertices and triangles an image is drawn with. PopulateMesh chooses one path by the
 * image type, and without a sprite that has a texture it falls back to the base mesh or to a fill
 * over the whole texture. Sliced and tiled images both start from GetSlices, whose four lines on
 * each axis cut the rectangle into nine parts. Fills are worked out in a unit square and scaled
 * last, once to the rectangle and once to the texture, so that both are cut alike. The fields are
 * only read here; the mesh is the sole output.
 */
using System.Numerics;

namespace Engine.UI;

public partial class Image
{
    /// <summary>Along one axis. Where more would fit, they get larger.</summary>
    private const int MostTiles = 64;

    protected override void PopulateMesh(VertexHelper mesh)
    {
        if (OverrideSprite is not { } sprite || sprite.Texture == null)
        {
            if (_type == ImageType.Filled)
                AddFilled(mesh, PixelAdjustedRect, new Rect(0, 0, 1, 1));
            else
                base.PopulateMesh(mesh);
            return;
        }
        switch (_type)
        {
            // A simple image without the sprite's own mesh reaches the default case, and so does a
            // sliced one without a border, which is then one stretched quad.
            case ImageType.Simple when _useSpriteMesh:
                AddSpriteMesh(mesh, sprite);
                break;
            case ImageType.Sliced when HasBorder:
                AddSliced(mesh, sprite);
                break;
            case ImageType.Tiled:
                AddTiled(mesh, sprite);
                break;
            case ImageType.Filled:
                AddFilled(mesh, PreservedRect(PixelAdjustedRect), sprite.OuterUv);
                break;
            default:
                Rect area = PreservedRect(PixelAdjustedRect), texture = sprite.OuterUv;
                mesh.AddQuad(area.Min, area.Max, (Color32)Color, texture.Min, texture.Max);
                break;
        }
    }

    /// <summary>
    /// Fits the largest rectangle with the sprite's proportions and shares out the spare room by
    /// the pivot. A 50 by 50 sprite in 200 by 100 is scaled by min(4, 2) = 2 to 100 by 100, and a
    /// pivot of 0.5 moves it 50 to the right. Hit testing uses this too, so a change here moves
    /// both the picture and its hits.
    /// </summary>
    private Rect PreservedRect(Rect rect)
    {
        if (!_preserveAspect || _type is ImageType.Sliced or ImageType.Tiled || OverrideSprite is not { } sprite || rect.Width <= 0 || rect.Height <= 0)
            return rect;
        Vector2 size = sprite.Rect.Size;
        // A sprite without width or height has no proportions to keep and would divide by zero
        // below.
        if (size.X <= 0 || size.Y <= 0)
            return rect;
        Vector2 fitted = size * Math.Min(rect.Width / size.X, rect.Height / size.Y);
        return new Rect(rect.Min + (rect.Size - fitted) * RectTransform!.Pivot, fitted);
    }

    /// <summary>
    /// Stretches the sprite's outline so that its bounds cover the area. The triangle indices are
    /// passed on as the sprite numbers them, with no offset, so the mesh must hold no vertices
    /// before this runs.
    /// </summary>
    private void AddSpriteMesh(VertexHelper mesh, Sprite sprite)
    {
        Rect area = PreservedRect(PixelAdjustedRect);
        Bounds bounds = sprite.Bounds;
        var low = new Vector2(bounds.Min.X, bounds.Min.Y);
        Vector2 scale = area.Size / new Vector2(bounds.Size.X, bounds.Size.Y);
        ReadOnlySpan<Vector2> vertices = sprite.Vertices, texCoords = sprite.Uv;
        for (int i = 0; i < vertices.Length; i++)
            mesh.AddVertex(new Vector3(area.Min + (vertices[i] - low) * scale, 0), (Color32)Color, texCoords[i]);
        ReadOnlySpan<ushort> triangles = sprite.Triangles;
        for (int i = 0; i + 2 < triangles.Length; i += 3)
            mesh.AddTriangle(triangles[i], triangles[i + 1], triangles[i + 2]);
    }

    /// <summary>The four lines of a sliced image on each axis, and where they lie in the texture.</summary>
    private void GetSlices(Sprite sprite, Span<Vector2> places, Span<Vector2> texCoords)
    {
        Rect area = PixelAdjustedRect, texture = sprite.OuterUv;
        // The border is in sprite pixels and the places are in canvas units: 10 pixels at 2 scaled
        // pixels per unit take 5 units. X and Y belong to the low sides, Z and W to the high ones.
        Vector4 border = sprite.Border / ScaledPixelsPerUnit;
        Vector2 low = new(border.X, border.Y), high = new(border.Z, border.W);
        for (int axis = 0; axis < 2; axis++)
        {
            // A rectangle smaller than both borders shrinks them.
            float borders = low[axis] + high[axis];
            // Both sides shrink by the same factor, taken from the sum before either changes.
            // Borders of 30 and 10 in a width of 20 become 15 and 5, so the two inner lines meet
            // and the middle is empty.
            if (borders > area.Size[axis] && borders > 0)
            {
                low[axis] *= area.Size[axis] / borders;
                high[axis] *= area.Size[axis] / borders;
            }
        }
        places[0] = area.Min;
        places[1] = area.Min + low;
        places[2] = area.Max - high;
        places[3] = area.Max;

        // The texture lines use the border in pixels, untouched by the shrinking above: a squeezed
        // border still shows its whole picture. The texture cannot be null here, since
        // PopulateMesh has tested it.
        Vector2 texel = sprite.Texture!.TexelSize;
        texCoords[0] = texture.Min;
        texCoords[1] = texture.Min + new Vector2(sprite.Border.X, sprite.Border.Y) * texel;
        texCoords[2] = texture.Max - new Vector2(sprite.Border.Z, sprite.Border.W) * texel;
        texCoords[3] = texture.Max;
    }

    private void AddSliced(VertexHelper mesh, Sprite sprite)
    {
        Span<Vector2> places = stackalloc Vector2[4], texCoords = stackalloc Vector2[4];
        GetSlices(sprite, places, texCoords);
        for (int x = 0; x < 3; x++)
        {
            for (int y = 0; y < 3; y++)
            {
                // Only the centre part is left out; the eight around it form the frame.
                if (x == 1 && y == 1 && !_fillCenter)
                    continue;
                AddPart(mesh, places, texCoords, x, y);
            }
        }
    }

    private void AddPart(VertexHelper mesh, ReadOnlySpan<Vector2> places, ReadOnlySpan<Vector2> texCoords, int x, int y)
    {
        var min = new Vector2(places[x].X, places[y].Y);
        var max = new Vector2(places[x + 1].X, places[y + 1].Y);
        // A side without a border, or a middle used up by shrunken borders, leaves a part with no
        // area.
        if (max.X <= min.X || max.Y <= min.Y)
            return;
        mesh.AddQuad(min, max, (Color32)Color, new Vector2(texCoords[x].X, texCoords[y].Y), new Vector2(texCoords[x + 1].X, texCoords[y + 1].Y));
    }

    private void AddTiled(VertexHelper mesh, Sprite sprite)
    {
        Span<Vector2> places = stackalloc Vector2[4], texCoords = stackalloc Vector2[4];
        GetSlices(sprite, places, texCoords);
        // One tile is the sprite without its borders, in canvas units: 64 pixels with borders of 8
        // and 8 give 48 at one pixel per unit.
        Vector2 tile = (sprite.Rect.Size - new Vector2(sprite.Border.X + sprite.Border.Z, sprite.Border.Y + sprite.Border.W)) / ScaledPixelsPerUnit;
        Vector2 middle = places[2] - places[1];
        // A sprite that is all border has no middle to repeat, so one tile spans the whole length.
        // Otherwise the tile grows until MostTiles of them are enough: a middle of 1000 with tiles
        // of 5 gets tiles of 15.625. Without this, the limit in CountTiles would leave the rest
        // uncovered.
        for (int axis = 0; axis < 2; axis++)
            tile[axis] = tile[axis] <= 0 ? middle[axis] : Math.Max(tile[axis], middle[axis] / MostTiles);

        for (int x = 0; x < 3; x++)
        {
            for (int y = 0; y < 3; y++)
            {
                if (x == 1 && y == 1 && !_fillCenter)
                    continue;
                AddTiles(mesh, places, texCoords, x, y, tile);
            }
        }
    }

    /// <summary>Corners once, edges along one axis, the centre along both. The last tile of a row is cut.</summary>
    private void AddTiles(VertexHelper mesh, ReadOnlySpan<Vector2> places, ReadOnlySpan<Vector2> texCoords, int x, int y, Vector2 tile)
    {
        var min = new Vector2(places[x].X, places[y].Y);
        var max = new Vector2(places[x + 1].X, places[y + 1].Y);
        var texMin = new Vector2(texCoords[x].X, texCoords[y].Y);
        var texMax = new Vector2(texCoords[x + 1].X, texCoords[y + 1].Y);
        // The step starts as the whole part, which gives exactly one tile along an axis that does
        // not repeat. Only the middle column and the middle row replace it with the tile size.
        Vector2 step = max - min;
        if (step.X <= 0 || step.Y <= 0)
            return;
        if (x == 1)
            step.X = tile.X;
        if (y == 1)
            step.Y = tile.Y;

        // Counted, not added up: far from the origin a small step does not change a float.
        int columns = CountTiles(max.X - min.X, step.X), rows = CountTiles(max.Y - min.Y, step.Y);
        for (int column = 0; column < columns; column++)
        {
            for (int row = 0; row < rows; row++)
            {
                Vector2 corner = min + step * new Vector2(column, row);
                // The last tile ends at the part's edge, and its texture is cut by the same share.
                // A length of 100 with tiles of 30 takes four, the last from 90 to 100 with a
                // third of the texture.
                Vector2 end = Vector2.Min(corner + step, max);
                mesh.AddQuad(corner, end, (Color32)Color, texMin, texMin + (texMax - texMin) * (end - corner) / step);
            }
        }
    }

    /// <summary>A sliver that rounding leaves gets no tile; nor does a length that is no number.</summary>
    private static int CountTiles(float length, float tile) => Math.Min((int)MathF.Ceiling((length - 1e-3f) / tile), MostTiles);

    private void AddFilled(VertexHelper mesh, Rect area, Rect texture)
    {
        if (_fillAmount < 0.001f)
            return;
        if (_fillMethod is FillMethod.Horizontal or FillMethod.Vertical)
        {
            int axis = _fillMethod == FillMethod.Horizontal ? 0 : 1;
            // The filled share of the unit square, used for both place and texture so that the
            // picture is uncovered, not squeezed. At 0.25, origin 0 keeps 0 to 0.25 and any other
            // origin keeps 0.75 to 1.
            Vector2 low = Vector2.Zero, high = Vector2.One;
            if (_fillOrigin == 0)
                high[axis] = _fillAmount;
            else
                low[axis] = 1 - _fillAmount;
            mesh.AddQuad(area.Min + area.Size * low, area.Min + area.Size * high, (Color32)Color, texture.Min + texture.Size * low, texture.Min + texture.Size * high);
            return;
        }

        // A pie around the origin: the rectangle cut by the wedge between the two angles.
        (Vector2 center, float start, float sweep) = Pie();
        // At most seven points are used: the centre, two exits and up to four corners, as the
        // sweep never passes a full turn.
        Span<Vector2> outline = stackalloc Vector2[16];
        int count = CutRectangle(center, start, sweep * _fillAmount, outline);
        int first = mesh.VertexCount;
        for (int i = 0; i < count; i++)
            mesh.AddVertex(new Vector3(area.Min + area.Size * outline[i], 0), (Color32)Color, texture.Min + texture.Size * outline[i]);
        // A fan around the centre, which is the outline's first point. The centre sees every other
        // point directly, so this also holds for wedges wider than half a turn.
        for (int i = 1; i + 1 < count; i++)
            mesh.AddTriangle(first, first + i, first + i + 1);
    }

    /// <summary>Centre in the unit square, first angle and full sweep; clockwise sweeps are negative.</summary>
    private (Vector2 Center, float Start, float Sweep) Pie()
    {
        const float quarter = MathF.PI / 2;
        (Vector2 center, float start, float sweep) = _fillMethod switch
        {
            // Counter-clockwise from the edge that leaves the corner.
            FillMethod.Radial90 => _fillOrigin switch
            {
                0 => (new Vector2(0, 0), 0, quarter),
                1 => (new Vector2(0, 1), -quarter, quarter),
                2 => (new Vector2(1, 1), 2 * quarter, quarter),
                _ => (new Vector2(1, 0), quarter, quarter),
            },
            FillMethod.Radial180 => _fillOrigin switch
            {
                0 => (new Vector2(0.5f, 0), 0, 2 * quarter),
                1 => (new Vector2(0, 0.5f), -quarter, 2 * quarter),
                2 => (new Vector2(0.5f, 1), 2 * quarter, 2 * quarter),
                _ => (new Vector2(1, 0.5f), quarter, 2 * quarter),
            },
            _ => (new Vector2(0.5f), (_fillOrigin - 1) * quarter, 4 * quarter),
        };
        // Clockwise covers the same angles but begins at their other end. Radial90 from origin 0
        // then starts at 90 degrees and at half fill covers 90 down to 45.
        return _fillClockwise ? (center, start + sweep, -sweep) : (center, start, sweep);
    }

    /// <summary>
    /// The outline of the part of the unit square that a wedge covers, clockwise from its centre. Directions count in
    /// the square, so that a stretched image fills evenly to its corners.
    /// </summary>
    private static int CutRectangle(Vector2 center, float start, float sweep, Span<Vector2> outline)
    {
        // Sorting the limits lets both directions share the walk below, which goes from the larger
        // angle to the smaller.
        float from = Math.Min(start, start + sweep), to = Math.Max(start, start + sweep);
        int count = 0;
        outline[count++] = center;
        outline[count++] = Exit(center, to);

        // The square's corners between the two rays, from the last to the first.
        Span<(float Angle, Vector2 Corner)> corners = stackalloc (float, Vector2)[12];
        int found = 0;
        for (int i = 0; i < 4; i++)
        {
            var corner = new Vector2(i & 1, i >> 1);
            Vector2 direction = corner - center;
            // The centre of a Radial90 fill is itself a corner and has no direction.
            if (direction.LengthSquared() < 1e-6f)
                continue;
            // Atan2 gives angles from -pi to pi, but a wedge may reach beyond. For Radial180 from
            // origin 2, which covers pi to 2 pi, corner (0, 0) lies at about -2.03 and is found
            // one turn later at 4.25.
            for (int turn = -1; turn <= 1; turn++)
            {
                float angle = MathF.Atan2(direction.Y, direction.X) + turn * 2 * MathF.PI;
                // A corner that lies on one of the two rays is left to Exit; the margin keeps it
                // from entering the outline twice.
                if (angle > from + 1e-4f && angle < to - 1e-4f)
                    corners[found++] = (angle, corner);
            }
        }
        corners[..found].Sort(static (a, b) => b.Angle.CompareTo(a.Angle));
        for (int i = 0; i < found; i++)
            outline[count++] = corners[i].Corner;
        outline[count++] = Exit(center, from);
        return count;
    }

    /// <summary>Where a ray from inside the unit square leaves it.</summary>
    private static Vector2 Exit(Vector2 center, float angle)
    {
        var (y, x) = MathF.SinCos(angle);
        float reach = float.MaxValue;
        // The distance to the side that the ray runs towards; the nearer of the two sides wins. An
        // axis the ray hardly moves along is skipped: the sine of pi comes out slightly negative,
        // and from a centre on the lower edge that would give a reach of 0 and drop the exit onto
        // the centre.
        if (MathF.Abs(x) > 1e-5f)
            reach = Math.Min(reach, ((x > 0 ? 1 : 0) - center.X) / x);
        if (MathF.Abs(y) > 1e-5f)
            reach = Math.Min(reach, ((y > 0 ? 1 : 0) - center.Y) / y);
        return Vector2.Clamp(center + new Vector2(x, y) * reach, Vector2.Zero, Vector2.One);
    }
}
