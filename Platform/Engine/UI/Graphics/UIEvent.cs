namespace Engine.UI;

/// <summary>An event without a value.</summary>
public sealed class UIEvent
{
    private readonly UIEvent<bool> _listeners = new();

    public void Add(Action listener) => _listeners.Add(_ => listener());

    public void Invoke() => _listeners.Invoke(true);
}

/// <summary>Listeners of a component, called in order. One that fails is logged, the others are still called.</summary>
public sealed class UIEvent<T>
{
    private readonly List<Action<T>> _listeners = [];

    public int Count => _listeners.Count;

    public void Add(Action<T> listener) => _listeners.Add(listener);

    public void Remove(Action<T> listener) => _listeners.Remove(listener);

    public void Invoke(T argument)
    {
        if (_listeners.Count == 0)
            return;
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
