using System.Numerics;

namespace Engine.UI;

/// <summary>
/// The base of everything that is seen on a canvas. Changes mark the graphic dirty; it rebuilds its mesh and material
/// with the next update of the canvases.
/// </summary>
[RequireComponent(typeof(CanvasRenderer))]
[RequireComponent(typeof(RectTransform))]
[SingleComponent]
public abstract class Graphic : UIComponent
{
    private static VertexHelper? _freeMesh;
    private static Material? _defaultMaterial;

    [Serialized] private Color _color = Color.White;
    [Serialized] private Material? _material;
    [Serialized] private bool _raycastTarget = true;
    [Serialized] private Vector4 _raycastPadding;
    private Canvas? _canvas;
    private CanvasRenderer? _renderer;
    private bool _verticesDirty;
    private bool _materialDirty;
    private bool _queued;

    /// <summary>Null when the content has no shader "UI/Default": then nothing of the user interface is drawn.</summary>
    public static Material? DefaultMaterial
    {
        get
        {
            if (_defaultMaterial == null && Shader.Find("UI/Default") is { } shader)
                _defaultMaterial = new Material(shader) { Name = "Default UI Material" };
            return _defaultMaterial;
        }
    }

    /// <summary>Run inside the call that marks the graphic.</summary>
    public event Action? LayoutMarked;

    public event Action? VerticesMarked;

    public event Action? MaterialMarked;

    public virtual Color Color
    {
        get => _color;
        set
        {
            if (_color == value)
                return;
            _color = value;
            MarkVertices();
        }
    }

    /// <summary>Pointers find the graphic.</summary>
    public virtual bool RaycastTarget
    {
        get => _raycastTarget;
        set => _raycastTarget = value;
    }

    /// <summary>Moves the edges that pointers see inwards: left, bottom, right, top.</summary>
    public Vector4 RaycastPadding
    {
        get => _raycastPadding;
        set => _raycastPadding = value;
    }

    public virtual Material? Material
    {
        get => _material != null ? _material : GraphicDefaultMaterial;
        set
        {
            if (ReferenceEquals(_material, value))
                return;
            _material = value;
            MarkMaterial();
        }
    }

    /// <summary>What the graphic is drawn with while it has no material of its own.</summary>
    public virtual Material? GraphicDefaultMaterial => DefaultMaterial;

    /// <summary>The material after all modifiers on the object.</summary>
    public virtual Material? MaterialForRendering
    {
        get
        {
            Material? material = Material;
            foreach (Component component in GameObject.ComponentList)
            {
                if (component is IMaterialModifier modifier and Behaviour { IsActiveAndEnabled: true })
                    material = modifier.GetModifiedMaterial(material);
            }
            return material;
        }
    }

    public virtual Texture? MainTexture => Texture2D.White;

    public Canvas? Canvas => _canvas != null && _canvas!.IsActiveAndEnabled ? _canvas : _canvas = Canvas.Above(Transform);

    public CanvasRenderer CanvasRenderer =>
        _renderer != null ? _renderer! : _renderer = GameObject.GetComponent<CanvasRenderer>() ?? GameObject.AddComponent<CanvasRenderer>()!;

    public int Depth => CanvasRenderer.AbsoluteDepth;

    /// <summary>The rectangle to draw in, on whole pixels where the canvas asks for it.</summary>
    public Rect PixelAdjustedRect =>
        Canvas is { PixelPerfect: true } canvas && canvas.ScaleFactor != 0 ? RectTools.PixelAdjust(RectTransform!, canvas) : RectTransform!.Rect;

    /// <summary>What the control that the graphic belongs to does to its mesh, before the modifiers on its object.</summary>
    internal IMeshModifier? OwnerModifier { get; set; }

    public void MarkAll()
    {
        MarkLayout();
        MarkVertices();
        MarkMaterial();
    }

    public virtual void MarkLayout()
    {
        if (!IsActiveAndEnabled)
            return;
        LayoutRebuild.Mark(RectTransform);
        LayoutMarked?.Invoke();
    }

    public virtual void MarkVertices()
    {
        if (!IsActiveAndEnabled)
            return;
        _verticesDirty = true;
        Queue();
        VerticesMarked?.Invoke();
    }

    public virtual void MarkMaterial()
    {
        if (!IsActiveAndEnabled)
            return;
        _materialDirty = true;
        Queue();
        MaterialMarked?.Invoke();
    }

    /// <summary>Nothing is kept for pointers that could be out of date.</summary>
    public void MarkRaycast()
    {
    }

    /// <summary>The element is drawn again after it was culled: what it missed is made up for.</summary>
    public virtual void OnCullingChanged()
    {
        if (!CanvasRenderer.Cull && (_verticesDirty || _materialDirty))
            Queue();
    }

    /// <summary>Gives the rectangle the size of the content. A plain graphic has none.</summary>
    public virtual void SetNativeSize()
    {
    }

    /// <summary>Whether a screen point hits the graphic, by the filters on its object and above it, up to the canvas that sorts it, and by the groups.</summary>
    public virtual bool Raycast(Vector2 screenPoint, Camera? eventCamera)
    {
        if (!IsActiveAndEnabled || !CanvasGroup.LetsPointersFind(Transform))
            return false;
        for (Transform? level = Transform; level != null; level = Canvas.ParentInLayer(level))
        {
            foreach (Component component in level.GameObject.ComponentList)
            {
                if (component is ICanvasRaycastFilter filter and Behaviour { IsActiveAndEnabled: true } && !filter.IsRaycastLocationValid(screenPoint, eventCamera))
                    return false;
            }
        }
        return true;
    }

    /// <summary>Fades the renderer's colour, not the graphic's own, to a target. Duration 0 sets it at once.</summary>
    public virtual void CrossFadeColor(Color target, float seconds, bool ignoreTimeScale, bool useAlpha, bool useRgb)
    {
        if (!useAlpha && !useRgb)
            return;
        Color from = CanvasRenderer.Color;
        var to = new Color(useRgb ? target.R : from.R, useRgb ? target.G : from.G, useRgb ? target.B : from.B, useAlpha ? target.A : from.A);
        ColorFades.Start(this, from, to, seconds, ignoreTimeScale);
    }

    internal void Rebuild()
    {
        _queued = false;
        if (!IsActiveAndEnabled || CanvasRenderer.Cull)
            return;
        if (_verticesDirty)
        {
            _verticesDirty = false;
            UpdateGeometry();
        }
        if (_materialDirty && IsActiveAndEnabled)
        {
            _materialDirty = false;
            UpdateMaterial();
        }
    }

    /// <summary>Builds the mesh. The helper serves one graphic after the other and is only valid during the call.</summary>
    protected virtual void PopulateMesh(VertexHelper mesh)
    {
        Rect rect = PixelAdjustedRect;
        mesh.AddQuad(rect.Min, rect.Max, (Color32)Color, Vector2.Zero, Vector2.One);
    }

    protected virtual void UpdateMaterial()
    {
        CanvasRenderer renderer = CanvasRenderer;
        renderer.MaterialCount = 1;
        renderer.SetMaterial(MaterialForRendering, 0);
        renderer.SetTexture(MainTexture);
    }

    protected virtual void UpdateGeometry()
    {
        // A callback from within may have another graphic built at once: that one needs a helper of its own.
        VertexHelper mesh = _freeMesh ?? new VertexHelper();
        _freeMesh = null;
        mesh.Clear();
        try
        {
            Rect rect = RectTransform!.Rect;
            if (rect.Width >= 0 && rect.Height >= 0)
                PopulateMesh(mesh);
            OwnerModifier?.ModifyMesh(mesh);
            for (int i = 0; !IsDestroyed && i < GameObject.ComponentList.Count; i++)
            {
                if (GameObject.ComponentList[i] is IMeshModifier modifier and Behaviour { IsActiveAndEnabled: true })
                    modifier.ModifyMesh(mesh);
            }
            if (IsActiveAndEnabled) // a callback that changes the mesh may end the graphic
                CanvasRenderer.SetGeometry(mesh.Vertices, mesh.Indices);
        }
        finally
        {
            _freeMesh = mesh;
        }
    }

    protected override void OnEnable()
    {
        _canvas = null;
        GraphicRegistry.Add(this);
        MarkAll();
    }

    protected override void OnDisable()
    {
        GraphicRegistry.Remove(this);
        ColorFades.Finish(this);
        CanvasRenderer.Clear();
        LayoutRebuild.Mark(RectTransform);
    }

    protected override void OnDimensionsChanged()
    {
        MarkVertices();
        MarkLayout();
    }

    protected override void OnTransformParentChanged()
    {
        _canvas = null;
        MarkAll();
    }

    protected override void OnCanvasHierarchyChanged()
    {
        _canvas = null;
        MarkAll();
    }

    private void Queue()
    {
        if (_queued)
            return;
        _queued = true;
        CanvasUpdates.Add(this);
    }
}
