using System.Numerics;

namespace Engine.UI;

public partial class ScrollRect : IStoredForm
{
    public ScrollbarVisibility HorizontalScrollbarVisibility;
    public ScrollbarVisibility VerticalScrollbarVisibility;

    /// <summary>Between the bar and a viewport that makes room for it.</summary>
    public float HorizontalScrollbarSpacing;
    public float VerticalScrollbarSpacing;

    [Serialized] private Scrollbar? _horizontalScrollbar;
    [Serialized] private Scrollbar? _verticalScrollbar;
    private bool _isShowingPosition;

    /// <summary>Which bars were found to be needed, and the sizes that view and content had with them.</summary>
    private readonly bool[] _needsBar = new bool[2];
    private Vector4 _settledSizes = Unsettled;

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

    /// <summary>Each bar takes room that may call for the other one.</summary>
    private static ReadOnlySpan<int> BarTurns => [1, 0, 1];

    private static Vector4 Unsettled => new(-1);

    private Vector4 Sizes => new(View.Rect.Size, ContentArea.Width, ContentArea.Height);

    private bool AreBarsSettled => Vector4.Distance(Sizes, _settledSizes) <= Tolerance;

    /// <summary>Gives the viewport its width now, not in the late update.</summary>
    public void SetLayoutHorizontal() => ArrangeBarNow(1);

    public void SetLayoutVertical() => ArrangeBarNow(0);

    void IStoredForm.BeforeStoring()
    {
    }

    /// <summary>A copy on a hidden page does not wake, and must hear its bars all the same.</summary>
    void IStoredForm.AfterLoading() => ListenToBars(true);

    private Scrollbar? BarOf(int axis) => axis == 0 ? HorizontalScrollbar : VerticalScrollbar;

    private ScrollbarVisibility VisibilityOf(int axis) => axis == 0 ? HorizontalScrollbarVisibility : VerticalScrollbarVisibility;

    private void ChangeBar(ref Scrollbar? field, Scrollbar? bar)
    {
        ListenToBars(false);
        field = bar;
        ListenToBars(true);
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
        if (!_isShowingPosition && this != null && Enabled && !GameObject.IsTemplate && BarOf(axis) != null)
            SetNormalizedPosition(axis, BarOf(axis)!.Place);
    }

    /// <summary>The handle shrinks while the content is pulled beyond an end.</summary>
    private void ShowPosition(int axis)
    {
        Scrollbar? bar = BarOf(axis);
        if (bar == null || this == null || Content == null)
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
        if (this == null || Content == null)
            return;
        if (!AreBarsSettled)
            (_needsBar[axis], _settledSizes) = (Locate(axis).Length > 0, Unsettled); // the sizes may go back before the late update
        ArrangeBar(axis, _needsBar[axis]);
    }

    /// <summary>
    /// Content that grows with the viewport may need a bar as soon as that has gone. Then the bar is back before anything is
    /// drawn, and the question is not asked again until a size changes.
    /// </summary>
    private void ArrangeBars()
    {
        if (AreBarsSettled)
        {
            for (int turn = 0; turn < BarTurns.Length && IsActive; turn++)
                ArrangeBar(BarTurns[turn], _needsBar[BarTurns[turn]]); // their settings may be others
            LayoutRebuild.RunMarked();
            return;
        }

        // Neither bar stays for the other's sake alone.
        Vector2 spare = View.Rect.Size + new Vector2(RoomTaken(1), RoomTaken(0)) - ContentArea.Size;
        bool fits = spare.X >= -Tolerance && spare.Y >= -Tolerance;
        foreach (int axis in BarTurns)
        {
            if (IsActive)
                ArrangeBar(axis, isNeeded: !fits && Locate(axis).Length > 0);
        }
        LayoutRebuild.RunMarked();
        foreach (int axis in BarTurns)
        {
            if (IsActive && Locate(axis).Length > 0)
                ArrangeBar(axis, isNeeded: true);
            LayoutRebuild.RunMarked();
        }
        if (IsActive)
            _settledSizes = Sizes;
    }

    private void ArrangeBar(int axis, bool isNeeded)
    {
        _needsBar[axis] = isNeeded;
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
