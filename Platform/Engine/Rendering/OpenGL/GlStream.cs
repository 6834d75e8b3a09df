using Silk.NET.OpenGL;

namespace Engine.Rendering.OpenGL;

/// <summary>
/// Memory for data that is written once and read by the same frame's commands. The processor writes into buffers that stay
/// mapped; each is used again only after the device has passed the frame that read it.
/// </summary>
internal sealed unsafe class GlStream(GL gl) : IDisposable
{
    private const int UsualSize = 2 << 20;
    private readonly List<Chunk> _free = [];
    private readonly List<Chunk> _full = [];
    private readonly Queue<(Chunk Chunk, nint Fence)> _busy = new();
    private Chunk? _current;

    private sealed record Chunk(uint Buffer, nint Memory, int Size)
    {
        internal int Used { get; set; }
    }

    /// <summary>What was reserved may be given to commands only as long as this stays the same.</summary>
    internal int Round { get; private set; }

    /// <summary>The buffer of the last reservation.</summary>
    internal uint Buffer => _current!.Buffer;

    /// <summary>The offset is a multiple of the alignment, which need not be a power of two.</summary>
    internal Span<byte> Reserve(int byteCount, int alignment, out int byteOffset)
    {
        byteOffset = _current is null ? 0 : (_current.Used + alignment - 1) / alignment * alignment;
        if (_current is null || byteOffset + byteCount > _current.Size)
        {
            if (_current is not null)
                _full.Add(_current);
            _current = TakeFree(byteCount) ?? Create(Math.Max(byteCount, UsualSize));
            byteOffset = 0;
        }
        _current.Used = byteOffset + byteCount;
        return new Span<byte>((byte*)_current.Memory + byteOffset, byteCount);
    }

    /// <summary>All that was reserved belongs to commands that have been given now.</summary>
    internal void EndRound()
    {
        Round++;
        if (_current is not null)
            _full.Add(_current);
        _current = null;
        foreach (Chunk chunk in _full)
            _busy.Enqueue((chunk, gl.FenceSync(SyncCondition.SyncGpuCommandsComplete, SyncBehaviorFlags.None)));
        _full.Clear();
        while (_busy.TryPeek(out (Chunk Chunk, nint Fence) oldest)
            && gl.ClientWaitSync(oldest.Fence, SyncObjectMask.Bit, 0) is GLEnum.AlreadySignaled or GLEnum.ConditionSatisfied)
        {
            gl.DeleteSync(oldest.Fence);
            oldest.Chunk.Used = 0;
            _free.Add(oldest.Chunk);
            _busy.Dequeue();
        }
    }

    public void Dispose()
    {
        EndRound();
        foreach ((Chunk chunk, nint fence) in _busy)
        {
            gl.DeleteSync(fence);
            gl.DeleteBuffer(chunk.Buffer);
        }
        foreach (Chunk chunk in _free)
            gl.DeleteBuffer(chunk.Buffer);
        _busy.Clear();
        _free.Clear();
    }

    private Chunk? TakeFree(int byteCount)
    {
        for (int i = 0; i < _free.Count; i++)
        {
            Chunk chunk = _free[i];
            if (chunk.Size < byteCount)
                continue;
            _free.RemoveAt(i);
            return chunk;
        }
        return null;
    }

    private Chunk Create(int size)
    {
        const uint access = (uint)(MapBufferAccessMask.WriteBit | MapBufferAccessMask.PersistentBit | MapBufferAccessMask.CoherentBit);
        uint buffer = gl.CreateBuffer();
        gl.NamedBufferStorage(buffer, (nuint)size, null, (BufferStorageMask)access);
        void* memory = gl.MapNamedBufferRange(buffer, 0, (nuint)size, (MapBufferAccessMask)access);
        return memory != null
            ? new Chunk(buffer, (nint)memory, size)
            : throw new GraphicsException($"glMapNamedBufferRange failed for {size} bytes: {gl.GetError()}");
    }
}
