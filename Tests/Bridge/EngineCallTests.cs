/*
 * Checks calls about transforms and objects that reach the engine's own code, with no handler
 * bound by the tests. Each test builds GameObjects, names them to the call by InstanceId and reads
 * the answer in the order in which the engine writes it. A call that fails logs one error and
 * leaves no answer, so the failure shows in TakeErrors and, where the answer is read, as an
 * exception.
 */
using System.Numerics;
using Engine;
using Game.Client;
using Tests.Harness;
using Tulk;
using Xunit;

namespace Tests.Bridge;

/// <summary>The calls that the engine serves without the system.</summary>
public sealed class EngineCallTests : ScriptTest
{
    [Fact]
    public void A_pose_is_written_and_read_in_world_and_parent()
    {
        var parent = new GameObject("parent");
        var child = new GameObject("child");
        child.Transform.SetParent(parent.Transform);
        var turn = new Quaternion(0, 1, 0, 0); // half a turn about y
        Call.To(MethodSigCS.Transform_SetLocalTRS).With(parent.InstanceId).With(new Vector3(1, 2, 3)).With(turn).With(new Vector3(2)).Send();
        Call.To(MethodSigCS.Transform_SetLocalPosition).With(child.InstanceId).With(new Vector3(0, 0, 5)).Send();

        // The child's (0, 0, 5) is doubled by the parent's scale to (0, 0, 10), turned to (0, 0,
        // -10) and moved by (1, 2, 3), which gives (1, 2, -7). The inverse call further down leads
        // back from there.
        MessageReader world = Call.To(MethodSigCS.Transform_GetTRS).With(child.InstanceId).Send();
        Assert.Equal(new Vector3(1, 2, -7), Rounded(world.Read<Vector3>()));
        Assert.Equal(turn, world.Read<Quaternion>());
        Assert.Equal(new Vector3(2), Rounded(world.Read<Vector3>()));
        Assert.True(world.IsAtEnd);

        MessageReader local = Call.To(MethodSigCS.Transform_InverseTransformPoint).With(parent.InstanceId).With(new Vector3(1, 2, -7)).Send();
        Assert.Equal(new Vector3(0, 0, 5), Rounded(local.Read<Vector3>()));
    }

    [Fact]
    public void Siblings_change_places()
    {
        var parent = new GameObject("parent");
        GameObject[] children = [new("a"), new("b"), new("c")];
        foreach (GameObject child in children)
            child.Transform.SetParent(parent.Transform);

        // The order goes from a b c to b c a and then to c b a, so a, b and c end at 2, 1 and 0.
        Call.To(MethodSigCS.Transform_SetAsLastSibling).With(children[0].InstanceId).Send();
        Call.To(MethodSigCS.Transform_SetAsFirstSibling).With(children[2].InstanceId).Send();
        Assert.Equal([2, 1, 0], children.Select(child => Call.To(MethodSigCS.Transform_GetSiblingIndex).With(child.InstanceId).Send().Read<int>()));
    }

    [Fact]
    public void A_call_for_a_missing_object_or_without_its_arguments_gets_no_answer()
    {
        var gone = new GameObject("gone");
        EngineObject.DestroyImmediate(gone);
        Assert.Throws<InvalidOperationException>(() => Call.To(MethodSigCS.Transform_GetPosition).With(gone.InstanceId).Send().Read<Vector3>());
        Assert.Contains("which is no GameObject", Assert.Single(TakeErrors()));

        // One float is sent where a Vector3 needs three.
        Call.To(MethodSigCS.Transform_SetPosition).With(new GameObject("there").InstanceId).With(1f).Send();
        Assert.Contains("no argument left for a Vector3", Assert.Single(TakeErrors()));
    }

    /// <summary>
    /// Three decimals hide the rounding errors of turning and scaling, which would break an exact
    /// comparison.
    /// </summary>
    private static Vector3 Rounded(Vector3 value) => new(MathF.Round(value.X, 3), MathF.Round(value.Y, 3), MathF.Round(value.Z, 3));
}
