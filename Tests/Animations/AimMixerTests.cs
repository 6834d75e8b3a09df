/*
 * Checks the mixer that lays a blended aim pose on top of an animated puppet, and the function
 * that shares weight among points of a plane. The constructor builds an inactive puppet with a
 * clip, three parameters and three poses. A test then changes what it needs, activates the root,
 * runs some frames and compares rotations, so its changes are in place before the mixer starts.
 */
using System.Numerics;
using Engine;
using Game;
using Xunit;
using static Tests.Animations.Puppet;

namespace Tests.Animations;

public sealed class AimMixerTests : IDisposable
{
    private readonly Puppet _puppet = new();
    private readonly LogCapture _log = new();
    private readonly Animator _animator;
    private readonly AimOffsetPoseMixer _mixer;

    /// <summary>The chest's poses look ahead, to the right and up; as rigs have it, no bone rests without a turn.</summary>
    public AimMixerTests()
    {
        _puppet.Root.SetActive(false);
        _puppet.Root.Transform.Rotation = Turn(y: 70);
        _puppet.Hips.LocalRotation = Turn(z: 90);
        _puppet.Chest.LocalRotation = Turn(x: 25, z: -90);
        // An inactive sibling stands ahead of the hips, so the expected turns hold only if it does
        // not upset how the bones are found.
        Transform hidden = Bone("Hidden", _puppet.Root.Transform);
        hidden.SiblingIndex = 0;
        hidden.GameObject.SetActive(false);

        AnimatorController controller = Controller(State("A", new AnimationClip { Curves = [Line("Hips", "LocalEulerAngles.Y", 0, 40)] }));
        controller.Parameters = [new() { Name = "X" }, new() { Name = "Y" }, new() { Name = "W" }];
        _mixer = _puppet.Root.AddComponent<AimOffsetPoseMixer>()!; // enabled before its animator
        _animator = _puppet.Animate(controller);
        (_mixer.blendposx_parameter_name, _mixer.blendposy_parameter_name, _mixer.aimweight_parameter_name) = ("X", "Y", "W");
        Quaternion rest = Turn(x: 5, y: 10), none = Quaternion.Identity;
        // The library holds one rotation per bone for each clip in turn, 3 * 2 = 6 in all: the
        // chest, bone 1, has entries 1, 3 and 5. They are its rest, a yaw of 60 and a pitch of
        // -30. The minus sign changes the quaternion but not the rotation it stands for.
        _mixer.refPoseData = new AimPoseData
        {
            clipCount = 3,
            blendPositions = [new(0, 0), new(60, 0), new(0, 30)],
            bonePoses = [new() { boneIndex = 0 }, new() { boneName = "Chest", boneIndex = 1, rotation = rest }],
            poseLibrary = [none, rest, Turn(x: 80), -(Turn(y: 60) * rest), none, Turn(x: -30) * rest],
        };
    }

    public void Dispose()
    {
        _puppet.Dispose();
        _log.Dispose();
    }

    /// <summary>
    /// The weight scales the blend position: x 60 at weight 0.5 samples at 30, halfway between the
    /// first two poses, and gives a yaw of 30. The y of 90 lies beyond the last pose at 30 and
    /// still gives that pose's pitch of -30, no more.
    /// </summary>
    [Theory]
    [InlineData(60, 0, 0, 0, 0)]
    [InlineData(60, 0, 1, 0, 60)]
    [InlineData(60, 0, 0.5f, 0, 30)] // between two quaternions of opposite signs
    [InlineData(0, 90, 1, -30, 0)]
    public void The_blended_pose_lies_on_the_animation_in_the_space_that_the_first_bone_carries(float x, float y, float weight, float pitch, float yaw)
    {
        _puppet.Root.SetActive(true);
        _animator.SetFloat("X", x);
        _animator.SetFloat("Y", y);
        _animator.SetFloat("W", weight);
        Run(0.5f);

        // The root's 70 degrees plus the clip's 20, which is half of its way from 0 to 40. The aim
        // turn goes between this frame and the chest's own pose; the hips show none of the 80
        // degrees stored for bone 0.
        Quaternion frame = Turn(y: 70 + 20), chest = Turn(z: 90) * Turn(x: 25, z: -90);
        AssertTurned(frame * Turn(pitch, yaw) * chest, _puppet.Chest.Rotation);
        AssertTurned(frame * Turn(z: 90), _puppet.Hips.Rotation);
        Assert.Equal((x * weight, y * weight), (_mixer.BlendPosX, _mixer.BlendPosY));
        // Switching the mixer off takes its turn back at once, without another frame.
        _mixer.Enabled = false;
        AssertTurned(frame * chest, _puppet.Chest.Rotation);
    }

    [Fact]
    public void With_a_weight_fixer_on_the_same_bone_neither_turn_adds_up()
    {
        _animator.Controller!.Layers[0].States[0].Behaviours = [new Core.BoneStateWeightFixBehaviour()];
        var fixer = _puppet.Root.AddComponent<Core.BoneWeightFixManager>()!;
        fixer.bone = _puppet.Chest; // which no clip moves
        _puppet.Root.SetActive(true);
        _animator.SetFloat("X", 60);
        _animator.SetFloat("W", 1);
        Run(0.5f);

        Quaternion chest = Turn(z: 90) * Turn(x: 25, z: -90);
        // While the fixer works, the clip's 20 degrees of hip turn do not reach the chest, but the
        // aim's 60 do. Once it is off, the clip has arrived at 40, and 70 + 40 + 60 is expected.
        AssertTurned(Turn(y: 70 + 60) * chest, _puppet.Chest.Rotation);
        fixer.Enabled = false;
        Run(0.5f);
        AssertTurned(Turn(y: 70 + 40 + 60) * chest, _puppet.Chest.Rotation);
    }

    [Fact]
    public void Without_one_of_its_parameters_it_keeps_the_first_pose()
    {
        _mixer.aimweight_parameter_name = "";
        // If this 7 were used, the chest would turn by about 7 degrees; instead it keeps its own
        // rotation, and the mixer does not overwrite the number.
        _mixer.BlendPosX = 7;
        _puppet.Root.SetActive(true);
        Run(0.1f);
        AssertTurned(Turn(x: 25, z: -90), _puppet.Chest.LocalRotation);
        Assert.Equal(7, _mixer.BlendPosX);
    }

    [Theory]
    [InlineData("no animator")]
    [InlineData("no poses")]
    [InlineData("3 poses have 2 positions")]
    [InlineData("have 5 rotations")]
    [InlineData("the index 3 among 3 bones")]
    public void What_does_not_fit_is_logged_once_and_leaves_the_mixer_off(string fault)
    {
        AimPoseData data = _mixer.refPoseData!;
        // Each case breaks one thing and is named by a piece of the message it must cause. Indices
        // start at 0, so 3 is the first one out of range among 3 bones.
        Action spoil = fault switch
        {
            "no animator" => () => EngineObject.DestroyImmediate(_animator),
            "no poses" => () => data.clipCount = 0,
            "3 poses have 2 positions" => () => data.blendPositions.RemoveAt(0),
            "have 5 rotations" => () => data.poseLibrary.RemoveAt(0),
            _ => () => data.bonePoses[1].boneIndex = 3,
        };
        spoil();
        _puppet.Root.SetActive(true);
        Run(0.2f);
        _puppet.Root.SetActive(false);
        // Exactly one error may come, although the mixer had several frames and a deactivation in
        // which to repeat it.
        Assert.Contains(fault, Assert.Single(_log.Errors));
    }

    /// <summary>
    /// The point (1, 0) lies a quarter of the way from the first to the second, hence 0.75 and
    /// 0.25. (2, 2) is equally far from all three, and (-9, 40), far outside, belongs wholly to the
    /// third.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 1, 0, 0)]
    [InlineData(1, 0, 0.75f, 0.25f, 0)]
    [InlineData(2, 2, 1 / 3f, 1 / 3f, 1 / 3f)]
    [InlineData(-9, 40, 0, 0, 1)]
    public void Weights_fall_off_towards_the_other_points_and_add_up_to_one(float x, float y, float first, float second, float third)
    {
        var weights = new float[3];
        BlendWeightUtility.SampleWeightsCartesian(new Vector2(x, y), [new(0, 0), new(4, 0), new(0, 4)], weights);
        Assert.Equal([first, second, third], weights, static (a, b) => MathF.Abs(a - b) < 1e-5f);
    }
}
