/*
 * Feeds keyboard input into the focused field from three sources: key strokes, the input method's
 * composition and the on-screen keyboard. OnUpdateSelected first takes over changes made to the
 * on-screen keyboard, then handles the frame's strokes in order, and last compares the
 * composition. Strokes with characters go to Insert, which filters them and cuts them to the line
 * limit; the others go to Press, which turns them into a new selection or text for Apply.
 * ShowInKeyboard carries the state the other way, from field to keyboard.
 */
namespace Engine.UI;

public abstract partial class InputFieldBase : IUpdateSelectedHandler
{
    /// <summary>The word that the desktop's input method is putting together: shown at the caret, not yet part of the text.</summary>
    private string _composition = "";

    /// <summary>The on-screen keyboard while it is open. It shows the field's text and selection, and what is set on it counts for the field.</summary>
    public TouchScreenKeyboard? TouchScreenKeyboard { get; private set; }

    private protected virtual bool OpensKeyboard => true;

    /// <summary>How many lines editing may make, those of wrapping included; 0 for any number.</summary>
    private protected virtual int MostLines => 0;

    /// <summary>
    /// RangeInt takes a start and a length, not an end.
    /// </summary>
    private RangeInt SelectedRange => new(Selection.Start, Selection.End - Selection.Start);

    public virtual void OnUpdateSelected(BaseEventData data)
    {
        if (!IsFocused)
            return;
        if (Input.AnyKey || !Input.KeyStrokes.IsEmpty)
            data.Use(); // the keys edit; a gamepad still moves the selection
        if (_activatedInFrame == Time.FrameCount)
            return; // the key that has opened the field is not meant for it

        FollowKeyboard();
        // Read once before the strokes, and true also when the composition was there last frame
        // but is gone now: the key that finishes a word must not submit or edit as well.
        bool isComposing = _composition.Length > 0 || Input.CompositionString.Length > 0;
        // Characters are inserted even while composing; bare keys are then left to the input
        // method.
        foreach (KeyStroke stroke in Input.KeyStrokes)
        {
            InputFieldBase? field = s_focused; // another one behind a Tab
            if (field == null)
                return;
            if (stroke.Characters is { } characters)
                field.Insert(field.TouchScreenKeyboard?.Offered(characters) ?? characters);
            else if (!isComposing)
                field.Press(stroke, data);
        }

        // Focus is tested again because a stroke may have ended editing or moved on to another
        // field.
        if (!IsFocused || ReadOnly || _composition == Input.CompositionString)
            return;
        _composition = Input.CompositionString;
        if (_composition.Length > 0)
            Apply(Selection.Replace("")); // what was selected makes way
        else
            ShowChange();
    }

    private void Press(KeyStroke stroke, BaseEventData data)
    {
        bool shift = (stroke.Modifiers & KeyModifiers.Shift) != 0;
        // Control counts only without Alt, since AltGr is reported as both on some layouts and has
        // to type characters, not trigger shortcuts.
        bool control = (stroke.Modifiers & (KeyModifiers.Control | KeyModifiers.Alt)) == KeyModifiers.Control;
        int direction = stroke.Key is Key.Left or Key.Backspace or Key.Up or Key.Home ? -1 : 1;
        TextSelection selection = Selection;
        switch (stroke.Key)
        {
            // Without a modifier an arrow only collapses the selection to its edge: with 3 to 7
            // selected, Left goes to 3 and Right to 7. Must stand before the general arrow case.
            case Key.Left or Key.Right when !selection.IsEmpty && !shift && !control:
                Apply(selection.MoveTo(direction < 0 ? selection.Start : selection.End));
                break;
            case Key.Left or Key.Right:
                Apply(selection.MoveTo(Beside(direction, isWord: control), shift));
                break;
            case Key.Home or Key.End when MultiLine && !control:
                MoveToEndOfLine(direction, shift);
                break;
            case Key.Home or Key.End:
                Apply(selection.MoveTo(EndOfText(direction), shift));
                break;
            case Key.Up or Key.Down when MultiLine:
                MoveToNextLine(direction, shift);
                break;
            // A single line has no line above or below, so the key becomes a move to another
            // control.
            case Key.Up or Key.Down:
                OnMove(new AxisEventData(data.EventSystem) { MoveDirection = stroke.Key == Key.Up || shift ? MoveDirection.Up : MoveDirection.Down });
                break;
            case Key.Tab:
                PassSelection(FindInTabOrder(backwards: shift), data);
                break;
            // With nothing selected, the selection is first stretched by one step or word towards
            // the key's side, then replaced by nothing.
            case Key.Backspace or Key.Delete when !ReadOnly:
                Apply((selection.IsEmpty ? selection.MoveTo(Beside(direction, isWord: control), extends: true) : selection).Replace(""));
                break;
            // A newline comes from Enter in the newline type, or from Shift and Enter in other
            // multi-line types; the remaining cases fall through to submitting.
            case Key.Enter or Key.KeypadEnter when _lineType == FieldLineType.MultiLineNewline || MultiLine && shift:
                Insert("\n");
                break;
            case Key.Enter or Key.KeypadEnter:
                EndEditing(submits: true);
                break;
            case Key.Escape:
                Cancel();
                break;
            case Key.A when control:
                Apply(selection.All);
                break;
            // A secret text is not put on the clipboard. In a read-only field the cut key still
            // copies but removes nothing.
            case Key.C or Key.X when control && !selection.IsEmpty && !IsSecret:
                Clipboard.Text = selection.Selected;
                if (stroke.Key == Key.X && !ReadOnly)
                    Apply(selection.Replace(""));
                break;
            case Key.V when control:
                Insert(Clipboard.Text);
                break;
        }
    }

    private int EndOfText(int direction) => direction < 0 ? 0 : _text.Length;

    /// <summary>A password does not tell where its words end.</summary>
    private int Beside(int direction, bool isWord) =>
        !isWord ? Selection.Step(_caret, direction) : IsSecret ? EndOfText(direction) : Selection.StepWord(_caret, direction);

    /// <summary>Puts what may come in in place of the selection, which stays when nothing may.</summary>
    private void Insert(string offered)
    {
        TextSelection selection = Selection;
        // The filter sees the text on both sides of the selection but not the selected part, which
        // is about to go.
        string accepted = ReadOnly ? "" : Rules.Filter(_text.AsSpan(0, selection.Start), offered, _text.AsSpan(selection.End));
        if (MostLines > 0 && MultiLine)
            accepted = CutToLines(selection, accepted);
        if (accepted.Length > 0)
            Apply(selection.Replace(accepted));
    }

    /// <summary>
    /// Finds the longest start of the inserted text that keeps the label within MostLines, by
    /// laying out the whole resulting text, masked as it is shown. A label that gives no layout
    /// sets no limit.
    /// </summary>
    private string CutToLines(TextSelection selection, string inserted)
    {
        var trial = new CaretMap();
        string Start(int length) => inserted[..new TextSelection(inserted, length, length).Caret];

        int fitting = 0, most = inserted.Length;
        // The whole text is tried first, so input that fits costs one layout. After that the range
        // is halved: of 10 characters with room for 4, the lengths tried are 10, 5, 2, 3 and 4.
        // Rounding up matters, as with 3 fitting and 4 possible it would otherwise try 3 forever.
        for (int length = most; fitting < most; length = (fitting + most + 1) / 2)
        {
            trial.Update(Label, Masked(selection.Replace(Start(length)).Text));
            if (!trial.IsValid || trial.LineCount <= MostLines)
                fitting = length;
            else
                most = length - 1;
        }
        return Start(fitting);
    }

    private void OpenKeyboard()
    {
        if (ReadOnly || !OpensKeyboard || TouchScreenKeyboard.IsInPlaceEditingAllowed)
            return;
        TouchScreenKeyboard.HideInput = ShouldHideMobileInput;
        TouchScreenKeyboard = TouchScreenKeyboard.Open(
            _text, _keyboardType, _inputType == FieldInputType.AutoCorrect, MultiLine, IsSecret, characterLimit: _characterLimit);
        TouchScreenKeyboard?.LeaveKeysToField();
    }

    private void CloseKeyboard()
    {
        // A keyboard that is no longer active has its own final status and is only let go.
        if (TouchScreenKeyboard is { Active: true })
            TouchScreenKeyboard.Close(WasCanceled ? TouchKeyboardStatus.Canceled : TouchKeyboardStatus.Done);
        TouchScreenKeyboard = null;
    }

    private void ShowInKeyboard()
    {
        if (TouchScreenKeyboard is not { } keyboard)
            return;
        (keyboard.CharacterLimit, keyboard.Text) = (_characterLimit, _text);
        // Set after the text, because the range counts in the new text.
        keyboard.Selection = SelectedRange;
    }

    /// <summary>Takes over what the program has done to the keyboard.</summary>
    private void FollowKeyboard()
    {
        if (TouchScreenKeyboard is not { } keyboard)
            return;
        // The keyboard holds the whole text, so it is filtered with nothing before or after it.
        if (keyboard.Text != _text || keyboard.Selection != SelectedRange)
            Apply(new TextSelection(Rules.Filter([], keyboard.Text, []), keyboard.Selection.Start, keyboard.Selection.End));
        // Compared with the property again, as applying the change may have closed or replaced
        // this keyboard.
        if (keyboard == TouchScreenKeyboard && !keyboard.Active)
            EndEditing(submits: keyboard.Status == TouchKeyboardStatus.Done);
    }
}
