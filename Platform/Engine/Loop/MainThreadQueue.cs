namespace Engine;

/// <summary>
/// Everything that reaches the program from outside (finished loads, answers of services, events of other threads)
/// passes through here: it is handed over from any thread and runs on the main thread in a later frame, in order.
/// </summary>
public static class MainThreadQueue
{
    private static readonly Lock Gate = new();
    private static List<Action> _waiting = [];
    private static List<Action> _running = [];
    private static volatile int _threadId;

    /// <summary>Whether the caller's thread is the one that has run the last frame, or has started the engine before the first.</summary>
    public static bool IsMainThread => Environment.CurrentManagedThreadId == _threadId;

    internal static void BelongToThisThread() => _threadId = Environment.CurrentManagedThreadId;

    public static void Post(Action action)
    {
        lock (Gate)
            _waiting.Add(action);
    }

    /// <summary>Runs what was waiting when the call began. An action that fails is logged; the others still run.</summary>
    public static void Drain()
    {
        BelongToThisThread();
        lock (Gate)
        {
            if (_waiting.Count == 0)
                return;
            (_waiting, _running) = (_running, _waiting);
        }

        List<Action> batch = _running;
        foreach (Action action in batch)
        {
            try
            {
                action();
            }
            catch (Exception error)
            {
                Log.Exception(error);
            }
        }
        batch.Clear();
    }
}
