namespace Engine;

/// <summary>A scene that is loaded or unloaded over several frames.</summary>
public sealed class SceneOperation : AsyncOperation
{
    /// <summary>The share of a load that is done when only the activation is left.</summary>
    public const float ReadyProgress = 0.9f;

    private float _progress;

    internal SceneOperation(Scene scene, AssetFile? file = null, LoadSceneMode mode = LoadSceneMode.Additive)
    {
        Scene = scene;
        File = file;
        Mode = mode;
    }

    public Scene Scene { get; }

    /// <summary>What kept the scene from being loaded or unloaded. Null otherwise.</summary>
    public Exception? Error { get; private set; }

    /// <summary>
    /// While false, a loaded scene waits at <see cref="ReadyProgress"/> before its objects appear. An unload waits for nothing.
    /// </summary>
    public bool AllowActivation { get; set; } = true;

    public UnloadSceneOptions UnloadOptions { get; init; }

    public override float Progress => IsDone
        ? 1
        : _progress = Math.Max(_progress, File is null ? 0 : File.Loading.IsCompleted ? ReadyProgress : Math.Min(File.Progress, 0.99f) * ReadyProgress);

    internal AssetFile? File { get; }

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

    internal void End(Exception? error = null)
    {
        Error = error;
        Complete();
    }
}
