/*
 * Posts mouse, finger and wheel events to a form and checks which buttons were clicked, how far a
 * list scrolled and what value a slider kept. The constructor hooks Save and Cancel, so a click on
 * either adds its name to a shared list that tests compare at the end. Events are posted first and
 * a frame is run afterwards, so how a test groups its events into frames matters as much as their
 * order.
 */
using System.Numerics;
using Engine;
using Engine.UI;
using Xunit;
using static Tests.UI.WidgetStage;

namespace Tests.UI;

using Input = Engine.Input;

/// <summary>Mouse and fingers on the form, in slow frames and when they are taken away.</summary>
public sealed class PointerTests : IDisposable
{
    private readonly FormStage _form = new();
    private readonly List<string> _clicks = [];

    public PointerTests()
    {
        foreach (string name in new[] { "Save", "Cancel" })
            _form.Find<Button>(name).Clicked.Add(() => _clicks.Add(name));
    }

    private WidgetStage Person => _form.Person;

    public void Dispose()
    {
        // A static switch that outlives the form; left on, it would reach the tests that run
        // afterwards.
        Input.HasTouchScreen = false;
        _form.Dispose();
    }

    /// <summary>S and C point at Save and Cancel, d and u are the mouse's button, D, M, U and X a finger's down, move, up and cancel; a word for each frame.</summary>
    [Theory]
    [InlineData("Sd uC", "Save")]
    [InlineData("SduC", "Save")]
    [InlineData("SdCu", "")]
    [InlineData("Sd ud u", "Save Save")]
    [InlineData("SduCduSdu", "Save Cancel Save")]
    [InlineData("Sd uCd u", "Save Cancel")]
    [InlineData("SD U Cd u", "Save Cancel")]
    [InlineData("SDU . .", "Save")]
    [InlineData("SDCM U", "")]
    [InlineData("SD X", "")]
    public void A_button_counts_where_it_went_down_and_up(string frames, string expected)
    {
        // Kept from frame to frame, since a word such as "U" relies on the place an earlier word
        // pointed at.
        Vector2 point = default;
        foreach (string frame in frames.Split(' '))
        {
            // A dot yields no act but its frame still runs, so "SDU . ." checks that idle frames
            // add no second click.
            foreach (char act in frame.Where(char.IsLetter))
            {
                if (act is 'S' or 'C')
                    point = PointOf(_form.Find<Button>(act == 'S' ? "Save" : "Cancel"));
                Input.Post(act switch
                {
                    'S' or 'C' => InputEvent.MouseMove(point, Vector2.Zero),
                    'd' or 'u' => InputEvent.MouseButton(0, act == 'd'),
                    _ => InputEvent.Touch(1, act switch { 'D' => TouchPhase.Began, 'M' => TouchPhase.Moved, 'U' => TouchPhase.Ended, _ => TouchPhase.Canceled }, point),
                });
            }
            // The whole word is handled in this one frame: in "SduC" the mouse has already moved
            // on to Cancel, yet the click belongs to Save.
            Person.Run();
        }
        Assert.Equal(expected, string.Join(' ', _clicks));
    }

    [Fact]
    public void The_second_click_of_a_frame_meets_what_the_first_has_opened()
    {
        // The image covers the button once the first click is handled, so the second press of the
        // same frame must miss the button and leave a single "Save".
        _form.Find<Button>("Save").Clicked.Add(() => Person.Add<Image>(new Rect(0, 0, 2000, 2000)));
        InputEvent down = InputEvent.MouseButton(0, true), up = InputEvent.MouseButton(0, false);
        Person.Do(InputEvent.MouseMove(PointOf(_form.Find<Button>("Save")), Vector2.Zero), down, up, down, up);
        Assert.Equal(["Save"], _clicks);
    }

    [Fact]
    public void The_wheel_scrolls_where_it_was_turned_also_after_a_touch()
    {
        ScrollRect rooms = _form.Find<ScrollRect>("Rooms");
        Person.MoveTo(PointOf(rooms));
        Input.HasTouchScreen = true;
        Person.Do(InputEvent.Touch(1, TouchPhase.Began, Vector2.One));
        Person.Do(InputEvent.Touch(1, TouchPhase.Ended, Vector2.One));
        // The last finger was at (1, 1) and the mouse leaves for that point within this very
        // frame, so the list gets its 80 only if both turns count at the place the mouse had when
        // they came.
        Person.Do(InputEvent.MouseWheel(-Vector2.UnitY), InputEvent.MouseWheel(-Vector2.UnitY), InputEvent.MouseMove(Vector2.One, Vector2.Zero));
        Assert.Equal(80, rooms.Content!.AnchoredPosition.Y, 0.5f);
    }

    [Theory]
    [InlineData("minimised", false)]
    [InlineData("minimised", true)]
    [InlineData("minimised in a dialog", false)]
    [InlineData("dialog", false)]
    [InlineData("dialog", true)]
    [InlineData("events off", false)]
    [InlineData("reset", false)]
    public void A_press_that_is_taken_away_ends_without_a_click(string how, bool byFinger)
    {
        if (how == "minimised in a dialog")
            Person.Canvas.AddComponent<ModalCanvas>();
        void Interrupt(Vector2 point)
        {
            Person.Do(byFinger ? [InputEvent.Touch(1, TouchPhase.Began, point)] : [InputEvent.MouseMove(point, Vector2.Zero), InputEvent.MouseButton(0, true)]);
            Person.Run();
            // In the last case both targets are looked up before either is written, and the writes
            // go left to right: the current system goes off, then the canvas's own goes on.
            if (how.StartsWith("minimised", StringComparison.Ordinal))
                Input.LetGo();
            else if (how == "dialog")
                EngineObject.DestroyImmediate(Person.Canvas.AddComponent<ModalCanvas>());
            else if (how == "reset")
                Input.ResetInputAxes();
            else
                (EventSystem.Current!.Enabled, Person.Canvas.GetComponent<EventSystem>()!.Enabled) = (false, true);
            Person.Do(byFinger ? InputEvent.Touch(1, TouchPhase.Ended, point) : InputEvent.MouseButton(0, false));
        }

        (Slider slider, Button save) = (_form.Find<Slider>("Volume"), _form.Find<Button>("Save"));
        Interrupt(PointOf(slider, 0.3f));
        // Read after the release, so a press that was still held would show as a change when the
        // mouse moves on to 0.9.
        float value = slider.Value;
        Person.MoveTo(PointOf(slider, 0.9f));
        Interrupt(PointOf(save));
        Person.Wait(0.2f);
        Assert.Equal((value, 0), (slider.Value, _clicks.Count));
        Assert.NotEqual(save.Colors.PressedColor, save.TargetGraphic!.CanvasRenderer.Color);
    }
}
