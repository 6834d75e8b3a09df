/*
 * Checks transform calls from both ways in. Calls sent with Call.To name objects by handle and
 * answer with twins, whereas Game.Calls.Transform takes an instance id and exchanges poses
 * directly with the engine. The tests share the setup of a parent and a child, which start out
 * unrelated and unknown to the script, so a test hangs them together and asks for handles as it
 * needs them.
 */
using System.Numerics;
using Engine;
using Game.Client;
using Tests.Harness;
using Tulk;
using Xunit;

namespace Tests.Bindings;

public sealed class TransformCallTests : ScriptTest
{
    private readonly GameObject _parent;
    private readonly GameObject _child;

    /// <summary>
    /// xUnit makes a new instance for each test, so these objects are fresh every time.
    /// </summary>
    public TransformCallTests()
    {
        _parent = new GameObject("parent");
        _child = new GameObject("child");
    }

    [Fact]
    public void An_object_is_hung_under_another_and_found_there()
    {
        int parent = HandleOf(_parent); // t1
        int child = HandleOf(_child); // t2
        _parent.Transform.Position = Vector3.One;
        // With false the child keeps its local position, which is zero, and so jumps to where the
        // parent is.
        Call.To(MethodSigCS.Transform_SetParent).With(child).With(parent).With(false).Send();
        Assert.Equal(Vector3.One, _child.Transform.Position);

        Assert.Equal("t2", Call.To(MethodSigCS.Transform_GetChild).With(parent).With(0).Send().Read<Twin>().ToString());
        Assert.Equal("t2", Call.To(MethodSigCS.Transform_Find).With(parent).With("child").Send().Read<Twin>().ToString());
        Assert.Equal("t1", Call.To(MethodSigCS.Transform_GetParent).With(child).Send().Read<Twin>().ToString());

        // Handle 0 as the parent takes the child out again.
        Call.To(MethodSigCS.Transform_SetParent).With(child).With(0).With(true).Send();
        Assert.Null(_child.Transform.Parent);
        Assert.Equal(Twin.None, Call.To(MethodSigCS.Transform_GetParent).With(child).Send().Read<Twin>());
        Assert.Equal(Twin.None, Call.To(MethodSigCS.Transform_Find).With(parent).With("child").Send().Read<Twin>());
    }

    [Fact]
    public void Missing_children_and_transforms()
    {
        int parent = HandleOf(_parent);
        // The calls differ in how they take what is not there: GetChild answers with no twin,
        // SetParent does nothing, and Find fails. Only Find's failure counts as an error, hence
        // the single one at the end.
        Assert.Equal(Twin.None, Call.To(MethodSigCS.Transform_GetChild).With(parent).With(3).Send().Read<Twin>());
        Assert.StartsWith("Transform_GetChild failed: ", EngineLog.Lines[^1].Message);
        Assert.Equal(Twin.None, Call.To(MethodSigCS.Transform_GetChild).With(99).With(0).Send().Read<Twin>());
        Call.To(MethodSigCS.Transform_SetParent).With(99).With(parent).With(true).Send();
        Assert.Throws<InvalidOperationException>(() => Call.To(MethodSigCS.Transform_Find).With(99).With("x").Send().Read<Twin>());
        Assert.Contains("NullReferenceException", Assert.Single(TakeErrors()));
    }
    [Fact]
    public void The_engine_serves_poses_by_instance_id()
    {
        _child.Transform.SetParent(_parent.Transform);
        var parent = new Game.Calls.Transform(_parent.InstanceId);
        var child = new Game.Calls.Transform(_child.InstanceId);
        Quaternion turned = Rotation.FromEuler(new Vector3(0, 90, 0));
        parent.LocalScaledPose = (new Vector3(1, 2, 3), turned, new Vector3(2));
        child.LocalPosition = Vector3.UnitZ;
        // The child's (0, 0, 1) is doubled to (0, 0, 2), turned 90 degrees about Y to (2, 0, 0)
        // and moved by (1, 2, 3), which gives (3, 2, 3).
        AssertNear(new Vector3(3, 2, 3), child.Position);
        Assert.Equal(child.Position, child.ScaledPose.Position);
        AssertNear(child.Position, parent.TransformPoint(Vector3.UnitZ));
        AssertNear(child.Position, Vector3.Transform(Vector3.UnitZ, parent.LocalToWorld));
        AssertNear(Vector3.UnitZ, parent.InverseTransformPoint(child.Position));
        // A vector is scaled and turned but not moved, giving (2, 0, 0), and a direction is only
        // turned, giving (1, 0, 0).
        AssertNear(Vector3.UnitX * 2, parent.TransformVector(Vector3.UnitZ));
        AssertNear(Vector3.UnitX, parent.TransformDirection(Vector3.UnitZ));
        AssertNear(new Vector3(2), child.LossyScale);

        // Pose is in world space, so the child goes to the world's origin despite its parent, and
        // looking at (1, 0, 0) from there makes that its forward direction.
        child.Pose = (Vector3.Zero, Quaternion.Identity);
        AssertNear(Vector3.Zero, _child.Transform.Position);
        child.LookAt(Vector3.UnitX, Vector3.UnitY);
        AssertNear(Vector3.UnitX, _child.Transform.Forward);

        var second = new GameObject("second");
        second.Transform.SetParent(_parent.Transform);
        Assert.Equal((2, 0), (parent.ChildCount, child.SiblingIndex));
        child.SetAsLastSibling();
        Assert.Equal(1, child.SiblingIndex);

        EngineObject.DestroyImmediate(_child);
        // The instance id outlives the object. Using it afterwards logs an error and leaves no
        // result to read.
        Assert.Throws<InvalidOperationException>(() => child.Position);
        Assert.Contains("is no GameObject", Assert.Single(TakeErrors()));
    }

    private static void AssertNear(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 1e-4f, $"expected {expected}, got {actual}");
}
