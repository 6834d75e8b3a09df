namespace Engine;

/// <summary>
/// The keyboard that a phone shows over the game. Here the desktop's keyboard fills it: nothing is drawn, and while
/// it is open its keys do not steer the game.
/// </summary>
public sealed class TouchScreenKeyboard
{
    private readonly bool _multiline;
    private string _text = "";
    private int _characterLimit;
    private RangeInt _selection;
    private bool _belongsToField;

    private TouchScreenKeyboard(string text, TouchKeyboardType type, bool multiline, int characterLimit)
    {
        Type = type;
        _multiline = multiline;
        _characterLimit = characterLimit;
        Text = text;
    }

    /// <summary>A device without one gets its texts from the desktop's keyboard directly.</summary>
    public static bool IsSupported => DeviceInfo.Current.Platform == RuntimePlatform.Android;

    /// <summary>Whether a field keeps editing its own text instead of showing the keyboard's.</summary>
    public static bool IsInPlaceEditingAllowed { get; set; }

    /// <summary>Only stored: there is no entry line to hide.</summary>
    public static bool HideInput { get; set; }

    /// <summary>Only stored: the keyboard covers nothing, so no touch is outside it.</summary>
    public static bool ConsumesOutsideTouches { get; set; } = true;

    /// <summary>Empty, since nothing is drawn.</summary>
    public static Rect Area => default;

    public static bool Visible => Current is not null;

    public TouchKeyboardType Type { get; }

    public TouchKeyboardStatus Status { get; private set; }

    public bool CanGetSelection => true;

    public bool CanSetSelection => true;

    /// <summary>Setting it puts the caret behind it.</summary>
    public string Text
    {
        get => _text;
        set
        {
            _text = Limit(value);
            _selection = new RangeInt(_text.Length, 0);
        }
    }

    /// <summary>0 for none.</summary>
    public int CharacterLimit
    {
        get => _characterLimit;
        set
        {
            _characterLimit = value;
            _text = Limit(_text);
            Selection = _selection;
        }
    }

    public RangeInt Selection
    {
        get => _selection;
        set
        {
            int start = Math.Clamp(value.Start, 0, _text.Length);
            _selection = new RangeInt(start, Math.Clamp(value.Length, 0, _text.Length - start));
        }
    }

    /// <summary>Switching it off is the same as pressing its "done" key.</summary>
    public bool Active
    {
        get => ReferenceEquals(Current, this);
        set
        {
            if (value)
                Show();
            else if (Active)
                Close(TouchKeyboardStatus.Done);
        }
    }

    internal static TouchScreenKeyboard? Current { get; private set; }

    /// <summary>
    /// Shows the keyboard; one that is open loses the focus. Null on a device without one. Correction, hidden
    /// characters, alert look and placeholder have no meaning here.
    /// </summary>
    public static TouchScreenKeyboard? Open(
        string text,
        TouchKeyboardType type = TouchKeyboardType.Default,
        bool autocorrection = true,
        bool multiline = false,
        bool secure = false,
        bool alert = false,
        string placeholder = "",
        int characterLimit = 0)
    {
        if (!IsSupported)
            return null;
        var keyboard = new TouchScreenKeyboard(text, type, multiline, characterLimit);
        keyboard.Show();
        return keyboard;
    }

    /// <summary>A text field takes the keys itself from now on, and keeps the keyboard's text and selection up to date.</summary>
    internal void LeaveKeysToField() => _belongsToField = true;

    /// <summary>Those of some characters that the keyboard has keys for.</summary>
    internal string Offered(string characters) => string.Concat(characters.Where(IsOffered));

    internal void Edit(ReadOnlySpan<KeyStroke> strokes)
    {
        foreach (KeyStroke stroke in strokes)
        {
            if (!Active || _belongsToField)
                return;
            if (stroke.Characters is { } characters)
                Insert(characters);
            else if (stroke.Modifiers.HasFlag(KeyModifiers.Control))
                RunShortcut(stroke.Key);
            else
                Press(stroke.Key);
        }
    }

    private void Press(Key key)
    {
        switch (key)
        {
            case Key.Enter or Key.KeypadEnter when !_multiline:
                Close(TouchKeyboardStatus.Done);
                break;
            case Key.Enter or Key.KeypadEnter:
                Insert("\n");
                break;
            case Key.Escape:
                Close(TouchKeyboardStatus.Canceled);
                break;
            case Key.Backspace:
                Erase(_selection.Length > 0 ? _selection : Between(Before(_selection.Start), _selection.Start));
                break;
            case Key.Delete:
                Erase(_selection.Length > 0 ? _selection : Between(_selection.Start, After(_selection.Start)));
                break;
            case Key.Left:
                _selection = new RangeInt(_selection.Length > 0 ? _selection.Start : Before(_selection.Start), 0);
                break;
            case Key.Right:
                _selection = new RangeInt(_selection.Length > 0 ? _selection.End : After(_selection.End), 0);
                break;
            case Key.Home:
                _selection = default;
                break;
            case Key.End:
                _selection = new RangeInt(_text.Length, 0);
                break;
        }
    }

    private void RunShortcut(Key key)
    {
        switch (key)
        {
            case Key.A:
                _selection = new RangeInt(0, _text.Length);
                break;
            case Key.C or Key.X when _selection.Length > 0:
                Clipboard.Text = _text.Substring(_selection.Start, _selection.Length);
                if (key == Key.X)
                    Erase(_selection);
                break;
            case Key.V:
                Insert(Clipboard.Text);
                break;
        }
    }

    private void Insert(string characters)
    {
        string offered = Offered(characters);
        int room = _characterLimit > 0 ? _characterLimit - (_text.Length - _selection.Length) : int.MaxValue;
        if (offered.Length > room)
            offered = Cut(offered, Math.Max(room, 0));
        _text = string.Concat(_text.AsSpan(0, _selection.Start), offered, _text.AsSpan(_selection.End));
        _selection = new RangeInt(_selection.Start + offered.Length, 0);
    }

    /// <summary>Pads show only some characters.</summary>
    private bool IsOffered(char character) => Type switch
    {
        TouchKeyboardType.NumberPad or TouchKeyboardType.OneTimeCode => char.IsAsciiDigit(character),
        TouchKeyboardType.DecimalPad => char.IsAsciiDigit(character) || character is '.' or ',',
        TouchKeyboardType.PhonePad => char.IsAsciiDigit(character) || "+*#(),; -".Contains(character),
        _ => !char.IsControl(character) || character == '\n' && _multiline,
    };

    private void Erase(RangeInt range)
    {
        _text = _text.Remove(range.Start, range.Length);
        _selection = new RangeInt(range.Start, 0);
    }

    private void Show()
    {
        if (Active)
            return;
        Current?.Close(TouchKeyboardStatus.LostFocus);
        Status = TouchKeyboardStatus.Visible;
        Current = this;
    }

    internal void Close(TouchKeyboardStatus status)
    {
        Status = status;
        Current = null;
    }

    private string Limit(string text) => _characterLimit > 0 && text.Length > _characterLimit ? Cut(text, _characterLimit) : text;

    /// <summary>Characters outside the first 65536 take two places, which are never parted.</summary>
    private static string Cut(string text, int length) =>
        text[..(length > 0 && char.IsHighSurrogate(text[length - 1]) ? length - 1 : length)];

    private int Before(int index) => index >= 2 && char.IsSurrogatePair(_text, index - 2) ? index - 2 : Math.Max(index - 1, 0);

    private int After(int index)
    {
        if (index >= _text.Length)
            return _text.Length;
        return char.IsSurrogatePair(_text, index) ? index + 2 : index + 1;
    }

    private static RangeInt Between(int start, int end) => new(start, end - start);
}
