using Engine;
using Tests.Harness;
using Tulk;
using Xunit;

namespace Tests.Bindings;

public sealed class ValueWrapperTests : ScriptTest
{
    [Fact]
    public void One_device_has_one_twin_and_each_curve_its_own()
    {
        var compass = new Compass();
        var wrapper = new CompassWrapper(compass);
        Assert.Same(wrapper, BindingObjectManager.FindWrapper<CompassWrapper>(compass));
        Assert.Throws<ArgumentException>(() => new CompassWrapper(compass));

        var curve = new Engine.AnimationCurve();
        Assert.NotEqual(new Tulk.AnimationCurve(curve).native_token, new Tulk.AnimationCurve(curve).native_token);
        Assert.Null(BindingObjectManager.FindWrapper(curve));
        wrapper.Destroy();
        Assert.Equal(["CompassAlloc 1", "AnimationCurveAlloc 2", "AnimationCurveAlloc 3", "ObjectFreeNativePtr t1"], TakeCalls());
    }
}
