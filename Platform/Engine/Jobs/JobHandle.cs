namespace Engine.Jobs;

/// <summary>Names a scheduled job together with all that it waits for. The default names work that is done.</summary>
public readonly struct JobHandle
{
    private readonly long _number;

    internal JobHandle(ScheduledJob job)
    {
        Job = job;
        _number = job.Number;
    }

    public bool IsCompleted => Job is null || Job.Number != _number;

    /// <summary>Used for other work once this one is done.</summary>
    internal ScheduledJob? Job { get; }

    /// <summary>A handle that completes when all of these have.</summary>
    public static JobHandle Combine(params ReadOnlySpan<JobHandle> handles) => JobScheduler.Schedule(default(NoWork), 0, 1, handles);

    /// <summary>Returns when the job is done. The calling thread works too meanwhile.</summary>
    public void Complete()
    {
        if (!IsCompleted)
            JobScheduler.WorkUntilDone(this, _number);
    }

    private readonly struct NoWork : IParallelJob
    {
        public void Execute(int index)
        {
        }
    }
}
