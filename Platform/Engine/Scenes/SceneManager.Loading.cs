namespace Engine;

/// <summary>Loading and unloading. Objects appear and end in a later frame, in the order in which that was asked for.</summary>
public static partial class SceneManager
{
    internal const string FileExtension = ".scene";
    private static readonly List<SceneOperation> Operations = [];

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
    public static SceneOperation? LoadAsync(string nameOrPath, LoadSceneMode mode = LoadSceneMode.Single, LocalPhysicsMode physics = LocalPhysicsMode.None) =>
        FindFile(nameOrPath) is { } file ? StartLoad(file, mode, physics) : null;

    /// <summary>False when it is not loaded, and for the last one that is not on its way out: there is always a scene.</summary>
    public static bool CanUnload(Scene scene) =>
        FindState(scene.Handle) is { IsLoaded: true } state && !ReferenceEquals(state, Survivors)
        && Scenes.Exists(other => other.IsLoaded && other != state && !Operations.Exists(o => o.File is null && o.Scene.Handle == other.Handle));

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

    internal static SceneOperation StartLoad(AssetCatalogue.Entry file, LoadSceneMode mode, LocalPhysicsMode physics)
    {
        SceneState state = Add(file.Name.ToString(), file.File, physics);
        state.IsLoaded = false;
        state.Files.Add(AssetFile.UseAlone(file));
        var operation = new SceneOperation(new Scene(state.Handle), state.Files[0], mode);
        Operations.Add(operation);
        if (LoadSlices.LoadsAtOnce)
            LoadSlices.RunUntilDone(operation.File!.Loading);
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
        int count = Operations.Count;
        for (int i = 0; i < count; i++)
        {
            SceneOperation operation = Operations[i];
            if (operation.File is { Loading.IsCompleted: false })
                break; // what was asked for later also comes later
            if (operation.File is { Loading.IsCompletedSuccessfully: true } && operation is { AllowActivation: false, IsAbandoned: false })
                continue;
            Operations.RemoveAt(i--);
            count--;
            if (operation.File is null)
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
        if (error is not null)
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
            Activate(state);
            foreach (SceneState other in Scenes.Where(s => s.IsLoaded && !ReferenceEquals(s, state)).ToArray())
                End(other);
        }

        GameObject[] roots = [.. content.Roots];
        content.Roots.Clear();
        foreach (GameObject root in roots)
        {
            root.MoveToScene(state);
            state.Roots.Add(root);
        }
        foreach (GameObject root in roots)
        {
            if (!root.IsDestroyed)
                root.RefreshActive();
        }
        Time.NoteSceneLoaded();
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
        state.IsLoaded = false;
        if (ReferenceEquals(_active, state))
            Activate(Scenes.Find(static s => s.IsLoaded)!); // what the callbacks below make must not end here
        using (var roots = Snapshot<GameObject>.Of(state.Roots))
        {
            foreach (GameObject root in roots.Items)
                EngineObject.DestroyImmediate(root);
        }
        Scenes.Remove(state);
        foreach (AssetFile file in state.Files)
            file.Release();
    }
}
