using System.Runtime.InteropServices;

namespace Engine.Jobs;

/// <summary>How long the memory of a <see cref="NativeArray{T}"/> lives.</summary>
public enum Allocator
{
    /// <summary>Until the frame ends. Freeing it earlier is allowed and does nothing.</summary>
    Frame,

    /// <summary>Until <see cref="NativeArray{T}.Dispose()"/>.</summary>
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

    private NativeArray(T* pointer, int length)
    {
        Pointer = pointer;
        Length = length;
        _allocator = Allocator.Frame; // a view frees nothing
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

    /// <summary>A view of some entries, valid as long as the array.</summary>
    public NativeArray<T> Slice(int start, int length) => new(Pointer + start, AsSpan().Slice(start, length).Length);

    /// <summary>A view of the same bytes as entries of another type, valid as long as the array.</summary>
    public NativeArray<TOther> Reinterpret<TOther>() where TOther : unmanaged =>
        new((TOther*)Pointer, MemoryMarshal.Cast<T, TOther>(AsSpan()).Length);

    public void Dispose()
    {
        if (_allocator == Allocator.Persistent)
            NativeMemory.Free(Pointer);
    }

    /// <summary>Frees the memory when a job is done with it. The handle completes after that.</summary>
    public JobHandle Dispose(JobHandle after) => _allocator == Allocator.Persistent ? new Disposal(this).Schedule(after) : after;

    private readonly struct Disposal(NativeArray<T> array) : IJob
    {
        public void Execute() => array.Dispose();
    }
}
