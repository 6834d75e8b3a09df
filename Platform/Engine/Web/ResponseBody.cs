namespace Engine;

/// <summary>Takes the body of a successful answer, on a worker thread. It is disposed there too, however the request ends.</summary>
internal abstract class ResponseBody : IDisposable
{
    /// <summary>A longer body fails the request.</summary>
    internal abstract long LargestSize { get; }

    internal abstract void Write(ReadOnlySpan<byte> bytes);

    /// <summary>All has come. What this raises fails the request.</summary>
    internal virtual void Finish()
    {
    }

    public virtual void Dispose()
    {
    }
}

internal sealed class BodyInMemory : ResponseBody
{
    private readonly MemoryStream _bytes = new();

    internal override long LargestSize => 16 << 20;

    internal string Text => System.Text.Encoding.UTF8.GetString(_bytes.GetBuffer(), 0, (int)_bytes.Length);

    internal override void Write(ReadOnlySpan<byte> bytes) => _bytes.Write(bytes);
}
