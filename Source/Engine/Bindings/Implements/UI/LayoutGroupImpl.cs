using Engine;
using Engine.UI;
using static Tulk.Impl.ComponentCalls<Engine.UI.LayoutGroup>;

namespace Tulk.Impl;

/// <summary>What all layout groups have in common.</summary>
public static partial class LayoutGroupImpl
{
    public static partial void Bind();

    /// handle group -> twin of its own padding, or 0
    private static void LayoutGroup_GetPadding(MemoryStore store) => Get(store, static group => group.Padding.ToNativePointer());

    /// handle group -> int `TextAnchor`
    private static void LayoutGroup_GetChildAlignment(MemoryStore store) => Get(store, static group => group.ChildAlignment);

    /// handle group -> float, as last computed
    private static void LayoutGroup_GetMinWidth(MemoryStore store) => Get(store, static group => group.MinWidth);

    /// handle group -> float, as last computed
    private static void LayoutGroup_GetPreferredWidth(MemoryStore store) => Get(store, static group => group.PreferredWidth);

    /// handle group -> float, as last computed
    private static void LayoutGroup_GetFlexibleWidth(MemoryStore store) => Get(store, static group => group.FlexibleWidth);

    /// handle group -> float, as last computed
    private static void LayoutGroup_GetMinHeight(MemoryStore store) => Get(store, static group => group.MinHeight);

    /// handle group -> float, as last computed
    private static void LayoutGroup_GetPreferredHeight(MemoryStore store) => Get(store, static group => group.PreferredHeight);

    /// handle group -> float, as last computed
    private static void LayoutGroup_GetFlexibleHeight(MemoryStore store) => Get(store, static group => group.FlexibleHeight);

    /// handle group, handle padding, which it shares from now on
    private static void LayoutGroup_SetPadding(MemoryStore store)
    {
        var group = store.ReadUnityObject<LayoutGroup>();
        int handle = store.Read<int>();
        if (handle == 0 || group == null)
            return;
        var wrapper = BindingObjectManager.Find<RectOffsetWrapper>(handle);
        if (wrapper == null)
            Log.Error("LayoutGroup_SetPadding Has padding_token But No Wrapper ! ");
        else
            group.Padding = wrapper.offset;
    }

    /// handle group, int `TextAnchor`
    private static void LayoutGroup_SetChildAlignment(MemoryStore store) => Set<TextAnchor>(store, static (group, value) => group.ChildAlignment = value);

    /// handle group
    private static void LayoutGroup_CalculateLayoutInputHorizontal(MemoryStore store) =>
        Act(store, static group => group.CalculateLayoutInputHorizontal());
}
