/*
 * Checks the tint, the keyboard navigation and the neighbour search of Selectable on a canvas with
 * an event system. Each test builds its controls through Make, which hangs them under _canvas, and
 * then drives them by direct handler calls, posted keys or UIEvents.Execute. xUnit creates a new
 * instance for each test case, so both fields belong to one case, and Dispose destroys their
 * objects so that no control or selection reaches the next.
 */
using System.Numerics;
using Engine;
using Engine.UI;
using Xunit;

namespace Tests.UI;

public sealed class SelectableTests : IDisposable
{
    private readonly GameObject _canvas = new("canvas", typeof(Canvas));
    private readonly EventSystem _system = new GameObject("events").AddComponent<EventSystem>()!;

    public void Dispose()
    {
        EngineObject.DestroyImmediate(_canvas);
        EngineObject.DestroyImmediate(_system.GameObject);
    }

    private Selectable Make(string name, float x = 0, float y = 0)
    {
        // The RawImage is the graphic whose colour the tint test reads through TargetGraphic,
        // which is not assigned here.
        Selectable control = new GameObject(name, typeof(RawImage)).AddComponent<Selectable>()!;
        control.Transform.SetParent(_canvas.Transform, worldPositionStays: false);
        control.Transform.LocalPosition = new Vector3(x, y, 0);
        return control;
    }

    [Fact]
    public void The_tint_follows_the_state()
    {
        Selectable control = Make("button");
        control.Colors = new ColorBlock
        {
            NormalColor = Color.White,
            HighlightedColor = new Color(0.9f, 0, 0),
            PressedColor = new Color(0.8f, 0, 0),
            SelectedColor = new Color(0.7f, 0, 0),
            DisabledColor = new Color(0.6f, 0, 0),
            ColorMultiplier = 1,
        };
        var data = new PointerEventData(_system);
        // Each state colour has a red of its own, so this one channel tells the state. It is read
        // right after each event with no frame between, so the tint must change at once.
        float Tint() => control.TargetGraphic!.CanvasRenderer.Color.R;

        Assert.Equal(1, Tint());
        control.OnPointerEnter(data);
        Assert.Equal(0.9f, Tint());
        control.OnPointerDown(data);
        Assert.Equal(0.8f, Tint());
        control.OnPointerUp(data);
        Assert.Equal(0.7f, Tint()); // the press has selected it
        Assert.Same(control.GameObject, _system.SelectedObject);
        // The group blocks the control from above while its own Interactable stays true. It is
        // opened again before the control's own flag is tested, so the second 0.6 can only come
        // from that flag.
        var group = _canvas.AddComponent<CanvasGroup>()!;
        group.Interactable = false;
        Assert.Equal((0.6f, false), (Tint(), control.IsInteractable()));
        group.Interactable = true;
        control.Interactable = false;
        Assert.Equal((0.6f, null), (Tint(), _system.SelectedObject));
        control.Enabled = false;
        Assert.Equal(1, Tint());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Keys_go_on_at_the_first_control_when_none_is_selected_or_a_hidden_one(bool isHidden)
    {
        Selectable first = Make("first"), second = Make("second", y: -200), hidden = Make("hidden");
        _system.FirstSelected = first.GameObject;
        // Selected while still active, so that hiding it leaves the selection on an inactive
        // object.
        if (isHidden)
            hidden.Select();
        hidden.GameObject.SetActive(false);
        Engine.Input.Post(InputEvent.Key(Key.Down, true));
        // Five frames are 0.1 seconds of one held key. The press only picks the first control; a
        // repeat within that time would already have moved on to the second.
        for (int frame = 0; frame < 5; frame++) // as long as a finger stays on a key
            MainLoop.RunFrame(0.02f);
        Assert.Same(first.GameObject, _system.SelectedObject);
        // The key must be released before it counts as a new press, and each change gets a frame
        // of its own.
        foreach (bool pressed in new[] { false, true, false })
        {
            Engine.Input.Post(InputEvent.Key(Key.Down, pressed));
            MainLoop.RunFrame(0.02f);
        }
        Assert.Same(second.GameObject, _system.SelectedObject);
    }

    [Theory]
    [InlineData(NavigationMode.Automatic, "e w n s")]
    [InlineData(NavigationMode.Horizontal, "e w - -")]
    [InlineData(NavigationMode.Vertical, "- - n s")]
    [InlineData(NavigationMode.Explicit, "far - - -")]
    public void Keys_move_the_selection_to_the_next_control(NavigationMode mode, string expected)
    {
        Selectable middle = Make("middle");
        Make("e", 150);
        Make("w", -150, 20);
        Make("n", 10, 150);
        Make("s", 0, -300);
        Selectable far = Make("far", 400, 10);
        // Right is set in each mode, but only Explicit may follow it: the others find "e" at 150
        // or stay.
        middle.Navigation = new Navigation { Mode = mode, Right = far };

        string reached = "";
        foreach (MoveDirection direction in new[] { MoveDirection.Right, MoveDirection.Left, MoveDirection.Up, MoveDirection.Down })
        {
            // Starts each direction from the middle again, so one move does not affect the next.
            middle.Select();
            UIEvents.Execute(middle.GameObject, UIEventKind.Move, new AxisEventData(_system) { MoveDirection = direction });
            reached += " " + (ReferenceEquals(_system.SelectedObject, middle.GameObject) ? "-" : _system.SelectedObject!.Name);
        }
        Assert.Equal(expected, reached[1..]);
    }

    [Fact]
    public void Past_the_end_of_a_row_it_goes_on_at_the_other_side()
    {
        Selectable first = Make("first"), second = Make("second", 150), third = Make("third", 300);
        Assert.Null(third.FindSelectable(Vector3.UnitX));
        third.Navigation = new Navigation { Mode = NavigationMode.Horizontal, WrapAround = true };
        Assert.Same(first, third.FindSelectable(Vector3.UnitX));
        // Leftwards from 300 the nearest is second at 150; once it is not interactable the search
        // passes over it to first.
        second.Interactable = false;
        Assert.Same(first, third.FindSelectable(-Vector3.UnitX));
    }
}
