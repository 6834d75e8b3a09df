/*
 * Checks how events of the user interface reach the script. Listen sends GO_UIEventChanged with an
 * old and a new set of event bits, the game object gets one UEBASE component for each group with a
 * bit set, and an event then arrives at the script as a GODoUIEvent call with the number of its
 * bit. In several tests Answer plays the script and sends further calls while the event is being
 * delivered. UIEH.data_inst holds the data of the current event and is null again once the
 * outermost one is over.
 */
using System.Numerics;
using Engine;
using Engine.UI;
using Game.Client;
using Tests.Harness;
using Tulk;
using Tulk.Events;
using Xunit;

namespace Tests.UI;

public sealed class UIListenerTests : ScriptTest
{
    /// <summary>
    /// Bits 4, 5 and 6, which arrive as press, release and click and share the component UEE4E5E6.
    /// </summary>
    private const int Presses = 0x70;
    private readonly GameObject _button;
    private readonly EventSystem _system;

    public UIListenerTests()
    {
        UIEventUtility.Setup();
        var canvas = new GameObject("canvas", typeof(Canvas), typeof(GraphicRaycaster));
        canvas.GetComponent<Canvas>()!.RenderMode = CanvasRenderMode.ScreenSpaceOverlay;
        _system = new GameObject("events").AddComponent<EventSystem>()!;
        _button = new GameObject("button", typeof(RawImage));
        _button.Transform.SetParent(canvas.Transform, worldPositionStays: false);
    }

    private void Listen(GameObject target, int from, int to)
    {
        int handle = HandleOf(target);
        Call.To(MethodSigCS.GO_UIEventChanged).With(handle).With(from).With(to).Send();
    }

    private List<UEBASE> Listeners()
    {
        var listeners = new List<UEBASE>();
        _button.GetComponents(listeners);
        return listeners;
    }

    /// <summary>
    /// The component is named after the bits set in its group: 0x13 is bits 0, 1 and 4 and gives
    /// UEE0E1 and UEE4. Bits 0 to 17 have a meaning; bit 18, 0x40000, raises the error.
    /// </summary>
    [Theory]
    [InlineData(0, 0x70, "UEE4E5E6")]
    [InlineData(0x30, 0x70, "UEE4E5E6")]
    [InlineData(0, 0x13, "UEE0E1 UEE4")]
    [InlineData(0, 0x20000, "UEE17")]
    [InlineData(0, 0x3FFFF, "UEE0E1E2E3 UEE4E5E6 UEE7E8E9 UEE10E11E12 UEE13E14 UEE15E16E17")]
    [InlineData(0x3FFFF, 0, "")]
    [InlineData(0, 0x40000, "", true)]
    [InlineData(0x40010, 0x10, "", true)] // what came before the meaningless bit has happened
    public void Each_group_of_events_has_one_component(int from, int to, string listeners, bool fails = false)
    {
        // Brings the button to the old set first. The mask drops bit 18, so that only the call
        // under test can fail.
        Listen(_button, 0, from & 0x3FFFF);
        Listen(_button, from, to);
        Assert.Equal(listeners, string.Join(' ', Listeners().Select(static l => l.GetType().Name)));
        Assert.Equal(fails, TakeErrors().Any(static e => e.Contains("IndexOutOfRangeException")));
    }

    [Fact]
    public void An_equal_set_still_replaces_the_component()
    {
        Listen(_button, 0, 0x10);
        UEBASE before = Listeners()[0];
        Listen(_button, 0x10, 0x10);
        // Compared by reference, as the new component has the same type as the old one.
        Assert.NotSame(before, Assert.Single(Listeners()));
    }

    [Fact]
    public void The_next_script_hears_nothing_that_the_last_one_asked_for()
    {
        Listen(_button, 0, Presses);
        ManagedInvokeBridge.Release(skip_script_release: false);
        Assert.Empty(Listeners());
        Assert.True(ManagedInvokeBridge.Setup());
        // False means that nothing on the button handled the event, even though the bridge has
        // been set up again.
        Assert.False(UIEvents.Execute(_button, UIEventKind.PointerDown, new PointerEventData(_system)));
    }

    [Fact]
    public void Every_event_comes_with_its_number()
    {
        Listen(_button, 0, 0x3FFFF);
        TakeCalls();
        foreach (UIEventKind kind in Enum.GetValues<UIEventKind>())
        {
            // Move gets axis data; the other kinds all accept pointer data here.
            BaseEventData data = kind == UIEventKind.Move ? new AxisEventData(_system) : new PointerEventData(_system);
            Assert.True(UIEvents.Execute(_button, kind, data));
        }
        // GetValues returns the kinds ordered by value, so the calls must carry 0 to 17 in this
        // order.
        Assert.Equal(Enumerable.Range(0, 18).Select(static i => $"GODoUIEvent t1 {i}"), TakeCalls());
    }

    [Fact]
    public void A_click_can_be_asked_about_while_it_is_delivered()
    {
        Listen(_button, 0, Presses);
        HandleOf(typeof(EventSystem));
        TakeCalls();
        var seen = new List<string>();
        Answer = call =>
        {
            // The calls below name no event: they answer from the one being delivered, so they
            // work only inside this callback.
            if (call.Id == MethodSigScript.GODoUIEvent)
            {
                Call.To(MethodSigCS.BaseEventData_Use).Send();
                int clicks = Call.To(MethodSigCS.PointerEventData_getClickCount).Send().Read<int>();
                var place = Call.To(MethodSigCS.PointerEventData_getPoistion).Send().Read<Vector2>();
                string pressed = Call.To(MethodSigCS.PointerEventData_getPointerPress).Send().Read<Twin>().ToString();
                string hovered = string.Join(',', Call.To(MethodSigCS.PointerEventData_getHovered).Send().ReadArray<Twin>()!);
                string hit = Call.To(MethodSigCS.PointerEventData_getPointerCurrentRaycast).Send().Read<Twin>().ToString();
                seen.Add($"{call} at {place.X},{place.Y}: {clicks} clicks, pressed {pressed}, over {hovered}, hit {hit}");
                Assert.True(Call.To(MethodSigCS.BaseEventData_getIsUsed).Send().Read<bool>());
            }
            return AnswerWithTwin(call);
        };

        var center = new Vector2(Screen.Width, Screen.Height) / 2;
        Canvas.UpdateAll();
        // Press and release at the same place make one click, which gives the three events
        // expected below.
        _system.Pointers.Process(new PointerSample { PointerId = PointerEventData.LeftMouse, Position = center, IsPressed = true });
        _system.Pointers.Process(new PointerSample { PointerId = PointerEventData.LeftMouse, Position = center, IsReleased = true });
        string at = $"at {center.X},{center.Y}";
        // t1 is the button and t0 stands for none: during the press itself neither the pressed
        // object nor the click is recorded yet. The hovered list also holds t3, the parent of the
        // button.
        Assert.Equal(
        [
            $"GODoUIEvent t1 4 {at}: 0 clicks, pressed t0, over t1,t3, hit t1",
            $"GODoUIEvent t1 5 {at}: 1 clicks, pressed t1, over t1,t3, hit t1",
            $"GODoUIEvent t1 6 {at}: 1 clicks, pressed t1, over t1,t3, hit t1",
        ], seen);

        // The delivery is over, so the same call finds no data: the engine side logs the exception
        // and no answer comes.
        Assert.Throws<InvalidOperationException>(() => Call.To(MethodSigCS.PointerEventData_getClickCount).Send().Read<int>());
        Assert.Contains("NullReferenceException", Assert.Single(TakeErrors()));
    }

    [Fact]
    public void An_event_within_an_event_gives_the_outer_one_its_data_back()
    {
        var other = new GameObject("other");
        // 0x2000 is bit 13, the number with which Submit arrives.
        Listen(_button, 0, Presses | 0x2000);
        Listen(other, 0, Presses);
        var data = new PointerEventData(_system) { ClickCount = 3 };
        int handle = HandleOf(other);
        var clicks = new List<string>();
        Answer = call =>
        {
            if (call.Id == MethodSigScript.GODoUIEvent)
            {
                // The last argument of the call is the number of the event.
                int kind = call.Arguments[^1];
                // Only the click starts further events. The inner ones arrive here as 13 and 5 and
                // start none, so the nesting ends.
                if (kind == 6)
                    UIEvents.Execute(_button, UIEventKind.Submit, new BaseEventData(_system));
                // Looked up after the inner Submit has returned. If that had left its own data
                // behind, the click would show False here.
                bool isPointer = UIEH.data_inst is PointerEventData;
                clicks.Add($"{kind} {isPointer}");
                // The 1 sent here reaches the other object as event 5, and the pointer data of the
                // click go along with it.
                if (kind == 6)
                    Assert.True(Call.To(MethodSigCS.ExecuteEvents_Execute).With(handle).With(1).Send().Read<bool>());
                if (isPointer)
                    Assert.Equal(3, Call.To(MethodSigCS.PointerEventData_getClickCount).Send().Read<int>());
            }
            return AnswerWithTwin(call);
        };
        UIEvents.Execute(_button, UIEventKind.PointerClick, data);
        // Submit comes first because it runs to its end before the click adds its own entry.
        Assert.Equal(["13 False", "6 True", "5 True"], clicks);
        Assert.Null(UIEH.data_inst);
        // Handle 0 names no object, so nothing is executed.
        Assert.False(Call.To(MethodSigCS.ExecuteEvents_Execute).With(0).With(3).Send().Read<bool>());
    }

    [Fact]
    public void The_topmost_of_overlapping_images_comes_first()
    {
        GameObject over = new("over", typeof(RawImage), typeof(CanvasGroup));
        // A later sibling at the same place, so it lies over the button.
        over.Transform.SetParent(_button.Transform.Parent, worldPositionStays: false);
        Listen(_button, 0, Presses);
        Canvas.UpdateAll();
        int system = HandleOf(_system);
        var hits = new List<string>();
        Answer = call =>
        {
            if (call.Id == MethodSigScript.GODoUIEvent)
            {
                MessageReader answer = Call.To(MethodSigCS.EventSystem_RaycastAll).With(system).Send();
                // The answer is a compact count, then for each hit a twin and 16 floats. The
                // floats must be read even though they are not checked, or the next twin would
                // start at the wrong place.
                for (long left = answer.ReadCompact(); left > 0; left--)
                {
                    hits.Add(answer.Read<Twin>().ToString());
                    for (int i = 0; i < 16; i++)
                        answer.Read<float>();
                }
                Assert.True(answer.IsAtEnd);
                // Marks the end of one answer, so that the hits of the two events stay apart.
                hits.Add(".");
            }
            return AnswerWithTwin(call);
        };

        var data = new PointerEventData(_system) { Position = new Vector2(Screen.Width, Screen.Height) / 2 };
        UIEvents.Execute(_button, UIEventKind.PointerDown, data);
        // Without blocking, the upper image drops out and the second event finds the button alone.
        over.GetComponent<CanvasGroup>()!.BlocksRaycasts = false;
        UIEvents.Execute(_button, UIEventKind.PointerDown, data);
        Assert.Equal([new Twin((long)over.ToNativePointer().pointer).ToString(), "t1", ".", "t1", "."], hits);
    }
}
