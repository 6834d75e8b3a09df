/*
 * Checks line groups, grids and fitters by building small trees on a WidgetStage and comparing
 * where the children end up. Changes take effect in the next frame, so a test calls Run, or a
 * helper that does, before it reads a place. PlaceOf gives the rectangles that are compared, and
 * Child makes an element with the wished widths.
 */
using System.Numerics;
using Engine;
using Engine.UI;
using Xunit;
using static Tests.UI.WidgetStage;

namespace Tests.UI;

public sealed class LayoutTests : IDisposable
{
    private readonly WidgetStage _stage = new();

    public void Dispose() => _stage.Dispose();

    private LayoutElement Child(Component group, float min = -1, float preferred = -1, float flexible = -1)
    {
        // A value of -1 means that the element has no wish. The 30 by 20 rectangle counts where
        // the group does not control the size.
        var child = _stage.Add<LayoutElement>(new Rect(0, 0, 30, 20), group);
        (child.MinWidth, child.PreferredWidth, child.FlexibleWidth) = (min, preferred, flexible);
        return child;
    }

    private string Spans(Component group)
    {
        // Runs a frame first, so callers can change a setting and ask at once. The result lists
        // start+width of the active children in sibling order, not from left to right.
        _stage.Run();
        return string.Join(" ", group.Transform.ChildList.Where(c => c.GameObject.ActiveSelf).Select(PlaceOf).Select(r => $"{r.X}+{r.Width}"));
    }

    [Theory]
    [InlineData(50, "0+20 30+40 80+0")] // less than the minimum
    [InlineData(160, "0+60 70+50 130+30")] // half way to the preferred sizes
    [InlineData(240, "0+100 110+60 180+60")]
    [InlineData(320, "0+120 130+60 200+120")] // the rest goes 1 to 0 to 3
    public void A_line_gives_the_minimum_then_the_preferred_size_then_shares_the_rest(float width, string expected)
    {
        var group = _stage.Add<HorizontalLayoutGroup>(new Rect(0, 0, width, 50));
        (group.Spacing, group.ChildForceExpandWidth) = (10, false);
        // The spacing takes 20 of the width. At 160 there are 140 to share: the minimums need 60
        // and the preferred sizes 220, so each child gets half of its difference, giving 60, 50
        // and 30. At 320 the 80 left over are split 20, 0 and 60. At 50 the children keep their
        // minimum and stick out.
        Child(group, 20, 100, 1);
        Child(group, 40, 60);
        Child(group, 0, 60, 3);
        Assert.Equal(expected, Spans(group));
        // The two gaps are part of the minimum (60 + 20) and of the preferred width (220 + 20); a
        // child without a flexible wish adds nothing to the 4.
        Assert.Equal((80, 240, 4), (group.MinWidth, group.PreferredWidth, group.FlexibleWidth));
    }

    [Fact]
    public void Settings_of_a_line_move_its_children()
    {
        var group = _stage.Add<HorizontalLayoutGroup>(new Rect(0, 0, 200, 50));
        (group.ChildControlWidth, group.ChildControlHeight, group.ChildAlignment) = (false, false, TextAnchor.MiddleCenter);
        LayoutElement first = Child(group);
        Child(group);
        Assert.Equal("35+30 135+30", Spans(group)); // each in the middle of its half
        // Middle alignment centres the height of 20 in 50.
        Assert.Equal(15, PlaceOf(first).Y);
        (group.ChildForceExpandWidth, group.ChildAlignment) = (false, TextAnchor.LowerRight);
        // Without expansion the two children stand together at the right end: 200 - 60 = 140.
        Assert.Equal("140+30 170+30", Spans(group));
        group.ReverseArrangement = true;
        Assert.Equal("170+30 140+30", Spans(group));
        first.Transform.LocalScale = new Vector3(2);
        group.ChildScaleWidth = true;
        // The scale of 2 now counts, so the first child takes 60 and the pair starts at 200 - 90 =
        // 110, still reversed.
        Assert.Equal("140+60 110+30", Spans(group));
    }

    [Fact]
    public void Children_that_come_and_go_are_followed()
    {
        var group = _stage.Add<HorizontalLayoutGroup>(new Rect(0, 0, 120, 50));
        RectTransform[] children = [.. Enumerable.Range(0, 6).Select(_ => _stage.Add<RectTransform>(default, group))];
        float Width()
        {
            _stage.Run();
            return children[0].Rect.Width;
        }

        // The 120 units are shared evenly by the children that take part: 6, then 5, 4, 3 and 2 of
        // them, and 3 again when one returns. Every way of leaving has to trigger a new layout by
        // itself.
        Assert.Equal(20, Width());
        children[1].GameObject.SetActive(false);
        Assert.Equal(24, Width());
        EngineObject.DestroyImmediate(children[2].GameObject);
        Assert.Equal(30, Width());
        children[3].SetParent(_stage.Canvas.Transform);
        Assert.Equal(40, Width());
        children[4].GameObject.AddComponent<LayoutElement>()!.IgnoresLayout = true;
        Assert.Equal(60, Width());
        children[3].SetParent(group.Transform);
        Assert.Equal(40, Width());
    }

    [Fact]
    public void The_highest_priority_with_a_wish_counts()
    {
        LayoutElement low = Child(_stage.Canvas.Transform, 10, 90, 2), high = low.GameObject.AddComponent<LayoutElement>()!;
        high.PreferredWidth = 50;
        // At equal priority the larger wish counts, so 90 beats 50. With the higher priority 50
        // wins, while the minimum and flexible width still come from the other element, as this
        // one states none.
        Assert.Equal(new LayoutWish(10, 90, 2), LayoutWish.Of(low.RectTransform!, 0));
        high.LayoutPriority = 2;
        Assert.Equal(new LayoutWish(10, 50, 2), LayoutWish.Of(low.RectTransform!, 0));
        Assert.Throws<ArgumentOutOfRangeException>(() => high.MinWidth = float.NaN);
    }

    [Theory]
    [InlineData(GridConstraint.Flexible, GridAxis.Horizontal, GridCorner.UpperLeft, "0,0 35,0 70,0 0,25 35,25", 45)]
    [InlineData(GridConstraint.Flexible, GridAxis.Vertical, GridCorner.UpperLeft, "0,0 0,25 0,50 0,75 35,0", 45)]
    [InlineData(GridConstraint.FixedColumnCount, GridAxis.Horizontal, GridCorner.UpperRight, "35,0 0,0 35,25 0,25 35,50", 70)]
    [InlineData(GridConstraint.FixedRowCount, GridAxis.Vertical, GridCorner.LowerLeft, "0,25 0,0 35,25 35,0 70,25", 45)]
    public void A_grid_fills_its_cells(GridConstraint constraint, GridAxis axis, GridCorner corner, string expected, float height)
    {
        var grid = _stage.Add<GridLayoutGroup>(new Rect(0, 0, 100, 100));
        (grid.CellSize, grid.Spacing, grid.Constraint, grid.StartAxis, grid.StartCorner) = (new Vector2(30, 20), new Vector2(5), constraint, axis, corner);
        // The wish for 70 is there to be ignored: a grid gives its children the cell size.
        LayoutElement[] cells = [.. Enumerable.Range(0, 5).Select(_ => Child(grid, 70))];
        _stage.Run();
        Assert.Equal(expected, string.Join(" ", cells.Select(PlaceOf).Select(r => $"{r.X},{r.Y}")));
        // Three columns fit in 100, as (100 + 5) / 35 = 3, so five cells need two rows and 2 * 20
        // + 5 = 45. The free grid that fills columns places four cells in the first but still
        // reports 45. Two fixed columns need three rows, 70.
        Assert.Equal((new Vector2(30, 20), height), (PlaceOf(cells[4]).Size, grid.PreferredHeight));
    }

    [Theory]
    [InlineData(FitMode.PreferredSize, FitMode.Unconstrained, 400, 100)]
    [InlineData(FitMode.MinSize, FitMode.Unconstrained, 400, 100)]
    [InlineData(FitMode.PreferredSize, FitMode.PreferredSize, 200, 200)]
    [InlineData(FitMode.Unconstrained, FitMode.PreferredSize, 100, 400)]
    public void A_free_grid_that_fills_columns_asks_for_the_room_that_it_takes(FitMode horizontal, FitMode vertical, float width, float height)
    {
        var grid = _stage.Add<GridLayoutGroup>(new Rect(0, 0, 100, 100));
        (grid.CellSize, grid.StartAxis) = (new Vector2(50), GridAxis.Vertical);
        var fitter = grid.GameObject.AddComponent<ContentSizeFitter>()!;
        (fitter.HorizontalFit, fitter.VerticalFit) = (horizontal, vertical);
        // Lets the fitter settle on the empty grid first, so the 16 cells have to enlarge it
        // within one frame.
        _stage.Run();
        RectTransform[] cells = [.. Enumerable.Range(0, 16).Select(_ => _stage.Add<RectTransform>(default, grid))];
        _stage.Run();
        // A fixed height of 100 holds two cells per column, so eight columns make 400. A fixed
        // width of 100 gives eight rows. With both sides free the grid becomes 4 by 4. The last
        // cell must end exactly at the grid's corner.
        Assert.Equal((new Vector2(width, height), new Vector2(width, height)), (grid.RectTransform!.Rect.Size, PlaceOf(cells[^1]).Max));
    }

    [Theory]
    [InlineData(true)] // group and fitter both set the size, and disagree
    [InlineData(false)]
    public void Groups_that_fit_themselves_inside_one_another_settle_in_one_frame(bool controls)
    {
        var groups = new List<HorizontalLayoutGroup>();
        for (int level = 0; level < 4; level++)
        {
            // The innermost group controls its child in both cases, since the leaf's preferred
            // width would otherwise have no effect.
            var group = _stage.Add<HorizontalLayoutGroup>(new Rect(0, 0, 500, 50), groups.LastOrDefault());
            (group.ChildControlWidth, group.Padding) = (controls || level == 3, new RectOffset { Left = 5, Right = 5 });
            group.GameObject.AddComponent<ContentSizeFitter>()!.HorizontalFit = FitMode.PreferredSize;
            groups.Add(group);
        }
        LayoutElement leaf = Child(groups[^1], preferred: 60);
        _stage.Run();
        // The change at the bottom has to pass through four fitters in one frame. Each level adds
        // 10 of padding: 100 becomes 110, 120, 130 and 140.
        leaf.PreferredWidth = 100;
        _stage.Run();
        Assert.Equal([140, 130, 120, 110], groups.Select(g => PlaceOf(g).Width));
        Assert.All(groups.Skip(1), g => Assert.Equal(5, PlaceOf(g).X));

        // Once settled, the tree must not ask for further layouts, so idle frames leave the
        // counter as it is.
        long passes = LayoutRebuild.Passes;
        _stage.Run(3);
        Assert.Equal(passes, LayoutRebuild.Passes);
    }

    [Theory]
    [InlineData(AspectMode.WidthControlsHeight, 30, 15)]
    [InlineData(AspectMode.HeightControlsWidth, 40, 20)]
    [InlineData(AspectMode.FitInParent, 100, 50)]
    [InlineData(AspectMode.EnvelopeParent, 160, 80)]
    public void A_rectangle_keeps_its_shape_when_its_parent_changes(AspectMode mode, float width, float height)
    {
        var parent = _stage.Add<RectTransform>(new Rect(0, 0, 10, 300));
        var fitter = _stage.Add<AspectRatioFitter>(new Rect(0, 0, 30, 20), parent);
        (fitter.AspectMode, fitter.AspectRatio) = (mode, 2);
        _stage.Run();
        // The parent starts narrow and tall so that a size worked out from it would be wrong now.
        // In 100 by 80 a 2 to 1 shape fits at 100 by 50 and covers the parent at 160 by 80. The
        // first two modes keep their own width of 30 or height of 20.
        parent.SizeDelta = new Vector2(100, 80);
        _stage.Run();
        Assert.Equal(new Vector2(width, height), PlaceOf(fitter).Size);
    }
}
