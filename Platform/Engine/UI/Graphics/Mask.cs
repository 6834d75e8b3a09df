/*
 * Gives each mask one stencil bit, chosen by how many masks lie above it. GetModifiedMaterial
 * makes two materials from the graphic's own: one sets the bit where the graphic is drawn, the
 * other goes to the canvas renderer as its pop material and takes the bit away again. Graphics
 * below call DepthOf and draw only where all the bits of their masks are set. Enabling or
 * disabling a mask changes that depth, so everything below is told to ask for its material again.
 */
using System.Numerics;
using Engine.Rendering;

namespace Engine.UI;

/// <summary>
/// Shows what is below it only where the graphic on its own object is. Masks inside masks use one bit of the stencil
/// buffer each, so at most eight can lie in one another.
/// </summary>
[SingleComponent]
[RequireComponent(typeof(RectTransform))]
public class Mask : UIComponent, IMaterialModifier, ICanvasRaycastFilter
{
    private const int MaximumDepth = 8;

    [Serialized] private bool _showMaskGraphic = true;
    /// <summary>
    /// Both materials are held on loan from StencilMaterials: each one taken is returned when it is
    /// replaced or when the mask is disabled.
    /// </summary>
    private Material? _maskMaterial;
    private Material? _unmaskMaterial;

    public bool ShowMaskGraphic
    {
        get => _showMaskGraphic;
        set
        {
            if (_showMaskGraphic == value)
                return;
            _showMaskGraphic = value;
            // The shape stays the same; only the colours that the mask's material writes change.
            if (Graphic is { } graphic)
                graphic.MarkMaterial();
        }
    }

    public Graphic? Graphic => GameObject.GetComponent<Graphic>();

    /// <summary>The mask is active; whether it has a graphic is not asked.</summary>
    public virtual bool MaskEnabled => IsActiveAndEnabled;

    /// <summary>
    /// A disabled mask lets all points through. An enabled one tests its rectangle, not the shape
    /// of its graphic.
    /// </summary>
    public virtual bool IsRaycastLocationValid(Vector2 screenPoint, Camera? eventCamera) =>
        !IsActiveAndEnabled || RectTools.Contains(RectTransform!, screenPoint, eventCamera);

    public virtual Material? GetModifiedMaterial(Material? baseMaterial)
    {
        if (!MaskEnabled || baseMaterial == null)
            return baseMaterial;
        int depth = DepthOf(Transform);
        // The depth leaves out this mask itself, so 0 to 7 are usable and the eighth mask takes
        // bit 128.
        if (depth >= MaximumDepth)
        {
            Log.Warning("Attempting to use a stencil mask with depth > 8", this);
            return baseMaterial;
        }

        // At depth 2 the bit is 4 and the outer bits are 3. Writing passes where the outer bits
        // equal 3 and leaves 7; erasing passes at the same places and puts 3 back.
        int bit = 1 << depth, outer = bit - 1;
        ColorWriteMask colors = ShowMaskGraphic ? ColorWriteMask.All : ColorWriteMask.None;
        var write = new StencilUse(bit | outer, StencilOperation.Replace, depth == 0 ? CompareFunction.Always : CompareFunction.Equal, outer, bit | outer, colors);
        var erase = new StencilUse(outer, StencilOperation.Replace, CompareFunction.Equal, outer, bit | outer, ColorWriteMask.None);
        // The outermost mask has no outer bits to compare, so it clears its own bit wherever it is
        // drawn.
        if (depth == 0)
            erase = new StencilUse(0, StencilOperation.Zero, CompareFunction.Always, 255, bit, ColorWriteMask.None);

        // The old materials go back only after the new ones are taken, so that a copy still wanted
        // is not given up in between.
        Material? oldMask = _maskMaterial, oldUnmask = _unmaskMaterial;
        _maskMaterial = StencilMaterials.Take(baseMaterial!, write);
        _unmaskMaterial = StencilMaterials.Take(baseMaterial!, erase);
        StencilMaterials.Return(oldMask);
        StencilMaterials.Return(oldUnmask);
        if (Graphic is { } graphic)
        {
            graphic.CanvasRenderer.HasPopInstruction = true;
            graphic.CanvasRenderer.PopMaterialCount = 1;
            graphic.CanvasRenderer.SetPopMaterial(_unmaskMaterial, 0);
        }
        return _maskMaterial;
    }

    /// <summary>The number of masks above an element, up to the canvas that sorts it.</summary>
    internal static int DepthOf(Transform element)
    {
        int depth = 0;
        for (Transform? level = Canvas.ParentInLayer(element); level != null; level = Canvas.ParentInLayer(level))
        {
            // A mask whose graphic is missing or inactive draws nothing into the stencil buffer;
            // counting it would hide everything below.
            if (level.GameObject.GetComponent<Mask>() is { MaskEnabled: true, Graphic.IsActiveAndEnabled: true })
                depth++;
        }
        return depth;
    }

    /// <summary>Everything below an object that masks can clip has another stencil state from now on.</summary>
    internal static void TellStencilChanged(GameObject root)
    {
        var graphics = new List<MaskableGraphic>();
        root.GetComponentsInChildren(graphics, includeInactive: true);
        foreach (MaskableGraphic graphic in graphics)
            graphic.RecalculateMasking();
    }

    protected override void OnEnable()
    {
        // The flag makes the graphic pass its base material on without a stencil test of its own,
        // as this mask adds that test itself. It is set before the graphics are told.
        if (Graphic is MaskableGraphic graphic)
            graphic.IsMaskingGraphic = true;
        TellStencilChanged(GameObject);
    }

    protected override void OnDisable()
    {
        if (Graphic is { } graphic)
        {
            if (graphic is MaskableGraphic maskable)
                maskable.IsMaskingGraphic = false;
            graphic.CanvasRenderer.HasPopInstruction = false;
            graphic.CanvasRenderer.PopMaterialCount = 0;
        }
        StencilMaterials.Return(_maskMaterial);
        StencilMaterials.Return(_unmaskMaterial);
        // Cleared so that a later call does not return the same materials a second time.
        _maskMaterial = _unmaskMaterial = null;
        TellStencilChanged(GameObject);
    }
}
