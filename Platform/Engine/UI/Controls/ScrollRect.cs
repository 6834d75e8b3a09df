using System.Numerics;

namespace Engine.UI;

/// <summary>
/// Moves a content rectangle behind a viewport, by dragging, wheel and scrollbars. It does not clip: the viewport has a
/// mask for that.
/// </summary>
[SingleComponent]
[RequireComponent(typeof(RectTransform))]
public partial class ScrollRect : UIComponent, IInitializePotentialDragHandler, IBeginDragHandler, IDragHandler, IEndDragHandler, IScrollHandler
{
    /// <summary>Smaller lengths are rounding.</summary>
    private const float Tolerance = 0.01f;

    public RectTransform? Content;

    /// <summary>What is seen of the content: the own rectangle when there is none.</summary>
    public RectTransform? Viewport;
    public bool Horizontal = true;
    public bool Vertical = true;
    public ScrollMovement MovementType = ScrollMovement.Elastic;

    /// <summary>About the seconds that content takes to spring back.</summary>
    public float Elasticity = 0.1f;

    /// <summary>Content that is let go glides on.</summary>
    public bool Inertia = true;

    /// <summary>The part of its speed that gliding content keeps after one second.</summary>
    public float DecelerationRate = 0.1f;

    /// <summary>Units for each notch of the wheel.</summary>
    public float ScrollSensitivity = 40;

    /// <summary>What content has a move do, before the listeners hear of it.</summary>
    public List<MethodCall> OnValueChanged = [];

    /// <summary>The normalized positions that were set while the view was hidden and not laid out, and where that left the content.</summary>
    private readonly (float Position, float Anchored)?[] _setWhileHidden = new (float, float)?[2];

    /// <summary>As the listeners know it, which is at first how the view stands before anything moves it.</summary>
    private (Rect View, Rect Content)? _reported;

    /// <summary>Told the normalized position, in the late update of each frame in which content or view have moved or changed size.</summary>
    public UIEvent<Vector2> ValueChanged { get; } = new();

    public bool IsActive => IsActiveAndEnabled && Content != null;

    /// <summary>0 at the left and lower end, 1 at the other; beyond that while the content is pulled past them.</summary>
    public Vector2 NormalizedPosition
    {
        get => new(GetNormalizedPosition(0), GetNormalizedPosition(1));
        set
        {
            SetNormalizedPosition(0, Finite(value).X);
            SetNormalizedPosition(1, value.Y);
        }
    }

    private RectTransform View => Viewport != null ? Viewport : RectTransform!;

    /// <summary>The content in the space of the view, in which all lengths here are measured.</summary>
    private Rect ContentArea => RectTools.BoundsIn(View, Content!);

    public float GetNormalizedPosition(int axis)
    {
        LayoutRebuild.RunMarked();
        return this != null && Content != null ? AwaitedPosition(axis) ?? Locate(axis).Normalized : 0;
    }

    /// <summary>Moves the content at once, as large as it is with the rows that were just added; a hidden view does so again when it is shown.</summary>
    public void SetNormalizedPosition(int axis, float position)
    {
        Finite(position);
        LayoutRebuild.RunMarked();
        if (this == null || Content == null)
            return;
        Travel travel = Locate(axis);
        _velocity[axis] = 0;
        Scroll(axis, position * travel.Length - travel.Position);
        _setWhileHidden[axis] = IsShown ? null : (position, Content.AnchoredPosition[axis]);
        if (!Enabled)
            ShowPosition(axis); // no late update will
    }

    /// <summary>Scrolls just far enough for a part of the content to be seen.</summary>
    public void Reveal(RectTransform part)
    {
        LayoutRebuild.RunMarked();
        for (int axis = 0; axis < 2 && this != null && Content != null && part != null; axis++)
        {
            Rect area = RectTools.BoundsIn(View, part), view = View.Rect;
            if (Scrolls(axis))
                ScrollWithinEnds(axis, Math.Min(0, area.Min[axis] - view.Min[axis]) + Math.Max(0, area.Max[axis] - view.Max[axis]));
        }
    }

    protected override void OnDisable()
    {
        _dragger = _nextDragger = null;
        StopMovement();
    }

    protected override void OnDestroy() => ListenToBars(false);

    protected override void LateUpdate()
    {
        LayoutRebuild.RunMarked();
        if (IsActive)
            ArrangeBars();
        for (int axis = 0; axis < 2 && IsActive; axis++)
        {
            if (AwaitedPosition(axis) is { } position)
                SetNormalizedPosition(axis, position);
            _setWhileHidden[axis] = null;
            Advance(axis, Time.UnscaledDeltaTime);
            ShowPosition(axis);
        }
        if (IsActive)
            ReportMove();
    }

    private bool Scrolls(int axis) => axis == 0 ? Horizontal : Vertical;

    /// <summary>None when the content has been moved in another way since.</summary>
    private float? AwaitedPosition(int axis) => _setWhileHidden[axis] is { } set && set.Anchored == Content!.AnchoredPosition[axis] ? set.Position : null;

    private Travel Locate(int axis)
    {
        Rect view = View.Rect, content = ContentArea;
        float length = content.Size[axis] - view.Size[axis], position = view.Min[axis] - content.Min[axis];

        // Content that is smaller than the view has one place, which its pivot tells.
        return length > Tolerance ? new Travel(position, length) : new Travel(position - length * Content!.Pivot[axis], 0);
    }

    /// <summary>Moves the view over the content, towards the right or upper end.</summary>
    private void Scroll(int axis, float way)
    {
        if (way == 0)
            return;
        _reported ??= (View.Rect, ContentArea);
        Vector3 shift = default;
        shift[axis] = -way;
        if (Content!.Parent != View && Content.Parent != null)
            shift = Content.Parent.InverseTransformVector(View.TransformVector(shift));
        Vector2 position = Content.AnchoredPosition + new Vector2(shift.X, shift.Y);
        if (float.IsFinite(position.X + position.Y))
            Content.AnchoredPosition = position;
    }

    private void ScrollWithinEnds(int axis, float way)
    {
        if (way == 0)
            return;
        Travel travel = Locate(axis);
        _velocity[axis] = 0;
        Scroll(axis, MovementType == ScrollMovement.Unrestricted ? way : way - travel.After(way).Excess);
    }

    private void ReportMove()
    {
        Rect view = View.Rect, content = ContentArea;
        (Rect View, Rect Content) before = _reported ??= (view, content);
        if (!Differ(view, before.View) && !Differ(content, before.Content))
            return;
        _reported = (view, content);
        var position = new Vector2(Locate(0).Normalized, Locate(1).Normalized);
        MethodCall.InvokeAll(OnValueChanged, this, position);
        ValueChanged.Invoke(position);
    }

    private static bool Differ(Rect a, Rect b) => Vector2.Distance(a.Min, b.Min) > Tolerance || Vector2.Distance(a.Max, b.Max) > Tolerance;

    /// <summary>Where the view stands on its way from one end of the content to the other, and how long that way is.</summary>
    private readonly record struct Travel(float Position, float Length)
    {
        /// <summary>How far the view stands beyond an end: below 0 at the first one.</summary>
        internal float Excess => Position - Math.Clamp(Position, 0, Length);

        internal float Normalized => Length > 0 ? Position / Length : 0;

        internal Travel After(float way) => this with { Position = Position + way };
    }
}
