namespace Engine.UI;

/// <summary>A position from 0 to 1, shown by a handle that is as long as the part of the whole that is seen.</summary>
public class Scrollbar : TrackControl
{
    private const float RepeatDelay = 0.35f;
    private const float RepeatSeconds = 0.06f;
    private const float SmallestPage = 0.05f;

    /// <summary>A handle stays large enough to be taken, however long the content is.</summary>
    private const float ShortestHandle = 0.08f;

    [Serialized] private float _size = 0.2f;
    [Serialized] private int _numberOfSteps;

    /// <summary>The pointer that is held on the track beside the handle.</summary>
    private PointerEventData? _pager;
    private double _nextPageAt;

    /// <summary>The part of the track that the handle covers.</summary>
    public float Size
    {
        get => _size;
        set => ChangeLook(ref _size, Math.Clamp(Finite(value), 0, 1));
    }

    /// <summary>How many positions there are; below 2 there are all.</summary>
    public int NumberOfSteps
    {
        get => _numberOfSteps;
        set => ChangeRange(ref _numberOfSteps, value);
    }

    public override float NormalizedValue
    {
        get => Value;
        set => Value = value;
    }

    private protected override float KeyStep => _numberOfSteps > 1 ? 1f / (_numberOfSteps - 1) : 0.1f;

    private protected override float HandleShare => _size;

    public override void OnPointerUp(PointerEventData data)
    {
        base.OnPointerUp(data);
        if (data == _pager)
            _pager = null;
    }

    public override void OnDrag(PointerEventData data)
    {
        if (_pager is null)
            base.OnDrag(data);
    }

    /// <summary>Follows a view that sees a part of its content, and stands at a place of a way of some length.</summary>
    internal void ShowView(float seen, float place, float length)
    {
        Size = seen > 1 - 1e-4f ? 1 : Math.Max(ShortestHandle, seen);

        // Measuring the view's place again rounds it: the listeners are not told of that.
        const float rounding = 0.01f;
        place = Math.Clamp(place, 0, 1);
        if (MathF.Abs(Place - place) * length > rounding)
            Place = place;
    }

    protected override void OnDisable()
    {
        _pager = null;
        base.OnDisable();
    }

    protected override void Update()
    {
        // A slow frame has room for several.
        for (; _pager is not null && Time.UnscaledNow >= _nextPageAt && TryGetPlace(_pager, out float place); _nextPageAt += RepeatSeconds)
            PageTowards(place);
    }

    private protected override float Fit(float value)
    {
        value = Math.Clamp(value, 0, 1);
        return _numberOfSteps > 1 ? MathF.Round(value * (_numberOfSteps - 1)) / (_numberOfSteps - 1) : value;
    }

    private protected override void OnTrackPressed(PointerEventData data, float place)
    {
        (_pager, _nextPageAt) = (data, Time.UnscaledNow + RepeatDelay);
        PageTowards(place);
    }

    /// <summary>Moves by the handle's length, until the handle is under the pointer.</summary>
    private void PageTowards(float place)
    {
        float length = _size / (1 - _size), way = place - Place;
        float page = Math.Max(length, _numberOfSteps > 1 ? KeyStep : SmallestPage);
        if (MathF.Abs(way) > page / 2)
            Place += MathF.CopySign(page, way);
    }
}
