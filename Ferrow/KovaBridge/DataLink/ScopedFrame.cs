namespace Ferrow;

/// <summary>
/// Collects the disposable objects that a thread makes while the frame is its innermost one, and disposes them
/// together when it closes. A frame of capacity 0 collects nothing: what is made in it outlives it.
/// </summary>
public struct ScopedFrame : IDisposable
{
    private const int LargestKeptList = 1024;

    [ThreadStatic]
    private static Stack<ScopedFrame>? _frameStack;

    /// <summary>The list of the thread's last closed frame, for the next one.</summary>
    [ThreadStatic]
    private static Stack<IDisposable>? _spareList;

    private Stack<IDisposable>? _disposables;

    /// <summary>The capacity is where the list starts, not a limit.</summary>
    public ScopedFrame(int capacity)
    {
        if (capacity <= 0)
            return;
        _disposables = _spareList ?? new Stack<IDisposable>(capacity);
        _spareList = null;
    }

    public static void Push(int capacity) => (_frameStack ??= new Stack<ScopedFrame>()).Push(new ScopedFrame(capacity));

    public static void Pop()
    {
        if (_frameStack is not null && _frameStack.TryPop(out ScopedFrame frame))
            frame.Dispose();
    }

    /// <summary>Runs an action in a frame of its own. The frame closes also when the action fails.</summary>
    public static void Block(Action action, int capacity)
    {
        Push(capacity);
        try
        {
            action();
        }
        finally
        {
            Pop();
        }
    }

    /// <summary>Leaves the object to the calling thread's innermost frame, if there is one, and gives it back.</summary>
    public static T AddObject<T>(T value) where T : IDisposable?
    {
        if (value is not null && _frameStack is not null && _frameStack.TryPeek(out ScopedFrame frame))
            frame.Add(value);
        return value;
    }

    public static T NewObject<T>(CreateObject<T> create) where T : IDisposable? => AddObject(create());

    public readonly void Add(IDisposable value) => _disposables?.Push(value);

    /// <summary>Newest first. When one of them fails, the rest is left to the garbage collector.</summary>
    public void Dispose()
    {
        if (_disposables is not { } list)
            return;
        _disposables = null;
        while (list.TryPop(out IDisposable? value))
            value.Dispose();
        if (list.Capacity <= LargestKeptList)
            _spareList = list;
    }
}

public delegate T CreateObject<out T>();
