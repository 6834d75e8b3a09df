using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Engine.Rendering;

/// <summary>What a buffer serves as beside being read by shaders.</summary>
[Flags]
public enum GraphicsBufferType
{
    Default = 0,
    Raw = 1,
    Append = 2,
    Counter = 4,
    Constant = 8,
    Structured = 16,
    IndirectArguments = 256,
}

/// <summary>How often the processor writes to a buffer. A hint.</summary>
public enum GraphicsBufferUsage
{
    Immutable = 0,
    Dynamic = 1,
}

/// <summary>
/// Memory of the device that shaders read and write: a number of elements of one size in bytes. Its owner releases it.
/// </summary>
public sealed class GraphicsBuffer : IDisposable
{
    private DeviceBuffer? _storage;

    public GraphicsBuffer(int count, int stride, GraphicsBufferType type = GraphicsBufferType.Default, GraphicsBufferUsage usage = GraphicsBufferUsage.Immutable)
    {
        ArgumentOutOfRangeException.ThrowIfLessThan(count, 1);
        ArgumentOutOfRangeException.ThrowIfLessThan(stride, 1);
        Count = count;
        Stride = stride;
        Type = type;
        Usage = usage;
    }

    public string Name { get; set; } = "";

    public int Count { get; }

    public int Stride { get; }

    public GraphicsBufferType Type { get; }

    public GraphicsBufferUsage Usage { get; }

    public int ByteSize => Count * Stride;

    public bool IsReleased { get; private set; }

    /// <summary>Made on first use; holds zeros until something is written.</summary>
    internal DeviceBuffer Storage
    {
        get
        {
            ObjectDisposedException.ThrowIf(IsReleased, this);
            if (_storage is null || !_storage.BelongsTo(GraphicsDevice.Current))
            {
                _storage?.Dispose();
                _storage = GraphicsDevice.Current.CreateBuffer(ByteSize);
            }
            return _storage;
        }
    }

    /// <summary>Writes now. What belongs between recorded commands goes through the command buffer.</summary>
    public void SetData<T>(ReadOnlySpan<T> data, int firstElement = 0) where T : unmanaged =>
        Storage.Write(firstElement * Stride, CheckedBytes(data, firstElement * Stride));

    /// <summary>Waits for the device and reads.</summary>
    public void GetData<T>(Span<T> data, int firstElement = 0) where T : unmanaged
    {
        Span<byte> bytes = MemoryMarshal.AsBytes(data);
        CheckRange(firstElement * Stride, bytes.Length);
        Storage.Read(firstElement * Stride, bytes);
    }

    public void Release()
    {
        IsReleased = true;
        _storage?.Dispose();
        _storage = null;
    }

    public void Dispose() => Release();

    public override string ToString() => $"{(Name.Length > 0 ? Name : "buffer")} ({Count} x {Stride} bytes)";

    internal ReadOnlySpan<byte> CheckedBytes<T>(ReadOnlySpan<T> data, int byteOffset) where T : unmanaged
    {
        ReadOnlySpan<byte> bytes = MemoryMarshal.AsBytes(data);
        CheckRange(byteOffset, bytes.Length);
        return bytes;
    }

    internal void CheckRange(int byteOffset, int byteCount, [CallerArgumentExpression(nameof(byteOffset))] string? name = null)
    {
        if (byteOffset < 0 || byteCount < 0 || byteCount > ByteSize - byteOffset)
            throw new ArgumentOutOfRangeException(name, $"{byteCount} bytes at {byteOffset} do not fit into the {ByteSize} bytes of {this}.");
    }
}
