namespace Engine.Jobs;

/// <summary>
/// A job from its scheduling to its end; then it waits in a pool for the next one of its type. Threads take its items without
/// a lock, everything else belongs to the scheduler's.
/// </summary>
internal abstract class ScheduledJob
{
    private long _number;
    private long _nextItem;
    private int _count;
    private int _batchSize;
    private int _hasFailed;

    /// <summary>Counts all jobs in order of scheduling; 0 once the job is done. Any thread reads it.</summary>
    internal long Number => Volatile.Read(ref _number);

    internal int BatchCount => (int)(((long)_count + _batchSize - 1) / _batchSize);

    /// <summary>The jobs that wait for this one.</summary>
    internal List<ScheduledJob> Followers { get; } = new(4);

    internal int OpenDependencies { get; set; }

    /// <summary>The threads that work on it now.</summary>
    internal int Threads { get; set; }

    internal void Begin(long number, int count, int batchSize)
    {
        _number = number;
        _count = count;
        _batchSize = batchSize;
        _nextItem = 0;
        _hasFailed = 0;
    }

    /// <summary>Runs batches until all have been taken, by this thread or by others.</summary>
    internal void RunBatches()
    {
        while (true)
        {
            long end = Interlocked.Add(ref _nextItem, _batchSize);
            long start = end - _batchSize;
            if (start >= _count)
                return;
            RunBatch((int)start, (int)Math.Min(end, _count));
        }
    }

    internal void MarkDone() => Volatile.Write(ref _number, 0);

    internal void Recycle()
    {
        Followers.Clear();
        ReturnToPool();
    }

    /// <summary>Leaves the index at the item that fails.</summary>
    protected abstract void Run(ref int index, int end);

    protected abstract void ReturnToPool();

    private void RunBatch(int index, int end)
    {
        for (; index < end; index++)
        {
            try
            {
                Run(ref index, end);
                return;
            }
            catch (Exception error)
            {
                // What fails for one item mostly fails for thousands.
                if (Interlocked.Exchange(ref _hasFailed, 1) == 0)
                    Log.Exception(error);
            }
        }
    }
}

internal sealed class ScheduledJob<T> : ScheduledJob where T : struct, IParallelJob
{
    private static readonly Stack<ScheduledJob<T>> Pool = new();
    private T _job;

    internal static ScheduledJob<T> Take(in T job)
    {
        ScheduledJob<T> scheduled = Pool.TryPop(out ScheduledJob<T>? idle) ? idle : new ScheduledJob<T>();
        scheduled._job = job;
        return scheduled;
    }

    protected override void Run(ref int index, int end)
    {
        T own = _job; // what a job writes into its fields stays with the thread
        for (; index < end; index++)
            own.Execute(index);
    }

    protected override void ReturnToPool()
    {
        _job = default;
        Pool.Push(this);
    }
}
