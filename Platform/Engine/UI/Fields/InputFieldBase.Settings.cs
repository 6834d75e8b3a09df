/*
 * Holds the settings of a text field that decide how it is shown and what it lets in. The content
 * type is a preset that writes validation, input type and keyboard type together; changing one of
 * those alone goes through Customize, which turns the preset into Custom. Setters that alter the
 * look end in ShowChange, which masks and lays out the text anew. Validation and limit are only
 * read through Rules, when text is filtered.
 */
namespace Engine.UI;

public abstract partial class InputFieldBase
{
    /// <summary>The text can be selected and copied, but only changed by the program.</summary>
    public bool ReadOnly;

    /// <summary>Handed to the on-screen keyboard when it opens, which only stores it.</summary>
    public bool ShouldHideMobileInput;

    [Serialized] private int _characterLimit;
    [Serialized] private FieldContentType _contentType;
    [Serialized] private FieldLineType _lineType;
    [Serialized] private FieldInputType _inputType;
    [Serialized] private TouchKeyboardType _keyboardType;
    [Serialized] private CharacterValidation _validation;

    /// <summary>In units of 16 bits; 0 for none. A longer text is cut, without a word to the listeners.</summary>
    public int CharacterLimit
    {
        get => _characterLimit;
        set
        {
            // A negative limit becomes 0, which means none.
            _characterLimit = Math.Max(0, value);
            // MoveTo snaps the cut to a character boundary. With limit 5 and a surrogate pair at
            // indices 4 and 5, the text is cut to 4 units, not through the pair. The old anchor
            // and caret are clamped to the shorter text.
            if (_characterLimit > 0 && _text.Length > _characterLimit)
                Apply(new TextSelection(_text[..Selection.MoveTo(_characterLimit).Caret], _anchor, _caret), notifies: false);
        }
    }

    /// <summary>Sets the settings below. Setting one of them to something else makes it <see cref="FieldContentType.Custom"/>.</summary>
    public FieldContentType ContentType
    {
        get => _contentType;
        set
        {
            _contentType = value;
            (_validation, _inputType, _keyboardType) = value switch
            {
                FieldContentType.Standard => (CharacterValidation.None, FieldInputType.Standard, TouchKeyboardType.Default),
                FieldContentType.Autocorrected => (CharacterValidation.None, FieldInputType.AutoCorrect, TouchKeyboardType.Default),
                FieldContentType.IntegerNumber => (CharacterValidation.Integer, FieldInputType.Standard, TouchKeyboardType.NumbersAndPunctuation),
                FieldContentType.DecimalNumber => (CharacterValidation.Decimal, FieldInputType.Standard, TouchKeyboardType.NumbersAndPunctuation),
                FieldContentType.Alphanumeric => (CharacterValidation.Alphanumeric, FieldInputType.Standard, TouchKeyboardType.AsciiCapable),
                FieldContentType.Name => (CharacterValidation.Name, FieldInputType.Standard, TouchKeyboardType.NamePhonePad),
                FieldContentType.EmailAddress => (CharacterValidation.EmailAddress, FieldInputType.Standard, TouchKeyboardType.EmailAddress),
                FieldContentType.Password => (CharacterValidation.None, FieldInputType.Password, TouchKeyboardType.Default),
                FieldContentType.Pin => (CharacterValidation.Integer, FieldInputType.Password, TouchKeyboardType.NumberPad),
                _ => (_validation, _inputType, _keyboardType),
            };
            // Reads the content type assigned above, so it has to come after that assignment.
            if (NeedsSingleLine)
                _lineType = FieldLineType.SingleLine;
            ShowChange();
        }
    }

    public FieldLineType LineType
    {
        get => _lineType;
        set
        {
            _lineType = value;
            // Only the preset's name is given up: a Pin made multi-line becomes Custom but keeps
            // its integer validation and its masking.
            if (MultiLine && NeedsSingleLine)
                _contentType = FieldContentType.Custom;
            ShowChange();
        }
    }

    public FieldInputType InputType
    {
        get => _inputType;
        set => Customize(ref _inputType, value);
    }

    /// <summary>A pad for numbers offers only its own characters.</summary>
    public TouchKeyboardType KeyboardType
    {
        get => _keyboardType;
        set => Customize(ref _keyboardType, value);
    }

    /// <summary>For what comes in from now on.</summary>
    public CharacterValidation CharacterValidation
    {
        get => _validation;
        set => Customize(ref _validation, value);
    }

    public bool MultiLine => _lineType is FieldLineType.MultiLineSubmit or FieldLineType.MultiLineNewline;

    /// <summary>
    /// Follows the input type and not the content type, so a Custom field with password input is
    /// masked too.
    /// </summary>
    private bool IsSecret => _inputType == FieldInputType.Password;

    /// <summary>
    /// A range test, so it depends on the order in which the enum declares its values.
    /// </summary>
    private bool NeedsSingleLine => _contentType is >= FieldContentType.IntegerNumber and <= FieldContentType.Pin;

    /// <summary>
    /// Built anew at each use, so a changed setting holds for the next text without any refresh.
    /// </summary>
    private TextRules Rules => new(_validation, MultiLine, _characterLimit);

    private void Customize<T>(ref T field, T value)
    {
        // An equal value keeps the preset: on a Pin field, setting Password again leaves Pin,
        // while setting Standard makes it Custom.
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        (field, _contentType) = (value, FieldContentType.Custom);
        ShowChange();
    }
}
