namespace Engine;

/// <summary>A scene that was loaded by key.</summary>
public sealed class SceneInstance
{
    internal SceneInstance(Scene scene, AssetRequest load)
    {
        Scene = scene;
        Load = load;
    }

    public Scene Scene { get; }

    internal AssetRequest Load { get; }
}

public static partial class AssetSystem
{
    public static bool ContainsScene(string key) => FindScene(key) is not null;

    /// <summary>Starts to load a scene by its key. Releasing the handle unloads the scene.</summary>
    public static AssetHandle<SceneInstance> LoadScene(string key, LoadSceneMode mode = LoadSceneMode.Single, LocalPhysicsMode physics = LocalPhysicsMode.None)
    {
        if (FindScene(key) is not { } file)
        {
            var unknown = new AssetRequest();
            MainThreadQueue.Post(() => unknown.End(null, new AssetLoadException($"No scene has the key '{key}'.")));
            return new AssetHandle<SceneInstance>(unknown);
        }

        SceneOperation operation = SceneManager.StartLoad(file, mode, physics);
        operation.HasHandle = true;
        var request = new AssetRequest(() => operation.Progress, operation.Abandon);
        operation.Completed += _ => request.End(operation.Error is null ? new SceneInstance(operation.Scene, request) : null, operation.Error);
        return new AssetHandle<SceneInstance>(request);
    }

    /// <summary>
    /// Starts to unload a scene that was loaded by key. Both handles, the load's and the one answered here, are
    /// released when that is done. The last scene stays, which counts as a failure.
    /// </summary>
    public static AssetHandle<SceneInstance> UnloadScene(SceneInstance instance, UnloadSceneOptions options = UnloadSceneOptions.None)
    {
        SceneOperation? operation = SceneManager.UnloadAsync(instance.Scene, options);
        var request = new AssetRequest(() => operation?.Progress ?? 0);
        if (operation is null)
            MainThreadQueue.Post(() => End(new InvalidOperationException("The scene is not loaded, or is the last one.")));
        else
            operation.Completed += _ => End(operation.Error);
        return new AssetHandle<SceneInstance>(request);

        void End(Exception? error)
        {
            instance.Load.MarkReleased();
            request.End(instance, error);
            request.MarkReleased();
        }
    }

    private static AssetCatalogue.Entry? FindScene(string key) =>
        Catalogue.TryFind(key, out AssetCatalogue.Entry entry) && entry.IsScene ? entry : null;
}
