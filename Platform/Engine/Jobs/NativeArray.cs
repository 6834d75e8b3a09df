using System.Runtime.InteropServices;

namespace Engine.Jobs;

/// <summary>How long the memory of a <see cref="NativeArray{T}"/> lives.</summary>
public enum Allocator
{
    /// <summary>Until the frame ends. Freeing it earlier is allowed and does nothing.</summary>
    Frame,

    /// <summary>Until <see cref="NativeArray{T}.Dispose"/>.</summary>
    Persistent,
}

/// <summary>
/// An array outside the managed heap, which worker threads can share. It starts with zeros. Copies of the value name
/// the same memory, and only one of them frees it.
/// </summary>
public readonly unsafe struct NativeArray<T> : IDisposable where T : unmanaged
{
    private readonly Allocator _allocator;

    public NativeArray(int length, Allocator allocator)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(length);
        Length = length;
        _allocator = allocator;
        if (length == 0)
            return;
        nuint size = checked((nuint)length * (nuint)sizeof(T));
        Pointer = (T*)(allocator == Allocator.Frame ? FrameMemory.Allocate(size) : NativeMemory.AllocZeroed(size));
    }

    public int Length { get; }

    public T* Pointer { get; }

    public bool IsCreated => Pointer != null;

    public ref T this[int index]
    {
        get
        {
            if ((uint)index >= (uint)Length)
                throw new ArgumentOutOfRangeException(nameof(index), index, $"The array has {Length} entries.");
            return ref Pointer[index];
        }
    }

    public Span<T> AsSpan() => new(Pointer, Length);

    public void Dispose()
    {
        if (_allocator == Allocator.Persistent)
            NativeMemory.Free(Pointer);
    }
}
