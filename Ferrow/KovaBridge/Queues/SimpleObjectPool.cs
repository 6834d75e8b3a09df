namespace Ferrow;

/// <summary>
/// Keeps objects for another use. Release an object once, and only one that came from the pool: nothing checks it.
/// </summary>
public sealed class SimpleObjectPool<T>(Action<T>? actionOnGet, Action<T>? actionOnRelease) where T : new()
{
    private readonly Stack<T> stack = new();

    /// <summary>Objects made so far.</summary>
    public int countAll { get; private set; }

    public int countActive => countAll - countInactive;

    public int countInactive => stack.Count;

    public T Get()
    {
        if (!stack.TryPop(out T? element))
        {
            element = new T();
            countAll++;
        }
        actionOnGet?.Invoke(element);
        return element;
    }

    public void Release(T element)
    {
        actionOnRelease?.Invoke(element);
        stack.Push(element);
    }

    public void Clear() => stack.Clear();
}
