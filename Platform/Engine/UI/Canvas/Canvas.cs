using System.Numerics;
using Engine.UI;

namespace Engine;

/// <summary>
/// The surface that elements of the user interface are drawn on. The outermost canvas of a tree is its root: it sets
/// the mode and the scale for all of them; one further in can only have its own sorting.
/// </summary>
[SingleComponent]
[RequireComponent(typeof(RectTransform))]
public sealed class Canvas : Behaviour
{
    private static readonly List<Canvas> EnabledCanvases = [];

    [Serialized] private CanvasRenderMode _renderMode = CanvasRenderMode.WorldSpace;
    [Serialized] private Camera? _worldCamera;
    [Serialized] private float _planeDistance = 100;
    [Serialized] private bool _overrideSorting;
    [Serialized] private int _sortingOrder;
    [Serialized] private int _sortingLayerId;
    [Serialized] private bool _pixelPerfect;
    [Serialized] private float _scaleFactor = 1;
    [Serialized] private float _referencePixelsPerUnit = 100;
    private CanvasPainter? _painter;

    /// <summary>The scale is that of a scaler, and goes with it.</summary>
    [Serialized] private bool _isScaled;

    /// <summary>The own place of a canvas that has not been shown on the screen yet, and the one that it has there.</summary>
    [Serialized] private (RectPose Own, RectPose OnScreen)? _unshown;

    /// <summary>The default UI material's shader reads the colour and the first texture coordinates only.</summary>
    [field: Serialized]
    public CanvasShaderChannels AdditionalShaderChannels
    {
        get;
        set
        {
            field = value;
            MarkStructureChanged(Transform);
        }
    }

    public CanvasRenderMode RenderMode
    {
        get => IsRootCanvas ? _renderMode : RootCanvas.RenderMode;
        set
        {
            _renderMode = value;
            MarkStructureChanged(Transform);
            FitToScreen();
        }
    }

    public Camera? WorldCamera
    {
        get => _worldCamera;
        set
        {
            _worldCamera = value;
            MarkStructureChanged(Transform);
            FitToScreen();
        }
    }

    /// <summary>How far in front of its camera a canvas of camera mode stands.</summary>
    public float PlaneDistance
    {
        get => _planeDistance;
        set
        {
            _planeDistance = value;
            FitToScreen();
        }
    }

    public bool OverrideSorting
    {
        get => _overrideSorting;
        set => ChangeForAll(ref _overrideSorting, value);
    }

    public int SortingOrder
    {
        get => _sortingOrder;
        set
        {
            _sortingOrder = value;
            MarkStructureChanged(Transform);
        }
    }

    public int SortingLayerId
    {
        get => _sortingLayerId;
        set
        {
            if (SortingLayers.ToName(value).Length == 0)
                return; // there is no such layer
            _sortingLayerId = value;
            MarkStructureChanged(Transform);
        }
    }

    public string SortingLayerName
    {
        get => SortingLayers.ToName(_sortingLayerId);
        set => SortingLayerId = SortingLayers.FromName(value);
    }

    /// <summary>The place of the sorting layer among all layers, which is its id.</summary>
    public int CachedSortingLayerValue => _sortingLayerId;

    /// <summary>Elements stand on whole pixels.</summary>
    public bool PixelPerfect
    {
        get => IsRootCanvas || OverridePixelPerfect ? _pixelPerfect : RootCanvas.PixelPerfect;
        set => ChangeForAll(ref _pixelPerfect, value);
    }

    [field: Serialized]
    public bool OverridePixelPerfect
    {
        get;
        set => ChangeForAll(ref field, value);
    }

    /// <summary>Screen pixels for each unit of the canvas.</summary>
    public float ScaleFactor
    {
        get => IsRootCanvas ? _scaleFactor : RootCanvas.ScaleFactor;
        set
        {
            if (value == _scaleFactor || value is not (> 0 and < float.PositiveInfinity))
                return;
            _isScaled = false;
            ChangeForAll(ref _scaleFactor, value);
            TakePlace();
        }
    }

    public float ReferencePixelsPerUnit
    {
        get => IsRootCanvas ? _referencePixelsPerUnit : RootCanvas.ReferencePixelsPerUnit;
        set => ChangeForAll(ref _referencePixelsPerUnit, value);
    }

    // Only stored: there is one display, no grid sorting and no rendering apart from the frame's.
    [field: Serialized]
    public float NormalizedSortingGridSize { get; set; } = 0.1f;

    [field: Serialized]
    public int TargetDisplay { get; set; }

    [field: Serialized]
    public bool VertexColorAlwaysGammaSpace { get; set; }

    [field: Serialized]
    public StandaloneResize UpdateRectTransformForStandalone { get; set; }

    public bool IsRootCanvas => ReferenceEquals(RootCanvas, this);

    /// <summary>The outermost canvas of the tree. While it is switched off, none of the others is drawn.</summary>
    public Canvas RootCanvas
    {
        get
        {
            Canvas root = this;
            for (Transform? level = Transform.Parent; level != null; level = level.Parent)
                root = On(level).Alive() ?? root;
            return root;
        }
    }

    /// <summary>The place among all root canvases in drawing order.</summary>
    public int RenderOrder => CanvasUpdates.OrderOf(RootCanvas);

    /// <summary>The part of the screen that the canvas covers, in pixels.</summary>
    public Rect PixelRect
    {
        get
        {
            Canvas root = RootCanvas;
            if (root._renderMode == CanvasRenderMode.WorldSpace)
                return root.RectTransform.Rect;
            return root.PaintingCamera is { } camera ? camera.PixelRect : new Rect(0, 0, Screen.Width, Screen.Height);
        }
    }

    public Vector2 RenderingDisplaySize => new(Screen.Width, Screen.Height);

    internal static List<Canvas> All => EnabledCanvases;

    internal RectTransform RectTransform => (RectTransform)Transform;

    private bool IsOnScreen => _renderMode != CanvasRenderMode.WorldSpace && !GameObject.IsTemplate && IsRootCanvas;

    private RectPose OwnPlace
    {
        get
        {
            var now = RectPose.Of(RectTransform);
            return _unshown is { } places ? now.Undo(places.Own, places.OnScreen) : now;
        }
    }

    /// <summary>The canvas whose sorting the own elements have: this one, or the one further out that they are drawn with.</summary>
    internal Canvas SortingCanvas
    {
        get
        {
            Canvas sorting = this;
            for (Transform? level = Transform.Parent; level != null && !sorting._overrideSorting; level = level.Parent)
                sorting = On(level).Alive() ?? sorting;
            return sorting;
        }
    }

    internal CanvasPainter Painter => _painter ??= new CanvasPainter(this);

    /// <summary>The camera of a canvas of camera mode; without one the canvas lies over the frame.</summary>
    internal Camera? PaintingCamera =>
        _renderMode == CanvasRenderMode.ScreenSpaceCamera && _worldCamera != null ? _worldCamera : null;

    internal bool IsOverlay => _renderMode != CanvasRenderMode.WorldSpace && PaintingCamera == null;

    /// <summary>Below 0 when the first is drawn before the second, 0 when their sorting is the same.</summary>
    internal static int CompareSorting(Canvas a, Canvas b)
    {
        int layers = a.CachedSortingLayerValue.CompareTo(b.CachedSortingLayerValue);
        return layers != 0 ? layers : a.SortingOrder.CompareTo(b.SortingOrder);
    }

    /// <summary>Brings layout, graphics and clipping of all canvases up to date now.</summary>
    public static void UpdateAll() => CanvasUpdates.Run();

    /// <summary>The nearest active canvas at or above an element.</summary>
    internal static Canvas? Above(Transform element)
    {
        for (Transform? level = element; level != null; level = level.Parent)
        {
            if (level.GameObject.GetComponent<Canvas>() is { IsActiveAndEnabled: true } canvas)
                return canvas;
        }
        return null;
    }

    /// <summary>
    /// The parent of an element, as long as both are drawn together: what lies above a root canvas, or above one that sorts
    /// itself, masks nothing below it.
    /// </summary>
    internal static Transform? ParentInLayer(Transform element) =>
        On(element) is { IsActiveAndEnabled: true } canvas && (canvas._overrideSorting || canvas.IsRootCanvas) ? null : element.Parent;

    /// <summary>Elements under a canvas came, went, changed places or settings that sort them.</summary>
    internal static void MarkStructureChanged(Transform element)
    {
        if (EnabledCanvases.Count > 0 && Above(element) is { } canvas)
            canvas.RootCanvas.Painter.MarkStructureChanged();
    }

    /// <summary>The canvas is gone, or is no root any more.</summary>
    internal void ReleasePainter()
    {
        _painter?.Release();
        _painter = null;
    }

    internal static void MarkContentChanged(CanvasRenderer element) => element.Painter?.MarkContentChanged(element);

    /// <summary>
    /// A root canvas on the screen has the scale, the size and the place of its screen or its camera's picture; also a hidden
    /// one, so that what is put on it before it is shown stays there. Listeners of its elements may destroy it meanwhile.
    /// </summary>
    internal void FitToScreen()
    {
        if (HasEnded || GameObject.IsTemplate)
            return;
        TakeScale();
        TakePlace();
    }

    /// <summary>The canvas is shown as it stands: from now on it keeps the screen's size wherever it goes.</summary>
    internal void Settle()
    {
        TakeScale();
        if (this == null)
            return;
        if (IsOnScreen)
            CoverScreen();
        else
            LeaveScreen();
        _unshown = null;
    }

    /// <summary>Gives a canvas that has not been shown yet its own place again, with what has been changed there meanwhile. False for others.</summary>
    internal bool LeaveScreen()
    {
        if (_unshown is null)
            return false;
        RectPose own = OwnPlace;
        _unshown = null;
        own.ApplyTo(RectTransform);
        return true;
    }

    private void TakeScale()
    {
        if (!IsRootCanvas)
            return;
        if (GameObject.GetComponent<CanvasScaler>() is { Enabled: true, HasEnded: false } scaler)
        {
            scaler.Apply();
            _isScaled = true;
        }
        else if (_isScaled)
            (_isScaled, ScaleFactor, ReferencePixelsPerUnit) = (false, 1, 100);
    }

    private void TakePlace()
    {
        if (this == null)
            return;
        if (!IsOnScreen)
        {
            LeaveScreen();
            return;
        }
        RectPose own = OwnPlace;
        CoverScreen();
        if (this != null)
            _unshown = (own, RectPose.Of(RectTransform));
    }

    private void CoverScreen()
    {
        RectTransform rect = RectTransform;
        Vector2 pixels = PixelRect.Size;
        rect.SetShape(Vector2.Zero, Vector2.Zero, new Vector2(0.5f), pixels / _scaleFactor);
        if (rect == null)
            return;
        if (PaintingCamera is not { } camera)
        {
            SetPose(rect, new Vector3(pixels / 2, 0), Quaternion.Identity, _scaleFactor);
            return;
        }

        // As large as the camera's picture is at that distance.
        float height = camera.Orthographic
            ? camera.OrthographicSize * 2
            : 2 * _planeDistance * MathF.Tan(camera.FieldOfView * MathF.PI / 360);
        Transform eye = camera.Transform;
        SetPose(rect, eye.Position + eye.Forward * _planeDistance, eye.Rotation, height / pixels.Y * _scaleFactor);
    }

    protected override void Awake() => FitAllBelow();

    protected override void OnEnable()
    {
        EnabledCanvases.Add(this);
        FitToScreen();
        TellHierarchyChanged();
    }

    protected override void OnDisable()
    {
        EnabledCanvases.Remove(this);
        ReleasePainter();
        TellHierarchyChanged();
    }

    /// <summary>One that was switched off has hidden what lies on it until now.</summary>
    protected override void OnDestroy()
    {
        if (this == null || GameObject.IsEnding)
            return;
        LeaveScreen();
        if (this != null && !Enabled)
            TellHierarchyChanged();
        if (this != null)
            FitAllBelow();
    }

    protected override void OnTransformParentChanged()
    {
        FitToScreen();
        TellHierarchyChanged();
    }

    /// <summary>Canvases further in, hidden ones too, are roots once this one has gone, and none once it has come.</summary>
    private void FitAllBelow()
    {
        List<Canvas> canvases = [];
        GameObject.GetComponentsInChildren(canvases, includeInactive: true);
        CanvasUpdates.ForEach(canvases, static canvas => canvas.FitToScreen());
    }

    /// <summary>One that is being destroyed is still attached while the elements below it hear of that.</summary>
    private static Canvas? On(Transform level) => level.GameObject.GetComponent<Canvas>() is { HasEnded: false } canvas ? canvas : null;

    private static void SetPose(RectTransform rect, Vector3 position, Quaternion rotation, float scale)
    {
        if (rect.Position != position)
            rect.Position = position;
        if (rect.Rotation != rotation)
            rect.Rotation = rotation;
        if (rect.LocalScale != new Vector3(scale))
            rect.LocalScale = new Vector3(scale);
    }

    /// <summary>All elements are built anew: texts and borders are drawn for their pixels, and sorting decides which masks count.</summary>
    private void ChangeForAll<T>(ref T field, T value) where T : IEquatable<T>
    {
        if (field.Equals(value))
            return;
        field = value;
        if (IsActiveAndEnabled)
            TellHierarchyChanged();
    }

    private void TellHierarchyChanged()
    {
        if (this == null)
            return;
        MarkStructureChanged(Transform);
        UIComponent.TellAll(GameObject, static element => element.CallOnCanvasHierarchyChanged());
    }
}
