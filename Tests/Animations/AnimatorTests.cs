/*
 * Checks the animator's states, transitions, layers, events and clocks on a puppet whose hips,
 * chest and head are moved by small clips. A test builds a controller, gives it to the puppet,
 * lets time pass by Run or by Update, and reads the bones, the state info or the texts that the
 * listener gathered. Numbers are chosen so that a blend can be worked out by hand. Dispose also
 * fails a test that left something in the log, so a test that provokes errors has to clear them.
 */
using System.Numerics;
using Engine;
using Engine.UI;
using Xunit;
using static Tests.Animations.Puppet;

namespace Tests.Animations;

public sealed class AnimatorTests : IDisposable
{
    private readonly Puppet _puppet = new();
    private readonly LogCapture _log = new();

    /// <summary>
    /// Slide clips move the hips along x alone, so this number shows which clips play and in what
    /// proportion.
    /// </summary>
    private float X => _puppet.Hips.LocalPosition.X;

    public void Dispose()
    {
        _puppet.Dispose();
        _log.Dispose();
        // Comes last, so that the puppet and the capture are released even when this fails, and
        // what is logged during the puppet's disposal counts too.
        Assert.Empty(_log.Lines);
    }

    [Theory]
    [InlineData(4)]
    [InlineData(20)]
    [InlineData(200)]
    public void A_transition_by_exit_time_blends_alike_at_every_frame_rate(int framesPerSecond)
    {
        Animator animator = _puppet.Animate(Controller(
            State("A", Slide(0, 10), new AnimatorTransition { To = "B", ExitTime = 0.6f, Duration = 0.2f }),
            State("B", Slide(100, 120, seconds: 2))));

        Run(0.75f, framesPerSecond);
        // A is at 7.5. The transition began at 0.6 and has run 0.15 of its 0.2 seconds, three
        // quarters, and B has had the same 0.15 of its 2 seconds, so it is at 101.5. At 4 frames a
        // second the exit time falls inside a frame, and the part of the frame after it must still
        // count.
        Assert.Equal(7.5f * 0.25f + 101.5f * 0.75f, X, 0.01f);
        Assert.Equal(0.75f, animator.GetTransitionInfo(0).NormalizedTime, 1e-4f);
        Run(0.25f, framesPerSecond);
        // B has now run 0.4 of 2 seconds: 100 + 20 * 0.2.
        Assert.Equal(104, X, 0.01f);
        Assert.True(animator.GetCurrentStateInfo(0).IsName("Base.B") && !animator.IsInTransition(0));
    }

    /// <summary>
    /// The defaults are false for On, 0.5 for Amount and 2 for Count. Greater is strict, so 0.5
    /// does not pass 0.5. An update of no length is enough to take a transition.
    /// </summary>
    [Theory]
    [InlineData("On", ConditionMode.If, 0, false)]
    [InlineData("On", ConditionMode.IfNot, 0, true)]
    [InlineData("Amount", ConditionMode.Greater, 0.5f, false)]
    [InlineData("Amount", ConditionMode.Greater, 0.4f, true)]
    [InlineData("Amount", ConditionMode.Less, 0.6f, true)]
    [InlineData("Count", ConditionMode.Equals, 2, true)]
    [InlineData("Count", ConditionMode.NotEqual, 2, false)]
    public void Conditions_see_the_defaults(string parameter, ConditionMode mode, float threshold, bool holds)
    {
        Animator animator = _puppet.Animate(Controller(
            State("A", null, new AnimatorTransition { To = "B", Conditions = [new(parameter, mode, threshold)] }), State("B", null)));
        animator.Update(0);
        Assert.Equal(holds, animator.GetCurrentStateInfo(0).IsName("B"));
    }

    [Fact]
    public void A_trigger_waits_until_it_is_used_and_moves_every_layer_once()
    {
        AnimatorLayer Layer(string name) => new()
        {
            Name = name,
            States = [State("Wait", null, When("On", "A")), State("A", null, When("Go", "B")), State("B", null, When("Go", "A"))],
        };
        Animator animator = _puppet.Animate(Controller(Layer("Low"), Layer("High")));
        animator.SetTrigger("Go");
        Run(0.5f);
        // No transition out of Wait asks for Go, so the trigger stays set.
        Assert.True(animator.GetBool("Go"));

        animator.SetBool("On", true);
        Run(0.5f);
        // On leads to A and the waiting trigger on to B. It is used up there, or the way back to A
        // would open; yet both layers have moved, so one layer must not take it from the other.
        Assert.True(animator.GetCurrentStateInfo(0).IsName("B") && animator.GetCurrentStateInfo(1).IsName("High.B"));
        Assert.False(animator.GetBool("Go"));
    }

    [Fact]
    public void A_transition_from_any_state_cuts_another_short_without_a_jump_and_does_not_restart_its_goal()
    {
        Animator animator = _puppet.Animate(Controller(new AnimatorLayer
        {
            States = [State("A", Slide(0, 0), When("Go", "B", 1)), State("B", Slide(10, 10)), State("C", Slide(-20, -20))],
            AnyStateTransitions = [When("On", "C", 1)],
        }));
        animator.SetTrigger("Go");
        animator.Update(0.4f);
        animator.SetBool("On", true);
        animator.Update(0);
        // The first transition is at 0.4 of the way from 0 to 10. The new one starts from that
        // very place, so an update of no length moves nothing.
        Assert.Equal(4, X, 1e-4f);
        Assert.True(animator.GetTransitionInfo(0).AnyState);

        animator.Update(0.5f);
        // Halfway from the held 4 to -20. Had the interrupted blend gone on to 9, the result would
        // be -5.5.
        Assert.Equal(-8, X, 1e-4f);
        Run(1);
        // On is still true, but C is already the goal and runs on: 0.5 + 1 seconds.
        Assert.Equal(1.5f, animator.GetCurrentStateInfo(0).NormalizedTime, 1e-4f);
    }

    [Fact]
    public void A_layer_moves_only_what_its_mask_and_its_clip_have_by_its_weight()
    {
        AnimationClip Pose(float degrees, params string[] bones) => new() { Curves = [.. bones.Select(b => Line(b, "LocalEulerAngles.Y", degrees, degrees))] };
        Animator animator = _puppet.Animate(Controller(
            new AnimatorLayer { States = [State("Low", Pose(10, "Hips", "Hips/Chest", "Hips/Chest/Head"))] },
            new AnimatorLayer
            {
                Name = "Upper", Weight = 0, Mask = new BoneMask { Paths = ["Hips/Chest"] },
                States = [State("High", Pose(50, "Hips", "Hips/Chest"), When("Go", "Empty", 1)), State("Empty", null)],
            }));

        animator.SetLayerWeight(animator.GetLayerIndex("Upper"), 0.5f);
        animator.Update(0);
        // The upper clip turns the hips to 50, but the mask leaves them out. The chest gets half
        // of each, (10 + 50) / 2 = 30, and the head, for which the upper clip has no curve, stays
        // at 10.
        AssertTurned(Turn(y: 10), _puppet.Hips.LocalRotation);
        AssertTurned(Turn(y: 30), _puppet.Chest.LocalRotation);
        AssertTurned(Turn(y: 10), _puppet.Head.LocalRotation);

        // The weight is held to 1. Halfway to the empty state the upper layer has a share of 0.5,
        // and the chest is at 30 again; an unlimited 7 would carry it far beyond.
        animator.SetLayerWeight(1, 7);
        animator.SetTrigger("Go");
        animator.Update(0.5f);
        AssertTurned(Turn(y: 30), _puppet.Chest.LocalRotation);
    }

    /// <summary>
    /// A rotation can be written in more than one way: (120, 0, 0) equals (60, 180, 180). Setting y
    /// in the second form would swing the bone round, so the clip has to keep the x and z that the
    /// bone was given.
    /// </summary>
    [Theory]
    [InlineData(120, 0, 0)]
    [InlineData(-170, 60, 0)]
    [InlineData(180, 0, 0)]
    [InlineData(135, 200, 20)]
    [InlineData(0, 60, 180)]
    [InlineData(60, 180, 100)]
    public void A_clip_that_turns_one_axis_leaves_the_tilt(float x, float y, float z)
    {
        _puppet.Hips.LocalRotation = Turn(x, y, z);
        Animator animator = _puppet.Animate(Controller(State("Turn", new AnimationClip { Curves = [Line("Hips", "LocalEulerAngles.Y", 0, 90)] })));
        foreach (float part in (float[])[0, 0.5f])
        {
            // The first step is 0 and the second 0.5, so each step is also the time reached.
            animator.Update(part);
            AssertTurned(Turn(x, 90 * part, z), _puppet.Hips.LocalRotation, 1e-3f);
        }
    }

    /// <summary>The lower layer moves x, and the upper one, at half its weight, x in one state and y in the other.</summary>
    [Theory]
    [InlineData("LocalPosition")]
    [InlineData("LocalScale")]
    public void An_axis_without_a_curve_belongs_to_the_layer_below_or_to_the_script(string property)
    {
        AnimationClip Hold(char axis, float value) => new() { Curves = [Line("Hips", $"{property}.{axis}", value, value)] };
        Vector3 Value() => property == "LocalScale" ? _puppet.Hips.LocalScale : _puppet.Hips.LocalPosition;
        (_puppet.Hips.LocalPosition, _puppet.Hips.LocalScale) = (Vector3.One, Vector3.One);
        Animator animator = _puppet.Animate(Controller(
            new AnimatorLayer { States = [State("Low", Hold('X', 5))] },
            new AnimatorLayer { Name = "Upper", Weight = 0.5f, States = [State("Up", Hold('Y', 3), When("Go", "Aside", 1)), State("Aside", Hold('X', 9))] }));
        animator.Update(0);
        // x is the lower layer's 5, since the upper state has no curve for it. y is halfway from
        // its rest of 1 to 3, and z is untouched.
        Assert.Equal(new Vector3(5, 2, 1), Value());

        (_puppet.Hips.LocalPosition, _puppet.Hips.LocalScale) = (new Vector3(0, 0, 4), new Vector3(0, 0, 4));
        animator.SetTrigger("Go");
        animator.Update(0.5f);
        // Halfway through the transition each upper state has a share of 0.5 * 0.5 = 0.25: x is 5
        // + 4 * 0.25 and y is 1 + 2 * 0.25. The script's zeros are lost on these two axes, while
        // its 4 stays on z, which has no curve.
        Assert.Equal(new Vector3(6, 1.5f, 4), Value());
        animator.Update(1);
        Assert.Equal(new Vector3(7, 1, 4), Value()); // y is back at its rest
        animator.Controller = null;
        // Without a controller the animated axes go back to their rest, and z keeps what the
        // script wrote.
        Assert.Equal(new Vector3(1, 1, 4), Value());
    }

    [Fact]
    public void Events_come_once_a_round_however_the_time_is_cut()
    {
        Animator animator = _puppet.Animate(Controller(State("A", Slide(0, 1, 0.7f, loop: true, (0, "a"), (0.35f, "b"), (0.7f, "c")))));
        // A fixed seed repeats the same cuts in each run of the test.
        var random = new Random(3);
        for (int attempt = 0; attempt < 200; attempt++)
        {
            animator.Rebind();
            _puppet.Listener.Texts.Clear();
            for (float left = 3.2f; left > 0;)
            {
                // Steps of zero, steps that land on an event or on the end of a round, short ones,
                // and ones up to 2 seconds that cover several rounds.
                float step = Math.Min(left, random.Next(4) switch { 0 => 0, 1 => 0.35f, 2 => random.NextSingle() * 0.1f, _ => random.NextSingle() * 2 });
                animator.Update(step);
                left -= step;
            }
            // 3.2 seconds hold four rounds of 0.7, and the fifth, begun at 2.8, reaches b at 3.15
            // but not c at 3.5.
            Assert.Equal("abcabcabcabcab", string.Concat(_puppet.Listener.Texts));
        }
    }

    /// <summary>
    /// At the end of A its last event and the first of a new round fall together, and only b may
    /// come. At 4 frames a second the frame from 0.25 to 0.5 holds that end and the whole of B.
    /// </summary>
    [Theory]
    [InlineData(4)]
    [InlineData(200)]
    public void A_state_that_is_left_at_its_end_has_its_last_event_and_not_that_of_the_next_round(int framesPerSecond)
    {
        _puppet.Animate(Controller(
            State("A", Slide(0, 1, 0.3f, loop: true, (0, "a"), (0.3f, "b")), new AnimatorTransition { To = "B", ExitTime = 1 }),
            State("B", Slide(0, 1, 0.1f, loop: false, (0, "c"), (0.1f, "d")))));
        Run(1, framesPerSecond);
        Assert.Equal("abcd", string.Concat(_puppet.Listener.Texts));
    }

    [Theory]
    [InlineData("destroy", "a")]
    [InlineData("change", "ab")]
    [InlineData("update", "ab")]
    [InlineData("fail", "ab")]
    public void A_receiver_may_do_anything_and_the_frame_goes_on(string deed, string expected)
    {
        AnimatorController controller = Controller(State("A", Slide(0, 1, events: [(0.01f, "a"), (0.02f, "b")])));
        Animator animator = _puppet.Animate(controller);
        using var other = new Puppet();
        other.Animate(controller);
        // Runs inside the animator's own delivery of an event. Destroying the figure silences b; a
        // new controller or a nested update does not keep b from coming.
        _puppet.Listener.Then = deed switch
        {
            "destroy" => _ => EngineObject.DestroyImmediate(_puppet.Root),
            "change" => _ => animator.Controller = Controller(State("Other", null)),
            "update" => _ => animator.Update(0.1f),
            _ => _ => throw new InvalidOperationException("on purpose"),
        };

        Run(0.1f);
        Assert.Equal(expected, string.Concat(_puppet.Listener.Texts));
        // The other puppet shares the controller and must move on undisturbed, whatever the first
        // receiver did.
        Assert.Equal(0.1f, other.Hips.LocalPosition.X, 1e-5f);
        // Both events make the receiver throw, and each exception is logged by itself.
        Assert.Equal(deed == "fail" ? 2 : 0, _log.Errors.Count());
        _log.Clear();
    }

    [Fact]
    public void Each_animator_has_its_own_state_behaviours_which_end_with_its_controller()
    {
        var original = new StateNotes { Label = "x" };
        AnimatorState first = State("A", null, When("Go", "B", 0.5f));
        first.Behaviours = [original];
        Animator animator = _puppet.Animate(Controller(first, State("B", null)));
        StateNotes copy = animator.GetBehaviour<StateNotes>()!;
        GameObject twin = EngineObject.Instantiate(_puppet.Root);
        StateNotes twinsCopy = twin.GetComponent<Animator>()!.GetBehaviour<StateNotes>()!;
        // The twin is destroyed as soon as it enters its first state, so its notes stop after
        // enter, while the first figure carries on.
        twinsCopy.OnEnter = static a => EngineObject.DestroyImmediate(a.GameObject);

        Run(0.25f, 4);
        animator.SetTrigger("Go");
        Run(1, 4);
        // Frames last 0.25 seconds. The transition starts at 0.25 and takes 0.5, so A is still
        // updated at 0.5 and left at 0.75.
        Assert.Equal(["awake x", "enter", "update 0.25", "update 0.5", "exit 0.75"], copy.Lines);
        Assert.Equal(["awake x", "enter"], twinsCopy.Lines);
        Assert.Empty(original.Lines);
        animator.Controller = null;
        // The variables still refer to objects; the comparison with null tells that the engine has
        // destroyed the copies. The behaviour in the controller itself lives on.
        Assert.True(copy == null && twinsCopy == null && original != null);
    }

    [Fact]
    public void Play_and_cross_fade_may_be_ordered_in_every_frame()
    {
        AnimatorState fast = State("B", Slide(10, 30, seconds: 2));
        (fast.Speed, fast.SpeedParameter) = (4, "Amount");
        Animator animator = _puppet.Animate(Controller(State("A", Slide(0, 0, seconds: 2)), fast));
        animator.Speed = 0.5f;
        for (int i = 0; i < 10; i++)
        {
            animator.CrossFade("B", normalizedDuration: 0.25f);
            Run(0.05f);
        }
        // B's speed is 4 * 0.5 from Amount, and the animator halves it, so B runs 0.5 seconds and
        // reaches 15. The fade takes a quarter of A's 2 seconds and has had 0.25, hence one half.
        // Restarting it with each order would keep it near its beginning.
        Assert.Equal(15 * 0.5f, X, 1e-3f);

        animator.Play("Base.B", 0, 0.5f);
        // Without a time, this does not restart the state that already plays: from 0.5 the update
        // adds 0.5 / 2 and gives 0.75, which is 25. A restart would give 15.
        animator.Play("B");
        animator.Update(0.5f);
        Assert.Equal(25, X, 1e-3f);
    }

    /// <summary>
    /// Unknown names, a wrong type and layers out of range are passed over, and the check in
    /// Dispose proves the silence. Setting Amount as an integer leaves its float at 0.5. Numbers
    /// that are not finite throw instead.
    /// </summary>
    [Fact]
    public void What_is_unknown_reads_as_zero_and_says_nothing_while_numbers_that_are_none_are_refused()
    {
        Animator animator = _puppet.Animate(Controller(State("A", Slide(0, 1))));
        animator.SetFloat("Nothing", 3);
        animator.SetInteger("Amount", 3);
        animator.SetLayerWeight(18, 1);
        Assert.Throws<ArgumentException>(() => animator.SetFloat("Amount", float.NaN));
        Assert.Throws<ArgumentException>(() => animator.Update(float.PositiveInfinity));
        Assert.Equal((0f, 0.5f, 0), (animator.GetFloat("Nothing"), animator.GetFloat("Amount"), animator.GetInteger("Amount")));
        Assert.Equal((0f, -1), (animator.GetLayerWeight(18), animator.GetLayerIndex("No")));
        Assert.Equal(default, animator.GetCurrentStateInfo(-3));
    }

    [Fact]
    public void Disabling_is_a_pause_and_deactivating_starts_over()
    {
        Animator animator = _puppet.Animate(Controller(State("A", Slide(0, 10))));
        animator.SetBool("On", true);
        Run(0.2f);
        animator.Enabled = false;
        Run(0.2f);
        animator.Enabled = true;
        Run(0.2f);
        // Only the two enabled stretches count, 0.4 seconds in all.
        Assert.Equal(4, X, 1e-3f);

        _puppet.Root.SetActive(false);
        _puppet.Root.SetActive(true);
        // After reactivation the clip starts from 0 and On has its default again.
        Run(0.1f);
        Assert.Equal(1, X, 1e-3f);
        Assert.False(animator.GetBool("On"));
    }

    /// <summary>
    /// At half speed, 0.5 seconds of real time are 0.25 of game time. Either of the two settings
    /// for unscaled time is enough to get 0.5. An unseen figure may go on in time without moving,
    /// or stop altogether.
    /// </summary>
    [Theory]
    [InlineData(TimeUpdateMode.GameTime, AnimatorUpdateMode.Normal, AnimatorCullingMode.AlwaysAnimate, 0.25f, 0.25f)]
    [InlineData(TimeUpdateMode.GameTime, AnimatorUpdateMode.AnimatePhysics, AnimatorCullingMode.AlwaysAnimate, 0.25f, 0.25f)]
    [InlineData(TimeUpdateMode.GameTime, AnimatorUpdateMode.UnscaledTime, AnimatorCullingMode.AlwaysAnimate, 0.5f, 0.5f)]
    [InlineData(TimeUpdateMode.UnscaledGameTime, AnimatorUpdateMode.Normal, AnimatorCullingMode.AlwaysAnimate, 0.5f, 0.5f)]
    [InlineData(TimeUpdateMode.Manual, AnimatorUpdateMode.Normal, AnimatorCullingMode.AlwaysAnimate, 0, 0)]
    [InlineData(TimeUpdateMode.GameTime, AnimatorUpdateMode.Normal, AnimatorCullingMode.CullUpdateTransforms, 0.25f, 0)]
    [InlineData(TimeUpdateMode.GameTime, AnimatorUpdateMode.Normal, AnimatorCullingMode.CullCompletely, 0, 0)]
    public void Modes_choose_the_clock_and_what_an_unseen_figure_does(
        TimeUpdateMode clock, AnimatorUpdateMode update, AnimatorCullingMode culling, float time, float place)
    {
        // Gives the figure something that can be seen or unseen, which the culling modes depend
        // on.
        _puppet.Head.GameObject.AddComponent<MeshRenderer>();
        Animator animator = _puppet.Animate(Controller(State("A", Slide(0, 1))));
        (animator.TimeUpdateMode, animator.UpdateMode, animator.CullingMode) = (clock, update, culling);
        Time.TimeScale = 0.5f;
        Run(0.5f);
        // The scale is shared by everything that reads the clock, so it is put back before an
        // assertion can end the test.
        Time.TimeScale = 1;
        Assert.Equal(time, animator.GetCurrentStateInfo(0).NormalizedTime, 0.021f);
        Assert.Equal(place, X, 0.021f);
    }

    [Fact]
    public void Override_controllers_play_other_clips_and_leave_no_pose_behind()
    {
        _puppet.Hips.LocalPosition = new Vector3(7, 8, 9);
        AnimationClip original = Slide(1, 1);
        Animator animator = _puppet.Animate(new AnimatorOverrideController
        {
            Controller = Controller(State("A", original)),
            Overrides = [new(original, Slide(2, 2))],
        });
        Run(0.1f);
        // The substitute clip places x at 2 instead of 1, and y and z, which have no curve, stay
        // as set.
        Assert.Equal(new Vector3(2, 8, 9), _puppet.Hips.LocalPosition);

        animator.Controller = new AnimatorOverrideController();
        Run(0.1f);
        // An override controller without a base has no layers, and x returns to the 7 it had
        // before anything played.
        Assert.Equal((7, 0), (X, animator.LayerCount));
    }

    [Fact]
    public void Rebinding_finds_a_bone_that_came_later_and_a_destroyed_one_is_left_out()
    {
        Animator animator = _puppet.Animate(Controller(State("A", new AnimationClip
        {
            Curves = [Line("Hips/Chest/Head", "LocalScale.Y", 2, 2), Line("Hips/Sword", "LocalScale.Y", 3, 3)],
        })));
        Run(0.1f);
        EngineObject.DestroyImmediate(_puppet.Head.GameObject);
        // The sword's curve found no bone at first, and creating one does not connect it: that
        // takes Rebind. The destroyed head is passed over meanwhile without a word in the log.
        Transform sword = Bone("Sword", _puppet.Hips);
        Run(0.1f);
        animator.Rebind();
        animator.Update(0);
        Assert.Equal(new Vector3(1, 3, 1), sword.LocalScale);
    }

    [Fact]
    public void Curves_move_properties_of_components_and_switch_objects()
    {
        var image = _puppet.Hips.GameObject.AddComponent<Image>()!;
        image.Color = new Color(1, 0, 0);
        Animator animator = _puppet.Animate(Controller(State("A", new AnimationClip
        {
            Curves =
            [
                new() { Path = "Hips", Class = "Image", Property = "Color.A", Keys = Line("", "", 1, 0).Keys },
                new() { Path = "Hips/Chest", Class = "GameObject", Property = "Active", Keys = Line("", "", 1, 0).Keys },
            ],
        })));
        animator.Update(0.75f);
        Assert.Equal(new Color(1, 0, 0, 0.25f), image.Color);
        Assert.False(_puppet.Chest.GameObject.ActiveSelf);
    }

    /// <summary>
    /// The dial throws before the hips are written, yet these reach 5 and the event at 0.2 comes.
    /// One error stands for the whole run.
    /// </summary>
    [Fact]
    public void A_property_that_refuses_its_value_costs_neither_the_pose_nor_the_events()
    {
        AnimateDial(out Dial dial);
        dial.OnTurn = static _ => throw new ArgumentException("on purpose");
        Run(0.5f);
        Assert.Equal(5, X, 1e-4f);
        Assert.Equal(["a"], _puppet.Listener.Texts);
        Assert.Single(_log.Errors);
        _log.Clear();
    }

    [Fact]
    public void A_controller_that_is_removed_in_the_middle_of_its_pose_leaves_none_of_it()
    {
        Animator animator = AnimateDial(out Dial dial);
        dial.OnTurn = _ => animator.Controller = null;
        Run(0.5f);
        // The hips come after the dial in the same pose, so 0 shows that the rest of the pose was
        // given up once the controller was gone.
        Assert.Equal(0, X);
    }

    [Fact]
    public void A_job_turns_bones_after_the_controller_and_never_adds_up()
    {
        Animator animator = _puppet.Animate(Controller(State("A", new AnimationClip { Curves = [Line("Hips", "LocalEulerAngles.Y", 0, 90)] })));
        var graph = new AnimationGraph("test", animator);
        var node = new AnimationJobNode(graph.ControllerNode);
        node.Job = new Nod(node.Bind(_puppet.Chest)); // which no clip moves
        graph.Output = node;
        graph.Play();

        Run(0.5f);
        // The clip has turned the hips by 45 and the job tilts the chest by 20; the head inherits
        // both. No clip resets the chest, so a job that read its own last result would add 20 in
        // each frame.
        AssertTurned(Turn(x: 20, y: 45), _puppet.Head.Rotation);
        graph.Destroy();
        Run(0.5f);
        // With the graph gone the chest is back at its rest, and only the clip's 90 degrees
        // remain.
        AssertTurned(Turn(y: 90), _puppet.Head.Rotation);
    }

    /// <summary>The dial's value is written before the hips' place.</summary>
    private Animator AnimateDial(out Dial dial)
    {
        dial = _puppet.Root.AddComponent<Dial>()!;
        AnimationClip clip = Slide(0, 10, events: [(0.2f, "a")]);
        // The curve has no path, since the dial sits on the root itself, and the names come from
        // the class, so that renaming it cannot break the curve.
        clip.Curves = [.. clip.Curves, new() { Class = nameof(Dial), Property = nameof(Dial.Value), Keys = Line("", "", 0, 1).Keys }];
        return _puppet.Animate(Controller(State("A", clip)));
    }

    private sealed record Nod(BoneHandle Bone) : IAnimationJob
    {
        /// <summary>
        /// Builds on the input rotation, which comes from the controller's node, so each frame
        /// starts afresh.
        /// </summary>
        public void ProcessAnimation(AnimationStream stream) => stream.SetRotation(Bone, stream.GetInputRotation(Bone) * Turn(x: 20));
    }
}
