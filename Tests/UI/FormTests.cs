/*
 * Tests the form from the script's side and from a person's: script wrappers register callbacks by
 * handle, input or setters change the controls, and the order of what was heard is compared. The
 * constructor's Answer closes the loop by passing callback calls from the engine to the script's
 * table. Hear fills the _heard list that the tests join or compare at their end, so one
 * notification too many fails as surely as a missing one.
 */
using System.Numerics;
using Engine;
using Engine.UI;
using Game.Client;
using Tests.Harness;
using Tulk;
using Xunit;
using static Tests.UI.WidgetStage;
using Script = Game.Calls;

namespace Tests.UI;

/// <summary>The form of the content, wired by the script and worked by a person.</summary>
public sealed class FormTests : ScriptTest
{
    private readonly FormStage _form = new();
    private readonly List<string> _heard = [];

    public FormTests()
    {
        Answer = call =>
        {
            MessageReader arguments = call.Read();
            // Runs the script's callback within the engine's call, so what it does, even
            // destroying the control, happens before the setter returns. The call is then answered
            // like any other.
            if (call.Id == MethodSigScript.CallbackInvokeManaged)
                Script.Callbacks.Serve(ref arguments);
            return AnswerWithTwin(call);
        };
    }

    private WidgetStage Person => _form.Person;

    public override void Dispose()
    {
        // The form goes before the callbacks are reset, so one that fires during its destruction
        // still finds its entry.
        _form.Dispose();
        Script.Callbacks.Reset();
        base.Dispose();
    }

    private int Handle<T>(string name) where T : Component => HandleOf(_form.Find<T>(name));

    private Action<T> Hear<T>(string name) => value => _heard.Add($"{name} {value}");

    [Fact]
    public void Each_change_reaches_the_script_once()
    {
        new Script.InputField(Handle<InputField>("Name")).OnEdit(Hear<string>("name"), Hear<string>("ended"), Hear<string>("submitted"));
        var quality = new Script.Dropdown(Handle<Dropdown>("Quality"));
        quality.SetOptions("Fast", "Fine");
        // Show sets the value without telling anyone, and from 0 the later pick of item 1 counts
        // as a change.
        quality.Show(0);
        quality.OnChange(Hear<int>("quality"));
        new Script.Slider(Handle<Slider>("Volume")).OnChange(value => _heard.Add($"volume {value:0}"));
        var save = new Script.Button(Handle<Button>("Save"));
        save.OnClick(() => _heard.Add("save"));
        foreach (string name in new[] { "Music", "Blue", "Red" })
            new Script.Toggle(Handle<Toggle>(name)).OnChange(Hear<bool>(name));
        new Script.Control(Handle<DistanceFieldDropdown>("Language")).Set(MethodSigCS.DropdownTMP_RegisterDropdownTMPCallBack, Script.Callbacks.Add(Hear<int>("language")));
        new Script.Control(Handle<ScrollRect>("Rooms")).Set(MethodSigCS.ScrollRect_RegisterCallBack, Script.Callbacks.Add<Vector2>(p => _heard.Add($"rooms {p.Y:0.#}")));
        new Script.Control(Handle<Scrollbar>("Rooms")).Set(MethodSigCS.Scrollbar_RegisterCallBack, Script.Callbacks.Add<float>(y => _heard.Add($"bar {y:0.#}")));
        // Registered by a bare call with three text callbacks, of which the last is null.
        int notes = Handle<DistanceFieldInputField>("Notes");
        Call.To(MethodSigCS.InputFieldTMP_RegisterInputFieldTMPCallBack).With(notes)
            .With(Script.Callbacks.AddForText(Hear<string>("notes"))).With(Script.Callbacks.AddForText(Hear<string>("left"))).With(Script.Callbacks.AddForText(null)).Send();

        Person.Click(_form.Find<InputField>("Name"));
        Person.Type("é😀");
        Person.Hit(Key.Enter);
        Person.Click(_form.Find<Dropdown>("Quality"));
        Person.Click(_form.Find<Toggle>("Item 1"));
        // Down reaches Language, Enter opens it, Down and Enter pick item 1; Down reaches Volume
        // and Right raises it; Down and Enter switch Music off.
        foreach (Key key in new[] { Key.Down, Key.Enter, Key.Down, Key.Enter, Key.Down, Key.Right, Key.Down, Key.Enter })
            Person.Hit(key);
        // Red turns Blue off, and Blue is heard first.
        Person.Click(_form.Find<Toggle>("Red"));
        Person.Wheel(PointOf(_form.Find<ScrollRect>("Rooms")), -9);
        Person.Click(_form.Find<DistanceFieldInputField>("Notes"));
        Person.Type("n");
        // This click also ends the edit of Notes, so "left n" comes before "save".
        Person.Click(_form.Find<Button>("Save"));
        save.Control.Select();
        Person.Hit(Key.Enter);
        // The last click must add nothing: the two saves come from the first click and from Enter.
        save.Control.Set(MethodSigCS.Selectable_SetInteractable, false);
        Person.Click(_form.Find<Button>("Save"));
        Assert.Equal(
            "name é😀, submitted é😀, ended é😀, quality 1, language 1, volume 70, Music False, Blue False, Red True, bar 0, rooms 0, notes n, left n, save, save",
            string.Join(", ", _heard));
    }

    [Fact]
    public void A_finger_and_a_gamepad_work_the_form_too()
    {
        // Each phase is given to the person separately; a tap is a swipe that ends where it began.
        void Swipe(Vector2 from, Vector2 to)
        {
            Person.Do(InputEvent.Touch(1, TouchPhase.Began, from));
            Person.Do(InputEvent.Touch(1, TouchPhase.Moved, to));
            Person.Do(InputEvent.Touch(1, TouchPhase.Ended, to));
        }

        void Tap(Component control) => Swipe(PointOf(control), PointOf(control));

        // The stick returns to the middle, so the next push counts as a new move.
        void Push(float x, float y)
        {
            Person.Do(InputEvent.GamepadStick(new Vector2(x, y)));
            Person.Do(InputEvent.GamepadStick(Vector2.Zero));
        }

        void Confirm() => Person.Do(InputEvent.Gamepad(GamepadButton.South, pressed: true), InputEvent.Gamepad(GamepadButton.South, pressed: false));

        (Dropdown quality, Slider volume, ScrollRect rooms) = (_form.Find<Dropdown>("Quality"), _form.Find<Slider>("Volume"), _form.Find<ScrollRect>("Rooms"));
        _form.Find<InputField>("Password").EditEnded.Add(Hear<string>("password"));
        quality.ValueChanged.Add(Hear<int>("quality"));
        volume.ValueChanged.Add(value => _heard.Add($"volume {value:0}"));
        Swipe(PointOf(rooms, 0.25f), PointOf(rooms, 0.25f, 0.9f));
        // The content follows the finger upwards, which takes the position down from the top at 1.
        Assert.True(rooms.NormalizedPosition.Y < 0.9f);
        Tap(quality);
        Tap(_form.Find<Toggle>("Item 0"));
        Tap(_form.Find<InputField>("Password"));
        Person.Type("x");
        // Moving off the password ends its edit, hence "password x", and lands on Quality. Confirm
        // opens the list, the next push and confirm pick item 1, two pushes pass Language to reach
        // Volume, and the push left lowers it.
        Push(0, -1);
        Confirm();
        Push(0, -1);
        Confirm();
        Push(0, -1);
        Push(0, -1);
        Push(-1, 0);
        Assert.Equal("quality 0, password x, quality 1, volume 50", string.Join(", ", _heard));
    }

    [Fact]
    public void Setters_call_back_before_they_return_and_the_script_may_destroy_the_control_then()
    {
        var slider = new Script.Slider(Handle<Slider>("Volume"));
        var field = new Script.InputField(Handle<InputField>("Name"));
        var toggle = new Script.Toggle(Handle<Toggle>("Red"));
        var dropdown = new Script.Dropdown(Handle<Dropdown>("Quality"));
        Action<T> Destroying<T>(string name)
        {
            // Looked up now, while the row is there to be found by name, and not when the callback
            // runs.
            GameObject row = _form.Find<Transform>(name).GameObject;
            return value =>
            {
                _heard.Add($"{value}");
                EngineObject.DestroyImmediate(row);
            };
        }

        slider.OnChange(Destroying<float>("Volume"));
        // The first callback destroys the slider's row, yet this second one must still be heard.
        slider.OnChange(Hear<float>("again"));
        field.OnEdit(Destroying<string>("Name"));
        toggle.OnChange(Destroying<bool>("Team"));
        dropdown.OnChange(Destroying<int>("Quality"));
        slider.Show(500);
        field.Show("quiet");
        dropdown.Show(1);
        toggle.Show(false);
        // Show limits 500 to the slider's top of 100 and calls nobody back.
        Assert.Equal((100, "quiet", 1, 0), (slider.Value, field.Text, dropdown.Value, _heard.Count));

        // Gives the field the focus, so that it is destroyed while selected.
        field.Control.Select();
        (slider.Value, field.Text, toggle.IsOn, dropdown.Value) = (5, "loud", true, 99);
        // The tuple assigns from left to right, which fixes the order here. The toggle is heard
        // since Show had set it to false, and 99 is limited to 6, the last option.
        Assert.Equal(["5", "again 5", "loud", "True", "6"], _heard);
        // Typing after the focused field is gone must neither fail nor leave the screen keyboard
        // up.
        Person.Type("x");
        Assert.False(TouchScreenKeyboard.Visible);
    }
}
