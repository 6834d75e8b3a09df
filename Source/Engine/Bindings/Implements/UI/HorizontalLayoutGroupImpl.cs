using Engine.UI;

namespace Tulk.Impl;

/// <summary>The layout steps of horizontal groups, run at once.</summary>
public static partial class HorizontalLayoutGroupImpl
{
    public static partial void Bind();

    /// handle group
    private static void HorizontalLayoutGroup_CalculateLayoutHorizontal(MemoryStore store) =>
        ComponentCalls.Act<HorizontalLayoutGroup>(store, static group => group.CalculateLayoutInputHorizontal());

    /// handle group
    private static void HorizontalLayoutGroup_CalculateLayoutVertical(MemoryStore store) =>
        ComponentCalls.Act<HorizontalLayoutGroup>(store, static group => group.CalculateLayoutInputVertical());

    /// handle group
    private static void HorizontalLayoutGroup_SetLayoutHorizontal(MemoryStore store) =>
        ComponentCalls.Act<HorizontalLayoutGroup>(store, static group => group.SetLayoutHorizontal());

    /// handle group
    private static void HorizontalLayoutGroup_SetLayoutVertical(MemoryStore store) =>
        ComponentCalls.Act<HorizontalLayoutGroup>(store, static group => group.SetLayoutVertical());
}
