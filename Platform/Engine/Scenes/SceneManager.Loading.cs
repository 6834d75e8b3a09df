namespace Engine;

/// <summary>
/// Loading and unloading. Files are read side by side, but objects appear and end in a later frame, in the order in which
/// that was asked for. A scene that is made or loaded within the call does not wait for its turn; the scenes that are
/// there in the end are the same as if it had.
/// </summary>
public static partial class SceneManager
{
    internal const string FileExtension = ".scene";
    private static readonly List<SceneOperation> Operations = [];

    /// <summary>The newest scene that has replaced those before it. Handles grow in the order of asking.</summary>
    private static int _lastReplacing;

    /// <summary>Whether the content has a scene of this name or path.</summary>
    public static bool CanLoad(string nameOrPath) => FindFile(nameOrPath) is not null;

    /// <summary>Loads a scene within the call. An unknown one, or one that fails, is logged and gives no scene.</summary>
    public static Scene Load(string nameOrPath, LoadSceneMode mode = LoadSceneMode.Single, LocalPhysicsMode physics = LocalPhysicsMode.None)
    {
        if (LoadAsync(nameOrPath, mode, physics) is not { } operation)
        {
            Log.Error($"Scene '{nameOrPath}' couldn't be loaded: the content has no such scene.");
            return default;
        }
        Operations.Remove(operation);
        LoadSlices.RunUntilDone(operation.File!.Loading);
        FinishLoad(operation);
        return operation.Error is null ? operation.Scene : default;
    }

    /// <summary>Starts to load a scene. Null when the content has none of this name or path.</summary>
    public static SceneOperation? LoadAsync(string nameOrPath, LoadSceneMode mode = LoadSceneMode.Single, LocalPhysicsMode physics = LocalPhysicsMode.None)
    {
        if (FindFile(nameOrPath) is not { } file)
            return null;
        SceneOperation operation = QueueLoad(file, mode, physics);
        operation.StartReading();
        return operation;
    }

    /// <summary>
    /// False for a scene that is neither loaded nor on its way, for one that is being unloaded already, and for the only
    /// one that the operations under way will leave: there is always a scene.
    /// </summary>
    public static bool CanUnload(Scene scene)
    {
        if (Operations.Exists(o => o.IsUnload && o.Scene == scene))
            return false;
        List<int> left = [.. Scenes.Where(static s => s.IsLoaded).Select(static s => s.Handle)];
        if (!left.Contains(scene.Handle) && !Operations.Exists(o => !o.IsUnload && o.Scene == scene))
            return false;
        foreach (SceneOperation operation in Operations)
        {
            int handle = operation.Scene.Handle;
            if (operation.IsUnload)
                left.Remove(handle);
            else if (!operation.IsAbandoned && handle > _lastReplacing)
                left = [.. left.Where(other => operation.Mode != LoadSceneMode.Single || other > handle), handle];
        }
        return left.Exists(other => other != scene.Handle);
    }

    /// <summary>Starts to unload a scene. Null when that cannot be.</summary>
    public static SceneOperation? UnloadAsync(Scene scene, UnloadSceneOptions options = UnloadSceneOptions.None)
    {
        if (!CanUnload(scene))
            return null;
        var operation = new SceneOperation(scene) { UnloadOptions = options };
        Operations.Add(operation);
        return operation;
    }

    internal static int BuildIndexOf(string path) => AssetSystem.Catalogue.Scenes.FindIndex(scene => scene.File == path);

    /// <summary>Gives a load its turn. The caller lets it read its file: until then nothing behind it ends.</summary>
    internal static SceneOperation QueueLoad(AssetCatalogue.Entry file, LoadSceneMode mode, LocalPhysicsMode physics)
    {
        SceneState state = Add(file.Name.ToString(), file.File, physics);
        state.IsLoaded = false;
        var operation = new SceneOperation(new Scene(state.Handle), file, mode);
        Operations.Add(operation);
        return operation;
    }

    private static AssetCatalogue.Entry? FindFile(string nameOrPath)
    {
        foreach (AssetCatalogue.Entry file in AssetSystem.Catalogue.Scenes)
        {
            if (file.File == nameOrPath || file.Name.SequenceEqual(nameOrPath))
                return file;
        }
        return null;
    }

    internal static void RunOperations()
    {
        // What the callbacks ask for meanwhile waits for the next frame.
        for (int count = Operations.Count; count > 0 && Operations[0].IsReady; count--)
        {
            SceneOperation operation = Operations[0];
            Operations.RemoveAt(0);
            if (operation.IsUnload)
                FinishUnload(operation);
            else
                FinishLoad(operation);
        }
    }

    private static void FinishLoad(SceneOperation operation)
    {
        SceneState state = FindState(operation.Scene.Handle)!;
        Exception? error = operation.File!.Loading.Exception?.InnerException;
        if (error is not null && !operation.HasHandle)
            Log.Error($"Scene '{state.Name}' couldn't be loaded: {error.Message}");
        if (error is null && operation.IsAbandoned)
            error = new OperationCanceledException($"The scene '{state.Name}' is no longer wanted.");
        if (error is not null || state.Handle < _lastReplacing) // a scene that has been replaced already need not appear
        {
            End(state);
            operation.End(error);
            return;
        }

        var content = (SceneContent)operation.File.Main!;
        state.IsLoaded = true;
        state.Lighting = content.Lighting;
        if (operation.Mode == LoadSceneMode.Single)
        {
            _lastReplacing = state.Handle;
            Activate(state);
            foreach (SceneState other in Scenes.Where(s => s.IsLoaded && s.Handle < state.Handle).ToArray())
                End(other);
        }

        GameObject[] roots = [.. content.Roots];
        content.Roots.Clear();
        foreach (GameObject root in roots)
        {
            root.MoveToScene(state);
            state.Roots.Add(root);
            root.Transform.RefreshRects();
            AssetSearch.KeepUsedFiles(root);
        }
        GameObject.RefreshActive(roots);
        operation.End();
    }

    private static void FinishUnload(SceneOperation operation)
    {
        SceneState? state = FindState(operation.Scene.Handle);
        if (state is not null && LoadedCount == 1)
        {
            operation.End(new InvalidOperationException($"The scene '{state.Name}' has become the last one and stays."));
            return;
        }
        if (state is not null)
            End(state);
        operation.End();
    }

    /// <summary>Destroys a scene's objects, then gives back what it kept in memory.</summary>
    private static void End(SceneState state)
    {
        bool wasLoaded = state.IsLoaded;
        state.IsLoaded = false;
        if (ReferenceEquals(_active, state))
            Activate(Scenes.Find(static s => s.IsLoaded)!); // what the callbacks below make must not end here
        while (state.Roots.Find(static root => !root.IsEnding) is { } root) // told of the first ones, a script may take others elsewhere
            EngineObject.DestroyImmediate(root);
        Scenes.Remove(state);
        if (wasLoaded)
            KeepBorrowedAssets(state);
        foreach (AssetFile file in state.Files)
            file.Release();
        state.Files.Clear();
    }

    /// <summary>The objects that stay keep what they were given of the assets of a scene that ends.</summary>
    private static void KeepBorrowedAssets(SceneState ended)
    {
        var files = new HashSet<AssetFile>();
        foreach (AssetFile file in ended.Files)
            file.AddWithNeeded(files);
        foreach (GameObject root in Scenes.Append(Survivors).SelectMany(static scene => scene.Roots))
            AssetSearch.KeepUsedFiles(root, files);
    }
}
