namespace Engine.Rendering;

/// <summary>
/// Something that a device has made and that one owner holds. It may be disposed, or just dropped, on any thread: the
/// device frees it on the thread that draws.
/// </summary>
internal abstract class DeviceResource : IDisposable
{
    private int _disposed;

    ~DeviceResource() => Free();

    internal bool IsDisposed => _disposed != 0;

    public void Dispose()
    {
        Free();
        GC.SuppressFinalize(this);
    }

    /// <summary>Hands the native names to the device's queue. Runs once, on any thread.</summary>
    protected abstract void Release();

    private void Free()
    {
        if (Interlocked.Exchange(ref _disposed, 1) == 0)
            Release();
    }
}
