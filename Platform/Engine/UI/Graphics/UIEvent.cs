/*
 * Keeps a list of listeners and calls them in the order they were added. The event without a value
 * wraps each Action in an Adapter that drops a dummy bool, so both kinds share one loop and its
 * error handling.
 */
namespace Engine.UI;

/// <summary>An event without a value.</summary>
public sealed class UIEvent
{
    private readonly UIEvent<bool> _listeners = new();

    public void Add(Action listener) => _listeners.Add(new Adapter(listener).Call);

    public void Remove(Action listener)
    {
        // Delegates compare their targets by reference, so the Call of a new Adapter would not
        // equal the added one; it is found by the listener it holds.
        if (_listeners.Find(added => added.Target is Adapter adapter && adapter.Listener == listener) is { } found)
            _listeners.Remove(found);
    }

    public void Invoke() => _listeners.Invoke(true);

    private sealed record Adapter(Action Listener)
    {
        internal void Call(bool unused) => Listener();
    }
}

/// <summary>Listeners of a component, called in order. One that fails is logged, the others are still called.</summary>
public sealed class UIEvent<T>
{
    private readonly List<Action<T>> _listeners = [];

    public void Add(Action<T> listener) => _listeners.Add(listener);

    public void Remove(Action<T> listener) => _listeners.Remove(listener);

    internal Action<T>? Find(Predicate<Action<T>> match) => _listeners.Find(match);

    public void Invoke(T argument)
    {
        if (_listeners.Count == 0)
            return;
        // Lets a listener add or remove others without disturbing this loop.
        using var listeners = Snapshot<Action<T>>.Of(_listeners);
        foreach (Action<T> listener in listeners.Items)
        {
            try
            {
                listener(argument);
            }
            catch (Exception error)
            {
                Log.Exception(error);
            }
        }
    }
}
