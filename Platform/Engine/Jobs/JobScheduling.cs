namespace Engine.Jobs;

/// <summary>
/// Hands jobs to the workers. A job starts as soon as what it depends on is done. An error in it is logged; its other items
/// still run and its handle completes.
/// </summary>
public static class JobScheduling
{
    private const int TransformsInBatch = 64;

    public static JobHandle Schedule<T>(this T job, JobHandle dependsOn = default) where T : struct, IJob =>
        JobScheduler.Schedule(new Once<T>(job), 1, 1, [dependsOn]);

    /// <param name="batchSize">So many neighbouring items go to a thread at a time.</param>
    public static JobHandle Schedule<T>(this T job, int count, int batchSize, JobHandle dependsOn = default) where T : struct, IParallelJob
    {
        ArgumentOutOfRangeException.ThrowIfNegative(count);
        ArgumentOutOfRangeException.ThrowIfLessThan(batchSize, 1);
        return JobScheduler.Schedule(job, count, batchSize, [dependsOn]);
    }

    /// <summary>The job sees the transforms as they are now. Main thread.</summary>
    public static JobHandle Schedule<T>(this T job, TransformAccessArray transforms, JobHandle dependsOn = default) where T : struct, ITransformJob
    {
        var overPoses = new OverPoses<T>(job, transforms.TakePoses());
        return transforms.Reader = JobScheduler.Schedule(overPoses, transforms.Length, TransformsInBatch, [dependsOn]);
    }

    private struct Once<T>(T job) : IParallelJob where T : struct, IJob
    {
        public void Execute(int index) => job.Execute();
    }

    private struct OverPoses<T>(T job, TransformAccess[] poses) : IParallelJob where T : struct, ITransformJob
    {
        public void Execute(int index)
        {
            if (poses[index].IsAlive)
                job.Execute(index, poses[index]);
        }
    }
}
