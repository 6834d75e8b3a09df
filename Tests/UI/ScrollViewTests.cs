/*
 * Drives a scroll view with fingers, mouse, wheel, scrollbar and direct calls, and checks where
 * the content ends up and what the view reports. The content can travel 2000: its vertical
 * position is 0 at the top and 2000 at the bottom, while the normalized position runs the other
 * way, from 1 to 0. The constructor builds the view, lets one frame pass and only then starts to
 * record reports, so the tests see none from the setup. Time advances only through the stage,
 * whose frame length some tests change to compare frame rates.
 */
using System.Numerics;
using Engine;
using Engine.UI;
using Xunit;
using static Tests.UI.WidgetStage;

namespace Tests.UI;

/// <summary>A view of 200 by 200 on content that is 2,200 high and hangs from its upper edge.</summary>
public sealed class ScrollViewTests : IDisposable
{
    private readonly WidgetStage _stage = new();
    private readonly ScrollRect _view;
    private readonly RectTransform _content;
    private readonly List<Vector2> _reported = [];

    public ScrollViewTests()
    {
        _view = _stage.Add<ScrollRect>(new Rect(100, 100, 200, 200), isSeen: true);
        _view.Viewport = _stage.Add<RectTransform>(default, _view);
        _view.Viewport.Stretch();
        _view.Content = _content = _stage.Add<RectTransform>(default, _view.Viewport);
        // Both anchors lie on the viewport's upper edge, from corner to corner. With a width delta
        // of 0 the content is as wide as the viewport, and a positive vertical position moves it
        // up, which shows what is further down.
        _content.SetAnchors(Vector2.UnitY, Vector2.One);
        (_content.Pivot, _content.SizeDelta, _view.Horizontal) = (Vector2.UnitY, new Vector2(0, 2200), false);
        _stage.Run();
        _view.ValueChanged.Add(_reported.Add);
    }

    /// <summary>What a script does in its object's event.</summary>
    private sealed class Panel : SceneComponent
    {
        /// <summary>
        /// Null until a test sets it, so the panel does nothing when it is first enabled.
        /// </summary>
        internal Action? Woken;

        protected override void OnEnable() => Woken?.Invoke();
    }

    private float Scrolled => _content.AnchoredPosition.Y;

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void The_first_finger_has_the_view_and_the_second_one_after_it()
    {
        // The two fingers start at different places, so a view that mixed them up would jump by
        // the distance between them.
        Vector2 first = PointOf(_view), second = first + new Vector2(50, -60), up = new(0, 30);
        _view.MovementType = ScrollMovement.Clamped;
        void Touch(ulong finger, TouchPhase phase, Vector2 point, float expected)
        {
            _stage.Do(InputEvent.Touch(finger, phase, point));
            Assert.Equal(expected, Scrolled, 0.1f);
        }

        Touch(1, TouchPhase.Began, first, 0);
        Touch(1, TouchPhase.Moved, first + up, 30);
        Touch(2, TouchPhase.Began, second, 30);
        Touch(2, TouchPhase.Moved, second + up, 30);
        Touch(1, TouchPhase.Moved, first + 2 * up, 60);
        Touch(1, TouchPhase.Canceled, first + 2 * up, 60);
        // Ends the glide that the first finger's speed could leave, so that the last step measures
        // the second finger alone.
        _view.StopMovement();
        // The second finger is now 60 from where it went down, but 30 of that came while the first
        // one held the view. Only the new 30 count: 60 + 30 = 90.
        Touch(2, TouchPhase.Moved, second + 2 * up, 90);
    }

    /// <summary>
    /// The height is the width divided by the ratio, so the bar can remove its own cause. At 0.95
    /// the content is 210 high in the full width of 200 and needs a bar, but in the 180 beside the
    /// bar it is 189 and fits. The view must settle on showing the bar for each ratio below 1 and
    /// not switch it on and off.
    /// </summary>
    [Fact]
    public void A_bar_beside_content_that_grows_with_the_viewport_comes_to_rest()
    {
        _view.VerticalScrollbar = _stage.Add<Scrollbar>(new Rect(180, 0, 20, 200), _view);
        _view.VerticalScrollbarVisibility = ScrollbarVisibility.AutoHideAndExpandViewport;
        var fitter = _content.GameObject.AddComponent<AspectRatioFitter>()!;
        fitter.AspectMode = AspectMode.WidthControlsHeight;
        foreach (float ratio in new[] { 0.95f, 1.05f, 0.99f, 0.5f, 0.91f, 0.92f, 1 })
        {
            fitter.AspectRatio = ratio;
            _stage.Run(2);
            // Counted after two frames for settling; from here on, one more layout pass means that
            // the view has not come to rest.
            long passes = LayoutRebuild.Passes;
            for (int frame = 0; frame < 4; frame++)
            {
                _stage.Run();
                Assert.Equal((ratio < 1, passes), (_view.VerticalScrollbar.GameObject.ActiveSelf, LayoutRebuild.Passes));
            }
        }
    }

    [Fact]
    public void A_bar_comes_back_when_the_content_was_short_only_within_a_frame()
    {
        _view.VerticalScrollbar = _stage.Add<Scrollbar>(default, _view);
        _view.VerticalScrollbarVisibility = ScrollbarVisibility.AutoHide;
        _stage.Run();
        _content.SizeDelta = Vector2.Zero;
        // Called by hand so that the view meets the short content in the middle of a frame; the
        // full height is back before the next one runs.
        _view.SetLayoutHorizontal();
        _content.SizeDelta = new Vector2(0, 2200);
        _stage.Run();
        Assert.True(_view.VerticalScrollbar.GameObject.ActiveSelf);
    }

    /// <summary>
    /// While the panel is hidden the content is due to grow from 2200 to 4200, so the way to scroll
    /// grows from 2000 to 4000. A position of 0.25 has to be applied to the new height, (1 - 0.25)
    /// * 4000 = 3000, and not to the old one, which would give 1500. A content position written
    /// later replaces the request, hence 70.
    /// </summary>
    [Theory]
    [InlineData("view", 3000)]
    [InlineData("bar", 3000)]
    [InlineData("view, then content", 70)]
    [InlineData("view, as the panel above it wakes", 3000)]
    public void A_position_that_is_set_while_hidden_counts_for_the_rows_that_came_meanwhile(string by, float expected)
    {
        Panel panel = _stage.Add<Panel>(new Rect(100, 100, 200, 200));
        _view.Transform.SetParent(panel.Transform);
        _view.VerticalScrollbar = _stage.Add<Scrollbar>(default, _view);
        _view.VerticalScrollbar.Direction = TrackDirection.BottomToTop;
        _stage.Run();
        panel.GameObject.SetActive(false);
        _content.GameObject.AddComponent<LayoutElement>()!.PreferredHeight = 4200;
        _content.GameObject.AddComponent<ContentSizeFitter>()!.VerticalFit = FitMode.PreferredSize;
        if (by == "bar")
            _view.VerticalScrollbar.Value = 0.25f;
        else if (by.EndsWith("wakes", StringComparison.Ordinal))
            panel.Woken = () => _view.SetNormalizedPosition(1, 0.25f);
        else
            _view.SetNormalizedPosition(1, 0.25f);
        if (by.EndsWith("content", StringComparison.Ordinal))
            _content.AnchoredPosition = new Vector2(0, 70);
        panel.GameObject.SetActive(true);
        _stage.Run();
        Assert.Equal(expected, Scrolled, 0.1f);
    }

    [Theory]
    [InlineData(ScrollMovement.Unrestricted, -100, -100)]
    [InlineData(ScrollMovement.Elastic, -50, 0)]
    [InlineData(ScrollMovement.Clamped, 0, 0)]
    public void Content_is_pulled_past_its_end_as_the_movement_type_allows(ScrollMovement type, float held, float later)
    {
        (_view.MovementType, _view.Inertia) = (type, false);
        _stage.Press(PointOf(_view));
        for (int way = 20; way <= 100; way += 20)
            _stage.MoveTo(PointOf(_view) + new Vector2(way, -way));
        // Time passes with the button still down: elastic content must stay where it is held and
        // return only after the release.
        _stage.Wait(0.2f);
        Assert.Equal(held, Scrolled, 0.1f);
        _stage.Release();
        _stage.Wait(1);
        Assert.Equal(later, Scrolled, 0.011f);
        // The mouse also went 100 to the side, but horizontal scrolling is off.
        Assert.Equal((0, Vector2.Zero), (_content.AnchoredPosition.X, _view.Velocity));
    }

    [Fact]
    public void The_way_to_the_place_of_a_press_drags_nothing()
    {
        // With no threshold even the smallest movement starts a drag, so the jump of 400 to the
        // place of the press would show at once.
        EventSystem.Current!.PixelDragThreshold = 0;
        _content.AnchoredPosition = new Vector2(0, 500);
        _stage.MoveTo(PointOf(_view) + new Vector2(0, 400));
        _stage.Press(PointOf(_view));
        Assert.Equal(500, Scrolled);
        _stage.MoveTo(PointOf(_view) + new Vector2(0, 3));
        Assert.Equal(503, Scrolled, 0.01f);
    }

    [Theory]
    [InlineData(20)]
    [InlineData(200)]
    public void A_throw_glides_as_far_at_every_frame_rate(int rate)
    {
        _stage.FrameSeconds = 1f / rate;
        _stage.Press(PointOf(_view));
        // Half a second at 600 units a second: 10 steps of 30 at 20 frames, or 100 steps of 3 at
        // 200 frames.
        for (int frame = 1; frame <= rate / 2; frame++)
            _stage.MoveTo(PointOf(_view) + new Vector2(0, 600f * frame / rate));
        float start = Scrolled;
        _stage.Release();
        _stage.Wait(4);
        // The speed is multiplied by the deceleration rate once per second, so the whole way is
        // the sum of 600 * rate^t over time, which is 600 / -ln(rate).
        Assert.Equal(600 / -MathF.Log(_view.DecelerationRate), Scrolled - start, 1f);

        // Against the end: beyond it, and back to rest on it.
        _view.Velocity = new Vector2(float.NaN, 9000);
        _stage.Wait(2);
        Assert.Equal(2000, Scrolled, 0.011f);
        // A normalized position below 0 lies past the lower end, so the content did overshoot
        // before it came to rest. The NaN on the horizontal axis, which is off, must not spoil
        // this.
        Assert.Contains(_reported, position => position.Y < 0);
    }

    [Theory]
    [InlineData(20)]
    [InlineData(200)]
    public void Content_that_hits_its_end_swings_out_as_far_at_every_frame_rate(int rate)
    {
        (_stage.FrameSeconds, _view.DecelerationRate) = (1f / rate, 1);
        _content.AnchoredPosition = new Vector2(0, 1970);
        _view.Velocity = new Vector2(0, 3000);
        _stage.Wait(0.1f);
        // Without deceleration the 30 units to the end take 0.01 of the 0.1 seconds, which leaves
        // 0.09 for the spring. Its formula is v * t * exp(-2t / elasticity). At 20 frames a second
        // the end is hit inside the first frame, so the rest of that frame must already count as
        // spring.
        Assert.Equal(3000 * 0.09f * MathF.Exp(-2 * 0.09f / _view.Elasticity), Scrolled - 2000, 0.1f);
    }

    [Fact]
    public void The_position_is_reported_by_the_next_frame_and_only_then()
    {
        _view.SetNormalizedPosition(1, 0.5f);
        _view.SetNormalizedPosition(1, 0.25f);
        // The content moves at once, but the report waits for a frame, and of the two positions
        // only the last is reported.
        Assert.Equal((1500, 0), (Scrolled, _reported.Count));
        _stage.Run(3);
        _stage.Wheel(PointOf(_view), 5);
        _stage.Wheel(PointOf(_view), 100);
        _stage.Wheel(PointOf(_view), 1);
        // Five notches move 200 of 2000, from 0.25 to 0.35. A hundred stop at the upper end, and
        // one more changes nothing there and so reports nothing.
        Assert.Equal([0.25f, 0.35f, 1], _reported.Select(position => position.Y));
    }

    [Theory]
    [InlineData(false, 0)]
    [InlineData(true, 1)]
    public void A_new_view_reports_only_that_it_was_moved(bool isMoved, int expected)
    {
        GameObject copy = EngineObject.Instantiate(_view.GameObject, _view.Transform.Parent)!;
        ScrollRect view = copy.GetComponent<ScrollRect>()!;
        view.ValueChanged.Add(_reported.Add);
        if (isMoved)
            view.SetNormalizedPosition(1, 0.5f);
        _stage.Run(2);
        // Hiding and showing the view again must not count as a movement.
        copy.SetActive(false);
        _stage.Run();
        copy.SetActive(true);
        _stage.Run(2);
        Assert.Equal(expected, _reported.Count);
    }

    [Theory]
    [InlineData(ScrollbarVisibility.Permanent, true, 200)]
    [InlineData(ScrollbarVisibility.AutoHide, false, 200)]
    [InlineData(ScrollbarVisibility.AutoHideAndExpandViewport, false, 177)]
    public void The_bar_and_the_content_follow_one_another(ScrollbarVisibility visibility, bool stays, float width)
    {
        var bar = _stage.Add<Scrollbar>(new Rect(180, 0, 20, 200), _view);
        bar.Direction = TrackDirection.BottomToTop;
        (_view.VerticalScrollbar, _view.VerticalScrollbarVisibility, _view.VerticalScrollbarSpacing) = (bar, visibility, 3);
        _stage.Run();
        // The bar shows 200 of 2200, which is 1/11. Only the expanding kind narrows the content,
        // by the bar's 20 and the spacing of 3.
        Assert.Equal((1, 1 / 11f, width), (bar.Value, bar.Size, _content.Rect.Width));
        int changes = 0;
        bar.ValueChanged.Add(_ => changes++);
        bar.Value = 0.3f;
        _stage.Run(2);
        // A value of 0.3 means 0.7 * 2000 = 1400. A single change shows that the view, in
        // following the bar, does not set it once more.
        Assert.Equal((1400, 1), (MathF.Round(Scrolled), changes));

        // Shorter than the view, so there is nothing to scroll: the content has to return to 0 and
        // get its full width back where the bar hides.
        _content.SizeDelta = new Vector2(0, 150);
        _stage.Wait(1);
        Assert.Equal((stays, 200, 0), (bar.GameObject.ActiveSelf, _content.Rect.Width, MathF.Round(Scrolled)));
    }
}
