/*
 * Reads and writes eight settings of a line group, each through a getter and setter pair that
 * share one property. The static using closes Get and Set over HorizontalOrVerticalLayoutGroup, so
 * every lambda receives a group of that type and the handlers only name the property. Arguments
 * and results travel through the store, and nothing is kept here between calls. The lambdas are
 * static and cannot capture, so a setter's value has to arrive as the second lambda parameter. No
 * handler runs a layout step itself; a setter does no more than assign its property.
 */
using Engine.UI;
using static Tulk.Impl.ComponentCalls<Engine.UI.HorizontalOrVerticalLayoutGroup>;

namespace Tulk.Impl;

/// <summary>The settings of groups that put their children in a line.</summary>
public static partial class HorizontalOrVerticalLayoutGroupImpl
{
    /// <summary>
    /// Its access modifier obliges this partial method to have a body, so a build without one fails
    /// instead of dropping the calls. The handlers are private and can be named only inside this
    /// class. Getters infer their result type from the property, while setters must spell theirs
    /// out, as untyped lambda parameters give nothing to infer from. If Spacing became a double,
    /// its getter would follow, yet Set&lt;float&gt; could still compile by widening, so change
    /// both handlers and their signature comments together.
    /// </summary>
    public static partial void Bind();

    /// handle group -> float
    private static void HorizontalOrVerticalLayoutGroup_GetSpacing(MemoryStore store) => Get(store, static group => group.Spacing);

    /// handle group -> bool
    private static void HorizontalOrVerticalLayoutGroup_GetChildForceExpandWidth(MemoryStore store) => Get(store, static group => group.ChildForceExpandWidth);

    /// handle group -> bool
    private static void HorizontalOrVerticalLayoutGroup_GetChildForceExpandHeight(MemoryStore store) => Get(store, static group => group.ChildForceExpandHeight);

    /// handle group -> bool
    private static void HorizontalOrVerticalLayoutGroup_GetChildControlWidth(MemoryStore store) => Get(store, static group => group.ChildControlWidth);

    /// handle group -> bool
    private static void HorizontalOrVerticalLayoutGroup_GetChildControlHeight(MemoryStore store) => Get(store, static group => group.ChildControlHeight);

    /// handle group -> bool
    private static void HorizontalOrVerticalLayoutGroup_GetChildScaleWidth(MemoryStore store) => Get(store, static group => group.ChildScaleWidth);

    /// handle group -> bool
    private static void HorizontalOrVerticalLayoutGroup_GetChildScaleHeight(MemoryStore store) => Get(store, static group => group.ChildScaleHeight);

    /// handle group -> bool
    private static void HorizontalOrVerticalLayoutGroup_GetReverseArrangement(MemoryStore store) => Get(store, static group => group.ReverseArrangement);

    /// handle group, float
    private static void HorizontalOrVerticalLayoutGroup_SetSpacing(MemoryStore store) => Set<float>(store, static (group, value) => group.Spacing = value);

    /// handle group, bool
    private static void HorizontalOrVerticalLayoutGroup_SetChildForceExpandWidth(MemoryStore store) =>
        Set<bool>(store, static (group, value) => group.ChildForceExpandWidth = value);

    /// handle group, bool
    private static void HorizontalOrVerticalLayoutGroup_SetChildForceExpandHeight(MemoryStore store) =>
        Set<bool>(store, static (group, value) => group.ChildForceExpandHeight = value);

    /// handle group, bool
    private static void HorizontalOrVerticalLayoutGroup_SetChildControlWidth(MemoryStore store) =>
        Set<bool>(store, static (group, value) => group.ChildControlWidth = value);

    /// handle group, bool
    private static void HorizontalOrVerticalLayoutGroup_SetChildControlHeight(MemoryStore store) =>
        Set<bool>(store, static (group, value) => group.ChildControlHeight = value);

    /// handle group, bool
    private static void HorizontalOrVerticalLayoutGroup_SetChildScaleWidth(MemoryStore store) =>
        Set<bool>(store, static (group, value) => group.ChildScaleWidth = value);

    /// handle group, bool
    private static void HorizontalOrVerticalLayoutGroup_SetChildScaleHeight(MemoryStore store) =>
        Set<bool>(store, static (group, value) => group.ChildScaleHeight = value);

    /// handle group, bool
    private static void HorizontalOrVerticalLayoutGroup_SetReverseArrangement(MemoryStore store) =>
        Set<bool>(store, static (group, value) => group.ReverseArrangement = value);
}
