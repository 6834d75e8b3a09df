using System.Numerics;
using Engine.Rendering;

namespace Engine.UI;

/// <summary>A graphic that masks above it can clip: stencil masks by its material, rectangle masks by its renderer.</summary>
public abstract class MaskableGraphic : Graphic, IMaterialModifier
{
    [Serialized] private bool _maskable = true;
    private RectMask2D? _clipper;
    private Material? _stencilMaterial;

    /// <summary>The copy that somebody has asked for last of a material that is not the graphic's own.</summary>
    private Material? _otherStencilMaterial;

    /// <summary>Told the new state each time a rectangle mask culls the graphic or brings it back.</summary>
    public UIEvent<bool> CullStateChanged { get; } = new();

    public bool Maskable
    {
        get => _maskable;
        set
        {
            if (_maskable == value)
                return;
            _maskable = value;
            RecalculateMasking();
            RecalculateClipping();
        }
    }

    /// <summary>The graphic is the shape of a mask.</summary>
    public bool IsMaskingGraphic { get; set; }

    public virtual Material? GetModifiedMaterial(Material? baseMaterial)
    {
        ref Material? taken = ref ReferenceEquals(baseMaterial, Material) ? ref _stencilMaterial : ref _otherStencilMaterial;
        Material? old = taken;
        taken = null;
        int depth = Maskable ? Mask.DepthOf(Transform) : 0;
        Material? material = baseMaterial;
        if (depth > 0 && baseMaterial != null && !IsMaskingGraphic)
        {
            int bits = (1 << depth) - 1;
            taken = StencilMaterials.Take(
                baseMaterial!,
                new StencilUse(bits, StencilOperation.Keep, CompareFunction.Equal, bits, 0, ColorWriteMask.All));
            material = taken;
        }
        StencilMaterials.Return(old);
        return material;
    }

    /// <summary>Keeps the graphic from being drawn when it lies wholly outside a rectangle in the root canvas's space.</summary>
    public virtual void Cull(Rect clipRect, bool isValid) => SetCulled(!isValid || !clipRect.Overlaps(RectOnCanvas()));

    public virtual void SetClipRect(Rect clipRect, bool isValid)
    {
        if (isValid)
            CanvasRenderer.EnableRectClipping(clipRect);
        else
            CanvasRenderer.DisableRectClipping();
    }

    public virtual void SetClipSoftness(Vector2 softness) => CanvasRenderer.ClippingSoftness = softness;

    /// <summary>Finds the rectangle mask that the graphic belongs to.</summary>
    public virtual void RecalculateClipping()
    {
        RectMask2D? clipper = Maskable && IsActiveAndEnabled ? RectMask2D.Above(this) : null;
        if (ReferenceEquals(clipper, _clipper))
            return;
        if (_clipper != null)
            _clipper!.Remove(this);
        _clipper = clipper;
        if (clipper != null)
            clipper.Add(this);
    }

    public virtual void RecalculateMasking() => MarkMaterial();

    /// <summary>A listener may destroy the graphic.</summary>
    internal void SetCulled(bool cull)
    {
        if (CanvasRenderer.Cull == cull)
            return;
        CanvasRenderer.Cull = cull;
        CullStateChanged.Invoke(cull);
        if (!IsDestroyed)
            OnCullingChanged();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        RecalculateClipping();
        if (!IsActiveAndEnabled)
            return; // a listener of its marks has switched it off or destroyed it
        IsMaskingGraphic |= GameObject.GetComponent<Mask>() is { IsActiveAndEnabled: true };
        if (IsMaskingGraphic)
            Mask.TellStencilChanged(GameObject);
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        RecalculateClipping();
        StencilMaterials.Return(_stencilMaterial);
        StencilMaterials.Return(_otherStencilMaterial);
        _stencilMaterial = _otherStencilMaterial = null;
        if (IsMaskingGraphic && !IsDestroyed) // by a listener of its culling
            Mask.TellStencilChanged(GameObject);
    }

    protected override void OnTransformParentChanged()
    {
        base.OnTransformParentChanged();
        RecalculateClipping();
    }

    protected override void OnCanvasHierarchyChanged()
    {
        base.OnCanvasHierarchyChanged();
        RecalculateClipping();
    }

    /// <summary>Without the last fraction of a pixel: what only touches a clip rectangle lies outside, also while the canvas moves.</summary>
    private Rect RectOnCanvas()
    {
        if (Canvas.Alive()?.RootCanvas is not { } root)
            return default;
        Rect rect = RectMask2D.OnCanvas(RectTransform!, RectTransform!.Rect, root);
        float edge = root.Painter.Tolerance;
        return new Rect(rect.X + edge, rect.Y + edge, rect.Width - 2 * edge, rect.Height - 2 * edge);
    }
}
