/*
 * Checks the behaviours and components that steer layer weights and hold a bone's rotation while
 * states change. Animate builds one controller for all tests: a base layer that goes between "Idle
 * Stand" and "Act" by the bool On, one second each way, and the layers Arms and Legs. A test hangs
 * behaviours on the two states or components on the puppet's root, switches On and compares
 * weights or rotations frame by frame.
 */
using Core;
using Engine;
using Game;
using Xunit;
using static Tests.Animations.Puppet;

namespace Tests.Animations;

public sealed class WeightFixerTests : IDisposable
{
    private readonly Puppet _puppet = new();

    public void Dispose() => _puppet.Dispose();

    [Fact]
    public void A_state_fades_its_layers_in_and_out_and_never_to_nothing()
    {
        // "Unknown" names no layer of the controller and must not keep "Arms" from fading.
        Animator animator = Animate(null, new BoneLayerWeightFixBehaviour { layer_names = ["Unknown", "Arms"] });
        Assert.Equal([0.25f, 0.5f, 0.75f, 1, 1], Weights(animator, on: true).Select(static w => w.Arms));
        // Weights rounds Arms to five digits, which turns 1e-6 into 0; Close lets that pass, and
        // the next line reads the floor unrounded.
        Assert.Equal([0.75f, 0.5f, 0.25f, 1e-6f, 1e-6f], Weights(animator, on: false).Select(static w => w.Arms), Close);
        Assert.Equal(1e-6f, animator.GetLayerWeight(1));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)] // nothing poses the bone anew: the correction must not add up
    public void At_full_weight_a_bone_keeps_its_rotation_while_its_parent_turns(bool clipMovesBone)
    {
        // Root, hips and chest are all turned beforehand, so mixing up local and world rotation
        // would show.
        _puppet.Root.Transform.Rotation = Turn(y: 50);
        _puppet.Hips.LocalRotation = Turn(z: 15);
        _puppet.Chest.LocalRotation = Turn(x: 30);
        // The hips turn by 20 degrees a second. The second curve only holds the chest at its 30
        // degrees; without it no curve writes the chest.
        ClipCurve[] curves = [Line("Hips", "LocalEulerAngles.Y", 0, 80, seconds: 4), Line("Hips/Chest", "LocalEulerAngles.X", 30, 30)];
        Animator animator = Animate(null, new BoneStateWeightFixBehaviour(), new AnimationClip { Curves = curves[..(clipMovesBone ? 2 : 1)] });
        var manager = _puppet.Root.AddComponent<BoneWeightFixManager>()!;
        manager.bone = _puppet.Chest;
        System.Numerics.Quaternion start = _puppet.Chest.Rotation;

        animator.SetBool("On", true);
        // Half of the one-second transition, hence the weight 0.5.
        Run(0.5f);
        Assert.Equal(0.5f, manager.weight, 1e-5f);
        Run(1.5f);
        // After 2 s the hips' curve stands at 40 degrees, and the root adds its 50.
        AssertTurned(Turn(y: 90, z: 15), _puppet.Hips.Rotation);
        AssertTurned(start, _puppet.Chest.Rotation);

        animator.CrossFade("Act", 0.05f, 0, normalizedTime: 0.5f); // entered again before it is left
        Run(0.5f);
        AssertTurned(start, _puppet.Chest.Rotation);
        animator.SetBool("On", false);
        // Longer than the transition back, so the correction has ended and the chest is again at
        // its own local rotation.
        Run(1.25f);
        Assert.Equal(0, manager.weight);
        AssertTurned(Turn(x: 30), _puppet.Chest.LocalRotation);
    }

    [Fact]
    public void A_culled_figure_is_not_corrected()
    {
        Animator animator = Animate(new BoneStateWeightFixBehaviour(), null);
        _puppet.Root.AddComponent<BoneWeightFixManager>()!.bone = _puppet.Chest;
        animator.SetBool("LOD Culling", true);
        Run(0.1f);
        // With the correction at work the chest would keep its world rotation; here it must follow
        // the hips.
        _puppet.Hips.LocalRotation = Turn(y: 40);
        Run(0.1f);
        AssertTurned(Turn(y: 40), _puppet.Chest.Rotation);
    }

    [Fact]
    public void The_idle_behaviour_follows_a_transition_from_its_second_frame_on_and_keeps_a_floor()
    {
        var timer = new LayerWeightIdleTimerSMB { layer_names = ["Arms"], layer_invert_names = ["Legs"] };
        Animator animator = Animate(timer, timer);
        // The first frame of the transition is not counted, so the weights lag by a quarter, then
        // jump from 0.5 to the end when the transition is over. The floor of 1e-4 shows in the
        // inverted layer Legs; Arms does reach 0 on the way back.
        Assert.Equal([(0, 1), (0.25f, 0.75f), (0.5f, 0.5f), (1, 1e-4f), (1, 1e-4f)], Weights(animator, on: true));
        Assert.Equal([(1, 1e-4f), (0.75f, 0.25f), (0.5f, 0.5f), (0, 1), (0, 1)], Weights(animator, on: false));
    }

    [Theory]
    [InlineData(true, 0.5f, "[Trans] to Idle, timer -= 0.250 -> 0.500")]
    [InlineData(false, 0.75f, "[Trans] to Idle, timer -= 0.250 -> 0.750")]
    public void The_idle_component_can_count_the_first_frame_and_has_no_floor(bool countsFirst, float halfWay, string line)
    {
        using var log = new LogCapture();
        var idle = _puppet.Root.AddComponent<BaseLayerIdleWeightController>()!;
        (idle.layer_names, idle.layer_invert_names, idle.countFirstFrameDelta, idle.verboseLog) = (["Arms"], ["Legs"], countsFirst, true);
        Animator animator = Animate(null, null);
        Authoring.ValuesEdited(idle); // finds the animator

        Assert.Equal((1, 0), Weights(animator, on: true)[^1]);
        // The third frame sees two quarters of the transition. Counting both gives 1 - 0.5 = 0.5;
        // leaving out the first gives 0.75.
        Assert.Equal((halfWay, 1 - halfWay), Weights(animator, on: false)[2]); // it sees the frame before
        Assert.Contains((LogLevel.Information, line), log.Lines);
    }

    private static bool Close(float a, float b) => MathF.Abs(a - b) < 2e-6f;

    /// <summary>The weights after each quarter of a transition, and once more.</summary>
    private static (float Arms, float Legs)[] Weights(Animator animator, bool on)
    {
        animator.SetBool("On", on);
        // A transition lasts one second, so each frame of 0.25 s is a quarter. The fifth frame
        // shows whether the weights then stay.
        return [.. Enumerable.Range(0, 5).Select(_ =>
        {
            MainLoop.RunFrame(0.25f);
            return (MathF.Round(animator.GetLayerWeight(1), 5), animator.GetLayerWeight(2));
        })];
    }

    private Animator Animate(StateBehaviour? onIdle, StateBehaviour? onAct, AnimationClip? act = null)
    {
        AnimatorState[] states = [State("Idle Stand", null, When("On", "Act", 1)), State("Act", act, When("On", "Idle Stand", 1, ConditionMode.IfNot))];
        (states[0].Behaviours, states[1].Behaviours) = (onIdle == null ? [] : [onIdle], onAct == null ? [] : [onAct]);
        // The order sets the indices that Weights reads: Arms is 1 and Legs is 2. Arms starts at
        // 0, so a rise is the work of the code under test.
        AnimatorController controller = Controller(new AnimatorLayer { States = states }, new() { Name = "Arms", Weight = 0 }, new() { Name = "Legs" });
        controller.Parameters = [.. controller.Parameters, new() { Name = "LOD Culling", Type = AnimatorParameterType.Bool }];
        return _puppet.Animate(controller);
    }
}
