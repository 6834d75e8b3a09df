namespace Engine;

/// <summary>What stands behind a handle. Main thread only.</summary>
/// <param name="progress">How far the load is, 0 to 1.</param>
/// <param name="release">Gives back what the request uses.</param>
internal sealed class AssetRequest(Func<float>? progress = null, Action? release = null)
{
    private List<Action>? _handlers;
    private float _progress;

    internal AssetStatus Status { get; private set; }

    internal object? Result { get; private set; }

    internal Exception? Error { get; private set; }

    internal bool IsReleased { get; private set; }

    internal float Progress => _progress = Math.Max(_progress, Math.Min(progress?.Invoke() ?? 0, 0.99f));

    internal void AddHandler(Action handler)
    {
        if (IsReleased)
            return;
        if (Status == AssetStatus.Loading)
            (_handlers ??= []).Add(handler);
        else
            Run(handler);
    }

    /// <summary>Ends the request with a result or an error and tells its handlers. Only the first end counts.</summary>
    internal void End(object? result, Exception? error)
    {
        if (IsReleased || Status != AssetStatus.Loading)
            return;
        Result = result;
        Error = error;
        Status = error is null ? AssetStatus.Succeeded : AssetStatus.Failed;
        List<Action>? handlers = _handlers;
        _handlers = null;
        foreach (Action handler in handlers ?? [])
            Run(handler);
    }

    internal void Release()
    {
        if (MarkReleased())
            release?.Invoke();
    }

    /// <summary>Makes the handle invalid when what it used has ended in another way.</summary>
    internal bool MarkReleased()
    {
        if (IsReleased)
            return false;
        IsReleased = true;
        Result = null;
        _handlers = null;
        return true;
    }

    private static void Run(Action handler)
    {
        try
        {
            handler();
        }
        catch (Exception error)
        {
            Log.Exception(error);
        }
    }
}
