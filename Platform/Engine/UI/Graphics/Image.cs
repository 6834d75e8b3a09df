/*
 * Holds the settings of an image, tells the layout its preferred size and decides whether a point
 * hits it. Most setters go through Change, which marks the vertices only when a value differs,
 * while the sprite setters mark everything because the texture may change too. Loaded values
 * bypass the setters, so OnAfterDeserialize brings the fill settings back into range. Hit testing
 * runs the drawing backwards, from a screen point to a texel, and must follow the same rules for
 * borders, tiles and proportions as the mesh.
 */
using System.Numerics;

namespace Engine.UI;

/// <summary>Shows a sprite, or a plain rectangle without one.</summary>
public partial class Image : MaskableGraphic, ILayoutElement, ICanvasRaycastFilter
{
    [Serialized] private Sprite? _sprite;
    [Serialized] private ImageType _type;
    [Serialized] private bool _preserveAspect;
    [Serialized] private bool _fillCenter = true;
    [Serialized] private FillMethod _fillMethod = FillMethod.Radial360;
    [Serialized] private float _fillAmount = 1;
    [Serialized] private bool _fillClockwise = true;
    [Serialized] private int _fillOrigin;
    [Serialized] private bool _useSpriteMesh;
    [Serialized] private float _pixelsPerUnitMultiplier = 1;
    [Serialized] private float _alphaHitThreshold;
    private Sprite? _overrideSprite;
    private bool _toldOfUnreadable;

    public Sprite? Sprite
    {
        // A sprite that compares equal to null is handed out as a real null, because the "is { }"
        // patterns in this class test the reference alone and call no operator.
        get => _sprite != null ? _sprite : null;
        set
        {
            if (ReferenceEquals(_sprite, value))
                return;
            _sprite = value;
            MarkAll();
        }
    }

    /// <summary>Shown in place of the sprite while it is set; reading it gives what is shown.</summary>
    public Sprite? OverrideSprite
    {
        get => _overrideSprite != null ? _overrideSprite : Sprite;
        set
        {
            if (ReferenceEquals(_overrideSprite, value))
                return;
            _overrideSprite = value;
            MarkAll();
        }
    }

    public ImageType Type
    {
        get => _type;
        set => Change(ref _type, value);
    }

    /// <summary>A simple or filled image keeps the sprite's shape inside its rectangle.</summary>
    public bool PreserveAspect
    {
        get => _preserveAspect;
        set => Change(ref _preserveAspect, value);
    }

    public bool FillCenter
    {
        get => _fillCenter;
        set => Change(ref _fillCenter, value);
    }

    public FillMethod FillMethod
    {
        get => _fillMethod;
        set
        {
            if (_fillMethod == value)
                return;
            // What an origin means depends on the method, so it does not carry over. Callers
            // therefore set the method first and the origin second.
            _fillOrigin = 0;
            Change(ref _fillMethod, value);
        }
    }

    public float FillAmount
    {
        get => _fillAmount;
        // A radial fill relies on this range: the sweep is multiplied by it and must stay within
        // one turn.
        set => Change(ref _fillAmount, Math.Clamp(value, 0, 1));
    }

    public bool FillClockwise
    {
        get => _fillClockwise;
        set => Change(ref _fillClockwise, value);
    }

    public int FillOrigin
    {
        get => _fillOrigin;
        set => Change(ref _fillOrigin, value);
    }

    /// <summary>A simple image draws the sprite's own outline in place of a rectangle.</summary>
    public bool UseSpriteMesh
    {
        get => _useSpriteMesh;
        set => Change(ref _useSpriteMesh, value);
    }

    public float PixelsPerUnitMultiplier
    {
        get => _pixelsPerUnitMultiplier;
        // The lower limit keeps this setter from bringing the scale to zero, by which border and
        // tile sizes are divided.
        set => Change(ref _pixelsPerUnitMultiplier, Math.Max(0.01f, value));
    }

    /// <summary>Points where the sprite is more transparent do not hit. Above 0 the texture must be readable.</summary>
    public float AlphaHitThreshold
    {
        get => _alphaHitThreshold;
        set => _alphaHitThreshold = value;
    }

    public bool HasBorder => OverrideSprite is { } sprite && sprite.Border != Vector4.Zero;

    /// <summary>Pixels of the sprite for each unit of the canvas.</summary>
    public float PixelsPerUnit =>
        (OverrideSprite is { } sprite ? sprite.PixelsPerUnit : 100) / (Canvas is { } canvas ? canvas.ReferencePixelsPerUnit : 100);

    /// <summary>
    /// Without a sprite the material's own texture is used, and failing that plain white, which
    /// leaves the image's colour as it is.
    /// </summary>
    public override Texture? MainTexture =>
        OverrideSprite is { } sprite ? sprite.Texture : base.Material is { } material && material.MainTexture != null ? material.MainTexture : Texture2D.White;

    public float MinWidth => 0;

    /// <summary>
    /// Uses PixelsPerUnit without the multiplier, which affects only borders and tiles. A sprite
    /// 200 pixels wide at 200 pixels per unit, on a canvas with a reference of 100, prefers 200 / 2
    /// = 100 units.
    /// </summary>
    public float PreferredWidth => OverrideSprite is { } sprite ? sprite.Rect.Width / PixelsPerUnit : 0;

    public float FlexibleWidth => -1;

    public float MinHeight => 0;

    public float PreferredHeight => OverrideSprite is { } sprite ? sprite.Rect.Height / PixelsPerUnit : 0;

    public float FlexibleHeight => -1;

    public int LayoutPriority => 0;

    /// <summary>
    /// The scale for borders and tiles, shared by the mesh and MapToSprite. A multiplier of 2
    /// halves their size on the canvas.
    /// </summary>
    private float ScaledPixelsPerUnit => PixelsPerUnit * _pixelsPerUnitMultiplier;

    /// <summary>
    /// Nothing to prepare: the preferred sizes are worked out each time they are read.
    /// </summary>
    public void CalculateLayoutInputHorizontal()
    {
    }

    public void CalculateLayoutInputVertical()
    {
    }

    /// <summary>Puts settings that were loaded in order: an origin that the fill method does not have becomes 0.</summary>
    public virtual void OnAfterDeserialize()
    {
        int origins = _fillMethod is FillMethod.Horizontal or FillMethod.Vertical ? 2 : 4;
        // The cast turns a negative origin into a very large number, so one comparison covers both
        // ends of the range.
        if ((uint)_fillOrigin >= (uint)origins)
            _fillOrigin = 0;
        _fillAmount = Math.Clamp(_fillAmount, 0, 1);
    }

    /// <summary>The sprite is drawn as it is: there is nothing to turn off but what a change of its texture would keep.</summary>
    public void DisableSpriteOptimizations() => MarkAll();

    public override void SetNativeSize()
    {
        if (OverrideSprite is not { } sprite)
            return;
        RectTransform rect = RectTransform!;
        // The anchors are brought together first, so that SizeDelta is the full size and not an
        // addition to a stretched one.
        rect.AnchorMax = rect.AnchorMin;
        rect.SizeDelta = sprite.Rect.Size / PixelsPerUnit;
        MarkAll();
    }

    public virtual bool IsRaycastLocationValid(Vector2 screenPoint, Camera? eventCamera)
    {
        // With no threshold, or without a texture to look at, the whole rectangle counts as hit.
        if (_alphaHitThreshold <= 0 || OverrideSprite is not { Texture: { } texture } sprite)
            return true;
        if (_alphaHitThreshold > 1 || !RectTools.TryGetLocalPoint(RectTransform!, screenPoint, eventCamera, out Vector2 point))
            return false;
        // Without pixels to read, the image hits everywhere, as if it had no threshold. The error
        // is logged once for each component.
        if (!texture.IsReadable)
        {
            if (!_toldOfUnreadable) // a pointer that rests on it asks in every frame
                Log.Error($"Using alphaHitTestMinimumThreshold greater than 0 on Image whose sprite texture cannot be read: {texture.Name}", this);
            _toldOfUnreadable = true;
            return true;
        }
        // The mesh is fitted in the same way, so the empty room beside a preserved sprite is not
        // taken for part of its stretch.
        Rect area = PreservedRect(RectTransform!.Rect);
        Vector2 part = MapToSprite((point - area.Min) / area.Size, area.Size, sprite);
        Rect source = sprite.TextureRect;
        Vector2 texel = (source.Min + part * source.Size) * texture.TexelSize;
        // A rectangle without width or height divides by zero above. The sum is not finite if
        // either coordinate is not, and such a point does not hit.
        return float.IsFinite(texel.X + texel.Y) && texture.GetPixelBilinear(texel.X, texel.Y).A >= _alphaHitThreshold;
    }

    internal override void NameAssets(AssetSearch search)
    {
        base.NameAssets(search);
        // The override, unlike the sprite field, is not marked as serialized and is added here by
        // hand.
        search.Add(_overrideSprite);
    }

    /// <summary>Where in the sprite (0 to 1) a part of the rectangle comes from.</summary>
    private Vector2 MapToSprite(Vector2 part, Vector2 size, Sprite sprite)
    {
        if (_type is ImageType.Simple or ImageType.Filled)
            return part;
        Vector2 spriteSize = sprite.Rect.Size;
        // Both are in sprite pixels as drawn, so they can be compared with the borders directly.
        Vector2 pixels = part * size * ScaledPixelsPerUnit, rectPixels = size * ScaledPixelsPerUnit;
        for (int axis = 0; axis < 2; axis++)
        {
            float low = axis == 0 ? sprite.Border.X : sprite.Border.Y, high = axis == 0 ? sprite.Border.Z : sprite.Border.W;
            float position = pixels[axis], middle = spriteSize[axis] - low - high;
            // Borders are measured from their own end; the middle is stretched or repeated. Take a
            // sprite of 100 with borders of 20, drawn 300 pixels wide. Position 290 gives 1 - 10 /
            // 100 = 0.9. Position 150 gives (20 + 130 / 260 * 60) / 100 = 0.5 when sliced, and (20
            // + 130 % 60) / 100 = 0.3 when tiled.
            if (position <= low)
                part[axis] = position / spriteSize[axis];
            else if (rectPixels[axis] - position <= high)
                part[axis] = 1 - (rectPixels[axis] - position) / spriteSize[axis];
            else if (_type == ImageType.Sliced)
                part[axis] = (low + (position - low) / (rectPixels[axis] - low - high) * middle) / spriteSize[axis];
            else
                part[axis] = middle <= 0 ? 0 : (low + (position - low) % middle) / spriteSize[axis];
        }
        return part;
    }

    /// <summary>
    /// Marks only the vertices, so it suits settings that change the mesh but neither texture nor
    /// material.
    /// </summary>
    private void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        MarkVertices();
    }
}
