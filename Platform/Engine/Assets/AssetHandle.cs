namespace Engine;

public enum AssetStatus
{
    Loading = 0,
    Succeeded = 1,
    Failed = 2,
}

/// <summary>
/// One load of an asset. The asset stays in memory while a handle that loaded it has not been released. Copies of a
/// handle are the same load. The default value is no load: it is not valid, and done.
/// </summary>
public readonly struct AssetHandle<T> where T : class
{
    private readonly AssetRequest? _request;

    internal AssetHandle(AssetRequest request) => _request = request;

    /// <summary>True until the release.</summary>
    public bool IsValid => _request is { IsReleased: false };

    /// <summary>Still answered after the release, and then true.</summary>
    public bool IsDone => _request is null || _request.IsReleased || _request.Status != AssetStatus.Loading;

    public AssetStatus Status => _request?.Status ?? AssetStatus.Failed;

    /// <summary>Null while the load runs, when it failed and after the release.</summary>
    public T? Result => IsValid ? _request!.Result as T : null;

    public Exception? Error => _request?.Error;

    /// <summary>0 to 1, never falling; exactly 1 only when done.</summary>
    public float Progress => IsDone ? 1 : _request!.Progress;

    /// <summary>
    /// Runs the handler once, on the main thread and never inside the call that started the load. It does not run
    /// when the handle is released before the load has ended. On a load that has ended it runs at once.
    /// </summary>
    public void OnCompleted(Action<AssetHandle<T>> handler)
    {
        AssetHandle<T> self = this;
        _request?.AddHandler(() => handler(self));
    }

    /// <summary>Gives the load back; the last release of an asset unloads it. A second release does nothing.</summary>
    public void Release() => _request?.Release();
}
