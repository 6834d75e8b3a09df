namespace Engine.UI;

/// <summary>A text field with a distance-field text as its label. Several lines scroll by wheel and scrollbar as well.</summary>
public class DistanceFieldInputField : InputFieldBase, IScrollHandler
{
    /// <summary>No on-screen keyboard is opened.</summary>
    public bool ShouldHideSoftKeyboard;

    /// <summary>Where the text is seen: in its own rectangle when there is none.</summary>
    public RectTransform? TextViewport;

    /// <summary>Lines for each notch of the wheel.</summary>
    public float ScrollSensitivity = 1;

    /// <summary>How many lines editing may make, those of wrapping included; 0 for any number.</summary>
    public int LineLimit;

    /// <summary>Follows the text, and the text follows it.</summary>
    public Scrollbar? VerticalScrollbar;

    [Serialized] private DistanceFieldText? _textComponent;
    [Serialized] private float _pointSize = 14;

    /// <summary>Where the bar was left in the last frame: anywhere else somebody has moved it.</summary>
    private (Scrollbar? Bar, float Place) _shownByBar;

    /// <summary>On an object below the field's. The field sets its content, and how it wraps.</summary>
    public DistanceFieldText? TextComponent
    {
        get => _textComponent != null ? _textComponent : null;
        set => ChangeLook(ref _textComponent, value);
    }

    /// <summary>Setting it gives label and placeholder this size.</summary>
    public float PointSize
    {
        get => _pointSize;
        set
        {
            _pointSize = Finite(value);
            if (TextComponent != null)
                TextComponent.FontSize = value;
            if (Placeholder is DistanceFieldText placeholder)
                placeholder.FontSize = value;
        }
    }

    private protected override Graphic? Label => TextComponent;

    private protected override RectTransform? Viewport => TextViewport;

    private protected override bool OpensKeyboard => !ShouldHideSoftKeyboard;

    private protected override bool KeepsSelection => true;

    private protected override int MostLines => LineLimit;

    /// <summary>A field with nothing to scroll leaves the wheel to the view that it lies in.</summary>
    public virtual void OnScroll(PointerEventData data)
    {
        (float down, float most, _, float line) = Scrolling;
        if (most > 0)
            ScrollDownTo(down - data.ScrollDelta.Y * ScrollSensitivity * line);
        else if (Transform.Parent != null)
            UIEvents.ExecuteUpwards(Transform.Parent.GameObject, UIEventKind.Scroll, data);
    }

    protected override void LateUpdate()
    {
        Scrollbar? bar = VerticalScrollbar;
        if (bar != null && bar == _shownByBar.Bar && bar.Place != _shownByBar.Place)
            ScrollDownTo((1 - bar.Place) * Scrolling.Most);
        base.LateUpdate();
        (float down, float most, float window, _) = Scrolling;
        if (bar == null || !float.IsFinite(down + most + window))
            return;
        bar.ShowView(most > 0 ? window / (window + most) : 1, most > 0 ? 1 - down / most : 1, most);
        _shownByBar = (bar, bar != null ? bar.Place : 0);
    }
}
