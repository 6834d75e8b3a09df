namespace Tulk;

/// <summary>What every launch object does first, before the platform services start.</summary>
public static class LuanchBridge
{
    private static PreLuanchUI? preLuancher;

    public static void Setup()
    {
        preLuancher = new PreLuanchUI();
        preLuancher.Init();
        NetworkMonitor.Initialize(preLuancher);
        HotfixVersionCheck.Initialize(preLuancher);
        if (HotfixManager.SupportHotfix())
            HotfixManager.GetBundlesVersion();
    }
}
