using System.Numerics;

namespace Engine;

/// <summary>
/// A part of a picture that is drawn as a flat shape. Rectangles, borders and the pivot are in pixels of the picture,
/// from its bottom left; vertices are in scene units around the pivot.
/// </summary>
public sealed class Sprite : EngineObject
{
    private readonly SecondaryTexture[] _secondaryTextures;
    private Vector2[] _vertices = [];
    private ushort[] _triangles = [];
    private Vector2[] _uv = [];

    private Sprite(Texture2D texture, Rect rect, Vector2 pivot, float pixelsPerUnit, Vector4 border, SecondaryTexture[] secondaryTextures)
    {
        Texture = texture;
        Rect = rect;
        Pivot = pivot;
        PixelsPerUnit = pixelsPerUnit;
        Border = border;
        _secondaryTextures = secondaryTextures;
    }

    public Texture2D Texture { get; }

    /// <summary>The sprite's part of the picture.</summary>
    public Rect Rect { get; }

    /// <summary>The place in <see cref="Rect"/> that comes to lie on the object's position.</summary>
    public Vector2 Pivot { get; }

    /// <summary>How many pixels make a scene unit.</summary>
    public float PixelsPerUnit { get; }

    /// <summary>The edges that keep their size when the sprite is stretched: left, bottom, right, top.</summary>
    public Vector4 Border { get; }

    /// <summary>The sprite's part of its texture, 0 to 1.</summary>
    public Rect OuterUv => new(TextureRect.Min * Texture.TexelSize, TextureRect.Size * Texture.TexelSize);

    /// <summary>The same without the border.</summary>
    public Rect InnerUv => Rect.FromCorners(
        OuterUv.Min + new Vector2(Border.X, Border.Y) * Texture.TexelSize,
        OuterUv.Max - new Vector2(Border.Z, Border.W) * Texture.TexelSize);

    /// <summary>What was trimmed off the sprite, in pixels: left, bottom, right, top.</summary>
    public Vector4 Padding => new(TextureRectOffset, Rect.Width - TextureRect.Width - TextureRectOffset.X, Rect.Height - TextureRect.Height - TextureRectOffset.Y);

    public Bounds Bounds { get; private set; }

    public Vector2[] Vertices => Checked(_vertices);

    /// <summary>Three vertices each.</summary>
    public ushort[] Triangles => Checked(_triangles);

    /// <summary>The vertices' places in the texture, 0 to 1.</summary>
    public Vector2[] Uv => Checked(_uv);

    public ReadOnlySpan<SecondaryTexture> SecondaryTextures => Checked(_secondaryTextures);

    /// <summary>Sprites keep the picture that they were made from: nothing packs them with others.</summary>
    public bool IsPacked => false;

    public SpritePackingMode PackingMode => SpritePackingMode.Rectangle;

    public SpritePackingRotation PackingRotation => SpritePackingRotation.None;

    /// <summary>How much smaller the picture is than the one that the rectangle was given for.</summary>
    public float AtlasTextureScale => 1;

    /// <summary>The part of the texture that is drawn.</summary>
    public Rect TextureRect => Rect;

    /// <summary>Where that part begins in <see cref="Rect"/>.</summary>
    public Vector2 TextureRectOffset => Vector2.Zero;

    /// <summary>Alpha always stands in the picture itself.</summary>
    public Texture2D? AlphaTexture => null;

    public override long RuntimeMemorySize => _vertices.Length * 16 + _triangles.Length * 2;

    /// <param name="pivot">0 to 1 across the rectangle.</param>
    /// <param name="extrude">With a tight shape: how many pixels stay around what is visible.</param>
    /// <returns>Null without a texture.</returns>
    public static Sprite? Create(
        Texture2D? texture,
        Rect rect,
        Vector2 pivot,
        float pixelsPerUnit = 100,
        uint extrude = 0,
        SpriteMeshType meshType = SpriteMeshType.Tight,
        Vector4 border = default,
        SecondaryTexture[]? secondaryTextures = null)
    {
        if (texture == null)
            return null;
        if (!(rect.X >= 0 && rect.Y >= 0 && rect.Width > 0 && rect.Height > 0 && rect.XMax <= texture.Width && rect.YMax <= texture.Height))
            throw new ArgumentException($"The rectangle {rect} does not lie in the picture of {texture.Width} x {texture.Height} pixels.", nameof(rect));
        if (!(pixelsPerUnit > 0))
            throw new ArgumentOutOfRangeException(nameof(pixelsPerUnit), pixelsPerUnit, "A sprite needs some pixels for each unit.");

        var sprite = new Sprite(texture, rect, pivot * rect.Size, pixelsPerUnit, border, secondaryTextures ?? []) { Name = texture.Name };
        Rect shape = meshType == SpriteMeshType.Tight ? FindVisible(texture, rect, extrude) : rect with { X = 0, Y = 0 };
        sprite.OverrideGeometry(
            [shape.Min, new Vector2(shape.X, shape.YMax), shape.Max, new Vector2(shape.XMax, shape.Y)],
            [0, 1, 2, 2, 3, 0]);
        return sprite;
    }

    /// <summary>Gives the sprite another shape.</summary>
    /// <param name="vertices">In pixels from the bottom left of <see cref="Rect"/>.</param>
    public void OverrideGeometry(ReadOnlySpan<Vector2> vertices, ReadOnlySpan<ushort> triangles)
    {
        ThrowIfDestroyed();
        if (triangles.Length % 3 != 0)
            throw new ArgumentException($"{triangles.Length} corners do not make whole triangles.", nameof(triangles));
        foreach (ushort corner in triangles)
        {
            if (corner >= vertices.Length)
                throw new ArgumentException($"A triangle names the vertex {corner} of {vertices.Length}.", nameof(triangles));
        }

        var textureSize = new Vector2(Texture.Width, Texture.Height);
        _triangles = triangles.ToArray();
        _vertices = new Vector2[vertices.Length];
        _uv = new Vector2[vertices.Length];
        Vector2 min = new(float.PositiveInfinity), max = new(float.NegativeInfinity);
        for (int i = 0; i < vertices.Length; i++)
        {
            Vector2 pixel = Vector2.Clamp(vertices[i], Vector2.Zero, Rect.Size);
            _vertices[i] = (pixel - Pivot) / PixelsPerUnit;
            _uv[i] = (Rect.Min + pixel) / textureSize;
            (min, max) = (Vector2.Min(min, _vertices[i]), Vector2.Max(max, _vertices[i]));
        }
        Bounds = vertices.IsEmpty ? default : new Bounds(new Vector3((min + max) / 2, 0), new Vector3((max - min) / 2, 0));
    }

    internal override void NameAssets(AssetSearch search)
    {
        search.Add(Texture);
        search.Add(_secondaryTextures);
    }

    protected override EngineObject CopyAsset()
    {
        var copy = new Sprite(Texture, Rect, Pivot, PixelsPerUnit, Border, _secondaryTextures) { Bounds = Bounds };
        (copy._vertices, copy._triangles, copy._uv) = (_vertices, _triangles, _uv);
        return copy;
    }

    /// <summary>The smallest rectangle around all pixels that are not clear; the whole when the picture cannot be read.</summary>
    private static Rect FindVisible(Texture2D texture, Rect rect, uint extrude)
    {
        Rect whole = rect with { X = 0, Y = 0 };
        if (!texture.IsReadable)
            return whole;
        var area = new RectInt((int)rect.X, (int)rect.Y, (int)rect.Width, (int)rect.Height);
        Color[] pixels = texture.GetPixels(area);
        (int left, int bottom, int right, int top) = (area.Width, area.Height, -1, -1);
        for (int i = 0; i < pixels.Length; i++)
        {
            if (pixels[i].A <= 0)
                continue;
            (int x, int y) = (i % area.Width, i / area.Width);
            (left, bottom, right, top) = (Math.Min(left, x), Math.Min(bottom, y), Math.Max(right, x), Math.Max(top, y));
        }
        if (right < 0)
            return whole;
        int more = (int)Math.Min(extrude, int.MaxValue / 2);
        return Rect.FromCorners(
            new Vector2(Math.Max(left - more, 0), Math.Max(bottom - more, 0)),
            new Vector2(Math.Min((float)right + 1 + more, rect.Width), Math.Min((float)top + 1 + more, rect.Height)));
    }

    private T[] Checked<T>(T[] values)
    {
        ThrowIfDestroyed();
        return values;
    }
}
