using System.Collections.Concurrent;
using System.Diagnostics;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>
/// Lets loads do the part of their work that needs the main thread in slices: <c>await LoadSlices.Next()</c> goes on
/// at once while the frame's share lasts, else in the next frame. From another thread it moves to the main thread.
/// </summary>
internal static class LoadSlices
{
    private static readonly BlockingCollection<Action> Waiting = new(new ConcurrentQueue<Action>());
    private static long _deadline;
    private static int _sliceThread;

    /// <summary>The share of a frame that loads may take. One piece of work that takes longer is not cut.</summary>
    internal static TimeSpan Budget { get; set; } = TimeSpan.FromMilliseconds(4);

    /// <summary>
    /// Loads do all their work in the call that starts them, and still answer in a later frame: always in the same one,
    /// whatever the machine's speed.
    /// </summary>
    internal static bool LoadsAtOnce { get; set; }

    internal static Slice Next() => default;

    internal static void RunSlice()
    {
        long end = Stopwatch.GetTimestamp() + (long)(Budget.TotalSeconds * Stopwatch.Frequency);
        RunUntil(end, static () => Waiting.TryTake(out Action? work) ? work : null);
    }

    /// <summary>Works on the main thread until a load has ended, however long that takes.</summary>
    internal static void RunUntilDone(Task load)
    {
        load.ContinueWith(static _ => Waiting.Add(static () => { }), TaskContinuationOptions.ExecuteSynchronously);
        RunUntil(long.MaxValue, () => load.IsCompleted ? null : Waiting.Take());
    }

    private static void RunUntil(long deadline, Func<Action?> next)
    {
        (long outerDeadline, int outerThread) = (_deadline, _sliceThread);
        SynchronizationContext? context = SynchronizationContext.Current;
        (_deadline, _sliceThread) = (deadline, Environment.CurrentManagedThreadId);
        SynchronizationContext.SetSynchronizationContext(null); // what is awaited here goes on with a worker thread
        try
        {
            while (Stopwatch.GetTimestamp() < deadline && next() is { } work)
                work();
        }
        finally
        {
            (_deadline, _sliceThread) = (outerDeadline, outerThread);
            SynchronizationContext.SetSynchronizationContext(context);
        }
    }

    internal readonly struct Slice : ICriticalNotifyCompletion
    {
        public bool IsCompleted => _sliceThread == Environment.CurrentManagedThreadId && Stopwatch.GetTimestamp() < _deadline;

        public Slice GetAwaiter() => this;

        public void GetResult()
        {
        }

        public void OnCompleted(Action continuation) => Waiting.Add(continuation);

        public void UnsafeOnCompleted(Action continuation) => Waiting.Add(continuation);
    }
}
