namespace Drovan.Rendering;

/// <summary>The part of a reused array that is in use. A negative length stands for all of it.</summary>
public readonly struct WorkSlice<T>(T[] data, int start, int length)
{
    public WorkSlice(T[] data, int length)
        : this(data, 0, length)
    {
    }

    public int length { get; } = length < 0 ? data.Length : Math.Min(length, data.Length);

    public int capacity => data.Length;

    public ref T this[int index] => ref data[start + index];

    public void Sort(Comparison<T> compare) => Sorting.QuickSort(data, start, start + length - 1, compare);
}
