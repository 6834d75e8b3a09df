namespace Engine;

/// <summary>
/// Letters for texts. They are drawn into the font's texture when they are first needed, each size and style by itself.
/// </summary>
/// <remarks>
/// Who lays out text shapes it with <see cref="Shape"/> and asks <see cref="GetGlyph"/> for each glyph's place. When
/// <see cref="TextureChanged"/> comes, all places that were answered before are wrong and must be asked for again.
/// </remarks>
public sealed partial class Font : EngineObject, ILetterTexture
{
    /// <summary>The own size of a font from a file.</summary>
    internal const int DefaultSize = 16;

    private const int StartTextureSize = 512;
    private const int MaximumTextureSize = 4096;

    private readonly List<FontFace> _faces;
    private readonly bool _ownsFaces;
    private readonly GlyphAtlas _atlas = new("Font Texture", StartTextureSize, MaximumTextureSize);
    private readonly Dictionary<(int Face, ushort Id, int Size, FontStyle Style), Glyph> _glyphs = [];

    /// <summary>Those that found the texture full in one frame: a long text would draw them again at each place.</summary>
    private readonly Dictionary<(int Face, ushort Id, int Size, FontStyle Style), Glyph> _leftOut = [];
    private int _leftOutInFrame;
    private Material? _material;
    private Material? _ownMaterial;
    private bool _hasChosenMaterial;

    /// <param name="faces">In the order in which a letter is looked for.</param>
    /// <param name="ownsFaces">They end with the font.</param>
    internal Font(List<FontFace> faces, int fontSize, bool ownsFaces)
    {
        _faces = faces;
        _ownsFaces = ownsFaces;
        FontSize = fontSize;
        FontNames = [.. faces.Select(static f => f.FamilyName)];
        _atlas.Changed += OnAtlasChanged;
    }

    /// <summary>The places of glyphs in the texture have changed, or the material that shows them.</summary>
    public event Action? TextureChanged;

    /// <summary>The names of all installed font families.</summary>
    public static string[] InstalledNames => InstalledFonts.Names;

    public static string[] PathsToInstalledFonts => InstalledFonts.Paths;

    /// <summary>Letters are drawn on demand; otherwise the font has only what <see cref="Characters"/> says.</summary>
    public bool IsDynamic => _faces.Count > 0;

    /// <summary>The size in pixels that is meant when none is said.</summary>
    public int FontSize { get; }

    /// <summary>From the baseline to the top of the tallest letters, in pixels of the font's own size.</summary>
    public int Ascent => (int)MathF.Round(GetAscent(FontSize));

    public int LineHeight => (int)MathF.Round(GetLineHeight(FontSize));

    public string[] FontNames { get; set; }

    /// <summary>What texts are drawn with, unless they have a material of their own.</summary>
    public Material? Material
    {
        get
        {
            if (!_hasChosenMaterial && _ownMaterial == null && IsDynamic && Shader.Find("UI/Default") is { } shader)
                _material = _ownMaterial = new Material(shader) { Name = "Font Material", MainTexture = Texture };
            return _material.Alive();
        }
        set
        {
            _hasChosenMaterial = true;
            _material = value;
            TextureChanged?.Invoke();
        }
    }

    /// <summary>White letters; their shape stands in the alpha.</summary>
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
    /// A font of the system's letters. Names that are not installed are passed over; when none is, the first font that
    /// there is serves.
    /// </summary>
    public static Font CreateDynamic(ReadOnlySpan<string> names, int size)
    {
        var faces = new List<FontFace>();
        foreach (string name in names)
        {
            if (InstalledFonts.FindFace(name) is { } face)
                faces.Add(face);
        }
        if (faces.Count == 0 && InstalledFonts.Names is [var first, ..])
            faces.Add(InstalledFonts.FindFace(first)!);
        return new Font(faces, size, ownsFaces: false) { Name = names.IsEmpty ? "" : names[0] };
    }

    public float GetAscent(int size) => _faces.Count > 0 ? _faces[0].Measure(size).Ascent : 0;

    /// <summary>From one baseline to the next.</summary>
    public float GetLineHeight(int size) => _faces.Count > 0 ? _faces[0].Measure(size).LineHeight : 0;

    /// <summary>
    /// Appends the glyphs of a text in one line, with kerning and ligatures. Letters that no face has come as the first
    /// face's sign for them.
    /// </summary>
    public void Shape(ReadOnlySpan<char> text, int size, List<ShapedGlyph> glyphs)
    {
        ThrowIfDestroyed();
        int start = 0;
        while (start < text.Length && _faces.Count > 0)
        {
            int face = FindFace(text[start..], out int length);
            int end = start + length;
            while (end < text.Length && FindFace(text[end..], out length) == face)
                end += length;
            _faces[face].Shape(text[start..end], start, face, size, glyphs);
            start = end;
        }
    }

    /// <summary>The place of a shaped glyph in the texture; it is drawn when it is not there yet.</summary>
    public Glyph GetGlyph(in ShapedGlyph shaped, int size, FontStyle style = FontStyle.Normal)
    {
        ThrowIfDestroyed();
        return GetGlyph(shaped.Face, shaped.Id, size, style);
    }

    /// <summary>Draws a glyph for somebody else's texture: coverage in bytes, rows from the top down.</summary>
    internal byte[] Draw(in ShapedGlyph shaped, int size, int margin, out RectInt bounds, out float advance)
    {
        ThrowIfDestroyed();
        advance = _faces[shaped.Face].GetAdvance(shaped.Id, size, FontStyle.Normal);
        return _faces[shaped.Face].Draw(shaped.Id, size, FontStyle.Normal, margin, out bounds);
    }

    protected override void OnAssetDestroyed()
    {
        DestroyImmediate(_ownMaterial);
        _atlas.Destroy();
        if (_ownsFaces)
            _faces.ForEach(static face => face.Dispose());
        _glyphs.Clear();
        _characters.Clear();
    }

    private Glyph GetGlyph(int face, ushort id, int size, FontStyle style)
    {
        (int, ushort, int, FontStyle) key = (face, id, size, style);
        if (_glyphs.TryGetValue(key, out Glyph glyph))
            return glyph;
        if (_leftOutInFrame != Time.FrameCount)
            _leftOut.Clear();
        _leftOutInFrame = Time.FrameCount;
        if (_leftOut.TryGetValue(key, out glyph))
            return glyph;
        byte[] pixels = _faces[face].Draw(id, size, style, margin: 0, out RectInt bounds);
        Rect? uv = pixels.Length > 0 ? _atlas.Add(pixels, bounds.Width, bounds.Height) : default(Rect);
        glyph = new Glyph(0, uv ?? default, new Rect(bounds.X, bounds.Y, bounds.Width, bounds.Height), _faces[face].GetAdvance(id, size, style), size, style);
        (uv is null ? _leftOut : _glyphs).Add(key, glyph);
        return glyph;
    }

    /// <summary>The first face that has the letter at the start of a text, else the first of all.</summary>
    private int FindFace(ReadOnlySpan<char> text, out int length)
    {
        System.Text.Rune.DecodeFromUtf16(text, out System.Text.Rune letter, out length);
        for (int i = 0; i < _faces.Count; i++)
        {
            if (_faces[i].FindGlyph(letter.Value) != 0)
                return i;
        }
        return 0;
    }

    private void OnAtlasChanged(AtlasChange change)
    {
        if (change == AtlasChange.Emptied)
        {
            _glyphs.Clear();
            _characters.Clear();
        }
        else
        {
            GlyphAtlas.HalvePlaces(_glyphs);
            GlyphAtlas.HalvePlaces(_characters);
        }
        if (_ownMaterial != null)
            _ownMaterial.MainTexture = Texture;
        TextureChanged?.Invoke();
    }
}
