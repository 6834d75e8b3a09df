/*
 * Tests the Animation component, which plays clips by name without a controller. The constructor
 * gives every test a puppet on which Open is already playing and Hum is ready; Run then moves time
 * on in frames. X and Playing read the outcome, the position of the hips and the names of the
 * clips that play.
 */
using Engine;
using Xunit;
using static Tests.Animations.Puppet;

namespace Tests.Animations;

public sealed class OlderAnimationTests : IDisposable
{
    private readonly Puppet _puppet = new();
    private readonly Animation _animation;

    public OlderAnimationTests()
    {
        // Open moves x from 0 to 10 in one second and Hum holds it at 20, so x alone tells how
        // much of either is in the pose.
        AnimationClip open = Slide(0, 10, events: [(1, "opened")]), hum = Slide(20, 20, loop: true);
        (open.Name, hum.Name) = ("Open", "Hum");
        // The object is inactive while the component is set up, so that playing by itself begins
        // with the clips in place.
        _puppet.Root.SetActive(false);
        _animation = _puppet.Root.AddComponent<Animation>()!;
        (_animation.Clip, _animation.Clips) = (open, [open, hum]);
        _puppet.Root.SetActive(true);
    }

    private float X => _puppet.Hips.LocalPosition.X;

    private string Playing => string.Join(' ', _animation.States.Where(static s => s.IsPlaying).Select(static s => s.Name));

    public void Dispose() => _puppet.Dispose();

    [Fact]
    public void The_first_clip_plays_by_itself_to_its_end_and_leaves_its_pose()
    {
        Run(0.5f);
        Assert.Equal(("Open", 5), (Playing, MathF.Round(X, 3)));
        Run(1);
        // At 1.5 seconds the clip is over and no longer plays, but x stays at its last value.
        Assert.Equal(("", 10), (Playing, X));
        Assert.Equal(["opened"], _puppet.Listener.Texts);
        Assert.False(_animation.Play("Unknown"));
    }

    [Theory]
    [InlineData(20)]
    [InlineData(200)]
    public void A_cross_fade_ends_the_other_clip_and_a_stop_leaves_the_objects_alone(int framesPerSecond)
    {
        _animation.CrossFade("Hum", 0.4f);
        Run(0.1f, framesPerSecond);
        // After 0.1 of 0.4 seconds Hum weighs a quarter. Open stands at 1 by then, so x is 0.75 +
        // 5 = 5.75, with 2 frames as with 20.
        Assert.Equal(1 * 0.75f + 20 * 0.25f, X, 1e-3f);
        Run(2, framesPerSecond);
        Assert.Equal(("Hum", 20), (Playing, X));

        _animation.Stop();
        _puppet.Hips.LocalPosition = new(40, 0, 0);
        Run(0.1f, framesPerSecond);
        _animation.CrossFade("Hum", 0.4f);
        _puppet.Hips.LocalPosition = new(40, 7, 0);
        Run(0.2f, framesPerSecond);
        // With no clip playing, the fade starts from the object's own position: halfway between 40
        // and 20 is 30.
        Assert.Equal(30, X, 1e-3f);
        Assert.Equal(7, _puppet.Hips.LocalPosition.Y); // no clip moves it
    }

    [Fact]
    public void A_turn_beyond_a_right_angle_is_the_same_each_time_and_keeps_the_other_axes_as_they_were_set()
    {
        _animation.Clip = new AnimationClip { Name = "Lid", Curves = [Line("Hips", "LocalEulerAngles.X", 0, 120)] };
        foreach (float heading in (float[])[30, 70])
        {
            _puppet.Hips.LocalRotation = Turn(y: heading);
            // The first round leaves the hips at 120 degrees. The second has to reach 60 with the
            // same heading again, so that end pose must not be read back as other angles.
            for (int round = 0; round < 2; round++)
            {
                _animation.Play();
                Run(0.5f);
                AssertTurned(Turn(x: 60, y: heading), _puppet.Hips.LocalRotation);
                Run(1);
            }
        }
    }

    /// <summary>As a card that lies face down. Upside down about x is the same as upside down about z, with another heading.</summary>
    [Theory]
    [InlineData("X")]
    [InlineData("Z")]
    public void What_a_clip_has_turned_over_is_turned_back_whichever_way_a_script_heads_it_meanwhile(string axis)
    {
        AnimationClip over = new() { Name = "Over", Curves = [Line("Hips", $"LocalEulerAngles.{axis}", 0, 180)] };
        _animation.Clips = [over, new AnimationClip { Name = "Back", Curves = [Line("Hips", $"LocalEulerAngles.{axis}", 180, 0)] }];
        for (float heading = 0; heading < 360; heading += 45)
        {
            _animation.Play("Over");
            Run(1.1f);
            // The turn stands on the left, so it is applied after the present rotation, about the
            // parent's y axis. The hips are not reset between passes, so the heading grows by 45
            // each time.
            _puppet.Hips.LocalRotation = Turn(y: 45) * _puppet.Hips.LocalRotation;
            _animation.Play("Back");
            Run(1.1f);
            AssertTurned(Turn(y: heading + 45), _puppet.Hips.LocalRotation);
        }
    }

    [Fact]
    public void A_queued_clip_waits_for_the_end_of_the_one_that_plays()
    {
        _animation.CrossFadeQueued("Hum", 0.2f);
        Run(0.7f);
        Assert.Equal("Open", Playing);
        Run(0.2f);
        // The fade begins before Open ends: 1 second less 0.2 is 0.8, which lies between the
        // checks at 0.7 and 0.9.
        Assert.Equal("Open Hum", Playing);
        Run(0.3f);
        Assert.Equal(("Hum", 20), (Playing, X));
    }
}
