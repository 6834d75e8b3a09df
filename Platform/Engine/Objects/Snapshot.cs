using System.Buffers;

namespace Engine;

/// <summary>
/// A copy of a list, for walking it while callbacks may change it. Uses pooled memory: dispose it.
/// </summary>
public readonly ref struct Snapshot<T> where T : class
{
    private readonly T[] _items;
    private readonly int _count;

    private Snapshot(T[] items, int count)
    {
        _items = items;
        _count = count;
    }

    public ReadOnlySpan<T> Items => _items.AsSpan(0, _count);

    public static Snapshot<T> Of(List<T> list)
    {
        T[] items = ArrayPool<T>.Shared.Rent(list.Count);
        list.CopyTo(items);
        return new Snapshot<T>(items, list.Count);
    }

    public void Dispose()
    {
        _items.AsSpan(0, _count).Clear();
        ArrayPool<T>.Shared.Return(_items);
    }
}
