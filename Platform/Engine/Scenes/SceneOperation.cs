namespace Engine;

/// <summary>A scene that is loaded or unloaded over several frames.</summary>
public sealed class SceneOperation : AsyncOperation
{
    /// <summary>The share of a load that is done when only the activation is left.</summary>
    public const float ReadyProgress = 0.9f;

    private readonly AssetCatalogue.Entry? _entry;
    private float _progress;

    /// <param name="entry">The file to load; none for an unload.</param>
    internal SceneOperation(Scene scene, AssetCatalogue.Entry? entry = null, LoadSceneMode mode = LoadSceneMode.Additive)
    {
        Scene = scene;
        _entry = entry;
        Mode = mode;
    }

    public Scene Scene { get; }

    /// <summary>What kept the scene from being loaded or unloaded. Null otherwise.</summary>
    public Exception? Error { get; private set; }

    /// <summary>
    /// While false, a loaded scene waits at <see cref="ReadyProgress"/> before its objects appear, and all that
    /// was asked for later waits with it. An unload pays it no heed.
    /// </summary>
    public bool AllowActivation { get; set; } = true;

    public UnloadSceneOptions UnloadOptions { get; init; }

    public override float Progress => IsDone
        ? 1
        : _progress = Math.Max(_progress, File is null ? 0 : File.Loading.IsCompleted ? ReadyProgress : Math.Min(File.Progress, 0.99f) * ReadyProgress);

    internal bool IsUnload => _entry is null;

    /// <summary>Null until a load begins to read.</summary>
    internal AssetFile? File { get; private set; }

    /// <summary>It can end as soon as its turn has come.</summary>
    internal bool IsReady => IsUnload || File is { Loading.IsCompleted: true } && (AllowActivation || IsAbandoned || File.Loading.IsFaulted);

    internal LoadSceneMode Mode { get; }

    /// <summary>A load by key: its handle tells of a failure, not the log.</summary>
    internal bool HasHandle { get; set; }

    internal bool IsAbandoned { get; private set; }

    /// <summary>Nobody wants the scene any more: it is unloaded, or does not appear at all. An unload goes on.</summary>
    public void Abandon()
    {
        IsAbandoned = true;
        if (IsDone)
            SceneManager.UnloadAsync(Scene);
    }

    internal void StartReading()
    {
        File = AssetFile.UseAlone(_entry!.Value);
        SceneManager.FindState(Scene.Handle)!.Files.Add(File);
        if (LoadSlices.LoadsAtOnce)
            LoadSlices.RunUntilDone(File.Loading);
    }

    internal void End(Exception? error = null)
    {
        Error = error;
        Complete();
    }
}
