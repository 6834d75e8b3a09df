/*
 * Lets a script run a vertical group's layout passes directly, with each handler passing a single
 * step to the group through Act. No handler triggers another, so the order of the calculate and
 * set steps rests with the caller.
 */
using Engine.UI;
using static Tulk.Impl.ComponentCalls<Engine.UI.VerticalLayoutGroup>;

namespace Tulk.Impl;

/// <summary>The layout steps of vertical groups, run at once.</summary>
public static partial class VerticalLayoutGroupImpl
{
    /// <summary>
    /// The handlers are private, so outside code reaches them through this method, which
    /// UIImpl.Bind calls.
    /// </summary>
    public static partial void Bind();

    /// handle group
    private static void VerticalLayoutGroup_CalculateLayoutHorizontal(MemoryStore store) =>
        Act(store, static group => group.CalculateLayoutInputHorizontal());

    /// handle group
    private static void VerticalLayoutGroup_CalculateLayoutVertical(MemoryStore store) =>
        Act(store, static group => group.CalculateLayoutInputVertical());

    /// handle group
    private static void VerticalLayoutGroup_SetLayoutHorizontal(MemoryStore store) =>
        Act(store, static group => group.SetLayoutHorizontal());

    /// handle group
    private static void VerticalLayoutGroup_SetLayoutVertical(MemoryStore store) =>
        Act(store, static group => group.SetLayoutVertical());
}
