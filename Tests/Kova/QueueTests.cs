/*
 * Checks the ways work is scheduled: the main-thread queue of Loom, the serial TaskQueue, the
 * dispatch helpers built around them, and the heap and object pool. For the main-thread tests,
 * Queue adds numbered actions, RunFrame runs one frame and returns the numbers that ran, and
 * ManualTime moves the clock only when told to, so delays and budgets need no real waiting. Tests
 * for other threads wait on events and then compare what was recorded.
 */
using Engine;
using Ferrow;
using Tamber;
using Xunit;

namespace Tests.Kova;

public sealed class QueueTests : IDisposable
{
    private readonly ManualTime _time = new();
    /// <summary>
    /// xUnit makes a new instance of the class for every test, so this starts out empty each time.
    /// </summary>
    private readonly List<int> _ran = [];

    public QueueTests() => Loom.Initialize();

    public void Dispose() => _time.Dispose();

    /// <summary>
    /// Clears the record first and returns a copy, so a result holds just what ran in this frame
    /// and later frames do not alter it.
    /// </summary>
    private int[] RunFrame()
    {
        _ran.Clear();
        MainLoop.RunFrame(0.01f);
        return [.. _ran];
    }

    /// <summary>
    /// Advancing the clock inside the action makes it look as if it had worked for that many
    /// seconds, which is what the frame budget measures.
    /// </summary>
    private void Queue(int number, float delay = 0, double seconds = 0) => Loom.QueueOnMainThread(() =>
    {
        _time.Advance(seconds);
        _ran.Add(number);
    }, delay);

    [Fact]
    public void Actions_run_in_order_when_they_are_due()
    {
        var thread = new Thread(() =>
        {
            Queue(1);
            Queue(4, delay: 0.5f);
            Queue(2);
            Queue(5, delay: 0.5f);
            Queue(3);
        });
        thread.Start();
        thread.Join();
        Assert.Equal([1, 2, 3], RunFrame());
        // One millisecond short of the delay nothing may run. The next step reaches 0.5 exactly,
        // so an action is due at its time and not just after it, and 4 stays ahead of 5 with the
        // same delay.
        _time.Advance(0.499);
        Assert.Empty(RunFrame());
        _time.Advance(0.001);
        Assert.Equal([4, 5], RunFrame());
    }

    [Fact]
    public void A_frame_starts_no_action_beyond_its_budget()
    {
        // The budget is 33 ms and is checked before an action starts. The first takes 40 ms and
        // ends its frame. In the next, 2 has used 20 ms, so 3 may still start, and at 40 ms action
        // 4 has to wait.
        Queue(1, seconds: 0.04);
        Queue(2, seconds: 0.02);
        Queue(3, seconds: 0.02);
        Queue(4);
        Assert.Equal([1], RunFrame());
        Assert.Equal([2, 3], RunFrame());
        Assert.Equal([4], RunFrame());

        try
        {
            // A negative budget is stored as 0, and 0 means no limit: two actions of a second each
            // run in one frame.
            Loom.MaxWorkingTimePerFrame = -5;
            Assert.Equal(0, Loom.MaxWorkingTimePerFrame);
            Queue(5, seconds: 1);
            Queue(6, seconds: 1);
            Assert.Equal([5, 6], RunFrame());
        }
        finally
        {
            // The budget is static, so other tests would run without a limit if it were not
            // restored.
            Loom.MaxWorkingTimePerFrame = 33;
        }
    }

    [Fact]
    public void A_failing_action_ends_only_its_own_frames_run()
    {
        using var log = new LogCapture();
        Queue(1);
        Loom.QueueOnMainThread(() => throw new InvalidOperationException("broken action"));
        Queue(2);
        Assert.Equal([1], RunFrame());
        Assert.Contains("broken action", Assert.Single(log.Errors));
        // The action behind the failing one is delayed by a frame, not lost.
        Assert.Equal([2], RunFrame());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_queue_outlives_its_component(bool destroyed)
    {
        // Still waiting when the component goes, so it shows that pending actions do not belong to
        // the component.
        Queue(1, delay: 1);
        Loom first = Loom.Current;
        if (destroyed)
            EngineObject.DestroyImmediate(first.GameObject);
        else
            first.Enabled = false;
        Queue(2);
        Assert.Equal([2], RunFrame());
        _time.Advance(1);
        Assert.Equal([1], RunFrame());
        // Queueing or running after the loss must have led to another Loom taking over.
        Assert.NotSame(first, Loom.Current);

        // A component that was merely disabled still exists, so its object is removed here.
        if (!destroyed)
            EngineObject.DestroyImmediate(first.GameObject);
    }

    [Fact]
    public void The_task_queue_keeps_its_order_and_survives_failures()
    {
        using var log = new LogCapture();
        var queue = new TaskQueue(0);
        int running = 0;
        bool overlapped = false;
        for (int round = 0; round < 3; round++) // a worker ends with each round
        {
            // Set by the last task of the round. As tasks run in order, waiting for it means that
            // all 200 numbers have been recorded.
            using var done = new ManualResetEventSlim();
            _ran.Clear();
            for (int i = 0; i < 200; i++)
            {
                int number = i;
                queue.Dispatch(() =>
                {
                    // Any count but 1 after the increment means that two tasks were inside at
                    // once.
                    overlapped |= Interlocked.Increment(ref running) != 1;
                    _ran.Add(number);
                    Interlocked.Decrement(ref running);
                    // Thrown after the number is recorded and the counter lowered, so the failure
                    // spoils neither check. Tasks 51 to 199 must still run, and three rounds give
                    // three logged errors.
                    if (number == 50)
                        throw new InvalidOperationException("broken task");
                });
            }
            queue.Dispatch(done.Set);
            done.Wait();
            Assert.Equal(Enumerable.Range(0, 200), _ran);
        }
        Assert.False(overlapped);
        Assert.Equal(3, log.Errors.Count(static e => e.Contains("broken task")));
    }

    /// <summary>
    /// The main thread is needed only for the combination of protocol 0 and Android; changing
    /// either one moves the work to another thread.
    /// </summary>
    [Theory]
    [InlineData(1, RuntimePlatform.Android, false)]
    [InlineData(0, RuntimePlatform.Android, true)]
    [InlineData(0, RuntimePlatform.LinuxPlayer, false)]
    public void Requests_wait_for_the_main_thread_only_where_text_packets_need_it(int protocolVersion, RuntimePlatform platform, bool onMainThread)
    {
        using var session = new BridgeSession(protocolVersion);
        DeviceInfo previous = DeviceInfo.Current;
        try
        {
            DeviceInfo.Current = previous with { Platform = platform };
            using var done = new ManualResetEventSlim();
            int thread = 0;
            KovaBridge.RunInQueue(() =>
            {
                thread = Environment.CurrentManagedThreadId;
                done.Set();
            });
            // The action can run on this thread only during a frame, so without this the wait
            // below would never end. In the other cases no frame is run, and the wait ending shows
            // that another thread did the work.
            if (onMainThread)
                session.RunFrame();
            done.Wait();
            Assert.Equal(onMainThread, thread == Environment.CurrentManagedThreadId);
        }
        finally
        {
            DeviceInfo.Current = previous;
        }
    }

    [Fact]
    public void An_action_for_the_main_thread_runs_at_once_only_there()
    {
        TaskDispatch.RunOnMainThread(() => _ran.Add(1));
        Assert.Equal([1], _ran);
        var thread = new Thread(() => TaskDispatch.RunOnMainThread(() => _ran.Add(Environment.CurrentManagedThreadId)));
        thread.Start();
        thread.Join();
        // Unchanged although the other thread has finished: its action was queued, and the next
        // frame runs it here.
        Assert.Equal([1], _ran);
        Assert.Equal([Environment.CurrentManagedThreadId], RunFrame());
    }

    [Fact]
    public void Pool_threads_run_actions_and_give_their_places_back()
    {
        using var log = new LogCapture();
        using var done = new CountdownEvent(20);
        for (int i = 0; i < 20; i++)
        {
            Loom.RunAsync(() =>
            {
                // Signals before throwing. If a failing action kept its place in the pool, later
                // ones could be left without one and the wait would not end.
                done.Signal();
                throw new InvalidOperationException("broken");
            });
        }
        done.Wait();
    }

    [Theory]
    [InlineData(0)]
    [InlineData(16)]
    public void The_heap_gives_the_smallest_first(int capacity)
    {
        // Seeding with the capacity gives the same numbers on each run, so a failure can be
        // repeated.
        var random = new Random(capacity);
        // 500 draws from 0 to 99 must contain duplicates, so equal entries are covered too.
        int[] numbers = [.. Enumerable.Range(0, 500).Select(_ => random.Next(100))];
        var one = new SimplePriorityQueue<int>(capacity);
        // The reversed comparison turns it into a largest-first heap. Subtraction cannot overflow
        // with numbers this small.
        var range = new SimplePriorityQueue<int>(capacity, (a, b) => b - a);
        foreach (int number in numbers)
            one.Enqueue(number);
        range.EnqueueRange(numbers[..250]);
        // The first range fills an empty heap; this one has to merge with the 250 entries already
        // there.
        range.EnqueueRange(numbers[250..]);

        Assert.Equal(numbers.Order(), Enumerable.Range(0, 500).Select(_ => one.Dequeue()).ToArray());
        Assert.Equal(numbers.OrderDescending(), Enumerable.Range(0, 500).Select(_ => range.Dequeue()).ToArray());
        Assert.Equal("Empty queue", Assert.Throws<InvalidOperationException>(() => one.Dequeue()).Message);
        Assert.Equal("Empty queue", Assert.Throws<InvalidOperationException>(() => one.Peek()).Message);
        Assert.False(one.TryDequeue(out _));
    }

    [Fact]
    public void The_heap_grows_in_steps()
    {
        var queue = new SimplePriorityQueue<int>(0);
        queue.Enqueue(1);
        // Asking for 0 changes nothing and so reads the present capacity: one entry in an empty
        // heap makes room for 4.
        Assert.Equal(4, queue.EnsureCapacity(0));
        queue.EnqueueRange([5, 4, 3, 2]);
        // The fifth entry exceeds 4, so the room doubles to 8, and a smaller request does not
        // shrink it.
        Assert.Equal(8, queue.EnsureCapacity(3));
        Assert.Equal(100, queue.EnsureCapacity(100));
        queue.TrimExcess();
        // Trimming cuts the room to the five entries held.
        Assert.Equal(5, queue.EnsureCapacity(0));
        queue.Clear();
        Assert.Equal(0, queue.Count);
    }

    [Fact]
    public void The_object_pool_counts_what_it_made()
    {
        var released = new List<object>();
        var pool = new SimpleObjectPool<object>(null, released.Add);
        object first = pool.Get();
        pool.Get();
        pool.Release(first);
        // Two objects were made; one was released and is inactive, the other is still in use.
        Assert.Equal((2, 1, 1), (pool.countAll, pool.countInactive, pool.countActive));
        Assert.Same(first, Assert.Single(released));
        // A released object is handed out again before a new one is made.
        Assert.Same(first, pool.Get());
    }
}
