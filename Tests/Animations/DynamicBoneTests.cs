/*
 * Runs the bone and collider components against a recorded receiver and checks, value by value,
 * what they send to it. The constructor sets Answer, so it is in place before the frames in which
 * a component asks for its counterpart. The sending tests set fields, run frames, take the
 * recorded calls and read a block front to back; the reader moves on with each read, so the order
 * of the assertions is the layout of the block. The drawing tests go through Authoring and look at
 * the calls or lines it leaves.
 */
using System.Numerics;
using Engine;
using Game.Client;
using Tests.Harness;
using Tulk;
using Xunit;

namespace Tests.Animations;

public sealed class DynamicBoneTests : ScriptTest
{
    /// <summary>
    /// The handle that Answer gives for CppComAlloc. It has to come back as the first value of a
    /// block sent for that component.
    /// </summary>
    private const long Part = 0x7700;
    private readonly Puppet _puppet = new();

    public DynamicBoneTests() => Answer = call => call.Id == MethodSigScript.CppComAlloc ? Part : AnswerWithTwin(call);

    [Fact]
    public void A_bone_asks_for_its_part_and_sends_its_values_once_without_what_is_unset()
    {
        var collider = _puppet.Hips.GameObject.AddComponent<DynamicBoneCollider>()!;
        // A disabled collider sends no requests that would mix with those of the bone, yet the
        // bone still lists its object.
        collider.Enabled = false;
        var bone = _puppet.Root.AddComponent<DynamicBone>()!;
        (bone.root, bone.colliders, bone.exclusions) = (_puppet.Chest, [null, collider], [_puppet.Head, null]);
        (bone.update_mode, bone.freeze_axis) = (DynamicBone.UpdateMode.UnscaledTime, DynamicBone.FreezeAxis.Z);
        (bone.elasticity, bone.stiffness, bone.inert, bone.friction, bone.radius, bone.end_length) = (0.2f, 0.3f, 0.4f, 0.5f, 0.6f, 0.7f);
        (bone.end_offset, bone.gravity, bone.force) = (Vector3.UnitX, Vector3.UnitY, Vector3.UnitZ);
        bone.stiffness_distrib = Engine.AnimationCurve.Linear(0, 0, 1, 1);
        Puppet.Run(0.2f);

        ReceivedCall[] calls = TakeRequests();
        // After the bone's own object and part, the requests follow the order of the block: root,
        // curve, collider, exclusion. They precede DynamicBoneSetParams because it carries their
        // addresses.
        Assert.Equal("GOAlloc CppComAlloc GOAlloc AnimationCurveAlloc GOAlloc GOAlloc DynamicBoneSetParams", string.Join(' ', calls.Select(static c => c.Id)));
        Assert.Equal("CppComAlloc t1 \"Tulk.DynamicBone\"", calls[1].ToString());
        MessageReader block = calls[^1].Read();
        // Tuple elements are evaluated from left to right, so the reads keep the order of the
        // block. The test does not set the 60; it is the bone's own value.
        Assert.Equal((Part, _puppet.Chest.GameObject.ToNativePointer(), 60f, 2), (block.Read<long>(), block.Read<LongPtr>(), block.Read<float>(), block.Read<int>()));
        // Six numbers, each followed by the address of its curve, or 0 without one. The curve is
        // twin 3, after two GOAlloc calls, because CppComAlloc is answered with Part and uses up
        // no twin.
        foreach (float value in (float[])[0.1f, 0.2f, 0.3f, 0.4f, 0.5f, 0.6f])
            Assert.Equal((value, value == 0.3f ? Twin.Number(3).Address : 0), (block.Read<float>(), block.Read<long>()));
        Assert.Equal((0.7f, Vector3.UnitX, Vector3.UnitY, Vector3.UnitZ), (block.Read<float>(), block.Read<Vector3>(), block.Read<Vector3>(), block.Read<Vector3>()));
        Assert.Equal((3, 16u), (block.Read<int>(), block.Read<uint>()));
        // Both lists were set with one entry and one null. The null is left out before counting,
        // so each count is 1, and the block ends after the second list.
        Assert.Equal((1, _puppet.Hips.GameObject.ToNativePointer()), (block.Read<int>(), block.Read<LongPtr>()));
        Assert.Equal((1, _puppet.Head.GameObject.ToNativePointer(), true), (block.Read<int>(), block.Read<LongPtr>(), block.IsAtEnd));

        // Drawn once enabled and once disabled; the single call that arrives shows that a disabled
        // bone draws nothing.
        Authoring.DrawSelected(_puppet.Root);
        bone.Enabled = false;
        Authoring.DrawSelected(_puppet.Root);
        ReceivedCall drawing = Assert.Single(TakeReceived());
        Assert.Equal((MethodSigScript.DynamicBoneDrawGizmosSelected, Part), (drawing.Id, drawing.Read().Read<long>()));
    }

    [Fact]
    public void A_bone_without_a_root_asks_nothing()
    {
        _puppet.Root.AddComponent<DynamicBone>();
        Puppet.Run(0.1f);
        // The error takes the place of the requests: not even the object of the bone is asked for.
        Assert.Contains("has no root", Assert.Single(TakeErrors()));
        Assert.Empty(TakeCalls());
    }

    /// <summary>
    /// The last value is the hex of the bytes left after the fields that both kinds share.
    /// </summary>
    [Theory]
    [InlineData(typeof(DynamicBoneCollider), MethodSigScript.DynamicBoneColliderSetParams, "0000003F00000000")]
    [InlineData(typeof(DynamicBonePlaneCollider), MethodSigScript.DynamicBonePlaneColliderSetParams, "")]
    public void A_collider_sends_its_shape(Type type, MethodSigScript id, string rest)
    {
        var collider = (DynamicBoneColliderBase)_puppet.Root.AddComponent(type)!;
        (collider.direction, collider.center, collider.bound) = (DynamicBoneColliderBase.Direction.Z, new(1, 2, 3), DynamicBoneColliderBase.Bound.Inside);
        Puppet.Run(0.1f);

        ReceivedCall[] calls = TakeRequests();
        Assert.Equal(($"CppComAlloc t1 \"Tulk.{type.Name}\"", id), (calls[1].ToString(), calls[2].Id));
        MessageReader block = calls[2].Read();
        // Direction.Z is sent as 2 and Bound.Inside as 1.
        Assert.Equal((Part, 2, new Vector3(1, 2, 3), 1), (block.Read<long>(), block.Read<int>(), block.Read<Vector3>(), block.Read<int>()));
        Assert.Equal(rest, Convert.ToHexString(block.ReadRest()));
    }

    [Fact]
    public void Edited_values_are_put_into_their_ranges()
    {
        var bone = _puppet.Root.AddComponent<DynamicBone>()!;
        (bone.damping, bone.update_rate, bone.radius) = (1.5f, -5, 3);
        Authoring.ValuesEdited(bone);
        // Damping comes down from 1.5 to 1 and the rate up from -5 to 0, while a radius of 3 is
        // within its range.
        Assert.Equal((1, 0, 3), (bone.damping, bone.update_rate, bone.radius));
    }

    [Fact]
    public void A_selected_capsule_draws_a_sphere_at_each_end()
    {
        _puppet.Root.Transform.LocalScale = new Vector3(2, 1, 1);
        var capsule = _puppet.Root.AddComponent<DynamicBoneCollider>()!;
        (capsule.height, capsule.center, capsule.Enabled) = (3, new Vector3(5, 0, 0), false);
        MainLoop.RunFrame(0.1f);
        Authoring.DrawSelected(_puppet.Root);

        Vector3[] points = [.. DebugLines.Current.Select(static line => line.Start)];
        // The scale of 2 moves the centre from x 5 to 10. The limits 9 to 11 and -1 to 1 mean
        // spheres of radius 1, so to end at a half height of 1.5 their centres lie at y 0.5 and
        // -0.5.
        Assert.True(Vector3.Distance(new Vector3(9, -1.5f, -1), points.Aggregate(Vector3.Min)) < 1e-4f);
        Assert.True(Vector3.Distance(new Vector3(11, 1.5f, 1), points.Aggregate(Vector3.Max)) < 1e-4f);
        // The colour is static and would outlive the test, so it goes back to white.
        Gizmos.Color = Color.White;
        MainLoop.RunFrame(0.1f);
    }

    /// <summary>Without the news that an object which the script has just met is active.</summary>
    private ReceivedCall[] TakeRequests() => [.. TakeReceived().Where(static call => call.Id != MethodSigScript.GODoEvent)];
}
