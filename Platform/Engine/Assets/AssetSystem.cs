namespace Engine;

/// <summary>
/// Loads what lies in the content folder by key, in the background. Main thread only. Assets are shared: each is in
/// memory once, however often it is loaded, and ends when its last handle is released and the last scene and the last
/// scene object that came with it have gone.
/// </summary>
public static partial class AssetSystem
{
    private static AssetCatalogue? _catalogue;

    /// <summary>The folder with the catalogue: beside the program unless <see cref="Open"/> says otherwise.</summary>
    public static string Folder { get; private set; } = Path.Combine(AppContext.BaseDirectory, "Assets");

    internal static AssetCatalogue Catalogue => _catalogue ??= AssetCatalogue.Read(Path.Combine(Folder, AssetCatalogue.FileName));

    /// <summary>Takes content from another folder from now on, without any bundles. What is loaded stays with its handles.</summary>
    public static void Open(string folder)
    {
        _catalogue = AssetCatalogue.Read(Path.Combine(folder, AssetCatalogue.FileName));
        Folder = folder;
    }

    /// <summary>
    /// From now on the keys of these unpacked bundles come before the built-in ones, the first bundle's before all. What is
    /// loaded stays with its handles.
    /// </summary>
    internal static void UseBundles(IEnumerable<string> folders)
    {
        AssetCatalogue catalogue = AssetCatalogue.Read(Path.Combine(Folder, AssetCatalogue.FileName));
        foreach (string folder in folders.Reverse())
            catalogue.Overlay(AssetCatalogue.ReadBundle(folder));
        _catalogue = catalogue;
    }

    public static bool Contains(string key) => Catalogue.TryFind(key, out _);

    /// <summary>
    /// Starts to load an asset. An unknown key, a broken file and an asset of another type end in a failed handle.
    /// Ask for <see cref="EngineObject"/> to get an asset of any type.
    /// </summary>
    public static AssetHandle<T> Load<T>(string key) where T : EngineObject
    {
        AssetRequest request = Start<T>(key, out Task? loading, out Action end);
        if (loading is not null && LoadSlices.LoadsAtOnce)
            LoadSlices.RunUntilDone(loading);
        if (loading is null || LoadSlices.LoadsAtOnce)
            MainThreadQueue.Post(end);
        else
            loading.ContinueWith(_ => MainThreadQueue.Post(end), TaskContinuationOptions.ExecuteSynchronously);
        return new AssetHandle<T>(request);
    }

    /// <summary>Loads within the call. For what must be there before the first frame; anywhere else it holds up the frame.</summary>
    public static AssetHandle<T> LoadNow<T>(string key) where T : EngineObject
    {
        AssetRequest request = Start<T>(key, out Task? loading, out Action end);
        if (loading is not null)
            LoadSlices.RunUntilDone(loading);
        end();
        return new AssetHandle<T>(request);
    }

    /// <param name="end">Ends the request once the file's load is over.</param>
    private static AssetRequest Start<T>(string key, out Task? loading, out Action end) where T : EngineObject
    {
        if (!Catalogue.TryFind(key, out AssetCatalogue.Entry entry))
        {
            var unknown = new AssetRequest();
            loading = null;
            end = () => unknown.End(null, new AssetLoadException($"No asset has the key '{key}'."));
            return unknown;
        }

        AssetFile file = AssetFile.Use(entry);
        var request = new AssetRequest(() => file.Progress, file.Release);
        loading = file.Loading;
        end = () =>
        {
            try
            {
                file.Loading.GetAwaiter().GetResult(); // raises what made the load fail
                EngineObject asset = file.Pick(entry.Part);
                request.End(asset, asset is T ? null : new AssetLoadException($"The asset '{key}' is a {asset.GetType().Name}, not a {typeof(T).Name}."));
            }
            catch (AssetLoadException error)
            {
                request.End(null, error);
            }
        };
        return request;
    }
}
