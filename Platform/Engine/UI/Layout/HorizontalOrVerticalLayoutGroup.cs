/*
 * Lines children up along lineAxis and fits each to the room across it. For each axis Measure
 * stores every child's wish and scale in _measured and their sum or maximum in _total, and Arrange
 * reads them back by index. Both axes share these fields, so Arrange must follow the Measure of
 * its own axis before the other is measured, with Children unchanged in between.
 */
namespace Engine.UI;

/// <summary>Puts its children side by side.</summary>
public class HorizontalLayoutGroup() : HorizontalOrVerticalLayoutGroup(lineAxis: 0);

/// <summary>Puts its children below one another.</summary>
public class VerticalLayoutGroup() : HorizontalOrVerticalLayoutGroup(lineAxis: 1);

/// <summary>
/// Puts its children in a line. Each gets its minimum, then all grow alike towards their preferred sizes, and what is
/// still left is shared by their flexible sizes.
/// </summary>
public abstract class HorizontalOrVerticalLayoutGroup(int lineAxis) : LayoutGroup
{
    private readonly List<(LayoutWish Wish, float Scale)> _measured = [];
    private LayoutWish _total;

    [field: Serialized]
    public float Spacing
    {
        get;
        set => Change(ref field, Finite(value));
    }

    /// <summary>Every child has a flexible width of at least 1.</summary>
    [field: Serialized]
    public bool ChildForceExpandWidth
    {
        get;
        set => Change(ref field, value);
    } = true;

    [field: Serialized]
    public bool ChildForceExpandHeight
    {
        get;
        set => Change(ref field, value);
    } = true;

    /// <summary>Without it a child keeps its width and is only placed.</summary>
    [field: Serialized]
    public bool ChildControlWidth
    {
        get;
        set => Change(ref field, value);
    } = true;

    [field: Serialized]
    public bool ChildControlHeight
    {
        get;
        set => Change(ref field, value);
    } = true;

    /// <summary>A scaled child takes the room that it is seen in.</summary>
    [field: Serialized]
    public bool ChildScaleWidth
    {
        get;
        set => Change(ref field, value);
    }

    [field: Serialized]
    public bool ChildScaleHeight
    {
        get;
        set => Change(ref field, value);
    }

    [field: Serialized]
    public bool ReverseArrangement
    {
        get;
        set => Change(ref field, value);
    }

    private protected override LayoutWish Measure(int axis)
    {
        bool expands = axis == 0 ? ChildForceExpandWidth : ChildForceExpandHeight;
        bool scales = axis == 0 ? ChildScaleWidth : ChildScaleHeight;
        // Reversed in place, so that _measured and the arranging loops share the order. Children
        // must be in its usual order again at the next Measure.
        if (ReverseArrangement)
            Children.Reverse();
        _measured.Clear();

        // Max keeps an empty group from asking for minus one gap.
        float gaps = axis == lineAxis ? Spacing * Math.Max(0, Children.Count - 1) : 0;
        float min = gaps, preferred = gaps, flexible = 0;
        foreach (RectTransform child in Children)
        {
            float scale = scales ? MathF.Abs(child.LocalScale[axis]) : 1, size = child.Rect.Size[axis];
            // A child that isn't controlled gives its current size as both minimum and preferred,
            // so growth can't change it.
            LayoutWish wish = Controls(axis) ? LayoutWish.Of(child, axis) : new LayoutWish(size, size, 0);
            if (expands)
                wish = wish with { Flexible = Math.Max(1, wish.Flexible) };
            _measured.Add((wish, scale));
            min = Join(axis, min, wish.Min * scale);
            preferred = Join(axis, preferred, wish.Preferred * scale);
            flexible = Join(axis, flexible, wish.Flexible * scale);
        }
        return _total = new LayoutWish(min, preferred, flexible);
    }

    private protected override void Arrange(int axis)
    {
        if (axis == lineAxis)
            ArrangeAlong(axis);
        else
            ArrangeAcross(axis);
    }

    private bool Controls(int axis) => axis == 0 ? ChildControlWidth : ChildControlHeight;

    private float Join(int axis, float total, float one) => axis == lineAxis ? total + one : Math.Max(total, one);

    private void ArrangeAlong(int axis)
    {
        float room = Room(axis), spare = Math.Max(0, room - _total.Preferred);
        // Room 150 between a minimum of 100 and a preferred 200 gives 0.5; below the minimum it
        // stays 0 and the children overflow. Where both are equal, 1 avoids dividing by zero.
        float growth = _total.Preferred > _total.Min ? Math.Clamp((room - _total.Min) / (_total.Preferred - _total.Min), 0, 1) : 1;
        float share = _total.Flexible > 0 ? spare / _total.Flexible : 0;
        // Flexible children use up the spare room, leaving nothing to align.
        float start = _total.Flexible > 0 ? 0 : spare * Alignment(axis);
        for (int i = 0; i < Children.Count; i++)
        {
            (LayoutWish wish, float scale) = _measured[i];
            float cell = wish.Min + (wish.Preferred - wish.Min) * growth + wish.Flexible * share;
            float size = Controls(axis) ? cell : wish.Preferred;
            // An uncontrolled child can get a cell larger than itself and is aligned within it: at
            // scale 1, size 60 in a cell of 100 with alignment 0.5 starts 20 in.
            Place(Children[i], axis, start + (cell - size) * scale * Alignment(axis), size, scale);
            start += cell * scale + Spacing;
        }
    }

    private void ArrangeAcross(int axis)
    {
        float room = Room(axis);
        for (int i = 0; i < Children.Count; i++)
        {
            (LayoutWish wish, float scale) = _measured[i];
            // A controlled child that is flexible may fill the room; another stops at its
            // preferred size.
            float most = Controls(axis) && wish.Flexible > 0 ? float.MaxValue : wish.Preferred;
            // Sizes are before scaling, so room 100 at scale 0.5 allows 200. The minimum wins over
            // the room, and the child then sticks out.
            float size = Math.Max(wish.Min, Math.Min(scale > 0 ? room / scale : room, most));
            Place(Children[i], axis, (room - size * scale) * Alignment(axis), size, scale);
        }
    }
}
