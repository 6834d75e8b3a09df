/*
 * Lays a string out with a distance-field font, and turns the result into quads for drawing and
 * into sizes for the layout system. Setters only mark what has become stale; PopulateMesh later
 * lays the text out at the rectangle's width and adds a quad for each visible glyph. The preferred
 * sizes are measured when they are read. A LetterWatch follows the font while the text is active
 * and reports when its texture changes.
 */
using System.Numerics;

namespace Engine.UI;

/// <summary>
/// A text whose letters stay sharp at every size. The two kinds differ only in what draws the mesh: a canvas, or a
/// renderer in the scene.
/// </summary>
public abstract class DistanceFieldText : MaskableGraphic, ILayoutElement, ILabel
{
    [Serialized] private DistanceFieldFont? _font;
    [Serialized] private Material? _fontMaterial;
    [Serialized] private string _text = "";
    [Serialized] private float _fontSize = 36;
    [Serialized] private TextAnchor _alignment;
    [Serialized] private bool _richText = true;
    [Serialized] private bool _wraps = true;
    [Serialized] private float _lineSpacing = 1;
    /// <summary>
    /// Holds the result of the last Build only. Measuring and drawing share it at different widths,
    /// so each must call Lay before reading it.
    /// </summary>
    private readonly TextLayout _layout = new();
    private readonly LetterWatch _letters;

    protected DistanceFieldText() => _letters = new LetterWatch(OnTextureChanged);

    public DistanceFieldFont? Font
    {
        get => _font != null ? _font : null;
        set
        {
            // Compared by reference, so that null in place of a destroyed font still counts as a
            // change.
            if (ReferenceEquals(_font, value))
                return;
            _font = value;
            // A material set for the old font is dropped, so that FontMaterial falls back to the
            // new font's.
            _fontMaterial = null;
            WatchFont();
            MarkAll();
        }
    }

    /// <summary>The material that the letters are drawn with: the font's own until another is set.</summary>
    public Material? FontMaterial
    {
        // The material set here comes first, then the font's, then the shared default. With
        // neither a set material nor a font it is null.
        get => _fontMaterial != null ? _fontMaterial : Font is { } font ? font.Material != null ? font.Material : DistanceFieldMaterial.Default : null;
        set
        {
            _fontMaterial = value;
            MarkMaterial();
        }
    }

    public virtual string Content
    {
        get => _text;
        set => Change(ref _text, value ?? "");
    }

    public float FontSize
    {
        get => _fontSize;
        set => Change(ref _fontSize, value);
    }

    public TextAnchor Alignment
    {
        get => _alignment;
        set => Change(ref _alignment, value);
    }

    public bool RichText
    {
        get => _richText;
        set => Change(ref _richText, value);
    }

    public bool Wraps
    {
        get => _wraps;
        set => Change(ref _wraps, value);
    }

    public float LineSpacing
    {
        get => _lineSpacing;
        set => Change(ref _lineSpacing, value);
    }

    /// <summary>The mesh that is drawn, as of its last update.</summary>
    public abstract Mesh? Mesh { get; }

    public override Material? Material
    {
        get => FontMaterial;
        set => FontMaterial = value;
    }

    public override Texture? MainTexture => Font is { } font ? font.Texture : null;

    public virtual float MinWidth => 0;

    /// <summary>
    /// Unlimited width means that no line is wrapped. Each read lays the whole text out again.
    /// </summary>
    public virtual float PreferredWidth => Measure(float.PositiveInfinity).X;

    /// <summary>
    /// Negative means no wish, so LayoutWish passes over it and another element on the object may
    /// decide.
    /// </summary>
    public virtual float FlexibleWidth => -1;

    public virtual float MinHeight => 0;

    /// <summary>At the width that the rectangle has.</summary>
    public virtual float PreferredHeight => Measure(_wraps ? RectTransform!.Rect.Width : float.PositiveInfinity).Y;

    public virtual float FlexibleHeight => -1;

    public virtual int LayoutPriority => 0;

    /// <summary>
    /// Nothing to prepare, since the preferred sizes are measured on reading.
    /// </summary>
    public virtual void CalculateLayoutInputHorizontal()
    {
    }

    public virtual void CalculateLayoutInputVertical()
    {
    }

    /// <summary>Rebuilds the mesh now.</summary>
    public virtual void ForceMeshUpdate()
    {
        if (IsActiveAndEnabled)
            UpdateGeometry();
    }

    void ILabel.PrepareForEditing(bool wraps) => (RichText, Wraps) = (false, wraps);

    /// <summary>
    /// Gives the same settings and width that the mesh is built with, so that a layout made from
    /// them matches the drawn letters. Without a usable font the settings are default.
    /// </summary>
    bool ILabel.TryGetLayoutSettings(out TextLayoutSettings settings)
    {
        bool hasFont = Font != null && Font.Source != null;
        settings = hasFont ? LayoutSettingsOf(Font!, _wraps ? RectTransform!.Rect.Width : float.PositiveInfinity) : default;
        return hasFont;
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        WatchFont();
    }

    protected override void OnDisable()
    {
        WatchFont();
        base.OnDisable();
    }

    protected override void PopulateMesh(VertexHelper mesh)
    {
        if (Font is not { } font || font.Source == null)
            return;
        _letters.Place((Text: this, mesh, font), static t =>
        {
            // Starting from an empty mesh, the callback can run again without doubling the
            // letters.
            t.mesh.Clear();
            t.Text.AddGlyphs(t.mesh, t.font);
        });
    }

    private void AddGlyphs(VertexHelper mesh, DistanceFieldFont font)
    {
        Rect area = RectTransform!.Rect;
        Lay(font, _wraps ? area.Width : float.PositiveInfinity);
        // The alignment counts row by row, three to a row: 5 gives column 2 and row 1, which is
        // right and halfway down.
        int column = (int)_alignment % 3, row = (int)_alignment / 3;
        // The text starts at the upper edge, lowered by none, half or all of the spare height.
        // With an area 100 high, a text of 40 and row 1 it starts 30 below the edge. A text that
        // is too tall has negative spare height and sticks out above in row 1.
        var corner = new Vector2(area.X, area.YMax - (area.Height - _layout.Height) * row / 2);
        for (int l = 0; l < _layout.Lines.Count; l++)
        {
            // A line ends where the next one begins, the last one at the end of all glyphs.
            int end = l + 1 < _layout.Lines.Count ? _layout.Lines[l + 1].FirstGlyph : _layout.Glyphs.Count;
            float indent = (area.Width - _layout.Lines[l].Width) * column / 2;
            for (int i = _layout.Lines[l].FirstGlyph; i < end; i++)
            {
                PlacedGlyph placed = _layout.Glyphs[i];
                // A glyph without width in the texture has nothing to draw and gets no quad.
                Glyph glyph = placed.Cut(font.GetGlyph(placed.Shape));
                if (glyph.Uv.Width <= 0)
                    continue;
                // The pen is already in the text's units; only the shape's offset and vertices
                // need the scale.
                Vector2 min = corner + new Vector2(indent, 0) + placed.Pen + (placed.Shape.Offset + glyph.Vertices.Min) * placed.Scale;
                mesh.AddQuad(min, min + glyph.Vertices.Size * placed.Scale, placed.Color, glyph.Uv.Min, glyph.Uv.Max);
            }
        }
    }

    private void Lay(DistanceFieldFont font, float width) => _layout.Build(_text, LayoutSettingsOf(font, width));

    /// <summary>
    /// The font must have a Source; callers check that first.
    /// </summary>
    private TextLayoutSettings LayoutSettingsOf(DistanceFieldFont font, float width) => new()
    {
        Font = font.Source!,
        Size = _fontSize,
        PixelsPerPoint = 1,
        ShapeSize = font.SamplingSize,
        Color = (Color32)Color,
        IsRichText = _richText,
        LineSpacing = _lineSpacing,
        TabSize = 4,
        Width = width,
    };

    private Vector2 Measure(float width)
    {
        if (Font is not { } font || font.Source == null)
            return Vector2.Zero;
        Lay(font, width);
        return new Vector2(_layout.Width, _layout.Height);
    }

    /// <summary>
    /// Has to be called again whenever the font or the active state changes; an inactive text
    /// follows no font.
    /// </summary>
    private void WatchFont() => _letters.Follow(IsActiveAndEnabled ? Font : null);

    private void OnTextureChanged()
    {
        // Placing letters may itself change the texture. The mesh is being built at that moment,
        // so the text must not mark itself again.
        if (_letters.IsPlacing)
            return;
        MarkVertices();
        MarkMaterial();
    }

    /// <summary>
    /// An equal value costs nothing. Any other marks the layout as well as the vertices, since the
    /// preferred size may have changed.
    /// </summary>
    private void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        MarkVertices();
        MarkLayout();
    }
}

/// <summary>What distance-field texts are drawn with when neither they nor their font have a material.</summary>
internal static class DistanceFieldMaterial
{
    private static Material? _default;

    internal static Material? Default
    {
        get
        {
            // Made on first use and shared, so a change to it shows in every text that falls back
            // on it. While the shader is not found, each read tries again and gives null.
            if (_default == null && Shader.Find("UI/DistanceField") is { } shader)
                _default = new Material(shader) { Name = "Default distance field" };
            return _default;
        }
    }
}
