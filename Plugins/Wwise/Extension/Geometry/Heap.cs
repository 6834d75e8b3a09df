namespace Tulk.Audio.Simplification;

public interface IHeapNode
{
    /// <summary>Its slot, which the heap keeps up to date.</summary>
    int HeapIndex { get; set; }
}

/// <summary>A binary heap whose elements know their slots, so that one whose value has changed can be moved.</summary>
public sealed class Heap<T> where T : IComparable<T>, IHeapNode
{
    private readonly List<T> m_a;
    private readonly Compare m_compareFunc;

    /// <param name="list">Becomes the heap's own, and is put in order where it is.</param>
    public Heap(Compare compareFunc, List<T>? list = null)
    {
        m_compareFunc = compareFunc;
        m_a = list ?? [];
        for (int i = 0; i < m_a.Count; i++)
            Put(i, m_a[i]);
        for (int i = m_a.Count / 2; i >= 0; i--)
            Heapify(i);
    }

    /// <summary>Whether the first belongs above the second.</summary>
    public delegate bool Compare(T a, T b);

    public static Heap<T> CreateMaxHeap(List<T>? list = null) => new(Larger, list);

    public static Heap<T> CreateMinHeap(List<T>? list = null) => new(Smaller, list);

    public static bool Larger(T a, T b) => a.CompareTo(b) > 0;

    public static bool Smaller(T a, T b) => a.CompareTo(b) < 0;

    public int Size() => m_a.Count;

    public T Top() => m_a[0];

    /// <exception cref="InvalidOperationException">The heap is empty.</exception>
    public T ExtractTop()
    {
        if (m_a.Count == 0)
            throw new InvalidOperationException("Heap underflow");
        T top = m_a[0];
        Put(0, m_a[^1]);
        m_a.RemoveAt(m_a.Count - 1);
        Heapify(0);
        return top;
    }

    public void Insert(T value)
    {
        m_a.Add(value);
        ModifyValue(m_a.Count - 1, value);
    }

    /// <summary>Puts a value into a slot, and moves it down or up to where it belongs.</summary>
    public void ModifyValue(int i, T value)
    {
        Put(i, value);
        if (Heapify(i))
            return;
        for (; i > 0 && m_compareFunc(m_a[i], m_a[(i - 1) / 2]); i = (i - 1) / 2)
            Swap(i, (i - 1) / 2);
    }

    /// <summary>True when the element has moved down.</summary>
    private bool Heapify(int i)
    {
        int top = i;
        for (int child = 2 * i + 1; child <= 2 * i + 2 && child < m_a.Count; child++)
        {
            if (m_compareFunc(m_a[child], m_a[top]))
                top = child;
        }
        if (top == i)
            return false;
        Swap(i, top);
        Heapify(top);
        return true;
    }

    private void Swap(int i, int j)
    {
        T first = m_a[i];
        Put(i, m_a[j]);
        Put(j, first);
    }

    private void Put(int i, T value)
    {
        value.HeapIndex = i;
        m_a[i] = value;
    }
}
