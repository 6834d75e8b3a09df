namespace Engine.Jobs;

/// <summary>
/// The worker threads and the jobs that wait for them. The threads start with the first job and sleep while there is none.
/// Nothing is allocated once as many jobs of a type have been under way as ever will be.
/// </summary>
public static class JobScheduler
{
    private const int MostWorkers = 15;
    private static readonly object Gate = new();
    private static readonly SemaphoreSlim Alarm = new(0);

    /// <summary>Jobs that wait for nothing and have items left.</summary>
    private static readonly List<ScheduledJob> Ready = new(64);
    private static long _lastNumber;
    private static int _unfinished;
    private static int _sleepingWorkers;
    private static int _waitingCallers;
    private static bool _hasWorkers;

    /// <summary>One processor is left to the main thread; there is always at least one worker.</summary>
    public static int WorkerCount { get; } = Math.Clamp(Environment.ProcessorCount - 1, 1, MostWorkers);

    /// <summary>Returns when no job is left.</summary>
    public static void CompleteAll() => WorkUntilDone(null, long.MaxValue);

    internal static JobHandle Schedule<T>(in T work, int count, int batchSize, ReadOnlySpan<JobHandle> dependencies) where T : struct, IParallelJob
    {
        lock (Gate)
        {
            StartWorkers();
            ScheduledJob job = ScheduledJob<T>.Take(work);
            job.Begin(++_lastNumber, count, batchSize);
            _unfinished++;
            foreach (JobHandle dependency in dependencies)
            {
                if (dependency.IsCompleted)
                    continue;
                dependency.Job!.Followers.Add(job);
                job.OpenDependencies++;
            }
            var handle = new JobHandle(job);
            if (job.OpenDependencies == 0)
                Offer(job);
            return handle;
        }
    }

    /// <summary>Helps with jobs up to a number, among which are all that the awaited one depends on. Null awaits all.</summary>
    internal static void WorkUntilDone(JobHandle? awaited, long lastNumber)
    {
        while (true)
        {
            ScheduledJob? job;
            lock (Gate)
            {
                if (awaited?.IsCompleted ?? _unfinished == 0)
                    return;
                job = Join(lastNumber);
                if (job is null)
                {
                    _waitingCallers++;
                    Monitor.Wait(Gate);
                    _waitingCallers--;
                    continue;
                }
            }
            WorkOn(job);
        }
    }

    private static void StartWorkers()
    {
        if (_hasWorkers)
            return;
        _hasWorkers = true;
        for (int i = 0; i < WorkerCount; i++)
            new Thread(RunWorker) { Name = $"Job worker {i}", IsBackground = true }.UnsafeStart();
    }

    private static void RunWorker()
    {
        while (true)
        {
            ScheduledJob? job;
            lock (Gate)
            {
                job = Join(long.MaxValue);
                if (job is null)
                    _sleepingWorkers++;
            }
            if (job is null)
                Alarm.Wait();
            else
                WorkOn(job);
        }
    }

    private static ScheduledJob? Join(long lastNumber)
    {
        foreach (ScheduledJob job in Ready)
        {
            if (job.Number > lastNumber)
                continue;
            job.Threads++;
            return job;
        }
        return null;
    }

    private static void WorkOn(ScheduledJob job)
    {
        job.RunBatches();
        lock (Gate)
        {
            Ready.Remove(job);
            if (--job.Threads == 0)
                Finish(job);
        }
    }

    private static void Offer(ScheduledJob job)
    {
        if (job.BatchCount == 0)
        {
            Finish(job);
            return;
        }
        Ready.Add(job);
        int woken = Math.Min(job.BatchCount, _sleepingWorkers);
        if (woken == 0)
            return;
        _sleepingWorkers -= woken;
        Alarm.Release(woken);
    }

    private static void Finish(ScheduledJob job)
    {
        job.MarkDone(); // first: handles are read without the lock, and none may be complete before what it waits for
        foreach (ScheduledJob follower in job.Followers)
        {
            if (--follower.OpenDependencies == 0)
                Offer(follower);
        }
        job.Recycle();
        _unfinished--;
        if (_waitingCallers > 0)
            Monitor.PulseAll(Gate);
    }
}
