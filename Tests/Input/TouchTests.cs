/*
 * Posts touch, mouse and key events, runs frames and checks the touches that the game sees in
 * each. Events only take effect when MainLoop.RunFrame is called, so the grouping of posts between
 * frames is what the tests vary. Input is static and outlives a test, which is why Dispose lets go
 * of what is held and runs frames until nothing is left.
 */
using System.Numerics;
using Engine;
using Xunit;

namespace Tests.Input;

using Input = Engine.Input;

public sealed class TouchTests : IDisposable
{
    public void Dispose()
    {
        Input.ResetInputAxes();
        Input.LetGo();
        // Two frames are needed: a cancelled touch is still seen for one frame and is gone in the
        // next.
        MainLoop.RunFrame(0);
        MainLoop.RunFrame(0);
    }

    /// <summary>D down, M move, U up, C cancelled; a group of letters for each frame.</summary>
    [Theory]
    [InlineData("D M . U .", "Began Moved Stationary Ended -")]
    [InlineData("DU . .", "Began Ended -")]
    [InlineData("DMU . .", "Began Ended -")]
    [InlineData("DUDU . . . .", "Began Ended Began Ended -")]
    [InlineData("D UD . U .", "Began Ended Began Ended -")]
    [InlineData("D C .", "Began Canceled -")]
    [InlineData("U M .", "- - -")]
    public void Every_touch_is_seen_to_begin_and_to_end(string frames, string expected)
    {
        var seen = new List<string>();
        foreach (string frame in frames.Split(' '))
        {
            // A dot is no letter, so it posts nothing and only lets a frame pass. The x position
            // grows with the frames seen, so that a move in a later frame really changes place.
            foreach (char change in frame.Where(char.IsLetter))
                Input.Post(InputEvent.Touch(77, PhaseOf(change), new Vector2(seen.Count + 1, 0)));
            MainLoop.RunFrame(0.1f);
            seen.Add(Input.Touches.IsEmpty ? "-" : Input.Touches[0].Phase.ToString());
        }
        Assert.Equal(expected, string.Join(' ', seen));
    }

    [Fact]
    public void A_drag_with_the_mouse_is_a_touch_that_moves()
    {
        // Puts the pointer in place before the press, as the touch begins where the pointer is.
        Input.Post(InputEvent.MouseMove(new Vector2(10, 20), Vector2.Zero));
        Input.Post(InputEvent.MouseButton(0, pressed: true));
        MainLoop.RunFrame(0.1f);
        Input.Post(InputEvent.MouseMove(new Vector2(15, 21), Vector2.Zero));
        Input.Post(InputEvent.MouseMove(new Vector2(18, 24), Vector2.Zero));
        MainLoop.RunFrame(0.1f);

        Touch touch = Assert.Single(Input.Touches.ToArray());
        Assert.Equal(TouchPhase.Moved, touch.Phase);
        Assert.Equal(new Vector2(18, 24), touch.Position);
        Assert.Equal(new Vector2(10, 20), touch.RawPosition);
        // The events carry a zero delta, so this one comes from the positions: (18, 24) less (10,
        // 20), over both moves of the frame.
        Assert.Equal(new Vector2(8, 4), touch.PositionDelta);
    }

    [Fact]
    public void What_was_held_when_the_program_was_put_aside_is_seen_to_end()
    {
        Input.Post(InputEvent.MouseButton(0, pressed: true));
        Input.Post(InputEvent.Key(Key.W, pressed: true));
        MainLoop.RunFrame(0.1f);
        // No release is posted: LetGo alone must make the button, the key and the touch end in the
        // next frame.
        Input.LetGo();
        MainLoop.RunFrame(0.1f);
        Assert.Equal((true, true, TouchPhase.Canceled), (Input.GetMouseButtonUp(0), Input.GetKeyUp(Key.W), Assert.Single(Input.Touches.ToArray()).Phase));
    }

    [Fact]
    public void Fingers_keep_their_number_while_others_come_and_go()
    {
        Input.Post(InputEvent.Touch(500, TouchPhase.Began, new Vector2(1, 1)));
        Input.Post(InputEvent.Touch(600, TouchPhase.Began, new Vector2(900, 1)));
        MainLoop.RunFrame(0.1f);
        Input.Post(InputEvent.Touch(500, TouchPhase.Ended, new Vector2(1, 1)));
        MainLoop.RunFrame(0.1f);
        // The first frame still shows finger 0 as ended, the second drops it.
        MainLoop.RunFrame(0.1f);
        Assert.Equal([1], Input.Touches.ToArray().Select(t => t.FingerId));

        Input.Post(InputEvent.Touch(700, TouchPhase.Began, new Vector2(1, 1)));
        MainLoop.RunFrame(0.1f);
        // The new finger takes the free number 0 but stands behind the older one.
        Assert.Equal([1, 0], Input.Touches.ToArray().Select(t => t.FingerId));
    }

    [Theory]
    [InlineData(0.1f, 5, 2)]
    [InlineData(0.1f, 300, 1)]
    [InlineData(2f, 5, 1)]
    public void Quick_taps_in_one_place_are_counted(float elapsed, float distance, int expected)
    {
        // Five seconds keep taps of earlier tests from being counted along.
        MainLoop.RunFrame(5);
        Input.Post(InputEvent.Touch(1, TouchPhase.Began, Vector2.Zero));
        Input.Post(InputEvent.Touch(1, TouchPhase.Ended, Vector2.Zero));
        MainLoop.RunFrame(0);
        // Shows the end of the first tap and moves the clock by the tested gap. Of the rows only
        // 0.1 seconds with a distance of 5 counts as a second tap; 300 is too far and 2 seconds
        // too late.
        MainLoop.RunFrame(elapsed);
        Input.Post(InputEvent.Touch(1, TouchPhase.Began, new Vector2(distance, 0)));
        MainLoop.RunFrame(0);
        Assert.Equal(expected, Input.Touches[0].TapCount);
    }

    private static TouchPhase PhaseOf(char change) => change switch
    {
        'D' => TouchPhase.Began,
        'M' => TouchPhase.Moved,
        'U' => TouchPhase.Ended,
        _ => TouchPhase.Canceled,
    };
}
