/*
 * Keeps elements in a heap whose root, slot 0, is what Peek and Dequeue give; the comparison set
 * at construction decides the order. Enqueue opens a slot at the end and moves it up, while
 * TryDequeue refills the root with the last element and moves that down, so each touches a single
 * path through the heap. Elements that compare equal come out in no fixed order; Loom and
 * TaskQueue get first-in order from the serial number in their comparisons. Both also hold a lock
 * around their calls.
 */
using System.Diagnostics.CodeAnalysis;

namespace Ferrow;

/// <summary>
/// A four-way heap in an array: the element that compares lowest comes out first. Not safe for several threads.
/// </summary>
public sealed class SimplePriorityQueue<T>
{
    private const int Arity = 4;
    /// <summary>
    /// Must stay the base-two logarithm of Arity, since Parent shifts where MoveDown multiplies.
    /// Slot 2 has the children 9 to 12, and (12 - 1) &gt;&gt; 2 leads back to 2.
    /// </summary>
    private const int Log2Arity = 2;
    private const int MaxLength = 2147483591; // the longest array that the runtime makes

    private readonly Comparison<T> _comparison;
    private T[] _nodes;
    private int _size;

    public SimplePriorityQueue() : this(0)
    {
    }

    public SimplePriorityQueue(int initialCapacity) : this(initialCapacity, Comparer<T>.Default.Compare)
    {
    }

    public SimplePriorityQueue(Comparison<T> comparison) : this(0, comparison)
    {
    }

    public SimplePriorityQueue(int initialCapacity, Comparison<T> comparison)
    {
        _nodes = initialCapacity == 0 ? [] : new T[initialCapacity];
        _comparison = comparison;
    }

    public int Count => _size;

    public void Enqueue(T element)
    {
        int index = _size;
        if (_size == _nodes.Length)
            Grow(_size + 1);
        _size++;
        MoveUp(element, index);
    }

    public T Peek() => TryPeek(out T? element) ? element : throw new InvalidOperationException("Empty queue");

    public T Dequeue() => TryDequeue(out T? element) ? element : throw new InvalidOperationException("Empty queue");

    public bool TryPeek([MaybeNullWhen(false)] out T element)
    {
        element = _size == 0 ? default : _nodes[0];
        return _size != 0;
    }

    public bool TryDequeue([MaybeNullWhen(false)] out T element)
    {
        if (!TryPeek(out element))
            return false;
        _size--;
        T last = _nodes[_size];
        _nodes[_size] = default!; // what it refers to can be collected
        // With nothing left, MoveDown would write the removed element back into slot 0 and keep it
        // alive.
        if (_size > 0)
            MoveDown(last, 0);
        return true;
    }

    public void EnqueueRange(IEnumerable<T> elements)
    {
        if (_size > 0)
        {
            foreach (T element in elements)
                Enqueue(element);
            return;
        }

        foreach (T element in elements)
        {
            if (_size == _nodes.Length)
                Grow(_size + 1);
            _nodes[_size++] = element;
        }
        // Works from the last parent back to the root, so that the subtrees below a slot are
        // already heaps when its turn comes; six elements start at slot 1. Fewer than two need no
        // work.
        for (int i = _size < 2 ? -1 : Parent(_size - 1); i >= 0; i--)
            MoveDown(_nodes[i], i);
    }

    public void Clear()
    {
        Array.Clear(_nodes, 0, _size);
        _size = 0;
    }

    public int EnsureCapacity(int capacity)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(capacity);
        if (_nodes.Length < capacity)
            Grow(capacity);
        return _nodes.Length;
    }

    public void TrimExcess()
    {
        // An array of 16 shrinks only at 13 elements or fewer, as (int)14.4 is 14.
        if (_size < (int)(_nodes.Length * 0.9))
            Array.Resize(ref _nodes, _size);
    }

    private static int Parent(int index) => (index - 1) >> Log2Arity;

    private void Grow(int minimum)
    {
        const int smallestStep = 4;
        // Doubled as a long, because an int would overflow from 2^30 slots on. An empty array goes
        // to 4 slots, 16 go to 32, and EnsureCapacity(100) on 16 gives 100.
        int length = (int)Math.Min(2L * _nodes.Length, MaxLength);
        Array.Resize(ref _nodes, Math.Max(Math.Max(length, _nodes.Length + smallestStep), minimum));
    }

    private void MoveUp(T element, int index)
    {
        while (index > 0)
        {
            int parent = Parent(index);
            if (_comparison(element, _nodes[parent]) >= 0)
                break;
            _nodes[index] = _nodes[parent];
            index = parent;
        }
        _nodes[index] = element;
    }

    /// <summary>
    /// The slot at index counts as empty: the smallest child moves up into it until the element
    /// fits, and only then is the element written.
    /// </summary>
    private void MoveDown(T element, int index)
    {
        int child;
        while ((child = Arity * index + 1) < _size)
        {
            int smallest = child;
            int end = Math.Min(child + Arity, _size);
            while (++child < end)
            {
                if (_comparison(_nodes[child], _nodes[smallest]) < 0)
                    smallest = child;
            }
            if (_comparison(element, _nodes[smallest]) <= 0)
                break;
            _nodes[index] = _nodes[smallest];
            index = smallest;
        }
        _nodes[index] = element;
    }
}
