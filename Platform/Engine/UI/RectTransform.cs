using System.Numerics;
using Engine.UI;

namespace Engine;

/// <summary>
/// The transform of an element of the user interface: a rectangle that hangs between two anchors in the rectangle of
/// its parent. Anchors are fractions of the parent's rectangle, pivots of the own one; (0, 0) is the lower left corner.
/// </summary>
public sealed class RectTransform : Transform
{
    [Serialized] private Vector2 _anchorMin = new(0.5f);
    [Serialized] private Vector2 _anchorMax = new(0.5f);
    [Serialized] private Vector2 _pivot = new(0.5f);
    [Serialized] private Vector2 _sizeDelta = new(100);
    [Serialized] private Vector2 _anchoredPosition;

    // Derived from the fields above and the parent's rectangle, brought up to date whenever one of them changes.
    private Vector2 _size = new(100);

    /// <summary>The parent whose layout has last been told of this child.</summary>
    private Transform? _layoutParent;

    public Vector2 AnchorMin
    {
        get => Checked(_anchorMin);
        set => Change(ref _anchorMin, value);
    }

    public Vector2 AnchorMax
    {
        get => Checked(_anchorMax);
        set => Change(ref _anchorMax, value);
    }

    public Vector2 Pivot
    {
        get => Checked(_pivot);
        set
        {
            if (_pivot == value)
                return;
            Change(ref _pivot, value);
            RefreshChildren();
            TellDimensionsChanged();
        }
    }

    /// <summary>The size beyond the distance of the anchors.</summary>
    public Vector2 SizeDelta
    {
        get => Checked(_sizeDelta);
        set => Change(ref _sizeDelta, value);
    }

    /// <summary>The pivot's place, seen from the point between the anchors that corresponds to it.</summary>
    public Vector2 AnchoredPosition
    {
        get => Checked(_anchoredPosition);
        set => Change(ref _anchoredPosition, value);
    }

    public Vector3 AnchoredPosition3D
    {
        get => new(AnchoredPosition, LocalPosition.Z);
        set
        {
            AnchoredPosition = new Vector2(value.X, value.Y);
            StoreLocalPosition(LocalPosition with { Z = value.Z });
        }
    }

    /// <summary>The lower left corner, seen from the lower left anchor.</summary>
    public Vector2 OffsetMin
    {
        get => AnchoredPosition - _sizeDelta * _pivot;
        set
        {
            Vector2 shift = value - OffsetMin;
            SizeDelta -= shift;
            AnchoredPosition += shift * (Vector2.One - _pivot);
        }
    }

    /// <summary>The upper right corner, seen from the upper right anchor.</summary>
    public Vector2 OffsetMax
    {
        get => AnchoredPosition + _sizeDelta * (Vector2.One - _pivot);
        set
        {
            Vector2 shift = value - OffsetMax;
            SizeDelta += shift;
            AnchoredPosition += shift * _pivot;
        }
    }

    /// <summary>The rectangle in the transform's own space, where the pivot is the origin.</summary>
    public Rect Rect
    {
        get
        {
            ThrowIfDestroyed();
            return new Rect(-_pivot * _size, _size);
        }
    }

    private Rect ParentRect => Parent is RectTransform parent ? parent.Rect : default;

    /// <summary>Both at once: the rectangle has no size in between.</summary>
    public void SetAnchors(Vector2 min, Vector2 max)
    {
        if (AnchorMin == min && _anchorMax == max)
            return;
        (_anchorMin, _anchorMax) = (min, max);
        Refresh();
    }

    /// <summary>All at once: the rectangle has no size in between, and its listeners are called last. They may destroy it.</summary>
    internal void SetShape(Vector2 anchorMin, Vector2 anchorMax, Vector2 pivot, Vector2 sizeDelta)
    {
        bool hasOtherPivot = _pivot != pivot;
        if (!hasOtherPivot && (_anchorMin, _anchorMax, _sizeDelta) == (anchorMin, anchorMax, sizeDelta))
            return;
        (_anchorMin, _anchorMax, _pivot, _sizeDelta) = (anchorMin, anchorMax, pivot, sizeDelta);
        Refresh(isReshaped: hasOtherPivot);
    }

    /// <summary>Makes the rectangle cover its parent's.</summary>
    public void Stretch()
    {
        SetAnchors(Vector2.Zero, Vector2.One);
        AnchoredPosition = SizeDelta = Vector2.Zero;
    }

    /// <summary>Sets the size of one axis (0 x, 1 y) whatever the anchors are.</summary>
    public void SetSize(int axis, float size)
    {
        Vector2 delta = SizeDelta;
        delta[RangeChecks.Index(axis, 2, "axes")] = size - ParentRect.Size[axis] * (_anchorMax[axis] - _anchorMin[axis]);
        SizeDelta = delta;
    }

    /// <summary>Ties the rectangle to one edge of its parent, at a distance and with a size.</summary>
    public void SetInsetAndSize(RectEdge edge, float inset, float size)
    {
        int axis = edge is RectEdge.Top or RectEdge.Bottom ? 1 : 0;
        bool atEnd = edge is RectEdge.Top or RectEdge.Right;
        Vector2 min = AnchorMin, max = AnchorMax, delta = SizeDelta, position = AnchoredPosition;
        min[axis] = max[axis] = atEnd ? 1 : 0;
        delta[axis] = size;
        position[axis] = atEnd ? -inset - size * (1 - _pivot[axis]) : inset + size * _pivot[axis];
        (_anchorMin, _anchorMax, _sizeDelta, _anchoredPosition) = (min, max, delta, position);
        Refresh();
    }

    /// <summary>Lower left, upper left, upper right, lower right, in the transform's own space.</summary>
    public void GetLocalCorners(Span<Vector3> corners)
    {
        Rect rect = Rect;
        corners[0] = new Vector3(rect.X, rect.Y, 0);
        corners[1] = new Vector3(rect.X, rect.YMax, 0);
        corners[2] = new Vector3(rect.XMax, rect.YMax, 0);
        corners[3] = new Vector3(rect.XMax, rect.Y, 0);
    }

    public void GetWorldCorners(Span<Vector3> corners)
    {
        GetLocalCorners(corners);
        for (int i = 0; i < 4; i++)
            corners[i] = TransformPoint(corners[i]);
    }

    protected override void OnEnable() => MarkParentLayout();

    protected override void OnDisable() => MarkParentLayout();

    protected override void OnTransformParentChanged()
    {
        if (!ReferenceEquals(_layoutParent, Parent))
            MarkParentLayout();
    }

    private protected override void OnLocalPositionSet(Vector3 position)
    {
        RefreshSize();
        _anchoredPosition = new Vector2(position.X, position.Y) - AnchorPoint();
    }

    /// <summary>A hidden canvas, which nobody enables, fits its screen as soon as it stands in a scene.</summary>
    private protected override void OnParentRectChanged()
    {
        Refresh();
        if (!IsDestroyed && !GameObject.ActiveInHierarchy) // a listener may have destroyed it
            GameObject.GetComponent<Canvas>().Alive()?.FitToScreen();
    }

    /// <summary>A canvas that was never shown stays where it has been put, not where the screen has it.</summary>
    private protected override bool OnKeepingPlace() => GameObject.GetComponent<Canvas>().Alive()?.LeaveScreen() ?? false;

    private protected override void OnOrderChanged()
    {
        Canvas.MarkStructureChanged(this);
        LayoutRebuild.Mark(this);
    }

    /// <summary>A group closes the gap of a child that has gone, and makes room for one that has come.</summary>
    private void MarkParentLayout()
    {
        LayoutRebuild.MarkGroup(_layoutParent);
        LayoutRebuild.MarkGroup(_layoutParent = Parent);
        LayoutRebuild.Mark(this);
    }

    private Vector2 Checked(Vector2 value)
    {
        ThrowIfDestroyed();
        return value;
    }

    private void Change(ref Vector2 field, Vector2 value)
    {
        ThrowIfDestroyed();
        if (field == value)
            return;
        field = value;
        Refresh();
    }

    private void Refresh(bool isReshaped = false)
    {
        isReshaped |= RefreshSize();
        StoreLocalPosition(new Vector3(AnchorPoint() + _anchoredPosition, LocalPosition.Z));
        if (!isReshaped)
            return;
        RefreshChildren();
        TellDimensionsChanged();
    }

    private bool RefreshSize()
    {
        Vector2 size = ParentRect.Size * (_anchorMax - _anchorMin) + _sizeDelta;
        if (size == _size)
            return false;
        _size = size;
        return true;
    }

    /// <summary>The point of the parent's rectangle that the anchored position counts from.</summary>
    private Vector2 AnchorPoint()
    {
        Rect parent = ParentRect;
        return parent.Min + parent.Size * (_anchorMin + (_anchorMax - _anchorMin) * _pivot);
    }

    private void RefreshChildren()
    {
        if (ChildList.Count == 0)
            return;
        using var children = Snapshot<Transform>.Of(ChildList); // a graphic that is resized may call the script
        foreach (Transform child in children.Items)
        {
            if (child is RectTransform { IsDestroyed: false } rect)
                rect.Refresh();
        }
    }

    private void TellDimensionsChanged()
    {
        if (IsDestroyed)
            return;
        LayoutRebuild.Mark(this);
        List<Component> components = GameObject.ComponentList;
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i] is UIComponent { HasWoken: true } element)
                element.CallOnDimensionsChanged();
        }
    }
}
