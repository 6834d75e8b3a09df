/*
 * Checks text fields on a form by sending keys, typed text, pointer moves and composition through
 * the form's Person stage, as a user would cause them. The constructor hooks the Name field, so
 * _events holds its changes, submits and ends in the order in which they were raised. Enter turns
 * a short string into key presses and typing, and State turns the text and caret of a field into a
 * string to compare. Most tests open a field first, by click or by Activate, because a field takes
 * keys while it has the focus.
 */
using System.Numerics;
using Engine;
using Engine.UI;
using Xunit;
using static Tests.UI.WidgetStage;

namespace Tests.UI;

public sealed class InputFieldTests : IDisposable
{
    private readonly FormStage _form = new();
    private readonly List<string> _events = [];
    private readonly InputField _field;

    public InputFieldTests()
    {
        _field = _form.Find<InputField>("Name");
        _field.ValueChanged.Add(text => _events.Add("change " + text));
        _field.Submitted.Add(text => _events.Add("submit " + text));
        _field.EditEnded.Add(text => _events.Add("end " + text));
    }

    private WidgetStage Person => _form.Person;

    public void Dispose()
    {
        // The switch is static and would carry over into later tests.
        TouchScreenKeyboard.IsInPlaceEditingAllowed = false;
        _form.Dispose();
    }

    /// <summary>The text with | for the caret, or brackets around the selection.</summary>
    private static string State(InputFieldBase field)
    {
        // The anchor may lie behind the caret, so the two are sorted and the direction is lost.
        // The closing bracket goes in first because inserting the opening one would shift its
        // index: anchor 4 and caret 2 in abcdef give ab[cd]ef.
        int start = Math.Min(field.SelectionAnchorPosition, field.CaretPosition), end = Math.Max(field.SelectionAnchorPosition, field.CaretPosition);
        return start == end ? field.Text.Insert(start, "|") : field.Text.Insert(end, "]").Insert(start, "[");
    }

    /// <summary>Keys by name, after + for Shift and ^ for Control; what begins with ' is typed.</summary>
    private void Enter(string keys)
    {
        // Blanks part the keys, so typed text cannot contain one here. +^Left is Left with Shift
        // and Control, and 'ab types ab.
        foreach (string key in keys.Split(' '))
        {
            KeyModifiers modifiers = (key.Contains('+') ? KeyModifiers.Shift : 0) | (key.Contains('^') ? KeyModifiers.Control : 0);
            if (key.StartsWith('\''))
                Person.Type(key[1..]);
            else
                Person.Hit(Enum.Parse<Key>(key.TrimStart('+', '^')), modifiers);
        }
    }

    private static (float Left, float Right) Extent(Graphic graphic)
    {
        // Takes the drawn corners and not the rectangle, so it shows what is really visible. A
        // graphic without vertices makes Min throw.
        float[] places = [.. graphic.CanvasRenderer.Vertices.ToArray().Select(corner => corner.Position.X)];
        return (places.Min(), places.Max());
    }

    [Theory]
    [InlineData("一二三四五六七八九十甲乙丙丁戊己庚辛壬癸子丑寅卯")]
    [InlineData("mmmmmmmmmmmmmmmmmmmmmmmm")]
    public void The_caret_reaches_the_end_of_a_line_that_wraps_without_a_space_and_stays_in_it(string text)
    {
        var notes = _form.Find<DistanceFieldInputField>("Notes");
        notes.Text = text;
        Person.Click(notes);
        // The start of the second line has the same index as the end of the wrapped first line, so
        // the index alone cannot tell where the caret stands. The height of the composition cursor
        // can.
        Enter("^Home Down");
        int secondLine = notes.CaretPosition;
        Enter("^Home");
        float firstHeight = Engine.Input.CompositionCursorPosition.Y;
        // The second End must stay put. If the caret counted as being on the second line after the
        // first End, it would run on to the end of the text.
        Enter("End End");
        Assert.Equal((secondLine, firstHeight), (notes.CaretPosition, Engine.Input.CompositionCursorPosition.Y));
        Enter("Home");
        Assert.Equal(0, notes.CaretPosition);
        // A click just inside the upper right corner has to give the same place as End: the shared
        // index, at the height of the first line.
        Person.Click(PointOf(notes.TextComponent!, 1, 1) - new Vector2(1, 8));
        Assert.Equal((secondLine, firstHeight), (notes.CaretPosition, Engine.Input.CompositionCursorPosition.Y));
        Enter("Down");
        // From the right end of the first line, Down lands at the end of the shorter second line,
        // which is the end of the text.
        Assert.Equal(text.Length, notes.CaretPosition);
    }

    [Fact]
    public void Tab_reads_the_fields_row_by_row_in_whatever_order_they_were_made()
    {
        // Hides the form's own fields, which would otherwise take part in the Tab order.
        _form.Find<Image>("Panel").GameObject.SetActive(false);
        var fields = new InputField[5];
        // Fields 0 to 2 form the upper row and 3 and 4 the lower. They are made out of order and
        // set 3 units apart in height per index, so neither age nor exact height gives the right
        // sequence.
        foreach (int i in new[] { 3, 0, 4, 2, 1 })
            fields[i] = Person.Add<InputField>(new Rect(100 + i % 3 * 220, 300 - i / 3 * 60 + i * 3, 200, 40), isSeen: true);
        fields[3].Interactable = false;
        Person.Run();
        Person.Click(fields[0]);
        string visited = string.Concat("Tab Tab Tab Tab +Tab +Tab".Split(' ').Select(key =>
        {
            Enter(key);
            return Array.FindIndex(fields, field => field.IsFocused);
        }));
        // From field 0, Tab goes to 1, 2 and 4, passing over the locked 3. The next Tab finds
        // nothing further and stays at 4, then Shift and Tab lead back to 2 and 1.
        Assert.Equal("124421", visited);
    }

    [Theory]
    [InlineData("one two", "'x", "x|")]
    [InlineData("one two", "Left Right Right Delete Backspace", "o| two")]
    [InlineData("one, two", "End ^Left +Left +Left", "one[, ]two")]
    [InlineData("one, two", "Home +^Right +^Right", "[one, two]")]
    [InlineData("one two", "End ^Backspace", "one |")]
    [InlineData("one two", "End +^Left ^X Home ^V ^A ^C End ^V", "twoone twoone |")]
    [InlineData("a😀b", "End Left Backspace", "a|b")]
    [InlineData("a😀b", "Home Right +Right", "a[😀]b")]
    [InlineData("😀😀", "Home Delete Left Left Right Right", "😀|")]
    public void Keys_edit_the_text(string text, string keys, string expected)
    {
        _field.Text = text;
        // Activate selects the whole text, which is why a typed x replaces it and the first Left
        // goes to the start. In the second case the caret then moves to 2, Delete takes the e and
        // Backspace the n, leaving o| two. An emoji is two chars but is passed or deleted as one.
        _field.Activate();
        Enter(keys);
        Assert.Equal(expected, State(_field));
    }

    [Theory]
    [InlineData(FieldContentType.Standard, 0, "a\tb\r\n<b>", "ab<b>")]
    [InlineData(FieldContentType.Standard, 4, "abc😀d", "abc")]
    [InlineData(FieldContentType.Standard, 4, "abcdef", "abcd")]
    [InlineData(FieldContentType.IntegerNumber, 0, "-1-2.x3", "-123")]
    [InlineData(FieldContentType.DecimalNumber, 0, "1,5.2-e3", "1.523")]
    [InlineData(FieldContentType.Alphanumeric, 0, "a ä_1", "a1")]
    [InlineData(FieldContentType.Name, 0, " anna  ötz-li 3", "Anna Ötz-Li ")]
    [InlineData(FieldContentType.EmailAddress, 0, "a..b+c@d@ e.f", "a.b+c@de.f")]
    public void What_is_pasted_or_set_goes_through_validation_and_limit(FieldContentType type, int limit, string offered, string expected)
    {
        (_field.ContentType, _field.CharacterLimit, Clipboard.Text) = (type, limit, offered);
        _field.Activate();
        Enter("^V");
        // Setting the same text again must come out as what was pasted, so no second change is
        // raised. With a limit of 4, abc😀d ends at abc: the emoji needs two places where one is
        // left, and the d behind it does not move up.
        _field.Text = offered;
        Assert.Equal(["change " + expected], _events);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Editing_ends_once_by_submit_cancel_or_moving_on(bool hasScreenKeyboard)
    {
        TouchScreenKeyboard.IsInPlaceEditingAllowed = !hasScreenKeyboard;
        Person.Click(_field);
        Assert.Equal((hasScreenKeyboard, true), (_field.TouchScreenKeyboard is not null, Engine.Input.IsEditingText));
        // The S key adds nothing, since text comes from text events and not from keys.
        Enter("S 'ab Enter");
        Assert.False(_field.IsFocused || TouchScreenKeyboard.Visible || Engine.Input.IsEditingText);
        // Enter on the closed field opens it again with its text selected, so x replaces ab.
        // Escape brings ab back, which raises a change and an end but no submit.
        Enter("Enter 'x Escape");
        Assert.True(_field.WasCanceled);
        Enter("Enter");
        // The pressed Down key leaves the field for Password, which adds the last end without a
        // submit.
        Person.Do(InputEvent.Key(Key.Down, pressed: true));
        Person.Wait(0.2f);
        Assert.Equal(["change ab", "submit ab", "end ab", "change x", "change ab", "end ab", "end ab"], _events);
        Assert.True(_form.Find<InputField>("Password").IsFocused);
    }

    [Fact]
    public void What_is_set_on_the_screen_keyboard_counts_for_the_field()
    {
        _field.Activate();
        TouchScreenKeyboard keyboard = _field.TouchScreenKeyboard!;
        Enter("'abc +Left");
        // Shift and Left from the end selects c, so the keyboard is told a range that starts at 2
        // and is 1 long.
        Assert.Equal(("abc", new RangeInt(2, 1)), (keyboard.Text, keyboard.Selection));
        (keyboard.Text, keyboard.Active) = ("done", false);
        Person.Run();
        Assert.Equal(["change abc", "change done", "submit done", "end done"], _events);
    }

    [Fact]
    public void A_word_that_is_being_composed_is_shown_but_is_not_the_text_yet()
    {
        _field.Activate();
        Enter("'ab Left");
        Person.Do(InputEvent.Composition("ni"));
        Enter("Backspace");
        // The composed letters appear at the caret between a and b. Backspace belongs to the
        // composition and leaves the text at ab.
        Assert.Equal(("ab", "anib"), (_field.Text, _field.TextComponent!.Content));
        // The Enter that closes a composition comes in the same frame as the finished word. It
        // must not submit, so the field keeps the focus.
        Person.Do(InputEvent.Key(Key.Enter, pressed: true), InputEvent.Composition(""), InputEvent.Text("你"));
        Assert.Equal(("a你|b", "a你b", true), (State(_field), _field.TextComponent.Content, _field.IsFocused));
    }

    [Fact]
    public void A_password_is_neither_shown_nor_copied_and_a_read_only_text_stays()
    {
        _field.ContentType = FieldContentType.Password;
        Assert.True(_field.Placeholder!.Enabled);
        _field.Activate();
        Enter("'a😀b ^A ^C ^X");
        // The emoji counts as one star. Copy and cut leave the clipboard empty, and cut does not
        // remove the text either.
        Assert.Equal(("***", "", "[a😀b]", false), (_field.TextComponent!.Content, Clipboard.Text, State(_field), _field.Placeholder.Enabled));
        (_field.ContentType, _field.ReadOnly) = (FieldContentType.Standard, true);
        Enter("^X 'x Backspace ^V");
        // A read-only field still lets its text be copied, here by the cut key, but cutting,
        // typing, deleting and pasting change nothing.
        Assert.Equal(("a😀b", "[a😀b]"), (Clipboard.Text, State(_field)));
    }

    [Fact]
    public void The_pointer_places_the_caret_where_the_letters_are_drawn()
    {
        _field.Text = "wide ill words";
        Person.Run();
        Engine.UI.Text label = _field.TextComponent!;
        // The generator measures in pixels, so its cursor position is divided by PixelsPerUnit
        // before the label's transform takes it to the stage.
        Vector2 Before(int index) =>
            label.Transform.TransformPoint(new Vector3(label.Generator.Characters[index].Cursor.X / label.PixelsPerUnit, 0, 0)).AsVector2();

        Person.Drag(Before(7), Before(2));
        Assert.Equal("wi[de il]l words", State(_field));
        // The pause keeps the next click from counting as the second half of a double click.
        Person.Wait(1);
        Person.Do(InputEvent.Key(Key.LeftShift, pressed: true, KeyModifiers.Shift));
        Person.Click(Before(10));
        Person.Do(InputEvent.Key(Key.LeftShift, pressed: false));
        // With Shift the anchor of the drag stays at 7 and only the caret moves, from 2 to 10.
        Assert.Equal("wide il[l w]ords", State(_field));
        Person.Wait(1);
        Person.Click(Before(6));
        Person.Click(Before(6));
        Assert.Equal("wide [ill] words", State(_field));
    }

    [Fact]
    public void A_long_text_scrolls_to_the_caret_and_stays_inside_its_rectangle()
    {
        _field.Activate();
        Enter("'" + new string('W', 39));
        Rect window = _field.TextComponent!.RectTransform!.Rect;
        // The text is wider than the field, so it scrolls until the caret touches the right edge.
        // The letters begin no more than 3 units behind the left edge, as those scrolled out are
        // not drawn.
        Assert.Equal(window.XMax, Extent(_field.GameObject.GetComponentInChildren<CaretGraphic>()!).Right, 0.01f);
        Assert.InRange(Extent(_field.TextComponent).Left, window.X - 0.01f, window.X + 3);

        // Held beyond the left edge, the pointer selects on and on.
        Person.Press(PointOf(_field.TextComponent, 0.999f));
        Person.MoveTo(PointOf(_field, -0.1f));
        Person.Wait(1);
        // The pointer rests for the whole second, so the caret gets from 39 to 0 by scrolling
        // alone.
        Assert.Equal((39, 0), (_field.SelectionAnchorPosition, _field.CaretPosition));
        Assert.True(Extent(_field.TextComponent).Right <= window.XMax + 0.01f);
    }

    [Fact]
    public void Several_lines_keep_their_limit_and_scroll_by_caret_wheel_and_bar()
    {
        var notes = _form.Find<DistanceFieldInputField>("Notes");
        Scrollbar bar = notes.VerticalScrollbar!;
        Clipboard.Text = string.Join('\n', Enumerable.Range(10, 20));
        Person.Click(notes);
        Enter("^V Enter Up Left +Home");
        Assert.EndsWith("\n19\n[2]0\n21", State(notes));
        // Value 0 is the bottom of the text and 1 the top; Size is the share that is visible.
        Assert.Equal(0, bar.Value);
        Assert.InRange(bar.Size, 0.3f, 0.4f);
        Person.Wheel(PointOf(notes), 2);
        Assert.InRange(bar.Value, 0.2f, 0.3f);

        notes.Deactivate();
        Assert.Contains("[2]", State(notes));
        bar.Value = 1;
        Person.Run();
        Person.Click(notes.TextViewport!, 0.9f, 0.95f);
        Assert.StartsWith("10|\n", State(notes));
    }

    [Fact]
    public void A_listener_may_open_another_field_and_lock_its_own_while_the_selection_moves()
    {
        using var log = new LogCapture();
        InputField password = _form.Find<InputField>("Password");
        // The listener runs while the click outside is still taking the focus from the first
        // field. The password field opened in it must keep the focus and get the typed text.
        _field.EditEnded.Add(_ =>
        {
            _field.Interactable = false;
            password.Activate();
        });
        Person.Click(_field);
        Person.Click(new Vector2(5, 5));
        Person.Type("secret");
        Assert.Equal("secret", password.Text);
        Person.Click(new Vector2(5, 5));
        Assert.False(TouchScreenKeyboard.Visible);
        Assert.Empty(log.Errors);
    }

    [Fact]
    public void What_is_typed_behind_a_tab_in_the_same_frame_goes_to_the_next_field()
    {
        Person.Click(_field);
        // Events of one frame are handled in their order, so the Tab has moved the focus before
        // the second text arrives.
        Person.Do(InputEvent.Text("ann"), InputEvent.Key(Key.Tab, pressed: true), InputEvent.Key(Key.Tab, pressed: false), InputEvent.Text("secret"));
        Assert.Equal(("ann", "secret"), (_field.Text, _form.Find<InputField>("Password").Text));
    }

    [Fact]
    public void A_text_that_has_lost_its_capital_stays_as_its_listeners_know_it()
    {
        (_field.ContentType, _field.Text) = (FieldContentType.Name, "Joanna");
        _field.Activate();
        Person.Run();
        // Deleting the J leaves oanna, which a Name field would not accept as new text. Switching
        // the object off ends the editing, and neither that nor switching it on may capitalise the
        // text behind the listeners' backs.
        Enter("Home Delete");
        _field.GameObject.SetActive(false);
        _field.GameObject.SetActive(true);
        Assert.Equal(("oanna", "end oanna"), (_field.Text, _events[^1]));
    }

    [Fact]
    public void A_held_enter_key_submits_once()
    {
        Person.Click(_field);
        // Presses without a release between them are repeats of a held key. The first one submits
        // and closes the field, and the others must not open it again; the fresh Enter after the
        // release may.
        for (int repeat = 0; repeat < 4; repeat++)
            Person.Do(InputEvent.Key(Key.Enter, pressed: true));
        Person.Do(InputEvent.Key(Key.Enter, pressed: false));
        Assert.Equal(["submit ", "end "], _events);
        Person.Hit(Key.Enter);
        Assert.True(_field.IsFocused);
    }

    [Fact]
    public void Shortcuts_go_by_the_letter_that_is_printed_on_the_key()
    {
        Person.Click(_field);
        Person.Type("all");
        // The key in the place of Q carries an A, as on a French keyboard, so with Control it
        // selects everything.
        Person.Do(InputEvent.Key(Key.Q, pressed: true, KeyModifiers.Control, printed: Key.A));
        Assert.Equal("[all]", State(_field));
    }
}
