/*
 * Drives single controls with simulated pointer, touch and key input on a fresh WidgetStage and
 * checks what they report. Listeners write short words into _events, and TakeEvents returns and
 * empties them, so each assertion covers only what happened since the last one. AddTrack builds
 * the sliders and scrollbars with such a listener attached. The toggle group tests compare the
 * active toggles instead, and the content test reads what EventRecorder components have heard.
 * xUnit creates a new instance for each test case, so no stage or event carries over.
 */
using System.Numerics;
using Engine;
using Engine.UI;
using Tests.Assets;
using Xunit;
using static Tests.UI.WidgetStage;

namespace Tests.UI;

/// <summary>Buttons, toggles, sliders and scrollbars under mouse and keys.</summary>
public sealed class ControlTests : IDisposable
{
    private readonly WidgetStage _stage = new();
    private readonly List<string> _events = [];

    public void Dispose() => _stage.Dispose();

    private string TakeEvents()
    {
        string events = string.Join(" ", _events);
        _events.Clear();
        return events;
    }

    /// <summary>
    /// The track measures 200 by 20, so 0.1 of its length is 20 units. The handle's parent is the
    /// stretched track, which the slider test relies on when it adds a fill beside the handle.
    /// </summary>
    private T AddTrack<T>() where T : TrackControl
    {
        var control = _stage.Add<T>(new Rect(100, 100, 200, 20), isSeen: true);
        var track = _stage.Add<RectTransform>(default, control);
        track.Stretch();
        var handle = _stage.Add<Image>(default, track);
        control.HandleRect = handle.RectTransform;
        control.ValueChanged.Add(value => _events.Add($"{value:0.##}"));
        _stage.Run();
        return control;
    }

    [Fact]
    public void A_button_is_clicked_by_a_whole_click_and_by_the_submit_key()
    {
        var button = _stage.Add<Button>(new Rect(10, 10, 100, 30), isSeen: true);
        button.Clicked.Add(() => _events.Add("click"));
        _stage.Run();
        // Pressed on the button but released at (300, 300), outside it, so this is no click.
        _stage.Drag(PointOf(button), new Vector2(300));
        Assert.Equal("", TakeEvents());
        _stage.Click(button);
        // The key names no target; it goes to the button because the pointer selected it before.
        _stage.Hit(Key.Enter);
        Assert.Equal("click click", TakeEvents());
        button.Interactable = false;
        _stage.Click(button);
        Assert.Equal("", TakeEvents());
    }

    [Fact]
    public void A_tint_does_not_stay_on_a_graphic_that_no_longer_shows_the_state()
    {
        var button = _stage.Add<Button>(default, isSeen: true);
        Graphic first = button.TargetGraphic!, second = _stage.Add<Image>(default, button);
        button.Interactable = false;
        // The tint fades in, so the test waits until the first graphic has taken the disabled
        // colour. Otherwise there would be nothing to take back.
        _stage.Wait(0.2f);
        button.TargetGraphic = second;
        _stage.Wait(0.2f);
        Assert.Equal((Color.White, button.Colors.DisabledColor), (first.CanvasRenderer.Color, second.CanvasRenderer.Color));
        // There is no wait after this: dropping the transition must clear the tint at once.
        button.Transition = SelectableTransition.None;
        Assert.Equal(Color.White, second.CanvasRenderer.Color);
    }

    [Fact]
    public void Content_names_methods_for_the_events_of_its_controls()
    {
        // The events stand before Value and IsOn in the content, so a value applied while loading
        // would reach the recorder if it counted as a change. The entry without a Target calls the
        // recorder on the button's own object; "#outer" means the one at the root.
        using var folder = new ContentFolder(("Form.template", """
            { "components": [ { "class": "RectTransform" }, { "class": "EventRecorder", "$id": "outer" } ], "children": [
              { "components": [ { "class": "EventRecorder" },
                { "class": "Button", "OnClick": [ { "Method": "Plain" }, { "Target": "#outer", "Method": "Say", "Text": "hello" } ] } ] },
              { "components": [ { "class": "Slider", "OnValueChanged": [ { "Target": "#outer", "Method": "Count" } ], "Value": 7, "MaxValue": 10 } ] },
              { "components": [ { "class": "Toggle", "OnValueChanged": [ { "Target": "#outer", "Method": "Plain" } ], "IsOn": true } ] } ] }
            """));
        GameObject template = folder.Load<GameObject>("Form"), form = EngineObject.Instantiate(template, _stage.Canvas.Transform);
        Assert.Equal("", template.GetComponent<EventRecorder>()!.Heard); // what the file itself sets is no event
        Button button = form.GetComponentInChildren<Button>()!;
        button.OnSubmit(new BaseEventData(null));
        form.GetComponentInChildren<Slider>()!.Value += 1;
        // The slider goes from 7 to 8 and Count appends "8" to "hello". The copy's root recorder
        // hears this, so the targets were carried over to the copy, and the toggle's "plain" is
        // absent because IsOn did not change.
        Assert.Equal(("plain", "hello8"), (button.GetComponent<EventRecorder>()!.Heard, form.GetComponent<EventRecorder>()!.Heard));
    }

    [Fact]
    public void Of_a_group_exactly_one_toggle_is_on()
    {
        var group = _stage.Add<ToggleGroup>(new Rect(0, 0, 300, 50));
        Toggle[] toggles = [.. Enumerable.Range(0, 3).Select(i =>
        {
            var toggle = _stage.Add<Toggle>(new Rect(i * 100, 0, 90, 50), group, isSeen: true);
            (toggle.Group, toggle.Graphic) = (group, _stage.Add<Image>(new Rect(0, 0, 10, 10), toggle));
            // Attached after the group is assigned, yet "0+" is heard below, so the group makes
            // its first choice during the run and not on assignment.
            toggle.ValueChanged.Add(isOn => _events.Add($"{i}{(isOn ? '+' : '-')}"));
            return toggle;
        })];
        _stage.Run();
        Assert.Equal("0+", TakeEvents());
        _stage.Click(toggles[2]);
        // The second click hits the toggle that is already on. The group does not allow switching
        // off yet, so it raises no event.
        _stage.Click(toggles[2]);
        Assert.Equal("0- 2+", TakeEvents());
        // Lets the marks finish fading, so their alphas are exactly 0 and 1.
        _stage.Wait(0.2f);
        Assert.Equal((0, 1), (toggles[0].Graphic!.CanvasRenderer.Alpha, toggles[2].Graphic!.CanvasRenderer.Alpha));

        // A listener that chooses another one meanwhile has the last word.
        toggles[2].ValueChanged.Add(_ => toggles[0].IsOn = true);
        // Turning on toggle 1 turns off toggle 2, whose listener turns on toggle 0 while the first
        // change is still under way. Only toggle 0 may be left on.
        toggles[1].IsOn = true;
        Assert.Equal([toggles[0]], group.GetActiveToggles());
        group.AllowSwitchOff = true;
        _stage.Click(toggles[0]);
        Assert.False(group.AnyTogglesOn);
    }

    /// <summary>Three toggles on a page, the first of which is on.</summary>
    [Theory]
    [InlineData("hide first, show page", 1)]
    [InlineData("show page, hide first", 0)]
    [InlineData("choose last, show page", 2)]
    [InlineData("show page, hide page, choose last, show page", 2)]
    [InlineData("show page, end first", 1)]
    public void A_group_that_needs_a_choice_has_one_that_can_be_seen_at_first(string acts, int expected)
    {
        var group = _stage.Add<ToggleGroup>(default);
        RectTransform page = _stage.Add<RectTransform>(default, group);
        page.GameObject.SetActive(false);
        Toggle[] toggles = [.. Enumerable.Range(0, 3).Select(_ => _stage.Add<Toggle>(default, page))];
        // IsOn is set before Group, and the page is still inactive, so the toggles join with their
        // state already decided.
        foreach (Toggle toggle in toggles)
            (toggle.IsOn, toggle.Group) = (toggle == toggles[0], group);
        // Each act is a verb and an object, and the stage runs after each so the group can react
        // in between. If the first toggle is hidden before the page appears, the choice passes to
        // toggle 1; if it is hidden afterwards, it keeps the choice.
        foreach (string act in acts.Split(", "))
        {
            string[] words = act.Split(' ');
            Toggle toggle = toggles[words[1] == "last" ? 2 : 0];
            if (words[0] == "choose")
                toggle.IsOn = true;
            else if (words[0] == "end")
                EngineObject.DestroyImmediate(toggle.GameObject);
            else
                (words[1] == "page" ? page.GameObject : toggle.GameObject).SetActive(words[0] == "show");
            _stage.Run(2);
        }
        Assert.Equal([toggles[expected]], group.GetActiveToggles());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_hidden_page_answers_for_its_group_and_its_lock(bool wasShown)
    {
        using var form = new FormStage();
        GameObject page = _stage.Add<CanvasGroup>(default).GameObject;
        // Decides whether the copied group is ever active or stays inactive from the start; the
        // answers below must be the same.
        page.SetActive(wasShown);
        ToggleGroup group = EngineObject.Instantiate(form.Find<ToggleGroup>("Team"), page.Transform);
        Toggle Member(string name) => group.Transform.Find(name)!.GetComponent<Toggle>()!;
        page.SetActive(false);
        Assert.Equal([Member("Blue")], group.GetActiveToggles());
        Member("Any").IsOn = true;
        // Any was on just before, so the group has to turn it off although the page is hidden.
        Member("Red").IsOn = true;
        page.GetComponent<CanvasGroup>()!.Interactable = false;
        Assert.Equal([Member("Red")], group.GetActiveToggles());
        Assert.False(Member("Red").IsInteractable());
        EngineObject.DestroyImmediate(Member("Red").GameObject);
        // While hidden, the group picks no replacement for the destroyed toggle, unlike a group on
        // a visible page.
        Assert.False(group.AnyTogglesOn);
    }

    [Fact]
    public void A_mark_that_is_hidden_while_it_fades_comes_back_whole()
    {
        var toggle = _stage.Add<Toggle>(default);
        toggle.Graphic = _stage.Add<Image>(default, toggle);
        toggle.IsOn = true;
        toggle.IsOn = false;
        // Starts the fade but leaves it unfinished. Switching the graphic off and on must then
        // jump to the end value, 0 for a toggle that is off, as nothing waits before the check.
        _stage.Run(2);
        toggle.Graphic.Enabled = false;
        toggle.Graphic.Enabled = true;
        Assert.Equal(0, toggle.Graphic.CanvasRenderer.Alpha);
    }

    [Theory]
    [InlineData(TrackDirection.LeftToRight, 0.8f, 0.5f, Key.Right)]
    [InlineData(TrackDirection.RightToLeft, 0.2f, 0.5f, Key.Left)]
    [InlineData(TrackDirection.BottomToTop, 0.5f, 0.8f, Key.Up)]
    [InlineData(TrackDirection.TopToBottom, 0.5f, 0.2f, Key.Down)]
    public void A_slider_follows_pointer_and_keys_in_each_direction(TrackDirection direction, float x, float y, Key more)
    {
        Slider slider = AddTrack<Slider>();
        slider.FillRect = _stage.Add<RectTransform>(default, slider.HandleRect!.Parent);
        (slider.MaxValue, slider.WholeNumbers) = (10, true);
        // For the vertical directions the track turns from 200 by 20 to 20 by 200, which is why
        // the fill below measures 20 by 160 instead of 160 by 20.
        slider.SetDirection(direction, turnsRectangles: true);
        _stage.Click(slider, x, y);
        Assert.True(Vector2.Distance(PointOf(slider, x, y), PointOf(slider.HandleRect)) < 0.01f);
        // The click lies at 0.8 of the way in the slider's own direction, so the value is 8 of 10
        // and the fill covers 160 of 200.
        Assert.Equal(x == 0.5f ? new Vector2(20, 160) : new Vector2(160, 20), PlaceOf(slider.FillRect).Size);
        // The third key press finds the slider at its maximum, 10, and raises no event.
        for (int i = 0; i < 3; i++)
            _stage.Hit(more);
        // Pressing the centre gives 5. The drag then ends 540 units to the low side, far beyond
        // the track, and the value stops at 0; raising the minimum afterwards lifts it to 3.
        _stage.Drag(PointOf(slider), PointOf(slider) - 9 * (PointOf(slider, x, y) - PointOf(slider)));
        slider.MinValue = 3;
        Assert.Equal("8 9 10 5 0 3", TakeEvents());
    }

    [Fact]
    public void A_slider_follows_the_finger_that_holds_it_whatever_the_mouse_holds_elsewhere()
    {
        Slider slider = AddTrack<Slider>();
        _stage.Click(slider);
        // Holds the mouse down away from the slider for the rest of the test.
        _stage.Press(new Vector2(300, 400));
        _stage.Do(InputEvent.Touch(1, TouchPhase.Began, PointOf(slider, 0.25f)));
        // The first finger already holds the slider, so this one must not move it to 0.75.
        _stage.Do(InputEvent.Touch(2, TouchPhase.Began, PointOf(slider, 0.75f)));
        Assert.Equal("0.5 0.25", TakeEvents());
    }

    [Fact]
    public void A_scrollbar_pages_to_a_held_pointer_and_its_handle_does_not_jump_when_taken()
    {
        Scrollbar bar = AddTrack<Scrollbar>();
        _stage.Press(PointOf(bar, 0.7f));
        Assert.Equal("0.25", TakeEvents());
        // The held pointer keeps paging until the handle lies under it. The handle takes 40 of 200
        // units, so at 0.75 it spans 0.6 to 0.8 of the track and covers 0.7.
        _stage.Wait(1);
        _stage.Release();
        Assert.Equal("0.5 0.75", TakeEvents());
        Vector2 edge = PointOf(bar.HandleRect!, 0.05f);
        // The handle has 160 units of free way, so 16 back is 0.1 and 0.75 becomes 0.65. Taking it
        // near its edge adds no event of its own.
        _stage.Drag(edge, edge - new Vector2(16, 0));
        // Three steps allow 0, 0.5 and 1, so 0.6 lands on 0.5, which is reported once.
        bar.NumberOfSteps = 3;
        bar.Value = 0.6f;
        Assert.Equal("0.65 0.5", TakeEvents());
    }
}

/// <summary>
/// Appends what it hears without separators, so the order of calls can be read from Heard. The
/// content calls its methods by name, so a rename has to be made there too.
/// </summary>
internal sealed class EventRecorder : SceneComponent
{
    internal string Heard { get; private set; } = "";

    public void Plain() => Heard += "plain";

    public void Say(string text) => Heard += text;

    public void Count(float value) => Heard += value;
}
