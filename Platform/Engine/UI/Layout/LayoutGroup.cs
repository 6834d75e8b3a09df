using System.Numerics;

namespace Engine.UI;

/// <summary>Arranges the children of its rectangle. Axis 0 counts from the left edge, axis 1 from the upper one.</summary>
[SingleComponent]
public abstract class LayoutGroup : LayoutComponent, ILayoutElement, ILayoutGroup
{
    private readonly LayoutWish[] _wishes = new LayoutWish[2];
    private int _measuredAxis = -1;

    /// <summary>A change inside the object counts at the next layout; it does not ask for one. Setting it does, also the same one again.</summary>
    [field: Serialized]
    public RectOffset Padding
    {
        get;
        set
        {
            field = value ?? new RectOffset();
            MarkLayout();
        }
    } = new();

    /// <summary>Where the children stand when they leave room.</summary>
    [field: Serialized]
    public TextAnchor ChildAlignment
    {
        get;
        set => Change(ref field, value);
    }

    // As last computed.
    public float MinWidth => _wishes[0].Min;

    public float PreferredWidth => _wishes[0].Preferred;

    public float FlexibleWidth => _wishes[0].Flexible;

    public float MinHeight => _wishes[1].Min;

    public float PreferredHeight => _wishes[1].Preferred;

    public float FlexibleHeight => _wishes[1].Flexible;

    public int LayoutPriority => 0;

    /// <summary>Those that took part when the group was last measured. A callback may have destroyed one since.</summary>
    private protected List<RectTransform> Children { get; } = [];

    public void CalculateLayoutInputHorizontal() => Calculate(0);

    public void CalculateLayoutInputVertical() => Calculate(1);

    public void SetLayoutHorizontal() => Set(0);

    public void SetLayoutVertical() => Set(1);

    /// <summary>What the children need together, without the padding.</summary>
    private protected abstract LayoutWish Measure(int axis);

    /// <summary>Places the children, which have just been measured along the same axis.</summary>
    private protected abstract void Arrange(int axis);

    /// <summary>The size inside the padding.</summary>
    private protected float Room(int axis) => RectTransform!.Rect.Size[axis] - Margins(axis);

    /// <summary>How much of the spare room lies before what is aligned: 0, a half or all.</summary>
    private protected float Alignment(int axis) => Math.Clamp(axis == 0 ? (int)ChildAlignment % 3 : (int)ChildAlignment / 3, 0, 2) / 2f;

    /// <param name="start">From the padding to the child's near edge as it is seen, that is with its scale.</param>
    private protected void Place(RectTransform child, int axis, float start, float size, float scale = 1)
    {
        if (child == null)
            return;
        Vector2 pivot = child.Pivot;
        float inset = start + (axis == 0 ? Padding.Left : Padding.Top) + size * (scale - 1) * (axis == 0 ? pivot.X : 1 - pivot.Y);
        if (float.IsFinite(inset + size))
            child.SetInsetAndSize(axis == 0 ? RectEdge.Left : RectEdge.Top, inset, size);
    }

    private float Margins(int axis) => axis == 0 ? (float)Padding.Left + Padding.Right : (float)Padding.Top + Padding.Bottom;

    private void Calculate(int axis)
    {
        Children.Clear();
        foreach (Transform child in Transform)
        {
            if (child is RectTransform rect && TakesPart(rect.GameObject))
                Children.Add(rect);
        }
        LayoutWish inner = Measure(axis);
        _wishes[axis] = inner with { Min = inner.Min + Margins(axis), Preferred = inner.Preferred + Margins(axis) };
        _measuredAxis = axis;
    }

    private void Set(int axis)
    {
        if (_measuredAxis != axis)
            Calculate(axis);
        _measuredAxis = -1;
        Arrange(axis);
    }

    private static bool TakesPart(GameObject child)
    {
        foreach (Component component in child.ComponentList)
        {
            if (component is ILayoutIgnorer { IgnoresLayout: true } and Behaviour { Enabled: true })
                return false;
        }
        return child.ActiveInHierarchy;
    }
}
