/*
 * Checks the calls by which scripts reach the engine's animators, down to the bytes of the
 * answers. The constructor builds a puppet with a walk and a strike, and takes a handle to its
 * animator. Tests ask through that handle in two ways, by raw messages sent with Call.To and by
 * the script-side wrapper, and compare the answers with the engine's own objects. The small
 * helpers at the end send the messages that several tests need.
 */
using Engine;
using Game.Client;
using Tests.Harness;
using Tulk;
using Xunit;
using static Tests.Animations.Puppet;
using ScriptAnimation = Game.Calls.Animation;
using ScriptAnimator = Game.Calls.Animator;

namespace Tests.Animations;

public sealed class AnimatorBindingTests : ScriptTest
{
    private readonly Puppet _puppet = new();
    private readonly AnimationClip _walk = Slide(0, 1, seconds: 2, loop: true);
    private readonly AnimationClip _strike = Slide(10, 20);
    private readonly Animator _animator;
    private readonly int _handle;
    private readonly ScriptAnimator _script;

    public AnimatorBindingTests()
    {
        // Walk takes 2 seconds from 0 to 1 and loops, Strike goes from 10 to 20 in one. The ranges
        // lie apart, so the place of the hips tells how much of each is playing. The upper layer's
        // only state has no clip and leaves the hips alone.
        _animator = _puppet.Animate(Controller(
            new AnimatorLayer { States = [State("Walk", _walk, When("Go", "Strike", 0.4f)), State("Strike", _strike)] },
            new AnimatorLayer { Name = "Upper", Weight = 0.25f, States = [State("Empty", null)] }));
        _handle = HandleOf(_animator);
        _script = ScriptAnimator.Of(_handle);
    }

    [Fact]
    public void During_a_transition_the_script_reads_both_states_and_their_clips()
    {
        _script.SetTrigger(ScriptAnimator.Hash("Go"));
        Run(0.1f);

        var current = Ask<AnimatorStateInfo>(MethodSigCS.Animator_GetCurrentAnimatorStateInfo, 0);
        var next = Ask<AnimatorStateInfo>(MethodSigCS.Animator_GetNextAnimatorStateInfo, 0);
        var transition = Ask<AnimatorTransitionInfo>(MethodSigCS.Animator_GetAnimatorTransitionInfo, 0);
        // After 0.1 seconds the 2-second walk is at 0.05, the strike at 0.1, and the 0.4-second
        // transition at 0.1 / 0.4 = 0.25. That quarter is also the weight of the strike's clip
        // below, which leaves 0.75 to the walk.
        Assert.Equal((ScriptAnimator.Hash("Walk"), 0.05f, 2f, 1), (current.NameHash, current.NormalizedTime, current.Length, current.Loop));
        Assert.Equal((ScriptAnimator.Hash("Base.Strike"), 0.1f, 0), (next.FullPathHash, next.NormalizedTime, next.Loop));
        Assert.Equal((ScriptAnimator.Hash("Walk -> Strike"), 0.4f, 0.25f), (transition.NameHash, transition.Duration, transition.NormalizedTime));

        Assert.Equal([new(_walk.InstanceId, 0.75f)], Clips(MethodSigCS.Animator_GetCurrentAnimatorClipInfo));
        AnimatorClipInfo[] nextClips = Clips(MethodSigCS.Animator_GetNextAnimatorClipInfo);
        Assert.Equal([new(_strike.InstanceId, 0.25f)], nextClips);
        LongPtr twin = ClipOf(nextClips[0]);
        Assert.Equal(_strike.ToNativePointer(), twin);
        // The id of an object that is no clip gives a null pointer, and so does a null address in
        // place of the record.
        Assert.Equal(default, ClipOf(new AnimatorClipInfo(_animator.InstanceId, 1)));
        Assert.Equal(0, Call.To(MethodSigCS.AnimatorClipInfo_GetClip).With(0L).Send().Read<long>());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Without_a_controller_or_an_animator_questions_are_answered_with_zero(bool destroyed)
    {
        LongPtr controller = Call.To(MethodSigCS.Animator_GetRuntimeAnimatorController).With(_handle).Send().Read<LongPtr>();
        Assert.Equal(_animator.Controller.ToNativePointer(), controller);
        // The controller is asked for first, since a destroyed animator can no longer give it. The
        // handle stays in use after the destruction, and each question must still get an answer of
        // its usual size.
        if (destroyed)
            EngineObject.DestroyImmediate(_animator);
        Call.To(MethodSigCS.Animator_SetRuntimeAnimatorController).With(_handle).With(0).Send();

        Assert.Equal(0, Call.To(MethodSigCS.Animator_GetRuntimeAnimatorController).With(_handle).Send().Read<long>());
        // Comparing the whole rest of the message fixes the length of the record, 36 bytes here
        // and 32 for a transition, as well as its zeros.
        Assert.Equal(new byte[36], Call.To(MethodSigCS.Animator_GetCurrentAnimatorStateInfo).With(_handle).With(0).Send().ReadRest().ToArray());
        Assert.Equal(new byte[32], Call.To(MethodSigCS.Animator_GetAnimatorTransitionInfo).With(_handle).With(0).Send().ReadRest().ToArray());
        Assert.Empty(Clips(MethodSigCS.Animator_GetCurrentAnimatorClipInfo));
        Assert.Equal(0, Call.To(MethodSigCS.Animator_GetAvatarRoot).With(_handle).Send().Read<long>());
        Assert.Equal(default, Bone(HumanBone.Head));
    }

    [Fact]
    public void A_new_override_controller_plays_nothing_and_the_clock_can_be_stopped()
    {
        // Taken before the controller is replaced, because the test puts it back later.
        int original = HandleOf(_animator.Controller.ToNativePointer());
        int empty = HandleOf(Call.To(MethodSigCS.Asset_AnimatorOverrideController_Create).Send().Read<LongPtr>());
        Call.To(MethodSigCS.Animator_SetRuntimeAnimatorController).With(_handle).With(empty).Send();
        Assert.IsType<AnimatorOverrideController>(_animator.Controller);
        // A new override controller has no controller beneath it, and therefore no layers.
        Assert.Equal(0, _script.LayerCount);

        Call.To(MethodSigCS.Animator_SetRuntimeAnimatorController).With(_handle).With(original).Send();
        Call.To(MethodSigCS.Animator_SetTimeUpdateMode).With(_handle).With((byte)TimeUpdateMode.Manual).Send();
        // Under the manual clock these frames must not count. Only the update of 1 second does,
        // which brings the walk to 0.5; with the frames it would stand at 0.75.
        Run(0.5f);
        _script.Update(1);
        Assert.Equal(0.5f, _puppet.Hips.LocalPosition.X, 1e-5f);
    }

    [Fact]
    public void Bones_are_found_through_the_bone_map()
    {
        _animator.BoneMap = new BoneMap { Root = "Hips", Bones = [new(HumanBone.Head, "Hips/Chest/Head"), new(HumanBone.Neck, "Gone")] };
        LongPtr root = Call.To(MethodSigCS.Animator_GetAvatarRoot).With(_handle).Send().Read<LongPtr>(), head = Bone(HumanBone.Head);
        // Both answers are pointers to the game objects that carry the bones, not to their
        // transforms.
        Assert.Equal((_puppet.Hips.GameObject.ToNativePointer(), _puppet.Head.GameObject.ToNativePointer()), (root, head));
        // A path that leads nowhere, a bone missing from the map and a number outside it are
        // answered alike, with a null pointer.
        Assert.All([HumanBone.Neck, HumanBone.LeftFoot, (HumanBone)200], bone => Assert.Equal(default, Bone(bone)));
    }

    [Fact]
    public void The_engine_serves_parameters_layers_and_playing_by_name_and_by_hash()
    {
        int amount = ScriptAnimator.Hash("Amount");
        Assert.Equal(unchecked((int)0xE40C292C), ScriptAnimator.Hash("a")); // content stores these
        Assert.Equal(Animator.StringToHash("Stärke 力"), ScriptAnimator.Hash("Stärke 力"));
        Call.To(MethodSigCS.Animator_SetFloatByName).With(_script.Id).With("Amount").With(3f).Send();
        _script.SetFloat(amount, 1, dampingTime: 2, seconds: 1);
        // Damping covers part of the way from 3 to 1: after 1 second with a damping time of 2,
        // exp(-1/2) of the distance of 2 is left, which gives about 2.21.
        Assert.Equal(1 + 2 * MathF.Exp(-0.5f), _script.GetFloat(amount), 1e-5f);
        // The largest int has no exact float, so a detour through one would show.
        _script.SetInteger(ScriptAnimator.Hash("Count"), int.MaxValue);
        Assert.Equal(int.MaxValue, Call.To(MethodSigCS.Animator_GetIntegerByName).With(_script.Id).With("Count").Send().Read<int>());
        MessageReader third = Call.To(MethodSigCS.Animator_GetParameter).With(_script.Id).With(2).Send();
        // The reads follow the order of the message: name, type, default. The value is the default
        // 0.5, not the damped one that is current.
        Assert.Equal(("Amount", AnimatorParameterType.Float, 0.5f), (third.ReadText(), third.Read<AnimatorParameterType>(), third.Read<float>()));

        _script.SetLayerWeight(_script.GetLayerIndex("Upper"), 0.75f);
        Assert.Equal(("Upper", 0.75f), (_script.GetLayerName(1), _script.GetLayerWeight(1)));
        int strike = ScriptAnimator.Hash("Strike");
        Assert.Equal((true, false), (_script.HasState(0, strike), _script.HasState(1, strike)));
        _script.CrossFade(strike, seconds: 0.2f, startSeconds: 0.5f);
        _script.Speed = 2;
        _script.Update(0.05f);
        // At speed 2 the update counts as 0.1 seconds: the walk is at 0.05, the strike at 0.5 +
        // 0.1 seconds and so at 16, and the 0.2-second fade is halfway.
        Assert.Equal((0.05f + 16) / 2, _puppet.Hips.LocalPosition.X, 1e-4f);

        _script.SetFloat(amount, float.NaN);
        _script.Play(strike, normalizedTime: float.NaN);
        // Each NaN is refused with an error of its own, and the running fade is left as it was.
        Assert.Equal(2, TakeErrors().Length);
        Assert.True(_script.IsInTransition(0));
    }

    [Fact]
    public void The_older_component_is_played_by_the_names_of_its_clips()
    {
        // The animator would write the same hips, so it is switched off before the older component
        // plays.
        _animator.Enabled = false;
        (_walk.Name, _strike.Name) = ("Walk", "Strike");
        Animation animation = _puppet.Root.AddComponent<Animation>()!;
        animation.Clips = [_walk, _strike];
        int handle = HandleOf(animation);
        ScriptAnimation script = ScriptAnimation.Of(handle);
        Call.To(MethodSigCS.Animation_SetCullingType).With(handle).With((byte)1).Send();
        Assert.Equal(1, Call.To(MethodSigCS.Animation_GetCullingType).With(handle).Send().Read<byte>());

        // Evaluated from left to right: Play without a name finds nothing to play, then both clips
        // start, the strike at full weight at once.
        Assert.Equal((false, true, true), (script.Play(), script.Play("Walk"), script.Blend("Strike", 1, seconds: 0)));
        Run(0.5f);
        // Two clips of equal weight are averaged: the walk at 0.25 and the strike at 15.
        Assert.Equal((0.25f + 15) / 2, _puppet.Hips.LocalPosition.X, 1e-4f);
        script.Stop("Walk");
        script.Rewind();
        script.Sample();
        // Only the strike is left, rewound to its start at 10; with the walk still in, the average
        // would be 5.
        Assert.Equal((false, true, 10f), (script.IsPlaying("Walk"), script.IsPlayingAny, _puppet.Hips.LocalPosition.X));
    }

    private T Ask<T>(MethodSigCS id, int layer) where T : unmanaged => Call.To(id).With(_handle).With(layer).Send().Read<T>();

    private AnimatorClipInfo[] Clips(MethodSigCS id) => Call.To(id).With(_handle).With(0).Send().ReadArray<AnimatorClipInfo>()!;

    private LongPtr Bone(HumanBone bone) => Call.To(MethodSigCS.Animator_GetBoneTransform).With(_handle).With((byte)bone).Send().Read<LongPtr>();

    /// <summary>
    /// Sends the address of the record and not its contents, unlike the other helpers, which send
    /// plain values.
    /// </summary>
    private static LongPtr ClipOf(AnimatorClipInfo record) => Call.To(MethodSigCS.AnimatorClipInfo_GetClip).WithAddressOf([record]).Send().Read<LongPtr>();
}
