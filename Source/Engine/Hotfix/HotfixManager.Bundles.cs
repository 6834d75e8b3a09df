using Engine;

namespace Tulk;

/// <summary>The bundles of the list, and how far they are.</summary>
public static partial class HotfixManager
{
    /// <summary>All bytes of one download are not yet the whole update: only the cache can say 1.</summary>
    private const float MostWhileMissing = 0.99f;

    private static Bundle[] _bundles = [];

    /// <summary>One of them is missing from the cache.</summary>
    private static bool has_hotfix_bundles;
    private static int totalBundleCnt;

    /// <summary>Those that <see cref="DownloadBundles"/> has found or fetched.</summary>
    private static int bundleCnt;

    /// <summary>The last progress seen of a content update.</summary>
    private static float hotfix_pro;

    /// <summary>Counts the bundle as missing unless the cache has it.</summary>
    public static void CheckHotfixBundles(string bundleName, string hash, string url)
    {
        if (BundleCache.IsCached(bundleName, hash))
            return;
        Log.Info("[hotfix] has_hotfix_bundles to download");
        has_hotfix_bundles = true;
    }

    /// <summary>0 to 1; exactly 1 when all bundles of the list are cached.</summary>
    public static float GetAllProgress()
    {
        if (!SupportHotfix())
            return 1;
        if (!versionDownloaded)
        {
            LogTimed("version not complete download yet");
            return 0;
        }
        if (WebRequestQueue.IsIdle)
            has_hotfix_bundles = !_bundles.All(static bundle => bundle.IsCached);
        if (!has_hotfix_bundles && WebRequestQueue.IsIdle)
        {
            Bundles.UseWhenAllAreThere();
            LogTimed("hotfix has cached retrun prog = 1");
            return 1;
        }

        foreach ((string url, float progress, ulong bytes) in WebRequestQueueExtension.GetAllProgress())
        {
            LogTimed($"GetAllProgress, url = {url}");
            if (progress <= 0 || !WebRequestQueueExtension.IsContentUpdate(url))
                continue;
            if (progress >= 0.9999f)
                LogTimed($"{url} 进度: {progress * 100:F1}% 已下载: {bytes / 1024.0:F1} KB");
            hotfix_pro = Math.Min(progress, MostWhileMissing);
        }
        LogTimed($"hotfix has download retrun prog = {hotfix_pro}");
        return hotfix_pro;
    }

    /// <summary>Of the first content update that is on its way; 0 when none is.</summary>
    public static float GetContentBundleProg()
    {
        foreach ((string url, float progress, _) in WebRequestQueueExtension.GetAllProgress())
        {
            LogTimed($"GetContentBundleProg, url = {url}");
            if (WebRequestQueueExtension.IsContentUpdate(url))
                return progress;
        }
        LogTimed("GetContentBundleProg,contentupdate bundle not found");
        return 0;
    }

    /// <summary>-1 when this address is not being fetched.</summary>
    public static float GetProgress(string url)
    {
        float progress = WebRequestQueueExtension.GetProgress(url);
        Log.Info(progress >= 0 ? $"[hotfix] 下载进度: {progress * 100:F1}%" : "[hotfix] 该资源未在下载中");
        return progress;
    }

    /// <summary>Fetches one bundle into the cache unless it is there.</summary>
    public static void DownloadBundles(string bundleName, string hash, string url)
    {
        Log.Info($"[hotfix] {DateTime.Now:HH:mm:ss.fff} DownloadBundles {bundleName}, hash = {hash}");
        if (BundleCache.IsCached(bundleName, hash))
        {
            Log.Error($"[hotfix] {bundleName} has cached! bundleCnt = {++bundleCnt}");
            return;
        }

        string decoded = Uri.UnescapeDataString(url);
        Log.Error($"[hotfix] {bundleName} not cached!, create webrequest {decoded}");
        string escaped = Uri.TryCreate(decoded, UriKind.Absolute, out Uri? address) ? address.AbsoluteUri : decoded;
        WebRequestOperation download = Bundles.Download(new Bundle(bundleName, hash, escaped));
        download.Completed += _ =>
        {
            using WebRequest request = download.Request;
            if (request.Result == WebResult.Success)
                Log.Info($"[hotfix] 下载完成: {bundleName}, bundleCnt = {++bundleCnt}");
            else
                Log.Error("[hotfix] 下载失败: " + request.Error);
            if (bundleCnt == totalBundleCnt)
                Log.Info("[hotfix] 所有热更包下载完成");
        };
    }

    private static void NoteBundles(List<BundleInfo> bundles)
    {
        _bundles = [.. bundles.Select(static bundle => new Bundle(bundle.BundleName, bundle.Hash, bundle.Url))];
        totalBundleCnt = bundles.Count;
        Log.Info($"[hotfix] totalBundleCnt = {totalBundleCnt}");
        has_hotfix_bundles = false;
        foreach (BundleInfo bundle in bundles)
        {
            Log.Error("[hotfix] bundleName = " + bundle.BundleName);
            Log.Error("[hotfix] hash = " + bundle.Hash);
            Log.Error("[hotfix] url = " + bundle.Url);
            CheckHotfixBundles(bundle.BundleName, bundle.Hash, bundle.Url);
        }
    }

    private static void LogTimed(string message) => Log.Info($"[hotfix] {DateTime.Now:HH:mm:ss} {message}");
}
