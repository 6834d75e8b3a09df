namespace Engine;

/// <summary>A zip of content files with a catalogue of its own, as a server offers it.</summary>
/// <param name="Hash">The MD5 sum of the zip, as 32 hexadecimal digits.</param>
public readonly record struct Bundle(string Name, string Hash, string Url)
{
    public bool IsCached => BundleCache.IsCached(Name, Hash);
}

/// <summary>Brings the content of bundles to the asset system. Main thread.</summary>
public static class Bundles
{
    /// <summary>The cache folders of those that are on their way.</summary>
    private static readonly HashSet<string> Fetching = [];

    /// <summary>Null while no bundles wait to be used.</summary>
    private static Bundle[]? _wanted;

    /// <summary>
    /// Fetches those that the cache lacks, then uses them all in place of the bundles used so far. Until the last one is
    /// there none is used, since they may name each other's assets. A download that fails is logged, and tried again only
    /// by the next call.
    /// </summary>
    public static void Use(IEnumerable<Bundle> bundles)
    {
        _wanted = [.. bundles];
        if (WebRequestQueue.IsIdle)
            BundleDownload.RemoveLeftovers();
        foreach (Bundle bundle in _wanted)
        {
            BundleCache.DropIfDamaged(bundle.Name, bundle.Hash);
            if (!BundleCache.IsHash(bundle.Hash))
                Log.Warning($"The bundle '{bundle.Name}' is not fetched: '{bundle.Hash}' is no hash.");
            else if (!bundle.IsCached)
                Enqueue(bundle);
        }
        UseWhenAllAreThere();
    }

    /// <summary>Fetches one bundle into the cache, past the queue.</summary>
    public static WebRequestOperation Download(Bundle bundle)
    {
        WebRequestOperation operation = RequestFor(bundle).Send();
        operation.Completed += static _ => UseWhenAllAreThere();
        return operation;
    }

    /// <summary>Ends the wait of <see cref="Use"/> if it can. A bundle may also come by another running game that shares the cache.</summary>
    public static void UseWhenAllAreThere()
    {
        if (_wanted is not { } bundles || !bundles.All(static bundle => bundle.IsCached))
            return;
        _wanted = null;
        AssetSystem.UseBundles(bundles.Select(static bundle => BundleCache.FolderOf(bundle.Name, bundle.Hash)));
    }

    /// <summary>When the game ends.</summary>
    internal static void ForgetDownloads()
    {
        WebRequestQueue.Clear();
        Fetching.Clear();
        _wanted = null;
    }

    private static WebRequest RequestFor(Bundle bundle) => new(HttpMethod.Get, bundle.Url, new BundleDownload(bundle.Name, bundle.Hash));

    private static void Enqueue(Bundle bundle)
    {
        string folder = BundleCache.FolderOf(bundle.Name, bundle.Hash);
        if (!Fetching.Add(folder))
            return;
        WebRequest request = RequestFor(bundle);
        WebRequestQueue.Add(request, () =>
        {
            Fetching.Remove(folder);
            if (request.Error is { } error)
                Log.Error($"The bundle '{bundle.Name}' cannot be fetched: {error}");
            UseWhenAllAreThere();
        });
    }
}
