using System.Numerics;

namespace Engine.UI;

public partial class ScrollRect
{
    public ScrollbarVisibility HorizontalScrollbarVisibility;
    public ScrollbarVisibility VerticalScrollbarVisibility;

    /// <summary>Between the bar and a viewport that makes room for it.</summary>
    public float HorizontalScrollbarSpacing;
    public float VerticalScrollbarSpacing;

    [Serialized] private Scrollbar? _horizontalScrollbar;
    [Serialized] private Scrollbar? _verticalScrollbar;
    private bool _isShowingPosition;

    /// <summary>Stands at the lower edge, where the viewport makes room for it.</summary>
    public Scrollbar? HorizontalScrollbar
    {
        get => _horizontalScrollbar != null ? _horizontalScrollbar : null;
        set => ChangeBar(ref _horizontalScrollbar, value);
    }

    /// <summary>Stands at the right edge, where the viewport makes room for it.</summary>
    public Scrollbar? VerticalScrollbar
    {
        get => _verticalScrollbar != null ? _verticalScrollbar : null;
        set => ChangeBar(ref _verticalScrollbar, value);
    }

    /// <summary>Gives the viewport its width now, not in the late update.</summary>
    public void SetLayoutHorizontal() => ArrangeBarNow(1);

    public void SetLayoutVertical() => ArrangeBarNow(0);

    private Scrollbar? BarOf(int axis) => axis == 0 ? HorizontalScrollbar : VerticalScrollbar;

    private ScrollbarVisibility VisibilityOf(int axis) => axis == 0 ? HorizontalScrollbarVisibility : VerticalScrollbarVisibility;

    private void ChangeBar(ref Scrollbar? field, Scrollbar? bar)
    {
        ListenToBars(false);
        field = bar;
        ListenToBars(IsActiveAndEnabled);
    }

    private void ListenToBars(bool listens)
    {
        Listen(HorizontalScrollbar, OnHorizontalBar);
        Listen(VerticalScrollbar, OnVerticalBar);

        void Listen(Scrollbar? bar, Action<float> listener)
        {
            if (bar == null)
                return;
            bar.ValueChanged.Remove(listener);
            if (listens)
                bar.ValueChanged.Add(listener);
        }
    }

    private void OnHorizontalBar(float value) => FollowBar(0);

    private void OnVerticalBar(float value) => FollowBar(1);

    private void FollowBar(int axis)
    {
        if (!_isShowingPosition && IsActive && BarOf(axis) != null)
            SetNormalizedPosition(axis, BarOf(axis)!.Place);
    }

    /// <summary>The handle shrinks while the content is pulled beyond an end.</summary>
    private void ShowPosition(int axis)
    {
        Scrollbar? bar = BarOf(axis);
        if (bar == null || !IsActive)
            return;
        Travel travel = Locate(axis);
        float view = View.Rect.Size[axis], seen = (view - MathF.Abs(travel.Excess)) / (view + travel.Length);
        if (!float.IsFinite(seen + travel.Normalized))
            return;
        _isShowingPosition = true;
        bar.ShowView(seen, travel.Normalized, travel.Length);
        _isShowingPosition = false;
    }

    private void ArrangeBarNow(int axis)
    {
        LayoutRebuild.RunMarked();
        if (this != null && Content != null)
            ArrangeBar(axis, Locate(axis).Length > 0);
    }

    private void ArrangeBars()
    {
        // Each bar takes room that may call for the other one, but neither stays for the other's sake alone.
        Vector2 spare = View.Rect.Size + new Vector2(RoomTaken(1), RoomTaken(0)) - ContentArea.Size;
        bool fits = spare.X >= -Tolerance && spare.Y >= -Tolerance;
        foreach (int axis in (ReadOnlySpan<int>)[1, 0, 1])
        {
            if (IsActive)
                ArrangeBar(axis, isNeeded: !fits && Locate(axis).Length > 0);
        }
    }

    private void ArrangeBar(int axis, bool isNeeded)
    {
        Scrollbar? bar = BarOf(axis);
        if (bar == null)
            return;
        bar.GameObject.SetActive(Scrolls(axis) && (isNeeded || VisibilityOf(axis) == ScrollbarVisibility.Permanent));
        if (this == null || !MakesRoom(axis))
            return;

        // The other bar ends where this one begins.
        RectEdge edge = axis == 1 ? RectEdge.Right : RectEdge.Bottom;
        SpanBeside(Viewport!, edge, RoomTaken(axis));
        if (MakesRoom(1 - axis))
            SpanBeside(BarOf(1 - axis)!.RectTransform!, edge, RoomTaken(axis));
    }

    private bool MakesRoom(int axis) =>
        VisibilityOf(axis) == ScrollbarVisibility.AutoHideAndExpandViewport && BarOf(axis) != null && Viewport != null && Viewport.Parent == Transform;

    /// <summary>What a bar takes from the viewport as things stand.</summary>
    private float RoomTaken(int axis)
    {
        if (!MakesRoom(axis) || !BarOf(axis)!.GameObject.ActiveSelf)
            return 0;
        float room = BarOf(axis)!.RectTransform!.Rect.Size[1 - axis] + (axis == 0 ? HorizontalScrollbarSpacing : VerticalScrollbarSpacing);
        return float.IsFinite(room) ? room : 0;
    }

    /// <summary>Stretches a rectangle over its parent along one axis, but for some room at the right or the lower edge.</summary>
    private static void SpanBeside(RectTransform rect, RectEdge edge, float room)
    {
        int axis = edge == RectEdge.Right ? 0 : 1;
        Vector2 min = rect.AnchorMin, max = rect.AnchorMax, delta = rect.SizeDelta, position = rect.AnchoredPosition;
        (min[axis], max[axis], delta[axis]) = (0, 1, -room);
        position[axis] = edge == RectEdge.Right ? -room * rect.Pivot.X : room * (1 - rect.Pivot.Y);
        rect.SetAnchors(min, max);
        rect.SizeDelta = delta;
        rect.AnchoredPosition = position;
    }
}
