using Engine;

namespace Tulk;

/// <summary>
/// Under a hot-update profile, probes the content server once a second until the script has its assets. One failed probe
/// brings up the no-network view for good. Main thread.
/// </summary>
public static class NetworkMonitor
{
    private static readonly TimeSpan ProbeTimeout = TimeSpan.FromSeconds(3);
    private static readonly TimeSpan BetweenProbes = TimeSpan.FromSeconds(1);

    private static PreLuanchUI? preLuancher;
    private static bool enableMonitor;
    private static bool enableHotfix;

    /// <summary>The result of the last probe.</summary>
    private static bool currentNetwork;
    private static string testUrl = "";

    public static void Initialize(PreLuanchUI? preUI)
    {
        enableMonitor = true;
        enableHotfix = HotfixManager.SupportHotfix();
        preLuancher = preUI;
        Log.Info("[network-monitor] NetworkMonitor Initialize");
        if (!enableHotfix)
            return;
        testUrl = ContentServerSettings.Read().TestUrl;
        Probe(then: StartMonitoring);
    }

    public static void StartMonitoring()
    {
        if (enableMonitor && enableHotfix)
            Probe(then: static () => Waits.After(BetweenProbes, StartMonitoring));
    }

    /// <param name="answer">Runs in a later frame. An error status counts as no network.</param>
    public static void CheckInternetConnection(Action<bool> answer)
    {
        WebRequest request = WebRequest.Head(testUrl, ProbeTimeout);
        request.Send().Completed += _ =>
        {
            using (request)
                answer(request.Result == WebResult.Success);
        };
    }

    public static void OnNetworkStatusChanged(bool ok)
    {
        if (!enableHotfix || ok && PreLuanchUI.triggerOnce)
            return;
        Log.Info(ok ? "[network-monitor] Switched to mobile/Wi-Fi network" : "[network-monitor] No network connection");
        PreLuanchUI.triggerOnce |= !ok;
        ShowNoNetworkUI(!ok);
    }

    public static void ShowNoNetworkUI(bool show)
    {
        if (!enableHotfix)
            return;
        if (preLuancher is null)
            Log.Error("[network-monitor] noNetworkPanel UI not found");
        else
            preLuancher.EnableViewConfirm(show);
    }

    /// <summary>Takes the screen down unless it shows an error. A probe that is under way still ends, and is refused there.</summary>
    public static void StopMonitor()
    {
        if (!enableHotfix)
            return;
        Log.Info("[network-monitor] Stop Network Monitor");
        enableMonitor = false;
        if (PreLuanchUI.triggerOnce)
            Log.Info("[network-monitor] Somethings has error, cannot enter game");
        else
            preLuancher?.ResetViewConfirm();
    }

    private static void Probe(Action then) => CheckInternetConnection(ok =>
    {
        currentNetwork = ok;
        Log.Info($"[network-monitor] network ok: {currentNetwork}");
        OnNetworkStatusChanged(ok);
        then();
    });
}
