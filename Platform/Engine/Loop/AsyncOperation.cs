namespace Engine;

/// <summary>Work that goes on over several frames. Its completion comes on the main thread.</summary>
public abstract class AsyncOperation
{
    private Action<AsyncOperation>? _completed;

    public bool IsDone { get; private set; }

    /// <summary>0 to 1; exactly 1 only when done.</summary>
    public virtual float Progress => IsDone ? 1 : 0;

    /// <summary>Runs once; a handler added after the end runs at once.</summary>
    public event Action<AsyncOperation> Completed
    {
        add
        {
            if (IsDone)
                value(this);
            else
                _completed += value;
        }
        remove => _completed -= value;
    }

    protected void Complete()
    {
        if (IsDone)
            return;
        IsDone = true;
        Action<AsyncOperation>? completed = _completed;
        _completed = null;
        completed?.Invoke(this);
    }
}
