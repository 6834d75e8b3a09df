/*
 * Turns a string and a font into a mesh of letter quads for the object's MeshRenderer. A changed
 * setting goes through Change and MarkDirty, which put the text into a static list; RebuildDirty
 * drains that list, and Rebuild lays the text out and fills the mesh. The LetterWatch holds
 * MarkDirty as its callback, so the font can queue the text as well. The lists and the quad buffer
 * are shared by all texts without a lock, so this must stay on one thread.
 */
using System.Numerics;
using Engine.Rendering;
using Engine.UI;

namespace Engine;

/// <summary>A text that stands in the scene, drawn by the mesh renderer of its object.</summary>
[SingleComponent]
[RequireComponent(typeof(MeshRenderer))]
public sealed class TextMesh : Component
{
    /// <summary>Letters of the font's own size are this tall in the scene when the character size is 1.</summary>
    private const float UnitsPerPixel = 0.1f;
    private static readonly int MainTexture = Shader.PropertyToId("_MainTex");
    /// <summary>
    /// Holds nothing between calls: Fill clears it at its start and writes it to the mesh at its
    /// end.
    /// </summary>
    private static readonly VertexHelper Corners = new();
    private static List<TextMesh> _dirty = [];
    private static List<TextMesh> _rebuilding = [];

    [Serialized] private string _text = "";
    [Serialized] private Font? _font;
    [Serialized] private int _fontSize;
    [Serialized] private FontStyle _fontStyle;
    [Serialized] private float _offsetZ;
    [Serialized] private TextAlignment _alignment;
    [Serialized] private TextAnchor _anchor;
    [Serialized] private float _characterSize = 1;
    [Serialized] private float _lineSpacing = 1;
    [Serialized] private float _tabSize = 4;
    [Serialized] private bool _richText = true;
    [Serialized] private Color _color = Color.White;
    private readonly TextLayout _layout = new();
    private readonly MaterialPropertyBlock _properties = new();
    private Mesh? _mesh;
    private readonly LetterWatch _letters;
    /// <summary>
    /// True while the text stands in _dirty, which keeps it from being queued twice.
    /// </summary>
    private bool _isDirty;

    public TextMesh() => _letters = new LetterWatch(MarkDirty);

    public string Text
    {
        get => _text;
        set => Change(ref _text, value ?? "");
    }

    public Font? Font
    {
        // Pattern tests such as the one in Rebuild bypass an overloaded ==, so whatever compares
        // equal to null leaves here as a real null.
        get => _font != null ? _font : null;
        set
        {
            Change(ref _font, value);
            // Comes after Change because it reads the new font from the field.
            WatchFont();
        }
    }

    /// <summary>0 for the font's own.</summary>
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

    /// <summary>How far the text stands behind its object.</summary>
    public float OffsetZ
    {
        get => _offsetZ;
        set => Change(ref _offsetZ, value);
    }

    public TextAlignment Alignment
    {
        get => _alignment;
        set => Change(ref _alignment, value);
    }

    /// <summary>The point of the text that stands at the object.</summary>
    public TextAnchor Anchor
    {
        get => _anchor;
        set => Change(ref _anchor, value);
    }

    public float CharacterSize
    {
        get => _characterSize;
        set => Change(ref _characterSize, value);
    }

    public float LineSpacing
    {
        get => _lineSpacing;
        set => Change(ref _lineSpacing, value);
    }

    /// <summary>Spaces to a tab.</summary>
    public float TabSize
    {
        get => _tabSize;
        set => Change(ref _tabSize, value);
    }

    public bool RichText
    {
        get => _richText;
        set => Change(ref _richText, value);
    }

    public Color Color
    {
        get => _color;
        set => Change(ref _color, value);
    }

    protected override void OnEnable()
    {
        WatchFont();
        // Changes made while disabled are stored but not queued, so enabling has to catch up.
        MarkDirty();
    }

    /// <summary>
    /// Relies on HasEnabled being false by now, so that WatchFont follows null.
    /// </summary>
    protected override void OnDisable() => WatchFont();

    protected override void OnDestroy() => DestroyImmediate(_mesh);

    internal static void RebuildDirty()
    {
        // One text can move the letters of others that are done. Should the font's texture be too small for all, they wait.
        const int maximumRounds = 3;
        // If text B moves letters of the finished text A, A is queued again and rebuilt in the
        // second round. What is left after the last round stays in _dirty, still marked, for the
        // next call.
        for (int round = 0; _dirty.Count > 0 && round < maximumRounds; round++)
        {
            (_dirty, _rebuilding) = (_rebuilding, _dirty);
            // The lists were swapped first, so a text marked during this loop lands in the other
            // list and not in the one being walked.
            CanvasUpdates.ForEach(_rebuilding, static text => text.Rebuild());
            _rebuilding.Clear();
        }
    }

    private void Change<T>(ref T field, T value)
    {
        ThrowIfDestroyed();
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        MarkDirty();
    }

    private void MarkDirty()
    {
        if (_isDirty || !HasEnabled)
            return;
        _isDirty = true;
        _dirty.Add(this);
    }

    private void WatchFont() => _letters.Follow(HasEnabled ? Font : null);

    private void Rebuild()
    {
        // Cleared before Fill, so that a mark set during Fill can be seen below and queues the
        // text for another round.
        _isDirty = false;
        if (GameObject.GetComponent<MeshRenderer>() is not { } renderer)
            return;
        MeshFilter filter = GameObject.GetComponent<MeshFilter>() ?? GameObject.AddComponent<MeshFilter>()!;
        _mesh = Mesh.Writable(_mesh, "Text");
        // Without a font the mesh stays empty, and the old letters vanish.
        _mesh.Clear();
        if (Font is { } font)
        {
            Fill(font);
            if (_isDirty)
                Fill(font); // letters that were missing have moved those before them
            // The texture goes into the renderer's property block, not the material, so texts with
            // different fonts can share one material.
            _properties.Clear();
            _properties.SetTexture(MainTexture, font.Texture);
            renderer.SetPropertyBlock(_properties);
            if (renderer.SharedMaterial == null)
                renderer.SharedMaterial = font.Material != null ? font.Material : Graphic.DefaultMaterial;
        }
        filter.SharedMesh = _mesh;
    }

    private void Fill(Font font)
    {
        int size = _fontSize > 0 ? _fontSize : font.FontSize;
        _layout.Build(_text, new TextLayoutSettings
        {
            Font = font,
            Size = size,
            PixelsPerPoint = 1,
            Style = _fontStyle,
            Color = (Color32)_color,
            IsRichText = _richText,
            LineSpacing = _lineSpacing,
            TabSize = _tabSize,
            Width = float.PositiveInfinity,
        });

        float scale = UnitsPerPixel * _characterSize;
        // The anchor is read as a cell of a grid three wide: the remainder is the column, the
        // quotient the row. For value 5, width 100 and height 40 this gives column 2, row 1 and
        // the corner (-100, 20).
        var corner = new Vector2(-_layout.Width * ((int)_anchor % 3) / 2, _layout.Height * ((int)_anchor / 3) / 2);
        Corners.Clear();
        for (int l = 0; l < _layout.Lines.Count; l++)
        {
            int end = l + 1 < _layout.Lines.Count ? _layout.Lines[l + 1].FirstGlyph : _layout.Glyphs.Count;
            // The slack of a shorter line is shared out by alignment: at width 100, a line of 60
            // moves by 0, 20 or 40 for the values 0, 1 and 2.
            float indent = (_layout.Width - _layout.Lines[l].Width) * (int)_alignment / 2;
            for (int i = _layout.Lines[l].FirstGlyph; i < end; i++)
            {
                PlacedGlyph placed = _layout.Glyphs[i];
                Glyph glyph = placed.Cut(font.GetGlyph(placed.Shape, placed.Size, placed.Style));
                if (glyph.Uv.Width <= 0)
                    continue;

                // Whole pixels of the font: seen in its own size, a letter is as sharp as it was drawn.
                Vector2 pen = corner + placed.Pen + placed.Shape.Offset + new Vector2(indent, 0);
                Vector2 min = (new Vector2(MathF.Round(pen.X), MathF.Round(pen.Y)) + glyph.Vertices.Min) * scale;
                Corners.AddQuad(min, min + glyph.Vertices.Size * scale, placed.Color, glyph.Uv.Min, glyph.Uv.Max);
            }
        }
        // Rebuild sets _mesh before it calls Fill. The offset is passed unscaled, so the character
        // size does not change it.
        Corners.WriteTo(_mesh!, _offsetZ);
    }
}
