/*
 * Lays children out in equal cells by their index. Measure turns a number of columns or rows into
 * the extent to ask for, and Arrange places the children. With a fixed count the other count
 * follows from the number of children; a free grid derives its counts from the room. A free grid
 * that fills columns first needs its height to know its width, so it has LayoutRebuild repeat the
 * pass.
 */
using System.Numerics;

namespace Engine.UI;

/// <summary>Puts its children into cells of one size, whatever they ask for.</summary>
public class GridLayoutGroup : LayoutGroup
{
    /// <summary>How many columns a free grid has last asked for.</summary>
    private int _askedColumns;

    [field: Serialized]
    public GridCorner StartCorner
    {
        get;
        set => Change(ref field, value);
    }

    [field: Serialized]
    public GridAxis StartAxis
    {
        get;
        set => Change(ref field, value);
    }

    [field: Serialized]
    public Vector2 CellSize
    {
        get;
        set => Change(ref field, Finite(value));
    } = new(100);

    [field: Serialized]
    public Vector2 Spacing
    {
        get;
        set => Change(ref field, Finite(value));
    }

    [field: Serialized]
    public GridConstraint Constraint
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>The fixed number of columns or rows: at least 1.</summary>
    [field: Serialized]
    public int ConstraintCount
    {
        get;
        set => Change(ref field, Math.Max(1, value));
    } = 2;

    private bool IsFree => Constraint is not (GridConstraint.FixedColumnCount or GridConstraint.FixedRowCount);

    private protected override LayoutWish Measure(int axis)
    {
        if (axis == 0 && IsFree)
        {
            // It can do with one column and would like to be square, unless it fills columns of a height that is settled.
            bool followsHeight = StartAxis == GridAxis.Vertical && !LayoutRebuild.IsFirstPass;
            // Without a settled height, ten children ask for 4 columns, the root of 10 rounded up.
            _askedColumns = followsHeight ? LinesFor(Fitting(1)) : (int)MathF.Ceiling(MathF.Sqrt(Children.Count));
            return new LayoutWish(Extent(0, followsHeight ? _askedColumns : Math.Min(1, _askedColumns)), Extent(0, _askedColumns), 0);
        }
        bool isFixed = Constraint == (axis == 0 ? GridConstraint.FixedColumnCount : GridConstraint.FixedRowCount);
        // The rows of a free grid follow from its width: 3 fitting columns and 10 children need 4
        // rows.
        int cells = isFixed ? ConstraintCount : LinesFor(IsFree ? Fitting(0) : ConstraintCount);
        return new LayoutWish(Extent(axis, cells), Extent(axis, cells), 0);
    }

    private protected override void Arrange(int axis)
    {
        if (Children.Count == 0)
            return;
        PlaceAll(0);

        // Which column a child stands in can depend on the height, which is only known in the second step.
        if (axis == 0 || this == null)
            return;
        // The width was asked for with _askedColumns. In the first pass that was a guess, and
        // later the height may call for another number; either way the width has to be measured
        // again.
        if (IsFree && StartAxis == GridAxis.Vertical && (LayoutRebuild.IsFirstPass || LinesFor(Fitting(1)) != _askedColumns))
            LayoutRebuild.RepeatPass();
        PlaceAll(1);
    }

    private void PlaceAll(int axis)
    {
        int along = StartAxis == GridAxis.Vertical ? 1 : 0;
        // Capped, so that a single short line is aligned by the cells it fills.
        int perLine = Math.Min(CellsPerLine(along), Children.Count);
        int cells = axis == along ? perLine : LinesFor(perLine);
        // Bit 0 of the corner flips the columns and bit 1 the rows.
        bool isFromEnd = ((int)StartCorner >> axis & 1) != 0;
        float first = (Room(axis) - Extent(axis, cells)) * Alignment(axis);
        for (int i = 0; i < Children.Count; i++)
        {
            int cell = axis == along ? i % perLine : i / perLine;
            Place(Children[i], axis, first + (isFromEnd ? cells - 1 - cell : cell) * (CellSize[axis] + Spacing[axis]), CellSize[axis]);
        }
    }

    private int CellsPerLine(int along) => Constraint switch
    {
        GridConstraint.FixedColumnCount => along == 0 ? ConstraintCount : LinesFor(ConstraintCount),
        GridConstraint.FixedRowCount => along == 1 ? ConstraintCount : LinesFor(ConstraintCount),
        _ => Fitting(along),
    };

    /// <summary>
    /// Rounds up without adding to perLine, which can be int.MaxValue and would overflow.
    /// </summary>
    private int LinesFor(int perLine) => Children.Count == 0 ? 0 : (Children.Count - 1) / perLine + 1;

    private int Fitting(int axis)
    {
        const float rounding = 0.001f;
        float step = CellSize[axis] + Spacing[axis];
        // The last cell has no gap after it, so one is added to the room: 320 with cells of 100
        // and gaps of 10 gives 330 / 110 = 3. Without a positive step there is no limit.
        return step > 0 ? Math.Max(1, (int)((Room(axis) + Spacing[axis] + rounding) / step)) : int.MaxValue;
    }

    private float Extent(int axis, int cells) => cells == 0 ? 0 : cells * CellSize[axis] + (cells - 1) * Spacing[axis];
}
