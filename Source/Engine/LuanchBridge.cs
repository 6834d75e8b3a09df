namespace Tulk;

/// <summary>What every launch object does first, before the platform services start.</summary>
public static class LuanchBridge
{
    public static void Setup()
    {
        if (HotfixManager.SupportHotfix())
            HotfixManager.GetBundlesVersion();
    }
}
