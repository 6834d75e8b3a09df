using Engine.Jobs;

namespace Drovan.Rendering;

/// <summary>A reusable list of attachment indices. Its store grows and never shrinks.</summary>
public sealed class IndexArray<T>(int length) where T : unmanaged
{
    private T[] indexArray = new T[length];
    private int length = length;

    /// <summary>The entries in use. Growing past the store gives a new one of zeros; the old entries are gone.</summary>
    public int Length
    {
        get => length;
        set
        {
            length = value;
            if (indexArray.Length < value)
                indexArray = new T[value];
        }
    }

    /// <summary>An entry of the store, which may lie beyond <see cref="Length"/>.</summary>
    public T this[int index]
    {
        get => indexArray[index];
        set => indexArray[index] = value;
    }

    public ReadOnlySpan<T> AsSpan() => indexArray.AsSpan(0, length);

    /// <summary>Takes over length and entries of another list; none empties this one.</summary>
    public void CopyValue(IndexArray<T>? src)
    {
        Length = src?.Length ?? 0;
        src?.AsSpan().CopyTo(indexArray);
    }

    /// <summary>The entries in memory that is freed at the end of the frame.</summary>
    public NativeArray<T> ToNativeArray()
    {
        var copy = new NativeArray<T>(length, Allocator.Frame);
        AsSpan().CopyTo(copy.AsSpan());
        return copy;
    }
}
