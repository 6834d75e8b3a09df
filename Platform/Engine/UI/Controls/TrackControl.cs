using System.Numerics;

namespace Engine.UI;

/// <summary>
/// What sliders and scrollbars share: a number that is set by moving a handle along a track, which is the handle's
/// parent, with a pointer or with keys.
/// </summary>
public abstract class TrackControl : ValueControl<float>, IDragHandler, IInitializePotentialDragHandler
{
    [Serialized] private float _value;
    [Serialized] private TrackDirection _direction;
    [Serialized] private RectTransform? _handleRect;

    public float Value
    {
        get => Fit(_value);
        set => Set(value, notifies: true);
    }

    /// <summary>Only the direction: see <see cref="SetDirection"/>.</summary>
    public TrackDirection Direction
    {
        get => _direction;
        set => ChangeLook(ref _direction, value);
    }

    public RectTransform? HandleRect
    {
        get => _handleRect != null ? _handleRect : null;
        set => ChangeLook(ref _handleRect, value);
    }

    /// <summary>Where the value stands between its least (0) and its greatest (1).</summary>
    public abstract float NormalizedValue { get; set; }

    /// <summary>0 x, 1 y.</summary>
    internal int Axis => _direction is TrackDirection.BottomToTop or TrackDirection.TopToBottom ? 1 : 0;

    /// <summary>The value grows against its axis.</summary>
    internal bool IsReversed => _direction is TrackDirection.RightToLeft or TrackDirection.TopToBottom;

    /// <summary>Where the value stands along the axis: 0 at the left or lower end, 1 at the other.</summary>
    internal float Place
    {
        get => IsReversed ? 1 - NormalizedValue : NormalizedValue;
        set => NormalizedValue = IsReversed ? 1 - value : value;
    }

    /// <summary>What a key changes the normalized value by.</summary>
    private protected abstract float KeyStep { get; }

    /// <summary>The part of the track that the handle covers.</summary>
    private protected virtual float HandleShare => 0;

    private protected virtual RectTransform? Track => HandleRect != null ? HandleRect.Parent as RectTransform : null;

    /// <summary>Whoever has pressed the control: other pointers do not move it meanwhile.</summary>
    private PointerEventData? _holder;

    /// <summary>The place under the pointer less the handle's, so that a handle that is taken at its edge does not jump.</summary>
    private float Grip { get; set; }

    public void SetValueWithoutNotify(float value) => Set(value, notifies: false);

    /// <param name="turnsRectangles">Also turns or mirrors the control's rectangle and all below it to suit the direction.</param>
    public void SetDirection(TrackDirection direction, bool turnsRectangles)
    {
        (int axis, bool wasReversed) = (Axis, IsReversed);
        _direction = direction;
        if (turnsRectangles && axis != Axis)
            RectTurns.SwapAxes(RectTransform!);
        if (turnsRectangles && wasReversed != IsReversed)
            RectTurns.MirrorChildren(RectTransform!, Axis);
        Refresh();
    }

    public override void OnPointerDown(PointerEventData data)
    {
        base.OnPointerDown(data);
        if (IsHeldByOther(data) || !TryGetPlace(data, out float place))
            return;
        (_holder, Grip) = (data, 0);
        if (HandleRect != null && RectTools.Contains(HandleRect, data.Position, data.PressEventCamera))
            Grip = place - Place;
        else
            OnTrackPressed(data, place);
    }

    public override void OnPointerUp(PointerEventData data)
    {
        base.OnPointerUp(data);
        if (data == _holder)
            _holder = null; // a mouse may press something else next
    }

    public virtual void OnInitializePotentialDrag(PointerEventData data) => data.UsesDragThreshold = false;

    public virtual void OnDrag(PointerEventData data)
    {
        if (!IsHeldByOther(data) && TryGetPlace(data, out float place))
            Place = Math.Clamp(place - Grip, 0, 1);
    }

    /// <summary>Keys along the track change the value, unless a neighbour has been named for them.</summary>
    public override void OnMove(AxisEventData data)
    {
        (int axis, int sign, Selectable? named) = data.MoveDirection switch
        {
            MoveDirection.Left => (0, -1, Navigation.Left),
            MoveDirection.Right => (0, 1, Navigation.Right),
            MoveDirection.Down => (1, -1, Navigation.Down),
            MoveDirection.Up => (1, 1, Navigation.Up),
            _ => (-1, 0, null),
        };
        if (axis != Axis || !TakesInput || Navigation.Mode == NavigationMode.Explicit && named != null)
            base.OnMove(data);
        else
            Place = Math.Clamp(Place + sign * KeyStep, 0, 1);
    }

    protected override void Awake()
    {
        base.Awake();
        _value = Value;
        Refresh();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        _holder = null;
        Refresh();
    }

    /// <summary>The nearest value that the control can have.</summary>
    private protected abstract float Fit(float value);

    /// <summary>The track was pressed beside the handle.</summary>
    private protected abstract void OnTrackPressed(PointerEventData data, float place);

    private protected virtual void ShowValue()
    {
        float start = Math.Clamp(Place, 0, 1) * (1 - HandleShare);
        Span(HandleRect, start, start + HandleShare);
    }

    /// <summary>Hangs a rectangle between two places of its parent along the axis, and from edge to edge across it.</summary>
    private protected void Span(RectTransform? rect, float start, float end)
    {
        Vector2 min = Vector2.Zero, max = Vector2.One;
        (min[Axis], max[Axis]) = (start, end);
        if (rect != null)
            rect.SetAnchors(min, max);
    }

    /// <summary>The place that would bring the middle of the handle under the pointer; it may lie beyond the ends.</summary>
    private protected bool TryGetPlace(PointerEventData data, out float place)
    {
        place = 0;
        if (data.Button != PointerButton.Left || !TakesInput || Track == null
            || !RectTools.TryGetLocalPoint(Track, data.Position, data.PressEventCamera, out Vector2 point))
            return false;
        Rect track = Track.Rect;
        place = ((point[Axis] - track.Min[Axis]) / track.Size[Axis] - HandleShare / 2) / (1 - HandleShare);
        return float.IsFinite(place);
    }

    private protected void ChangeLook<T>(ref T field, T value)
    {
        field = value;
        Refresh();
    }

    /// <summary>For a setting that decides which values there are: when the value has to move, that is reported.</summary>
    private protected void ChangeRange<T>(ref T field, T value)
    {
        float before = Value;
        field = value;
        if (!IsBeingLoaded)
            Set(before, notifies: true, before);
    }

    private bool IsHeldByOther(PointerEventData data) => _holder is { IsDown: true } && _holder != data;

    private void Set(float value, bool notifies) => Set(Finite(value), notifies, before: Value);

    private void Set(float value, bool notifies, float before)
    {
        _value = IsBeingLoaded ? value : Fit(value);
        float now = Value;
        Refresh();
        if (notifies && now != before)
            Report(now);
    }

    private void Refresh()
    {
        if (this != null && !IsBeingLoaded)
            ShowValue();
    }
}
