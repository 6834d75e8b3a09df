using Engine;

namespace Tulk.Impl;

/// <summary>Alpha and input settings for whole branches of the user interface.</summary>
public static class CanvasGroupImpl
{
    public static void Bind()
    {
        ManagedInvokeBridge.Bind(MethodSigCS.CanvasGroup_GetAlpha, CanvasGroup_GetAlpha);
        ManagedInvokeBridge.Bind(MethodSigCS.CanvasGroup_GetInteractable, CanvasGroup_GetInteractable);
        ManagedInvokeBridge.Bind(MethodSigCS.CanvasGroup_GetBlocksRaycasts, CanvasGroup_GetBlocksRaycasts);
        ManagedInvokeBridge.Bind(MethodSigCS.CanvasGroup_GetIgnoreParentGroups, CanvasGroup_GetIgnoreParentGroups);
        ManagedInvokeBridge.Bind(MethodSigCS.CanvasGroup_SetAlpha, CanvasGroup_SetAlpha);
        ManagedInvokeBridge.Bind(MethodSigCS.CanvasGroup_SetInteractable, CanvasGroup_SetInteractable);
        ManagedInvokeBridge.Bind(MethodSigCS.CanvasGroup_SetBlocksRaycasts, CanvasGroup_SetBlocksRaycasts);
        ManagedInvokeBridge.Bind(MethodSigCS.CanvasGroup_SetIgnoreParentGroups, CanvasGroup_SetIgnoreParentGroups);
    }

    private static void CanvasGroup_GetAlpha(MemoryStore store) => Get(store, static group => group.Alpha);
    private static void CanvasGroup_GetInteractable(MemoryStore store) => Get(store, static group => group.Interactable);
    private static void CanvasGroup_GetBlocksRaycasts(MemoryStore store) => Get(store, static group => group.BlocksRaycasts);
    private static void CanvasGroup_GetIgnoreParentGroups(MemoryStore store) => Get(store, static group => group.IgnoreParentGroups);
    private static void CanvasGroup_SetAlpha(MemoryStore store) => Set<float>(store, static (group, value) => group.Alpha = value);
    private static void CanvasGroup_SetInteractable(MemoryStore store) => Set<bool>(store, static (group, value) => group.Interactable = value);
    private static void CanvasGroup_SetBlocksRaycasts(MemoryStore store) => Set<bool>(store, static (group, value) => group.BlocksRaycasts = value);
    private static void CanvasGroup_SetIgnoreParentGroups(MemoryStore store) => Set<bool>(store, static (group, value) => group.IgnoreParentGroups = value);

    private static void Get<T>(MemoryStore store, Func<CanvasGroup, T> get, T missing = default) where T : unmanaged => ComponentCalls.Get(store, get, missing);

    private static void Set<T>(MemoryStore store, Action<CanvasGroup, T> set) where T : unmanaged => ComponentCalls.Set(store, set);
}
