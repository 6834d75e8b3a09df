/*
 * Checks how engine values without a scene object cross to the script. Some are wrapped and get a
 * twin: a compass has one wrapper, curves get a new one per wrapping, and tints share one as long
 * as they are equal. Others are written field by field into a MemoryStore, so both sides must
 * agree on order and size. Reading starts at the store's position, which has to go back to the
 * start after writing.
 */
using System.Numerics;
using Engine;
using Engine.UI;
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
        // A curve is not entered as bound to its wrapper, so it can be wrapped repeatedly but not
        // looked up.
        Assert.Null(BindingObjectManager.FindWrapper(curve));
        wrapper.Destroy();
        // The handles run 1, 2, 3 without a gap, so the refused second compass wrapper took none
        // and asked for no twin.
        Assert.Equal(["CompassAlloc 1", "AnimationCurveAlloc 2", "AnimationCurveAlloc 3", "ObjectFreeNativePtr t1"], TakeCalls());
    }

    [Fact]
    public void Equal_tints_share_a_twin_until_one_is_edited()
    {
        ColorBlock tints = ColorBlock.Default;
        LongPtr first = tints.ToNativePointer();
        Assert.Equal(first, ColorBlock.Default.ToNativePointer());

        // The wrapper is found by value. Once its block is edited it no longer equals the tints,
        // so the next request has to make a second wrapper instead of handing out the changed one.
        BindingObjectManager.FindWrapper<ColorBlockWrapper>(tints)!.block.FadeDuration = 7;
        LongPtr second = tints.ToNativePointer();
        Assert.NotEqual(first, second);
        Assert.Equal(second, tints.ToNativePointer());

        // The script's own may hold what is held already, and go again without taking the others along.
        var own = new ColorBlockWrapper(tints, NewTwin());
        var another = new ColorBlockWrapper(tints, NewTwin());
        Assert.NotEqual(own.managed_token, another.managed_token);
        own.Destroy();
        another.Destroy();
        // Only the twins brought by the script, t3 and t4, are freed. The shared ones stay.
        Assert.Equal(["ColorBlockAlloc 1", "ColorBlockAlloc 2", "ObjectFreeNativePtr t3", "ObjectFreeNativePtr t4"], TakeCalls());
    }

    [Fact]
    public void A_hit_crosses_without_its_raycaster()
    {
        var store = new MemoryStore();
        store.Write((RaycastResultData)default(RaycastResult), empty_marker: false);
        // Going out, the object is an 8-byte twin, here 0 for no object. Coming in below, it is a
        // 4-byte handle, so the same fields take 72 bytes one way and 68 the other.
        Assert.Equal(72, store.length);
        Assert.Equal(0, BitConverter.ToInt64(store.buffer));

        var hit = new GameObject("hit");
        store.Clear();
        // The order of these writes is the order in which the fields are read: handle, two floats,
        // five ints, two Vector3, one Vector2 and a last int, or 4 + 8 + 20 + 24 + 8 + 4 = 68
        // bytes.
        store.Write(HandleOf(hit));
        foreach (float number in new float[] { 2.5f, 3 })
            store.Write(number);
        foreach (int number in new[] { 4, 5, 6, 7, 8 })
            store.Write(number);
        store.Write(Vector3.UnitX);
        store.Write(Vector3.UnitY);
        store.Write(Vector2.One);
        store.Write(9);
        Assert.Equal(68, store.length);
        store.position = 0;
        RaycastResultData data = default;
        store.Read(ref data, empty_marker: false);
        var expected = new RaycastResult
        {
            GameObject = hit,
            Distance = 2.5f,
            Index = 3,
            Depth = 4,
            SortingGroupId = 5,
            SortingGroupOrder = 6,
            SortingLayer = 7,
            SortingOrder = 8,
            WorldPosition = Vector3.UnitX,
            WorldNormal = Vector3.UnitY,
            ScreenPosition = Vector2.One,
            DisplayIndex = 9,
        };
        Assert.Equal(expected, (RaycastResult)data);
    }

    [Fact]
    public void A_new_vertex_is_the_engines_default()
    {
        var store = new MemoryStore();
        store.Write(new UIVertexWrapper(), empty_marker: true);
        // One byte for the marker that tells null from a value, then 108 for the vertex.
        Assert.Equal(1 + 108, store.length);
        store.PrepareRead();
        // Starting from null shows that Read makes the wrapper itself.
        UIVertexWrapper? read = null;
        store.Read(ref read, empty_marker: true);
        Assert.Equal(UIVertex.Default, read!.source);
    }
}
