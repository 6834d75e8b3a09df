using Engine;
using static Tulk.Impl.ComponentCalls<Engine.CanvasGroup>;

namespace Tulk.Impl;

/// <summary>Alpha and input settings for whole branches of the user interface.</summary>
public static partial class CanvasGroupImpl
{
    public static partial void Bind();

    /// handle canvas group -> float
    private static void CanvasGroup_GetAlpha(MemoryStore store) => Get(store, static group => group.Alpha);

    /// handle canvas group -> bool
    private static void CanvasGroup_GetInteractable(MemoryStore store) => Get(store, static group => group.Interactable);

    /// handle canvas group -> bool
    private static void CanvasGroup_GetBlocksRaycasts(MemoryStore store) => Get(store, static group => group.BlocksRaycasts);

    /// handle canvas group -> bool
    private static void CanvasGroup_GetIgnoreParentGroups(MemoryStore store) => Get(store, static group => group.IgnoreParentGroups);

    /// handle canvas group, float
    private static void CanvasGroup_SetAlpha(MemoryStore store) => Set<float>(store, static (group, value) => group.Alpha = value);

    /// handle canvas group, bool
    private static void CanvasGroup_SetInteractable(MemoryStore store) => Set<bool>(store, static (group, value) => group.Interactable = value);

    /// handle canvas group, bool
    private static void CanvasGroup_SetBlocksRaycasts(MemoryStore store) => Set<bool>(store, static (group, value) => group.BlocksRaycasts = value);

    /// handle canvas group, bool
    private static void CanvasGroup_SetIgnoreParentGroups(MemoryStore store) => Set<bool>(store, static (group, value) => group.IgnoreParentGroups = value);
}
