namespace Engine.UI;

/// <summary>A number between two limits, shown by a handle and a fill.</summary>
public class Slider : TrackControl
{
    private const int KeySteps = 10;

    [Serialized] private RectTransform? _fillRect;
    [Serialized] private float _minValue;
    [Serialized] private float _maxValue = 1;
    [Serialized] private bool _wholeNumbers;

    /// <summary>Reaches from the start of its parent to the value. An image of the filled type keeps its size and is filled instead.</summary>
    public RectTransform? FillRect
    {
        get => _fillRect != null ? _fillRect : null;
        set => ChangeLook(ref _fillRect, value);
    }

    /// <summary>While it lies above the maximum, it is the only value.</summary>
    public float MinValue
    {
        get => _minValue;
        set => ChangeRange(ref _minValue, Finite(value));
    }

    public float MaxValue
    {
        get => _maxValue;
        set => ChangeRange(ref _maxValue, Finite(value));
    }

    public bool WholeNumbers
    {
        get => _wholeNumbers;
        set => ChangeRange(ref _wholeNumbers, value);
    }

    public override float NormalizedValue
    {
        get => Range > 0 ? (float)Math.Clamp(((double)Value - _minValue) / Range, 0, 1) : 0;
        set => Value = (float)(_minValue + Range * Math.Clamp(value, 0, 1));
    }

    private protected override float KeyStep => _wholeNumbers && Range >= 1 ? (float)(1 / Range) : 1f / KeySteps;

    private protected override RectTransform? Track => HandleRect == null && FillRect != null ? FillRect.Parent as RectTransform : base.Track;

    private double Range => (double)_maxValue - _minValue;

    private protected override float Fit(float value) => _wholeNumbers
        ? Math.Max(MathF.Ceiling(_minValue), Math.Min(MathF.Round(value), MathF.Floor(_maxValue)))
        : Math.Max(_minValue, Math.Min(value, _maxValue));

    private protected override void OnTrackPressed(PointerEventData data, float place) => Place = place;

    private protected override void ShowValue()
    {
        base.ShowValue();
        if (FillRect == null)
            return;
        if (FillRect.GameObject.TryGetComponent(out Image? image) && image.Type == ImageType.Filled)
        {
            image.FillAmount = NormalizedValue;
            Span(FillRect, 0, 1);
        }
        else
        {
            Span(FillRect, IsReversed ? Place : 0, IsReversed ? 1 : Place);
        }
    }
}
