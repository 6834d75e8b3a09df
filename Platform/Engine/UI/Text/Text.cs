/*
 * Draws a string with a font on a canvas and reports the size it would like to have. Setters store
 * a value and mark the graphic as changed; PopulateMesh later has one TextGenerator lay the text
 * out in pixels and copies the vertices, turned into units, to the mesh. Preferred sizes come from
 * a second generator, because measuring discards a generator's cached result. A LetterWatch
 * follows the font while the component is active and enabled, and its callback drops cached
 * vertices when the font's texture changes.
 */
using System.Numerics;

namespace Engine.UI;

/// <summary>Shows a text on a canvas.</summary>
public class Text : MaskableGraphic, ILayoutElement, ILabel
{
    [Serialized] private Font? _font;
    [Serialized] private string _text = "";
    /// <summary>
    /// Zero or less selects the font's own size, in TextGenerator.LayoutSettingsOf.
    /// </summary>
    [Serialized] private int _fontSize = 14;
    [Serialized] private FontStyle _fontStyle;
    [Serialized] private bool _supportsRichText = true;
    [Serialized] private TextAnchor _alignment;
    [Serialized] private bool _alignByGeometry;
    [Serialized] private bool _bestFit;
    [Serialized] private int _bestFitMinSize = 10;
    [Serialized] private int _bestFitMaxSize = 40;
    [Serialized] private HorizontalWrapMode _horizontalOverflow;
    [Serialized] private VerticalWrapMode _verticalOverflow;
    [Serialized] private float _lineSpacing = 1;
    private TextGenerator? _generator;
    private TextGenerator? _layoutGenerator;
    private readonly LetterWatch _letters;

    public Text() => _letters = new LetterWatch(OnTextureChanged);

    public Font? Font
    {
        // Gives a plain null whenever _font compares equal to null, because the pattern tests in
        // GraphicDefaultMaterial and MainTexture look only at the reference.
        get => _font != null ? _font : null;
        set
        {
            if (ReferenceEquals(_font, value))
                return;
            _font = value;
            WatchFont();
            // A font brings its own material and texture, so more is marked here than the vertices
            // and layout that Change marks.
            MarkAll();
        }
    }

    /// <summary>Never null: no text is an empty one.</summary>
    public virtual string Content
    {
        get => _text;
        set
        {
            value ??= "";
            if (_text == value)
                return;
            _text = value;
            MarkVertices();
            MarkLayout();
        }
    }

    public int FontSize
    {
        get => _fontSize;
        set => Change(ref _fontSize, value);
    }

    public FontStyle FontStyle
    {
        get => _fontStyle;
        set => Change(ref _fontStyle, value);
    }

    public bool SupportsRichText
    {
        get => _supportsRichText;
        set => Change(ref _supportsRichText, value);
    }

    public TextAnchor Alignment
    {
        get => _alignment;
        set => Change(ref _alignment, value);
    }

    public bool AlignByGeometry
    {
        get => _alignByGeometry;
        set => Change(ref _alignByGeometry, value);
    }

    public bool BestFit
    {
        get => _bestFit;
        set => Change(ref _bestFit, value);
    }

    public int BestFitMinSize
    {
        get => _bestFitMinSize;
        set => Change(ref _bestFitMinSize, value);
    }

    public int BestFitMaxSize
    {
        get => _bestFitMaxSize;
        set => Change(ref _bestFitMaxSize, value);
    }

    public HorizontalWrapMode HorizontalOverflow
    {
        get => _horizontalOverflow;
        set => Change(ref _horizontalOverflow, value);
    }

    public VerticalWrapMode VerticalOverflow
    {
        get => _verticalOverflow;
        set => Change(ref _verticalOverflow, value);
    }

    public float LineSpacing
    {
        get => _lineSpacing;
        set => Change(ref _lineSpacing, value);
    }

    /// <summary>Lays out what is drawn. Made on first use.</summary>
    public TextGenerator Generator => _generator ??= new TextGenerator();

    /// <summary>Screen pixels for each unit of the text.</summary>
    public float PixelsPerUnit => Canvas is { } canvas ? canvas.ScaleFactor : 1;

    public override Material? GraphicDefaultMaterial => Font is { Material: { } material } ? material : DefaultMaterial;

    public override Texture? MainTexture => Font is { } font ? font.Texture : base.MainTexture;

    public virtual float MinWidth => 0;

    public virtual float PreferredWidth
    {
        get
        {
            // The extents can be zero, since GetPreferredWidth turns wrapping off and then no
            // width is read. The result is in pixels, hence the division.
            TextGenerationSettings settings = GetGenerationSettings(Vector2.Zero);
            return LayoutGenerator.GetPreferredWidth(_text, settings) / settings.ScaleFactor;
        }
    }

    public virtual float FlexibleWidth => -1;

    public virtual float MinHeight => 0;

    /// <summary>At the width that the rectangle has.</summary>
    public virtual float PreferredHeight
    {
        get
        {
            // The rectangle's width decides where lines wrap, so it must be final before this is
            // read; the height plays no part in the measurement.
            TextGenerationSettings settings = GetGenerationSettings(new Vector2(RectTransform!.Rect.Width, 0));
            return LayoutGenerator.GetPreferredHeight(_text, settings) / settings.ScaleFactor;
        }
    }

    public virtual float FlexibleHeight => -1;

    public virtual int LayoutPriority => 0;

    private TextGenerator LayoutGenerator => _layoutGenerator ??= new TextGenerator();

    /// <summary>
    /// Collects the fields for a generator; extents are in units. The lower limit on the scale
    /// keeps the divisions by ScaleFactor in the preferred sizes and PopulateMesh from dividing by
    /// zero.
    /// </summary>
    public TextGenerationSettings GetGenerationSettings(Vector2 extents) => new()
    {
        Font = Font,
        Color = Color,
        FontSize = _fontSize,
        ScaleFactor = Math.Max(0.001f, PixelsPerUnit),
        BestFitMinSize = _bestFitMinSize,
        BestFitMaxSize = _bestFitMaxSize,
        BestFit = _bestFit,
        LineSpacing = _lineSpacing,
        FontStyle = _fontStyle,
        RichText = _supportsRichText,
        Anchor = _alignment,
        AlignByGeometry = _alignByGeometry,
        HorizontalOverflow = _horizontalOverflow,
        VerticalOverflow = _verticalOverflow,
        Extents = extents,
        Pivot = RectTransform!.Pivot,
    };

    /// <summary>
    /// Nothing to prepare: the preferred sizes are measured when they are read.
    /// </summary>
    public virtual void CalculateLayoutInputHorizontal()
    {
    }

    public virtual void CalculateLayoutInputVertical()
    {
    }

    /// <summary>The places of letters in the font's texture are others now.</summary>
    public void OnFontTextureChanged()
    {
        // Text and settings are the same as before, so without this Populate would return its
        // cached vertices with outdated texture coordinates.
        _generator?.Invalidate();
        if (!_letters.IsPlacing)
            MarkVertices();
    }

    void ILabel.PrepareForEditing(bool wraps)
    {
        // Each assignment goes through Change, so only values that differ mark anything.
        SupportsRichText = BestFit = AlignByGeometry = false;
        HorizontalOverflow = wraps ? HorizontalWrapMode.Wrap : HorizontalWrapMode.Overflow;
        VerticalOverflow = VerticalWrapMode.Overflow;
    }

    bool ILabel.TryGetLayoutSettings(out TextLayoutSettings settings)
    {
        // Passes the plain font size, not the one that best fit finds, so the result matches what
        // is drawn only while BestFit is off, as after PrepareForEditing. Lengths come out in
        // pixels.
        settings = Font != null ? TextGenerator.LayoutSettingsOf(GetGenerationSettings(RectTransform!.Rect.Size), _fontSize) : default;
        return Font != null;
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        // The font was not followed while the component was disabled, so its texture may have
        // changed without notice.
        _generator?.Invalidate();
        WatchFont();
    }

    protected override void OnDisable()
    {
        WatchFont();
        base.OnDisable();
    }

    protected override void PopulateMesh(VertexHelper mesh)
    {
        if (Font == null)
            return;
        TextGenerationSettings settings = GetGenerationSettings(RectTransform!.Rect.Size);
        // Reads the field, not the virtual Content, so an override of Content does not alter what
        // is drawn. The static lambda gets its state as an argument and allocates no closure.
        _letters.Place((Text: this, settings), static t => t.Text.Generator.Populate(t.Text._text, t.settings));
        float unitsPerPixel = 1 / settings.ScaleFactor;
        Vector2 shift = Canvas is { PixelPerfect: true } canvas ? RectTools.PixelAdjust(Vector2.Zero, Transform, canvas) : Vector2.Zero;
        ReadOnlySpan<UIVertex> vertices = Generator.Vertices;
        Span<UIVertex> quad = stackalloc UIVertex[4];
        for (int i = 0; i + 4 <= vertices.Length; i += 4)
        {
            // Works on a copy, because the generator keeps its vertices for the next call with
            // equal settings and would otherwise have them scaled twice. At a scale of 2, a vertex
            // at pixel 30 lands at unit 15, plus the shift of a pixel-perfect canvas.
            vertices.Slice(i, 4).CopyTo(quad);
            foreach (ref UIVertex vertex in quad)
                vertex.Position = vertex.Position * unitsPerPixel + new Vector3(shift, 0);
            mesh.AddQuad(quad);
        }
    }

    /// <summary>
    /// Has to run whenever the font or the enabled state changes, as the Font setter, OnEnable and
    /// OnDisable do; null means that no font is followed.
    /// </summary>
    private void WatchFont() => _letters.Follow(IsActiveAndEnabled ? Font : null);

    private void OnTextureChanged()
    {
        OnFontTextureChanged();
        MarkMaterial();
    }

    private void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        MarkVertices();
        MarkLayout();
    }
}
