namespace Engine.UI;

/// <summary>One choice of a dropdown.</summary>
[Serializable]
public sealed class DropdownOption
{
    public string Text = "";
    public Sprite? Sprite;
}

/// <summary>A dropdown whose labels are plain texts.</summary>
public class Dropdown : DropdownOf<Text>;

/// <summary>A dropdown whose labels are distance-field texts.</summary>
public class DistanceFieldDropdown : DropdownOf<DistanceFieldText>
{
    [Serialized] private Graphic? _placeholder;

    /// <summary>With one the value may be -1 for no choice; it is seen then.</summary>
    public Graphic? Placeholder
    {
        get => _placeholder != null ? _placeholder : null;
        set => ChangeLook(ref _placeholder, value);
    }

    private protected override Graphic? NoChoice => Placeholder;
}

/// <summary>Shows one of several options, and a list of all of them when it is clicked. Its value is the option's index.</summary>
public abstract class DropdownOf<TText> : ValueControl<int>, IPointerClickHandler, ISubmitHandler, ICancelHandler where TText : Graphic
{
    /// <summary>Seconds that the list takes to appear and to go.</summary>
    public float AlphaFadeSpeed = 0.15f;

    [Serialized] private List<DropdownOption> _options = [];
    [Serialized] private int _value;
    [Serialized] private RectTransform? _template;
    [Serialized] private TText? _captionText;
    [Serialized] private Image? _captionImage;
    [Serialized] private TText? _itemText;
    [Serialized] private Image? _itemImage;
    private DropdownList? _list;

    /// <summary>
    /// An inactive object that is copied to be the list. A toggle somewhere below it is copied for each option; where
    /// the template has a scroll view, that toggle's parent is its content.
    /// </summary>
    public RectTransform? Template
    {
        get => _template != null ? _template : null;
        set => ChangeLook(ref _template, value);
    }

    public TText? CaptionText
    {
        get => _captionText != null ? _captionText : null;
        set => ChangeLook(ref _captionText, value);
    }

    public Image? CaptionImage
    {
        get => _captionImage != null ? _captionImage : null;
        set => ChangeLook(ref _captionImage, value);
    }

    /// <summary>At or below the template's toggle, like the image.</summary>
    public TText? ItemText
    {
        get => _itemText != null ? _itemText : null;
        set => ChangeLook(ref _itemText, value);
    }

    public Image? ItemImage
    {
        get => _itemImage != null ? _itemImage : null;
        set => ChangeLook(ref _itemImage, value);
    }

    /// <summary>Setting it closes the list. A value beyond the new options stays, and shows the last one.</summary>
    public List<DropdownOption> Options
    {
        get => _options;
        set
        {
            _options = value ?? [];
            Hide();
            RefreshShownValue();
        }
    }

    public int Value
    {
        get => _value;
        set => Set(value, notifies: true);
    }

    public bool IsOpen => _list != null && _list.IsOpen;

    private protected virtual Graphic? NoChoice => null;

    private int ShownIndex => Math.Min(Math.Max(_value, NoChoice != null ? -1 : 0), _options.Count - 1);

    public void SetValueWithoutNotify(int value) => Set(value, notifies: false);

    public void AddOptions(IEnumerable<DropdownOption> options) => Options = [.. _options, .. options];

    public void ClearOptions()
    {
        _value = NoChoice != null ? -1 : 0;
        Options = [];
    }

    /// <summary>Shows the chosen option in the caption.</summary>
    public void RefreshShownValue()
    {
        if (this == null || IsBeingLoaded)
            return;
        DropdownList.ShowOption(ShownIndex >= 0 ? _options[ShownIndex] : null, CaptionText, CaptionImage);
        if (NoChoice != null)
            NoChoice.Enabled = ShownIndex < 0;
    }

    public void Show()
    {
        if (!TakesInput || IsOpen || _options.Count == 0)
            return;
        DiscardList();
        _list = DropdownList.Create(this, Template, ItemText, ItemImage, _options);
        if (_list != null)
            _list.Open(ShownIndex, AlphaFadeSpeed, Choose, Hide);
    }

    public void Hide()
    {
        if (!IsOpen)
            return;
        _list!.Close(AlphaFadeSpeed);
        if (IsActiveAndEnabled)
            Select();
    }

    public virtual void OnPointerClick(PointerEventData data)
    {
        if (data.Button == PointerButton.Left)
            Show();
    }

    public virtual void OnSubmit(BaseEventData data) => Show();

    public virtual void OnCancel(BaseEventData data) => Hide();

    protected override void Awake()
    {
        base.Awake();
        RefreshShownValue();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        if (Template != null && !Transform.IsChildOf(Template))
            Template.GameObject.SetActive(false);
        RefreshShownValue();
    }

    protected override void OnDisable()
    {
        DiscardList();
        base.OnDisable();
    }

    private protected void ChangeLook<T>(ref T field, T value)
    {
        field = value;
        RefreshShownValue();
    }

    private void Choose(int index)
    {
        Hide();
        if (TakesInput)
            Value = index;
    }

    private void Set(int value, bool notifies)
    {
        if (IsBeingLoaded)
            _value = value;
        if (value == _value || _options.Count == 0)
            return;
        _value = value;
        _value = ShownIndex;
        RefreshShownValue();
        if (IsOpen)
            _list!.Mark(_value);

        // An index beyond the ends is reported even where it comes to the option that was chosen already.
        if (notifies)
            Report(_value);
    }

    private void DiscardList()
    {
        if (_list != null)
            _list.Close(seconds: 0);
        _list = null;
    }
}
