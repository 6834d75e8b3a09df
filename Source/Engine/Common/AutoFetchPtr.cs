namespace Tulk;

/// <summary>
/// A copy of an array in the script's memory for the length of one call, copied back at its end when asked. Use it
/// in a <c>using</c> scope.
/// </summary>
public readonly struct AutoFetchPtr<T> : IDisposable where T : unmanaged
{
    private readonly bool auto_fetch;
    private readonly LongPtr ptr;
    public readonly int len;
    public readonly T[] managed;

    /// <summary>Reads element count and address, or the address first.</summary>
    /// <param name="limit">More elements than this cannot be meant: they are refused before anything is copied.</param>
    public AutoFetchPtr(MemoryStore store, bool reverse_read, bool auto_fetch, int limit = int.MaxValue)
    {
        (ptr, len) = store.ReadBlockName(reverse_read);
        ArgumentOutOfRangeException.ThrowIfGreaterThan(len, limit);
        managed = ScriptMemory.View<T>(ptr, len).ToArray();
        this.auto_fetch = auto_fetch;
    }

    public void Dispose()
    {
        if (auto_fetch && len > 0)
            managed.CopyTo(ScriptMemory.View<T>(ptr, len));
    }
}
