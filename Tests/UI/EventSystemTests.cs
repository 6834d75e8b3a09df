/*
 * Checks how the event system turns pointer, pen and key input into calls on the components under
 * the pointer or on the selected object. The nested handlers write what they hear to the static
 * Events list, and most tests compare its entries, order included. Squares are built on an overlay
 * canvas; Point and Click feed samples straight to the event system, while Hit just raycasts and
 * sends no events. Some tests post to the engine's input and run frames instead, so that the way
 * from device to event is covered too.
 */
using System.Numerics;
using Engine;
using Engine.UI;
using Xunit;

namespace Tests.UI;

public sealed class EventSystemTests : IDisposable
{
    /// <summary>
    /// Static because the engine makes the handlers from their types, so they hold no reference to
    /// the running test. xUnit runs the tests of one class one after another, so their entries do
    /// not mix.
    /// </summary>
    private static readonly List<string> Events = [];
    private readonly GameObject _canvas = new("canvas", typeof(Canvas), typeof(GraphicRaycaster));
    private readonly EventSystem _system = new GameObject("events").AddComponent<EventSystem>()!;
    private Vector2 _pointer;

    public EventSystemTests()
    {
        // Each test gets a new instance, but the static list outlives it and would still hold the
        // last test's entries.
        Events.Clear();
        _canvas.GetComponent<Canvas>()!.RenderMode = CanvasRenderMode.ScreenSpaceOverlay;
    }

    /// <summary>
    /// Destroys the canvas with the squares below it, and the event system; objects a test makes
    /// outside the canvas, such as a camera, are for that test to destroy.
    /// </summary>
    public void Dispose()
    {
        EngineObject.DestroyImmediate(_canvas);
        EngineObject.DestroyImmediate(_system.GameObject);
    }

    private class Clickable : SceneComponent, IPointerDownHandler, IPointerUpHandler, IPointerClickHandler, IPointerEnterHandler, IPointerExitHandler
    {
        public void OnPointerDown(PointerEventData data) => Events.Add("down " + Name);

        public void OnPointerUp(PointerEventData data) => Events.Add("up " + Name);

        public void OnPointerClick(PointerEventData data) => Events.Add($"click {Name} {data.ClickCount}");

        public virtual void OnPointerEnter(PointerEventData data) => Events.Add("enter " + Name);

        public virtual void OnPointerExit(PointerEventData data) => Events.Add("exit " + Name);
    }

    /// <summary>Does something once the pointer comes and once it goes.</summary>
    private sealed class Meddler : Clickable
    {
        internal Action Entered = static () => { };
        internal Action Left = static () => { };

        public override void OnPointerEnter(PointerEventData data) => Do(ref Entered, () => base.OnPointerEnter(data));

        public override void OnPointerExit(PointerEventData data) => Do(ref Left, () => base.OnPointerExit(data));

        /// <summary>
        /// Empties the field before anything runs, so a call that comes back in while act runs
        /// finds nothing to do; restarting the event system from Entered makes the pointer enter
        /// again, and would otherwise restart it without end. The entry is logged before act, since
        /// act may destroy the object whose name it needs.
        /// </summary>
        private static void Do(ref Action once, Action tell)
        {
            Action act = once;
            once = static () => { };
            tell();
            act();
        }
    }

    private sealed class Draggable : SceneComponent, IBeginDragHandler, IDragHandler, IEndDragHandler, IDropHandler
    {
        internal Action Begun = static () => { };

        public void OnBeginDrag(PointerEventData data)
        {
            Events.Add("begin " + Name);
            Begun();
        }

        public void OnDrag(PointerEventData data) => Events.Add($"drag {Name} {data.Delta.X}");

        /// <summary>
        /// Takes the name from the event data, so the entry also shows that the source of the drag
        /// is still set when its end is told.
        /// </summary>
        public void OnEndDrag(PointerEventData data) => Events.Add("end " + data.PointerDrag!.Name);

        public void OnDrop(PointerEventData data) => Events.Add($"drop {data.PointerDrag!.Name} on {Name}");
    }

    /// <summary>Follows whoever drags it.</summary>
    private sealed class Carried : Clickable, IDragHandler
    {
        /// <summary>
        /// Adds the pixels the pointer moved to the world position unchanged, which keeps the
        /// square under the pointer on an overlay canvas.
        /// </summary>
        public void OnDrag(PointerEventData data) => Transform.Position += new Vector3(data.Delta, 0);
    }

    private sealed class Selectable : SceneComponent, ISelectHandler, IDeselectHandler, IPointerDownHandler
    {
        public void OnPointerDown(PointerEventData data) => data.SelectedObject = GameObject;

        public void OnSelect(BaseEventData data) => Events.Add("select " + Name);

        public void OnDeselect(BaseEventData data) => Events.Add("deselect " + Name);
    }

    /// <summary>A rectangle of 100 x 100 pixels whose lower left corner is at the given place.</summary>
    private GameObject Square<T>(string name, float x, float y, Transform? parent = null) where T : Component
    {
        var square = new GameObject(name, typeof(RawImage), typeof(T));
        var rect = (RectTransform)square.Transform;
        // Alive turns a destroyed parent into null, so the canvas stands in for a missing parent
        // and a dead one alike. A later square becomes the last sibling and is drawn over earlier
        // ones.
        rect.SetParent(parent.Alive() ?? _canvas.Transform, worldPositionStays: false);
        // With anchors and pivot at zero, the position runs from the parent's lower left corner to
        // the square's own. The size is not set here, so 100 x 100 is what a new rectangle has.
        rect.AnchorMin = rect.AnchorMax = rect.Pivot = Vector2.Zero;
        rect.AnchoredPosition = new Vector2(x, y);
        return square;
    }

    /// <summary>
    /// Brings the canvases up to date with what the test has just built, then hands over one sample
    /// as the left mouse button, past the engine's input. With neither flag set it is a plain move.
    /// </summary>
    private void Point(Vector2 position, bool press = false, bool release = false)
    {
        Canvas.UpdateAll();
        _pointer = position;
        _system.Pointers.Process(new PointerSample { PointerId = PointerEventData.LeftMouse, Position = position, IsPressed = press, IsReleased = release });
    }

    private void Click(Vector2 position)
    {
        Point(position, press: true);
        Point(position, release: true);
    }

    [Fact]
    public void The_topmost_graphic_gets_the_click()
    {
        Square<Clickable>("under", 0, 0);
        Square<Clickable>("over", 50, 0);
        // At x = 70 both squares are hit, as they span 0 to 100 and 50 to 150; the later one is on
        // top.
        Click(new Vector2(70, 50));
        Assert.Equal(["enter over", "down over", "up over", "click over 1"], Events);
        Events.Clear();
        Click(new Vector2(70, 50));
        Assert.Equal("click over 2", Events[^1]);
        Click(new Vector2(20, 50));
        // The second click adds down, up and click but no enter, as the pointer had not left, so
        // the third click's entries start at index 3. The count starts again at 1 on another
        // object.
        Assert.Equal(["exit over", "enter under", "down under", "up under", "click under 1"], Events[3..]);
    }

    [Fact]
    public void A_press_that_moves_away_is_no_click()
    {
        Square<Clickable>("a", 0, 0);
        Point(new Vector2(50, 50), press: true);
        Point(new Vector2(300, 50), release: true);
        // The release is sent to the pressed object although the pointer has left it, and the move
        // in that sample is handled before the release, hence exit before up.
        Assert.Equal(["enter a", "down a", "exit a", "up a"], Events);
    }

    [Fact]
    public void Drags_begin_beyond_the_threshold_and_end_in_a_drop()
    {
        Square<Draggable>("a", 0, 0);
        Square<Draggable>("b", 200, 0);
        Point(new Vector2(50, 50), press: true);
        Point(new Vector2(55, 50));
        Assert.Empty(Events);
        Point(new Vector2(75, 50));
        Point(new Vector2(250, 50));
        Point(new Vector2(250, 50), release: true);
        // A move of 5 pixels from the press begins nothing, one of 25 does. Deltas count from the
        // last sample, not the press: 75 - 55 = 20, then 250 - 75 = 175. The release adds no drag,
        // since it does not move, and the drop comes before the end.
        Assert.Equal(["begin a", "drag a 20", "drag a 175", "drop a on b", "end a"], Events);
    }

    [Fact]
    public void All_who_hear_that_a_drag_begins_hear_of_its_end_when_the_first_has_stopped_the_event_system()
    {
        GameObject card = Square<Draggable>("a", 0, 0);
        card.GetComponent<Draggable>()!.Begun = () => _system.Enabled = false;
        // Added after the line above, so this second component keeps an empty Begun and just
        // listens. Were the end sent at once when the first one disables the system, the log would
        // read begin, end, end, begin.
        card.AddComponent<Draggable>();
        Point(new Vector2(50, 50), press: true);
        Point(new Vector2(75, 50));
        Assert.Equal(["begin a", "begin a", "end a", "end a"], Events);
    }

    [Fact]
    public void Entering_a_child_enters_its_parents_and_does_not_leave_them()
    {
        GameObject outer = Square<Clickable>("outer", 0, 0);
        Square<Clickable>("inner", 0, 0, outer.Transform);
        Square<Clickable>("beside", 100, 0, outer.Transform);
        Point(new Vector2(50, 50));
        // x = 150 lies outside the outer square itself but on its child, and that is enough for
        // outer to stay entered. Enters run from the child up to the parent.
        Point(new Vector2(150, 50));
        Assert.Equal(["enter inner", "enter outer", "exit inner", "enter beside"], Events);
        Point(new Vector2(500, 500));
        Assert.Equal(["exit beside", "exit outer"], Events[4..]);
    }

    [Fact]
    public void Groups_masks_and_padding_keep_pointers_away()
    {
        GameObject under = Square<Clickable>("under", 0, 0);
        GameObject over = Square<Clickable>("over", 0, 0);
        var group = over.AddComponent<CanvasGroup>()!;
        group.BlocksRaycasts = false;
        Assert.Same(under, Hit(50, 50));
        group.BlocksRaycasts = true;
        Assert.Same(over, Hit(50, 50));
        // Cutting 60 pixels off one side leaves 40 at the other, so the middle at 50 falls outside
        // the area that can be hit.
        over.GetComponent<Graphic>()!.RaycastPadding = new Vector4(60, 0, 0, 0);
        Assert.Same(under, Hit(50, 50));

        over.SetActive(false);
        // The mask spans 0 to 100 and the child 50 to 150, so 90 hits the child while 120 is on
        // the child but masked away.
        under.AddComponent<RectMask2D>();
        GameObject clipped = Square<Clickable>("clipped", 50, 0, under.Transform);
        Assert.Same(clipped, Hit(90, 50));
        Assert.Null(Hit(120, 50));
    }

    [Fact]
    public void Above_a_root_canvas_groups_keep_pointers_away_and_masks_do_not()
    {
        GameObject square = Square<Clickable>("square", 0, 0), above = new("above", typeof(RectMask2D));
        _canvas.Transform.SetParent(above.Transform);
        Assert.Same(square, Hit(90, 50));
        above.AddComponent<CanvasGroup>()!.BlocksRaycasts = false;
        Assert.Null(Hit(90, 50));
        // Dispose does not know this object, and the canvas now hangs below it.
        EngineObject.DestroyImmediate(above);
    }

    [Fact]
    public void A_press_reaches_what_the_listeners_before_it_have_left_there()
    {
        GameObject panel = Square<Clickable>("panel", 0, 0), over = Square<Meddler>("over", 200, 0);
        // The listener destroys its own parent in the middle of the exit, which is why no exit of
        // panel is expected.
        Square<Meddler>("left", 0, 0, panel.Transform).GetComponent<Meddler>()!.Left = () => EngineObject.DestroyImmediate(panel);
        // Made last, this square would be drawn on top; index 0 puts it beneath the one called
        // over.
        Square<Clickable>("under", 200, 0).Transform.SiblingIndex = 0;
        // Moves the square up to y = 300 while it is being entered, so the pointer at y = 50 is no
        // longer on it and the press has to look again for its target.
        over.GetComponent<Meddler>()!.Entered = () => over.Transform.Position += new Vector3(0, 300, 0);
        Point(new Vector2(50, 50));
        Point(new Vector2(250, 50), press: true);
        Assert.Equal(["enter left", "enter panel", "exit left", "enter over", "exit over", "enter under", "down under"], Events);
    }

    [Fact]
    public void The_events_may_be_restarted_as_a_pointer_enters()
    {
        // A tuple assigns from left to right, so the system goes off and then on within the enter
        // call. Going off sends the exit, and the same press still enters the square again and
        // presses it.
        Square<Meddler>("a", 0, 0).GetComponent<Meddler>()!.Entered = () => (_system.Enabled, _system.Enabled) = (false, true);
        Click(new Vector2(50, 50));
        Assert.Equal(["enter a", "exit a", "enter a", "down a", "up a", "click a 1"], Events);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    public void Each_button_presses_what_the_mouse_has_entered(int button)
    {
        Square<Clickable>("a", 0, 0);
        Square<Clickable>("b", 200, 0);
        Point(new Vector2(50, 50));
        Engine.Input.Post(InputEvent.MouseMove(new Vector2(250, 50), Vector2.Zero));
        Engine.Input.Post(InputEvent.MouseButton(button, true));
        MainLoop.RunFrame(0.01f);
        // The input is static and outlives the test, so what is held is let go and one more frame
        // takes that in.
        Engine.Input.LetGo();
        MainLoop.RunFrame(0.01f);
        // Index 0 is the enter from Point. Move and press arrive in one frame, and the move must
        // be told first whichever button it is.
        Assert.Equal(["exit a", "enter b", "down b"], Events[1..4]);
    }

    [Fact]
    public void Another_button_presses_what_the_mouse_drags_after_it_has_been_entered()
    {
        Square<Carried>("a", 0, 0);
        Canvas.UpdateAll();
        for (int button = 0; button < 2; button++)
        {
            // The first round enters and presses at x = 50. The second jumps to 250 with the left
            // button still held, so the pointer leaves the square, the drag carries it 200 pixels
            // after the pointer, and the second button presses it once it is entered again.
            Engine.Input.Post(InputEvent.MouseMove(new Vector2(50 + 200 * button, 50), Vector2.Zero));
            Engine.Input.Post(InputEvent.MouseButton(button, true));
            MainLoop.RunFrame(0.01f);
        }
        Engine.Input.LetGo();
        MainLoop.RunFrame(0.01f);
        Assert.Equal(["enter a", "down a", "exit a", "enter a", "down a"], Events[..5]);
    }

    [Theory]
    [InlineData(false, 0, "button")] // drawn with the canvas around it, whatever its own order
    [InlineData(true, 10, "button")]
    [InlineData(true, 5, "cover")]
    public void A_canvas_within_a_canvas_is_hit_where_it_is_drawn(bool hasOwnSorting, int order, string top)
    {
        _canvas.GetComponent<Canvas>()!.SortingOrder = 10;
        Square<Clickable>("back", 0, 0);
        GameObject inner = Square<Canvas>("inner", 0, 0);
        inner.AddComponent<GraphicRaycaster>();
        Canvas canvas = inner.GetComponent<Canvas>()!;
        canvas.OverrideSorting = hasOwnSorting;
        canvas.SortingOrder = order;
        Square<Clickable>("button", 0, 0, inner.Transform);
        // As a later sibling this would also cover an inner canvas without its own sorting, so it
        // is made just for the other cases. There 10 ties with the outer canvas and the inner one
        // wins, while 5 puts it below.
        if (hasOwnSorting)
            Square<Clickable>("cover", 0, 0);
        Assert.Equal(top, Hit(50, 50)!.Name);

        // With the inner canvas let through, the hit falls to the next square beneath the button.
        inner.AddComponent<CanvasGroup>()!.BlocksRaycasts = false;
        Assert.Equal(hasOwnSorting ? "cover" : "back", Hit(50, 50)!.Name);
    }

    [Fact]
    public void Colliders_hide_a_board_in_the_world()
    {
        Camera camera = new GameObject("camera").AddComponent<Camera>()!;
        Canvas canvas = _canvas.GetComponent<Canvas>()!;
        canvas.RenderMode = CanvasRenderMode.WorldSpace;
        canvas.WorldCamera = camera;
        canvas.Transform.Position = new Vector3(-50, -50, 300);
        GameObject board = Square<Clickable>("board", 0, 0);
        GameObject wall = Primitives.Create(PrimitiveKind.Cube);
        // Stands between the camera and the board at z = 300, yet hides nothing until
        // BlockingObjects is set.
        wall.Transform.Position = new Vector3(0, 0, 100);
        wall.Layer = 9;

        var center = new Vector2(Screen.Width, Screen.Height) / 2;
        GraphicRaycaster raycaster = _canvas.GetComponent<GraphicRaycaster>()!;
        Assert.Same(board, Hit(center.X, center.Y));
        raycaster.BlockingObjects = BlockingObjects.All;
        Assert.Null(Hit(center.X, center.Y));
        // Clears the bit of layer 9, the wall's, and leaves the others set; -1 below sets them all
        // again.
        raycaster.BlockingMask = ~(1 << 9);
        Assert.Same(board, Hit(center.X, center.Y));
        raycaster.BlockingMask = -1;
        wall.Transform.Position = new Vector3(0, 0, 400);
        Assert.Same(board, Hit(center.X, center.Y));
        board.Transform.Rotation = Rotation.FromEuler(new Vector3(0, 180, 0));
        // Half a turn about the left edge swings the board to the other side, so x moves from -50
        // to 50 to keep it across the middle of the view. What changes is the side it shows.
        board.Transform.Position = new Vector3(50, -50, 300);
        Assert.Null(Hit(center.X, center.Y)); // seen from behind

        EngineObject.DestroyImmediate(wall);
        EngineObject.DestroyImmediate(camera.GameObject);
    }

    [Fact]
    public void A_pen_presses_like_a_mouse_and_tells_more()
    {
        Square<PenWatcher>("pad", 0, 0);
        var place = new Vector2(40, 60);
        // The pen event carries tilt, twist and pressure, while the press itself comes from the
        // mouse events at the same place.
        Engine.Input.Post(InputEvent.Pen(new PenEvent { Position = place, Tilt = new Vector2(0.5f, 0), Twist = 30, Pressure = 0.25f, Status = PenStatus.Contact }));
        Engine.Input.Post(InputEvent.MouseMove(place, Vector2.Zero));
        Engine.Input.Post(InputEvent.MouseButton(0, true));
        Canvas.UpdateAll();
        MainLoop.RunFrame(0.01f);
        Engine.Input.Post(InputEvent.MouseButton(0, false));
        MainLoop.RunFrame(0.01f);
        Assert.Equal(["pen 0.5 30 0.25 Contact"], Events);
    }

    [Fact]
    public void Keys_move_submit_and_cancel_at_the_selected_object()
    {
        GameObject pad = Square<KeyWatcher>("pad", 0, 0);
        _system.Select(pad);
        Press(Key.Right);
        for (int i = 0; i < 7; i++)
            MainLoop.RunFrame(0.11f);
        // The first move comes with the press. Frames of 0.11 seconds then reach 0.55, 0.66 and
        // 0.77, each past the delay and longer than the repeat time, which gives three more.
        Assert.Equal(["move Right", "move Right", "move Right", "move Right"], Events); // held: again after half a second, then ten times a second
        Events.Clear();
        Press(Key.Right, down: false);
        Press(Key.Enter);
        Press(Key.Escape);
        Assert.Equal(["submit", "cancel"], Events);
        Press(Key.Enter, down: false);
        Press(Key.Escape, down: false);
        MainLoop.RunFrame(0.1f);

        static void Press(Key key, bool down = true)
        {
            Engine.Input.Post(InputEvent.Key(key, down, default));
            MainLoop.RunFrame(0.01f);
        }
    }

    private sealed class KeyWatcher : SceneComponent, IMoveHandler, ISubmitHandler, ICancelHandler
    {
        public void OnMove(AxisEventData data) => Events.Add("move " + data.MoveDirection);

        public void OnSubmit(BaseEventData data) => Events.Add("submit");

        public void OnCancel(BaseEventData data) => Events.Add("cancel");
    }

    private sealed class PenWatcher : SceneComponent, IPointerDownHandler
    {
        /// <summary>
        /// Formatted invariantly, as a culture with a decimal comma would write 0,5.
        /// </summary>
        public void OnPointerDown(PointerEventData data) =>
            Events.Add(FormattableString.Invariant($"pen {data.Tilt.X} {data.Twist} {data.Pressure} {data.PenStatus}"));
    }

    [Fact]
    public void Selection_moves_with_presses_and_goes_with_a_press_beside()
    {
        GameObject a = Square<Selectable>("a", 0, 0);
        Square<Selectable>("b", 200, 0);
        Click(new Vector2(50, 50));
        Assert.Same(a, _system.SelectedObject);
        Click(new Vector2(250, 50));
        // Nothing lies here, so the press clears the selection.
        Click(new Vector2(600, 500));
        Assert.Null(_system.SelectedObject);
        Assert.Equal(["select a", "deselect a", "select b", "deselect b"], Events);
    }

    /// <summary>
    /// The topmost object at a point, or null where nothing is hit; the first result is the one in
    /// front.
    /// </summary>
    private GameObject? Hit(float x, float y)
    {
        Canvas.UpdateAll();
        var results = new List<RaycastResult>();
        _system.RaycastAll(new PointerEventData(_system) { Position = new Vector2(x, y) }, results);
        return results.Count > 0 ? results[0].GameObject : null;
    }
}
