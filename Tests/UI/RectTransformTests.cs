/*
 * Checks how a rectangle gets its size and position from its parent, its anchors and its offsets,
 * and how it survives copying, destruction and the replacement of a plain transform. Each test
 * hangs children under one parent of 400 by 200 whose origin is its centre, so its edges lie at
 * -200, 200, -100 and 100. Resizing that parent is what drives the children, and destroying it at
 * the end takes them along.
 */
using System.Numerics;
using Engine;
using Engine.UI;
using Xunit;

namespace Tests.UI;

public sealed class RectTransformTests : IDisposable
{
    private readonly GameObject _parent = new("parent", typeof(RectTransform));

    private RectTransform Parent => (RectTransform)_parent.Transform;

    public RectTransformTests() => Parent.SizeDelta = new Vector2(400, 200);

    public void Dispose() => EngineObject.DestroyImmediate(_parent);

    private RectTransform Child()
    {
        var child = (RectTransform)new GameObject("child", typeof(RectTransform)).Transform;
        child.SetParent(Parent, worldPositionStays: false);
        return child;
    }

    [Theory]
    [InlineData("destroys itself")]
    [InlineData("destroys the next")]
    [InlineData("destroys the parent")]
    [InlineData("leaves")]
    public void The_others_follow_the_parent_whatever_a_resized_graphic_does(string deed)
    {
        RectTransform[] children = [Child(), Child(), Child()];
        foreach (RectTransform child in children)
            (child.AnchorMin, child.AnchorMax, child.SizeDelta) = (Vector2.Zero, Vector2.One, Vector2.Zero);
        // The handler is added after the children were stretched, so the deed happens first when
        // the parent is resized, while the new size is still being passed on to the other
        // children. It changes the very list of children that is being followed.
        children[0].GameObject.AddComponent<Image>()!.VerticesMarked += deed switch
        {
            "destroys itself" => () => EngineObject.DestroyImmediate(children[0].GameObject),
            "destroys the next" => () => EngineObject.DestroyImmediate(children[1].GameObject),
            "destroys the parent" => () => EngineObject.DestroyImmediate(_parent),
            _ => () => children[0].SetParent(children[1]),
        };
        // Opened before the resize, so that an error which is logged rather than thrown also fails
        // the test.
        using var log = new LogCapture();

        Parent.SizeDelta = new Vector2(500, 300);
        Assert.True(_parent == null || children[2].Rect.Size == new Vector2(500, 300));
        Assert.Empty(log.Errors);
    }

    [Fact]
    public void Hangs_between_its_anchors_and_follows_the_parent()
    {
        RectTransform child = Child();
        child.AnchorMin = new Vector2(0, 0);
        child.AnchorMax = new Vector2(1, 0.5f);
        child.OffsetMin = new Vector2(10, 20);
        child.OffsetMax = new Vector2(-30, -5);
        // The anchors span 400 by 100, the full width and the lower half. The offsets take 10 + 30
        // from the width and 20 + 5 from the height, which leaves 360 by 75; the position is the
        // centre of that, measured from the parent's centre.
        Assert.Equal(new Vector2(360, 75), child.Rect.Size);
        Assert.Equal(new Vector2(-200 + 10 + 180, -100 + 20 + 37.5f), new Vector2(child.LocalPosition.X, child.LocalPosition.Y));

        Parent.SizeDelta = new Vector2(500, 300);
        // Now the anchors span 500 by 150, and the same offsets leave 460 by 125.
        Assert.Equal(new Vector2(460, 125), child.Rect.Size);
        Assert.Equal(new Vector2(-250 + 10 + 230, -150 + 20 + 62.5f), new Vector2(child.Position.X, child.Position.Y));
    }

    [Fact]
    public void A_position_that_is_set_becomes_an_anchored_one()
    {
        RectTransform child = Child();
        child.AnchorMin = child.AnchorMax = Vector2.One;
        child.LocalPosition = new Vector3(150, 50, 3);
        // Both anchors are the parent's upper right corner at (200, 100), and (150, 50) lies 50
        // short of it each way.
        Assert.Equal(new Vector2(-50, -50), child.AnchoredPosition);
        child.SetInsetAndSize(RectEdge.Top, 10, 40);
        // The parent's upper edge is at 100, so an inset of 10 and a height of 40 reach from 90
        // down to 50. The rectangle is relative to the pivot, hence the added position.
        Assert.Equal((50f, 90f), (child.LocalPosition.Y + child.Rect.Y, child.LocalPosition.Y + child.Rect.YMax));
        Assert.Equal(3, child.LocalPosition.Z);
    }

    [Fact]
    public void A_copied_tree_has_its_rectangles()
    {
        RectTransform child = Child();
        child.AnchorMin = Vector2.Zero;
        child.AnchorMax = Vector2.One;
        child.SizeDelta = new Vector2(-20);
        RectTransform copy = (RectTransform)EngineObject.Instantiate(_parent).Transform;
        Assert.Equal(new Vector2(380, 180), ((RectTransform)copy.GetChild(0)).Rect.Size);
        // The copy is not below the parent that Dispose destroys.
        EngineObject.DestroyImmediate(copy.GameObject);
    }

    [Fact]
    public void A_rect_takes_the_place_of_a_plain_transform()
    {
        var plain = new GameObject("plain");
        plain.Transform.SetParent(Parent);
        plain.Transform.LocalPosition = new Vector3(5, 6, 7);
        Transform old = plain.Transform;
        GameObject below = new("below");
        below.Transform.SetParent(old);
        // A graphic needs a rectangle, so adding one swaps the transform. The old one must count
        // as destroyed, while position, child and place under the parent pass to the new one.
        plain.AddComponent<RawImage>();
        Assert.True(old == null);
        Assert.IsType<RectTransform>(plain.Transform);
        Assert.Equal(new Vector3(5, 6, 7), plain.Transform.LocalPosition);
        Assert.Same(plain.Transform, below.Transform.Parent);
        Assert.Same(plain, Parent.GetChild(0).GameObject);

        ((RectTransform)plain.Transform).SizeDelta = new Vector2(20);
        Assert.Equal(new Vector3(5, 6, 7), plain.Transform.LocalPosition);
    }
}
