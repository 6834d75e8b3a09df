using System.Numerics;
using Engine;
using Game.Client;
using Tests.Harness;
using Tulk;
using Xunit;

namespace Tests.Bindings;

public sealed class TransformCallTests : ScriptTest
{
    private readonly GameObject _parent = new("parent");
    private readonly GameObject _child = new("child");

    [Fact]
    public void An_object_is_hung_under_another_and_found_there()
    {
        int parent = HandleOf(_parent); // t1
        int child = HandleOf(_child); // t2
        _parent.Transform.Position = Vector3.One;
        Call.To(MethodSigCS.Transform_SetParent).With(child).With(parent).With(false).Send();
        Assert.Equal(Vector3.One, _child.Transform.Position);

        Assert.Equal("t2", Call.To(MethodSigCS.Transform_GetChild).With(parent).With(0).Send().Read<Twin>().ToString());
        Assert.Equal("t2", Call.To(MethodSigCS.Transform_Find).With(parent).With("child").Send().Read<Twin>().ToString());
        Assert.Equal("t1", Call.To(MethodSigCS.Transform_GetParent).With(child).Send().Read<Twin>().ToString());

        Call.To(MethodSigCS.Transform_SetParent).With(child).With(0).With(true).Send();
        Assert.Null(_child.Transform.Parent);
        Assert.Equal(Twin.None, Call.To(MethodSigCS.Transform_GetParent).With(child).Send().Read<Twin>());
        Assert.Equal(Twin.None, Call.To(MethodSigCS.Transform_Find).With(parent).With("child").Send().Read<Twin>());
    }

    [Fact]
    public void Missing_children_and_transforms()
    {
        int parent = HandleOf(_parent);
        Assert.Equal(Twin.None, Call.To(MethodSigCS.Transform_GetChild).With(parent).With(3).Send().Read<Twin>());
        Assert.StartsWith("Transform_GetChild failed: ", EngineLog.Lines[^1].Message);
        Assert.Equal(Twin.None, Call.To(MethodSigCS.Transform_GetChild).With(99).With(0).Send().Read<Twin>());
        Call.To(MethodSigCS.Transform_SetParent).With(99).With(parent).With(true).Send();
        Assert.Throws<InvalidOperationException>(() => Call.To(MethodSigCS.Transform_Find).With(99).With("x").Send().Read<Twin>());
        Assert.Contains("NullReferenceException", Assert.Single(TakeErrors()));
    }
}
