using Engine;

namespace Tulk;

/// <summary>Brings a base version that does not fit to the pre-launch screen.</summary>
public static class HotfixVersionCheck
{
    private static PreLuanchUI? preLuancher;
    private static bool enableHotfix;

    public static void Initialize(PreLuanchUI preUI)
    {
        preLuancher = preUI;
        Log.Info("[hotfix] VersionCheck Initialize");
    }

    public static void OnVersionError()
    {
        enableHotfix = HotfixManager.SupportHotfix();
        if (enableHotfix)
            preLuancher?.EnableViewConfirm_VersionCheck();
    }
}
