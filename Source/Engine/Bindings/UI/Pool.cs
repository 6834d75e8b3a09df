namespace Ostrel.Fight.Com;

/// <summary>Objects that are used again in place of new ones.</summary>
public sealed class Pool<T>(Action<T>? actionOnGet = null, Action<T>? actionOnRecycle = null) where T : new()
{
    private readonly Stack<T> _stack = new();
    private readonly Action<T>? _actionOnGet = actionOnGet;
    private readonly Action<T>? _actionOnRecycle = actionOnRecycle;

    /// <summary>All that the pool has made.</summary>
    public int count { get; private set; }

    public int activeCount => count - inactiveCount;

    public int inactiveCount => _stack.Count;

    public T Get()
    {
        if (!_stack.TryPop(out T? element))
        {
            element = new T();
            count++;
        }
        _actionOnGet?.Invoke(element);
        return element;
    }

    /// <exception cref="InvalidOperationException">The element is the last one that came back.</exception>
    public void Recycle(T element)
    {
        if (_stack.TryPeek(out T? top) && ReferenceEquals(top, element))
            throw new InvalidOperationException("Internal error. Trying to destroy object that is already released to pool.");
        _actionOnRecycle?.Invoke(element);
        _stack.Push(element);
    }

    public void Clear()
    {
        _stack.Clear();
        count = 0;
    }
}

/// <summary>Empty lists that keep their storage from one use to the next.</summary>
public static class UIListPool<T>
{
    private static readonly Pool<List<T>> _listPool = new(actionOnRecycle: static list => list.Clear());

    public static List<T> Get() => _listPool.Get();

    public static void Recycle(List<T> list) => _listPool.Recycle(list);
}
