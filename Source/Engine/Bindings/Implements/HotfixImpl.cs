namespace Tulk.Impl;

/// <summary>The state of the content update at launch.</summary>
public static partial class HotfixImpl
{
    public static partial void Bind();

    /// nothing -> text version, empty until the update list has come
    private static void Hotfix_StartDownload(MemoryStore store) => SharedInvokeStack.Return(HotfixManager.GetBundlesVersion() ?? "");

    /// nothing -> bool: the update list has come, or none is needed
    private static void Hotfix_GetCallback(MemoryStore store) => SharedInvokeStack.Return(HotfixManager.IsComplted());

    /// nothing -> float progress, 1 once all bundles are there
    private static void Hotfix_GetProgress(MemoryStore store) => SharedInvokeStack.Return(HotfixManager.GetAllProgress());

    /// nothing
    private static void Hotfix_OnAssetsReady(MemoryStore store) => HotfixManager.OnAssetsReady();
}
