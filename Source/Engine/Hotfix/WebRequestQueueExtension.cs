using Engine;

namespace Tulk;

/// <summary>Keeps the requests of the asset system's queue while they run, so that their progress can be told.</summary>
public static class WebRequestQueueExtension
{
    private static readonly OrderedDictionary<AsyncOperation, WebRequest> s_RequestMap = [];

    /// <summary>Only stored.</summary>
    private static readonly Dictionary<WebRequest, DateTime> s_RequestStartTimes = [];

    /// <summary>A content update has been asked for in this run.</summary>
    public static bool has_hotfix_bundle { get; private set; }

    public static WebRequestOperation? BeginTrackedRequest(WebRequest request, WebRequestOperation? op)
    {
        has_hotfix_bundle |= IsContentUpdate(request.Url);
        if (op is null)
            return null;
        s_RequestMap[op] = request;
        s_RequestStartTimes[request] = DateTime.Now;
        op.Completed += done =>
        {
            s_RequestMap.Remove(done);
            s_RequestStartTimes.Remove(request);
        };
        return op;
    }

    /// <summary>0 to 1, or -1 when no request has exactly this address.</summary>
    public static float GetProgress(string url) => s_RequestMap.Values.FirstOrDefault(request => request.Url == url)?.DownloadProgress ?? -1;

    public static IEnumerable<(string Url, float Progress, ulong Bytes)> GetAllProgress() =>
        s_RequestMap.Values.Select(static request => (request.Url, request.DownloadProgress, request.DownloadedBytes));

    internal static bool IsContentUpdate(string url) => url.Contains("contentupdate", StringComparison.Ordinal);

    internal static void Reset()
    {
        s_RequestMap.Clear();
        s_RequestStartTimes.Clear();
        has_hotfix_bundle = false;
    }
}
