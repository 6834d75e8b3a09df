namespace Drovan.Rendering;

/// <summary>The part of a reused array that is in use. A negative length stands for all of it.</summary>
public readonly struct WorkSlice<T>(T[] data, int start, int length)
{
    private readonly T[] m_Data = data;
    private readonly int m_Start = start;
    private readonly int m_Length = length < 0 ? data.Length : Math.Min(length, data.Length);

    public WorkSlice(T[] data, int length)
        : this(data, 0, length)
    {
    }

    public int length => m_Length;

    public int capacity => m_Data.Length;

    public ref T this[int index] => ref m_Data[m_Start + index];

    public void Sort(Comparison<T> compare) => Sorting.QuickSort(m_Data, m_Start, m_Start + m_Length - 1, compare);
}
