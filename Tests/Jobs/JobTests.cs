/*
 * Schedules small jobs on the engine's job system and checks order, concurrency, errors, lifetime
 * and allocation. The private structs adapt delegates and native arrays to the job interfaces, so
 * a test can pass its work as a lambda. Schedule returns a JobHandle, which later jobs take as a
 * dependency and on which the test calls Complete before it reads results.
 */
using System.Numerics;
using Engine;
using Engine.Jobs;
using Xunit;

namespace Tests.Jobs;

public sealed class JobTests
{
    /// <summary>
    /// Bounds the waits, so that a job which never starts fails the test instead of hanging it.
    /// </summary>
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(60);

    private readonly struct Each(Action<int> work) : IParallelJob
    {
        public void Execute(int index) => work(index);
    }

    private readonly struct Once(Action work) : IJob
    {
        public void Execute() => work();
    }

    /// <summary>
    /// The increment is not atomic, so the count is only right if no two threads run the same index
    /// at once. The struct is copied on scheduling, but its array refers to the same memory.
    /// </summary>
    private readonly struct AddOne(NativeArray<int> values) : IParallelJob
    {
        public void Execute(int index) => values[index]++;
    }

    /// <summary>
    /// An index that is skipped leaves its place untouched, which the test recognises by the
    /// cleared value.
    /// </summary>
    private readonly struct ReadPlaces(NativeArray<Vector3> places) : ITransformJob
    {
        public void Execute(int index, in TransformAccess transform) => places[index] = transform.Position;
    }

    [Theory]
    [InlineData(0, 1)]
    [InlineData(1, 32)]
    [InlineData(1000, 1)]
    [InlineData(1001, 32)]
    [InlineData(70, int.MaxValue)]
    public void Each_item_runs_once(int count, int batchSize)
    {
        // The one element more than count must stay 0, which shows that no index past the end was
        // run. With 1001 items in batches of 32 the last batch holds only 9.
        using var values = new NativeArray<int>(count + 1, Allocator.Persistent);
        new AddOne(values).Schedule(count, batchSize).Complete();
        Assert.Equal([.. Enumerable.Repeat(1, count), 0], values.AsSpan().ToArray());
    }

    [Fact]
    public void Items_run_side_by_side_and_without_anybody_waiting_for_them()
    {
        using var both = new Barrier(2);
        using var started = new ManualResetEventSlim();
        bool[] met = [false, false];
        JobHandle handle = new Each(i =>
        {
            started.Set();
            // Returns true only if the other item arrives as well, so both must be running at the
            // same moment; one after the other would run into the time limit.
            met[i] = both.SignalAndWait(Patience);
        }).Schedule(2, 1);
        // Waits before Complete is called, so scheduling alone has to start the work.
        Assert.True(started.Wait(Patience));
        handle.Complete();
        Assert.Equal([true, true], met);
    }

    [Fact]
    public void No_item_starts_before_all_that_its_job_depends_on_has_ended()
    {
        // The fixed seed gives the same graphs of jobs on each run.
        var random = new System.Random(5);
        for (int round = 0; round < 30; round++)
        {
            const int jobs = 40;
            // Items still to run for each job, from 0 to 11, so jobs without items are part of the
            // chains too.
            int[] left = [.. Enumerable.Range(0, jobs).Select(_ => random.Next(12))];
            var handles = new JobHandle[jobs];
            int tooEarly = 0;
            for (int i = 0; i < jobs; i++)
            {
                // The loop variable is shared by the lambdas, which run later; each job needs a
                // copy of its own.
                int own = i;
                // Picks up to three earlier jobs, possibly the same one twice. The first job gets
                // none, so random.Next is not called with 0.
                int[] before = [.. Enumerable.Range(0, Math.Min(i, 3)).Select(_ => random.Next(own))];
                handles[i] = new Each(_ =>
                {
                    if (before.Any(other => Volatile.Read(ref left[other]) != 0))
                        Interlocked.Increment(ref tooEarly);
                    // Keeps the item busy before it counts itself as done, which gives a follower
                    // that starts too early time to be caught.
                    Thread.SpinWait(200);
                    Interlocked.Decrement(ref left[own]);
                }).Schedule(left[i], 2, JobHandle.Combine([.. before.Select(other => handles[other])]));
            }
            JobHandle.Combine(handles).Complete();
            Assert.Equal((0, 0), (tooEarly, left.Sum()));
            Assert.All(handles, handle => Assert.True(handle.IsCompleted));
        }
    }

    [Fact]
    public void An_error_is_logged_once_and_stops_neither_other_items_nor_followers()
    {
        using var log = new LogCapture();
        int done = 0;
        JobHandle failing = new Each(i =>
        {
            // Ten of the 100 items throw: 3, 13 and so on up to 93. The other 90 must run, also
            // those that share a batch with a broken one, and the ten errors make one log entry.
            if (i % 10 == 3)
                throw new InvalidOperationException("broken item");
            Interlocked.Increment(ref done);
        }).Schedule(100, 8);
        int seen = 0;
        // Runs after the failing job has ended, so it can read done without a lock.
        new Once(() => seen = done).Schedule(failing).Complete();
        Assert.Equal(90, seen);
        Assert.Contains("broken item", Assert.Single(log.Errors));
    }

    [Fact]
    public void An_array_is_freed_only_after_the_job_that_it_was_tied_to()
    {
        using var go = new ManualResetEventSlim();
        // Has no using, because Dispose with a handle takes over the freeing.
        var values = new NativeArray<int>(4, Allocator.Persistent);
        JobHandle user = new Once(() => go.Wait(Patience)).Schedule();
        JobHandle freed = values.Dispose(user);
        // Certain at this point, since the job is held back until go is set.
        Assert.False(freed.IsCompleted);
        go.Set();
        freed.Complete();
        Assert.True(user.IsCompleted);
    }

    [Fact]
    public void Jobs_see_transforms_as_they_were_at_scheduling_and_skip_destroyed_ones()
    {
        var parent = new GameObject("parent");
        using var transforms = new TransformAccessArray(2);
        using var places = new NativeArray<Vector3>(4, Allocator.Persistent);
        for (int i = 1; i <= 4; i++)
        {
            Transform child = new GameObject("child").Transform;
            child.SetParent(parent.Transform);
            child.LocalPosition = new Vector3(i, 0, 0);
            transforms.Add(child);
        }
        Vector3[] Read(Action? meanwhile = null)
        {
            // Cleared on each call, so that a place no job writes reads as zero and not as an
            // older result.
            places.AsSpan().Clear();
            JobHandle handle = new ReadPlaces(places).Schedule(transforms);
            meanwhile?.Invoke();
            handle.Complete();
            return places.AsSpan().ToArray();
        }

        // The parent moves after scheduling, so y is still 0 here and is 1 only in the next read.
        Assert.Equal([new(1, 0, 0), new(2, 0, 0), new(3, 0, 0), new(4, 0, 0)], Read(() => parent.Transform.Position = Vector3.UnitY));
        // The last child fills the gap, giving 4, 2, 3. Child 2 is then destroyed at index 1, and
        // index 3 is past the end, so both places stay zero.
        transforms.RemoveAtSwapBack(0);
        EngineObject.DestroyImmediate(transforms[1]!.GameObject);
        Assert.Equal([new(4, 1, 0), default, new(3, 1, 0), default], Read());
        EngineObject.DestroyImmediate(parent);
    }

    [Fact]
    public void A_chain_that_has_run_before_allocates_nothing()
    {
        using var values = new NativeArray<int>(256, Allocator.Persistent);
        long least = long.MaxValue;
        for (int round = 0; round < 20; round++)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            JobHandle first = new AddOne(values).Schedule(256, 16);
            JobHandle.Combine(new AddOne(values.Slice(0, 128)).Schedule(128, 16, first), new AddOne(values.Slice(128, 128)).Schedule(128, 16, first)).Complete();
            // Early rounds may allocate, so the smallest amount counts. Only the calling thread is
            // measured.
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        Assert.Equal(0, least);
        // Both slices look into the same array, so an element grows by 2 in each round: 20 rounds
        // make 40.
        Assert.All(values.AsSpan().ToArray(), value => Assert.Equal(40, value));
    }
}
