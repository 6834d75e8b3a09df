using System.Numerics;
using Engine.UI;
using static Tulk.Impl.ComponentCalls<Engine.UI.GridLayoutGroup>;

namespace Tulk.Impl;

/// <summary>Groups that put their children into cells.</summary>
public static partial class GridLayoutGroupImpl
{
    public static partial void Bind();

    /// handle grid -> int `GridCorner`
    private static void GridLayoutGroup_GetStartCorner(MemoryStore store) => Get(store, static grid => grid.StartCorner);

    /// handle grid -> int `GridAxis`
    private static void GridLayoutGroup_GetStartAxis(MemoryStore store) => Get(store, static grid => grid.StartAxis);

    /// handle grid -> vector2
    private static void GridLayoutGroup_GetCellSize(MemoryStore store) => Get(store, static grid => grid.CellSize);

    /// handle grid -> vector2
    private static void GridLayoutGroup_GetSpacing(MemoryStore store) => Get(store, static grid => grid.Spacing);

    /// handle grid -> int `GridConstraint`
    private static void GridLayoutGroup_GetConstraint(MemoryStore store) => Get(store, static grid => grid.Constraint);

    /// handle grid -> int
    private static void GridLayoutGroup_GetConstraintCount(MemoryStore store) => Get(store, static grid => grid.ConstraintCount);

    /// handle grid, int `GridCorner`
    private static void GridLayoutGroup_SetStartCorner(MemoryStore store) => Set<GridCorner>(store, static (grid, value) => grid.StartCorner = value);

    /// handle grid, int `GridAxis`
    private static void GridLayoutGroup_SetStartAxis(MemoryStore store) => Set<GridAxis>(store, static (grid, value) => grid.StartAxis = value);

    /// handle grid, vector2
    private static void GridLayoutGroup_SetCellSize(MemoryStore store) => Set<Vector2>(store, static (grid, value) => grid.CellSize = value);

    /// handle grid, vector2
    private static void GridLayoutGroup_SetSpacing(MemoryStore store) => Set<Vector2>(store, static (grid, value) => grid.Spacing = value);

    /// handle grid, int `GridConstraint`
    private static void GridLayoutGroup_SetConstraint(MemoryStore store) => Set<GridConstraint>(store, static (grid, value) => grid.Constraint = value);

    /// handle grid, int
    private static void GridLayoutGroup_SetConstraintCount(MemoryStore store) => Set<int>(store, static (grid, value) => grid.ConstraintCount = value);

    /// handle grid
    private static void GridLayoutGroup_CalculateLayoutHorizontal(MemoryStore store) =>
        Act(store, static grid => grid.CalculateLayoutInputHorizontal());

    /// handle grid
    private static void GridLayoutGroup_CalculateLayoutVertical(MemoryStore store) =>
        Act(store, static grid => grid.CalculateLayoutInputVertical());

    /// handle grid
    private static void GridLayoutGroup_SetLayoutHorizontal(MemoryStore store) =>
        Act(store, static grid => grid.SetLayoutHorizontal());

    /// handle grid
    private static void GridLayoutGroup_SetLayoutVertical(MemoryStore store) => Act(store, static grid => grid.SetLayoutVertical());
}
