using Engine.UI;
using static Tulk.Impl.ComponentCalls<Engine.UI.LayoutElement>;

namespace Tulk.Impl;

/// <summary>The sizes that a rectangle asks a group for.</summary>
public static partial class LayoutElementImpl
{
    public static partial void Bind();

    /// handle element -> bool
    private static void LayoutElement_GetIgnoreLayout(MemoryStore store) => Get(store, static element => element.IgnoresLayout);

    /// handle element -> float
    private static void LayoutElement_GetMinWidth(MemoryStore store) => Get(store, static element => element.MinWidth);

    /// handle element -> float
    private static void LayoutElement_GetMinHeight(MemoryStore store) => Get(store, static element => element.MinHeight);

    /// handle element -> float
    private static void LayoutElement_GetPreferredWidth(MemoryStore store) => Get(store, static element => element.PreferredWidth);

    /// handle element -> float
    private static void LayoutElement_GetPreferredHeight(MemoryStore store) => Get(store, static element => element.PreferredHeight);

    /// handle element -> float
    private static void LayoutElement_GetFlexibleWidth(MemoryStore store) => Get(store, static element => element.FlexibleWidth);

    /// handle element -> float
    private static void LayoutElement_GetFlexibleHeight(MemoryStore store) => Get(store, static element => element.FlexibleHeight);

    /// handle element -> int
    private static void LayoutElement_GetLayoutPriority(MemoryStore store) => Get(store, static element => element.LayoutPriority);

    /// handle element, bool
    private static void LayoutElement_SetIgnoreLayout(MemoryStore store) => Set<bool>(store, static (element, value) => element.IgnoresLayout = value);

    /// handle element, float
    private static void LayoutElement_SetMinWidth(MemoryStore store) => Set<float>(store, static (element, value) => element.MinWidth = value);

    /// handle element, float
    private static void LayoutElement_SetMinHeight(MemoryStore store) => Set<float>(store, static (element, value) => element.MinHeight = value);

    /// handle element, float
    private static void LayoutElement_SetPreferredWidth(MemoryStore store) => Set<float>(store, static (element, value) => element.PreferredWidth = value);

    /// handle element, float
    private static void LayoutElement_SetPreferredHeight(MemoryStore store) => Set<float>(store, static (element, value) => element.PreferredHeight = value);

    /// handle element, float
    private static void LayoutElement_SetFlexibleWidth(MemoryStore store) => Set<float>(store, static (element, value) => element.FlexibleWidth = value);

    /// handle element, float
    private static void LayoutElement_SetFlexibleHeight(MemoryStore store) => Set<float>(store, static (element, value) => element.FlexibleHeight = value);

    /// handle element, int
    private static void LayoutElement_SetLayoutPriority(MemoryStore store) => Set<int>(store, static (element, value) => element.LayoutPriority = value);
}
