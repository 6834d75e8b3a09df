namespace Engine;

/// <summary>
/// Letters whose texture holds the distance to their edge: one picture of a letter serves all sizes, outlines and
/// glows. Alpha 0.5 is the edge; it rises inwards.
/// </summary>
public sealed class DistanceFieldFont : SettingsAsset, ILetterTexture
{
    private const int StartTextureSize = 512;
    private const int MaximumTextureSize = 4096;

    /// <summary>Where the letters come from.</summary>
    public Font? Source;

    /// <summary>What texts are drawn with, unless they have a material of their own.</summary>
    public Material? Material;

    /// <summary>The size in pixels in which letters are drawn into the texture.</summary>
    public int SamplingSize = 48;

    /// <summary>How far from the edge the distances reach, in pixels of the sampling size.</summary>
    public int Spread = 6;

    private readonly GlyphAtlas _atlas = new("Distance Field Texture", StartTextureSize, MaximumTextureSize);
    private readonly Dictionary<(int Face, ushort Id), Glyph> _glyphs = [];

    public DistanceFieldFont() => _atlas.Changed += OnAtlasChanged;

    /// <summary>The places of glyphs in the texture have changed.</summary>
    public event Action? TextureChanged;

    public Texture2D Texture
    {
        get
        {
            ThrowIfDestroyed();
            return _atlas.Texture;
        }
    }

    public override long RuntimeMemorySize => Texture.RuntimeMemorySize;

    /// <summary>
    /// The place of a glyph that <see cref="Font.Shape"/> of the source has chosen. Its rectangle is that of the
    /// sampling size and reaches over the letter's edge by the spread: scale it to the size that is wanted.
    /// </summary>
    public Glyph GetGlyph(in ShapedGlyph shaped)
    {
        ThrowIfDestroyed();
        if (Source == null)
            throw new InvalidOperationException($"The font '{Name}' has no source of letters.");
        if (_glyphs.TryGetValue((shaped.Face, shaped.Id), out Glyph glyph))
            return glyph;

        byte[] coverage = Source.Draw(shaped, SamplingSize, Spread, out RectInt bounds, out float advance);
        Rect? uv = default(Rect);
        if (coverage.Length > 0)
            uv = _atlas.Add(DistanceField.From(coverage, bounds.Width, bounds.Height, Spread), bounds.Width, bounds.Height);
        glyph = new Glyph(0, uv ?? default, new Rect(bounds.X, bounds.Y, bounds.Width, bounds.Height), advance, SamplingSize, FontStyle.Normal);
        if (uv is not null)
            _glyphs.Add((shaped.Face, shaped.Id), glyph);
        return glyph;
    }

    protected override void OnAssetDestroyed() => _atlas.Destroy();

    private void OnAtlasChanged(AtlasChange change)
    {
        if (change == AtlasChange.Emptied)
            _glyphs.Clear();
        else
            GlyphAtlas.HalvePlaces(_glyphs);
        TextureChanged?.Invoke();
    }
}
