/*
 * Lets a horizontal group's four layout steps be run one by one, each through Act with the group
 * that the store's handle names. The handlers neither call each other nor keep any state, so
 * nothing here enforces an order: the caller decides which steps run and when.
 */
using Engine.UI;
using static Tulk.Impl.ComponentCalls<Engine.UI.HorizontalLayoutGroup>;

namespace Tulk.Impl;

/// <summary>The layout steps of horizontal groups, run at once.</summary>
public static partial class HorizontalLayoutGroupImpl
{
    public static partial void Bind();

    /// handle group
    private static void HorizontalLayoutGroup_CalculateLayoutHorizontal(MemoryStore store) =>
        Act(store, static group => group.CalculateLayoutInputHorizontal());

    /// handle group
    private static void HorizontalLayoutGroup_CalculateLayoutVertical(MemoryStore store) =>
        Act(store, static group => group.CalculateLayoutInputVertical());

    /// handle group
    private static void HorizontalLayoutGroup_SetLayoutHorizontal(MemoryStore store) =>
        Act(store, static group => group.SetLayoutHorizontal());

    /// handle group
    private static void HorizontalLayoutGroup_SetLayoutVertical(MemoryStore store) =>
        Act(store, static group => group.SetLayoutVertical());
}
