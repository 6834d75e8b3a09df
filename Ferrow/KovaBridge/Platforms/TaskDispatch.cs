using Engine;

namespace Ferrow;

/// <summary>Runs actions on the main thread, which is the thread that uses this class first.</summary>
public static class TaskDispatch
{
    public static int MainThreadId { get; } = Environment.CurrentManagedThreadId;

    public static SynchronizationContext MainThreadSynContext { get; } = new MainLoopContext();

    /// <summary>At once on the main thread, else in a later frame.</summary>
    public static void RunOnMainThread(Action action)
    {
        if (Environment.CurrentManagedThreadId == MainThreadId)
        {
            LogUtils.D("Origin Task run on main thread:", MainThreadId);
            action();
            return;
        }
        LogUtils.D("Origin Task run on sub thread:", Environment.CurrentManagedThreadId);
        MainThreadSynContext.Post(static work => ((Action)work!)(), action);
    }

    /// <summary>The engine's main thread has no context, and the standard one would take a pool thread.</summary>
    private sealed class MainLoopContext : SynchronizationContext
    {
        public override void Post(SendOrPostCallback callback, object? state) => MainThreadQueue.Post(() => callback(state));
    }
}
