namespace Engine;

/// <summary>A scene that was asked for by key.</summary>
public sealed class SceneInstance
{
    internal SceneInstance(SceneOperation operation)
    {
        Operation = operation;
        Load = new AssetRequest(() => operation.Progress, operation.Abandon);
        operation.HasHandle = true;
        operation.Completed += _ => Load.End(operation.Error is null ? this : null, operation.Error);
    }

    public Scene Scene => Operation.Scene;

    /// <summary>The scene's load. It ends also when its handle was released before.</summary>
    public SceneOperation Operation { get; }

    internal AssetRequest Load { get; }
}

public static partial class AssetSystem
{
    public static bool ContainsScene(string key) => FindScene(key) is not null;

    /// <summary>
    /// Gives a scene its turn among the loads and unloads, without reading it yet. <see cref="LoadScene"/> has to follow:
    /// all that is asked for later waits.
    /// </summary>
    public static SceneInstance QueueScene(string key, LoadSceneMode mode, LocalPhysicsMode physics) =>
        new(SceneManager.QueueLoad(FindScene(key) ?? throw new ArgumentException($"No scene has the key '{key}'."), mode, physics));

    /// <summary>Starts to load a scene that has its turn. Releasing the handle unloads the scene.</summary>
    public static AssetHandle<SceneInstance> LoadScene(SceneInstance instance)
    {
        instance.Operation.StartReading();
        return new AssetHandle<SceneInstance>(instance.Load);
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
            MainThreadQueue.Post(() => End(new InvalidOperationException("The scene is not loaded, is being unloaded already, or is the last one.")));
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
