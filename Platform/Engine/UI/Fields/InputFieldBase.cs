namespace Engine.UI;

/// <summary>
/// A text that a person edits. The two kinds differ in the kind of label that shows it. Its value changes with every
/// key; listeners may do anything meanwhile, also set another text or destroy the field.
/// </summary>
public abstract partial class InputFieldBase : ValueControl<string>, ISubmitHandler, ICancelHandler
{
    private static InputFieldBase? s_focused;

    /// <summary>What content has a submit do, and the end of editing, before the listeners hear of them.</summary>
    public List<MethodCall> OnSubmitted = [];
    public List<MethodCall> OnEditEnded = [];

    [Serialized] private string _text = "";

    /// <summary>The text has come in through the rules, which that of content has not.</summary>
    [Serialized] private bool _isTextChecked;
    private int _anchor;
    private int _caret;
    private string _textBeforeEditing = "";
    private int _activatedInFrame;

    /// <summary>Told the text when Enter ends the editing, before <see cref="EditEnded"/>.</summary>
    public UIEvent<string> Submitted { get; } = new();

    /// <summary>Told the text when the field loses the focus, for whatever reason.</summary>
    public UIEvent<string> EditEnded { get; } = new();

    /// <summary>What is set goes through limit and validation like what is typed.</summary>
    public string Text
    {
        get => _text;
        set => SetText(value, notifies: true);
    }

    /// <summary>The field takes the keys. At most one does.</summary>
    public bool IsFocused => ReferenceEquals(s_focused, this);

    /// <summary>The last editing was ended with Escape, which brought the former text back.</summary>
    public bool WasCanceled { get; private set; }

    /// <summary>Setting it leaves nothing selected.</summary>
    public int CaretPosition
    {
        get => _caret;
        set => Apply(Selection.MoveTo(value));
    }

    /// <summary>The end of the selection that stays when it is extended.</summary>
    public int SelectionAnchorPosition
    {
        get => _anchor;
        set => Apply(new TextSelection(_text, value, _caret));
    }

    /// <summary>The end of the selection where the caret is.</summary>
    public int SelectionFocusPosition
    {
        get => _caret;
        set => Apply(Selection.MoveTo(value, extends: true));
    }

    private protected virtual bool ActivatesOnSelect => true;

    private protected virtual bool KeepsSelection => false;

    private TextSelection Selection => new(_text, _anchor, _caret);

    public void SetTextWithoutNotify(string text) => SetText(text, notifies: false);

    public void MoveTextStart(bool extends) => Apply(Selection.MoveTo(0, extends));

    public void MoveTextEnd(bool extends) => Apply(Selection.MoveTo(_text.Length, extends));

    /// <summary>Selects the field and all of its text, and takes the keys.</summary>
    public void Activate()
    {
        if (IsFocused || !TakesInput)
            return;
        if (s_focused != null)
            s_focused.Deactivate();
        if (s_focused != null || !TakesInput)
            return; // a listener has decided otherwise

        s_focused = this;
        Input.IsEditingText = true;
        (_textBeforeEditing, _activatedInFrame, WasCanceled) = (_text, Time.FrameCount, false);
        OpenKeyboard();
        Apply(Selection.All);
        if (IsFocused)
            Select();
    }

    /// <summary>The field stays selected, so that the submit key activates it again.</summary>
    public void Deactivate() => EndEditing(submits: false);

    public override void OnSelect(BaseEventData data)
    {
        base.OnSelect(data);
        if (ActivatesOnSelect)
            Activate();
    }

    public override void OnDeselect(BaseEventData data)
    {
        base.OnDeselect(data);
        Deactivate();
    }

    public virtual void OnSubmit(BaseEventData data)
    {
        if (IsFocused)
            EndEditing(submits: true);
        else
            Activate();
    }

    public virtual void OnCancel(BaseEventData data) => Cancel();

    /// <summary>A field that starts disabled shows its text too.</summary>
    protected override void Awake()
    {
        base.Awake();
        if (!_isTextChecked)
            SetText(_text, notifies: false);
        if (!Enabled)
            ShowChange();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        ForceLabelUpdate();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        Deactivate();
    }

    protected override void OnDestroy() => _window.Attach(null, null, 0);

    protected override void LateUpdate()
    {
        if (IsFocused && !IsInteractable())
            Deactivate();
        if (IsFocused)
            Select(); // refused when the field was activated while the selection moved; without it no key would come
        FollowKeyboard();
        FollowHeldPointer();
        UpdateView();
    }

    private void SetText(string? text, bool notifies)
    {
        if (IsBeingLoaded)
        {
            _text = text ?? "";
            return;
        }
        _isTextChecked = true;
        text = Rules.Filter([], text ?? "", []);
        if (text == _text)
            return;

        // A caret behind the text stays behind it.
        bool isAtEnd = _anchor == _text.Length && _caret == _text.Length;
        Apply(isAtEnd ? new TextSelection(text, text.Length, text.Length) : new TextSelection(text, _anchor, _caret), notifies);
    }

    /// <summary>Every change of text or selection comes through here.</summary>
    private void Apply(TextSelection selection, bool notifies = true)
    {
        bool isOtherText = selection.Text != _text;
        (_text, _anchor, _caret, _caretEndsLine) = (selection.Text, selection.Anchor, selection.Caret, false);
        ShowInKeyboard();
        ShowChange();
        if (isOtherText && notifies)
            Report(_text);
    }

    private void Cancel()
    {
        if (!IsFocused)
            return;
        WasCanceled = true;
        if (!ReadOnly)
            Text = _textBeforeEditing;
        Deactivate();
    }

    private void EndEditing(bool submits)
    {
        if (!IsFocused)
            return;
        s_focused = null;
        Input.IsEditingText = false;
        (_composition, _heldPointer) = ("", null);
        CloseKeyboard();
        RemoveCaret();
        Apply(KeepsSelection ? Selection : Selection.MoveTo(_caret));

        string text = _text;
        if (submits)
        {
            MethodCall.InvokeAll(OnSubmitted, this, text);
            Submitted.Invoke(text);
        }
        MethodCall.InvokeAll(OnEditEnded, this, text);
        EditEnded.Invoke(text);
    }
}
