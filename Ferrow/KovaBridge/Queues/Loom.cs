using Engine;

namespace Ferrow;

/// <summary>
/// Runs actions on the main thread: in the order of their due times, within a budget for each frame, but at least one a
/// frame. The queue belongs to the class, so it goes on when its component is disabled or destroyed and another one
/// takes over.
/// </summary>
public sealed class Loom : SceneComponent
{
    private const int maxThreads = 8;

    private static readonly Lock instanceLock = new();
    private static readonly SimplePriorityQueue<DelayedQueueItem> actionQueue = new(16, static (a, b) =>
        a.time != b.time ? a.time.CompareTo(b.time) : unchecked(a.serialNumber - b.serialNumber));

    private static Loom? current;
    private static int serialNumber;
    private static int maxWorkingTimePerFrame = 33;
    private static int numThreads;

    /// <param name="time">When the action is due, in ticks of the steady clock.</param>
    private readonly record struct DelayedQueueItem(Action action, long time, int serialNumber);

    /// <summary>Main thread only, since it may make the component.</summary>
    public static Loom Current
    {
        get
        {
            Initialize();
            return current!;
        }
    }

    /// <summary>Milliseconds of queued work after which a frame starts no further action; 0 for no limit.</summary>
    public static int MaxWorkingTimePerFrame
    {
        get => maxWorkingTimePerFrame;
        set => maxWorkingTimePerFrame = Math.Max(0, value);
    }

    /// <summary>Main thread only.</summary>
    public static void Initialize()
    {
        if (current != null)
            return;
        lock (instanceLock)
        {
            if (current != null)
                return;
            var container = new GameObject("Loom");
            DontDestroyOnLoad(container);
            container.AddComponent<Loom>();
        }
    }

    /// <summary>Any thread.</summary>
    public static void QueueOnMainThread(Action? action) => QueueOnMainThread(action, 0);

    /// <summary>Runs the action in the first frame after so many seconds. Any thread.</summary>
    public static void QueueOnMainThread(Action? action, float time)
    {
        if (action is null)
            return;
        lock (actionQueue)
        {
            long due = SteadyClock.Ticks + (long)(time * TimeSpan.TicksPerSecond);
            actionQueue.Enqueue(new DelayedQueueItem(action, due, serialNumber++));
        }
        if (current == null)
            MainThreadQueue.Post(Initialize);
    }

    /// <summary>
    /// Runs an action on a pool thread, at most eight at once: the caller waits for a free place. A failure only goes to
    /// the log.
    /// </summary>
    public static void RunAsync(Action action)
    {
        while (!TryTakeThread())
            Thread.Sleep(100);
        ThreadPool.QueueUserWorkItem(static work =>
        {
            try
            {
                work();
            }
            catch (Exception error)
            {
                Log.Exception(error);
            }
            finally
            {
                Interlocked.Decrement(ref numThreads);
            }
        }, action, preferLocal: false);
    }

    protected override void OnEnable()
    {
        if (current == null)
            current = this;
    }

    protected override void OnDisable()
    {
        if (!ReferenceEquals(current, this))
            return;
        current = null;
        lock (actionQueue)
        {
            if (actionQueue.Count > 0)
                MainThreadQueue.Post(Initialize);
        }
    }

    /// <summary>An action that fails ends this frame's run and goes to the engine's log; the others follow in the next.</summary>
    protected override void Update()
    {
        if (!ReferenceEquals(current, this))
            return;
        long deadline = SteadyClock.Ticks + maxWorkingTimePerFrame * TimeSpan.TicksPerMillisecond;
        for (int done = 0; TryTakeDue(done, deadline, out DelayedQueueItem item); done++)
            item.action();
    }

    private static bool TryTakeDue(int done, long deadline, out DelayedQueueItem item)
    {
        lock (actionQueue)
        {
            long now = SteadyClock.Ticks;
            if (!actionQueue.TryPeek(out item) || item.time > now || done > 0 && maxWorkingTimePerFrame > 0 && now >= deadline)
                return false;
            actionQueue.Dequeue();
            return true;
        }
    }

    private static bool TryTakeThread()
    {
        int running = Volatile.Read(ref numThreads);
        return running < maxThreads && Interlocked.CompareExchange(ref numThreads, running + 1, running) == running;
    }
}
