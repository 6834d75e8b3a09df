/*
 * Times the physics scene in two ways: stepping a falling heap, and casting rays at colliders that
 * stand still. Run drops the heap twice and reports the second time, then goes on to the rays.
 * Each part puts its boxes under one root object and destroys that root at the end, so the next
 * part starts without them. Fixed seeds make the scenes the same in each run.
 */
using System.Diagnostics;
using System.Numerics;
using Engine;

namespace Benchmarks;

/// <summary>
/// 1,000 boxes that fall into a heap, each step timed until most have come to rest; then 100,000 rays into 2,000 colliders.
/// </summary>
internal static class PhysicsBenchmark
{
    private const int Steps = 500;

    internal static void Run()
    {
        DropHeap(out _, out _); // compiles the code and fills the pools
        DropHeap(out double[] times, out long allocated);
        // Leaves out the first 100 steps, which are 2 seconds of falling. Of the 400 left, sorted
        // by time, element 200 is the median and element 360 the bound for nine of ten.
        double[] moving = [.. times.Skip(Steps / 5).Order()]; // before, most boxes are still in the air
        Console.WriteLine($"physics: 1,000 boxes fall into a heap: median step {moving[moving.Length / 2]:F2} ms, "
            + $"nine of ten below {moving[moving.Length * 9 / 10]:F2} ms, {allocated} bytes allocated");
        MeasureRays();
    }

    private static void DropHeap(out double[] times, out long allocated)
    {
        var root = new GameObject("heap");
        // The floor has no Rigidbody and its top lies at height 0: centre -1 plus half of 2.
        AddBox(root, new Vector3(0, -1, 0), new Vector3(200, 2, 200));
        var random = new Random(1);
        for (int i = 0; i < 1000; i++)
        {
            // Ten layers of ten by ten: box 437 starts at (7, 5, 3) * 1.8 = (12.6, 9, 5.4). The
            // spacing of 1.8 is more than a unit box's diagonal of about 1.73, so no two boxes
            // overlap at the start, however they are turned.
            GameObject box = AddBox(root, new Vector3(i % 10, 1 + i / 100, i / 10 % 10) * 1.8f, Vector3.One);
            box.Transform.EulerAngles = Point(random) * 360;
            box.AddComponent<Rigidbody>();
        }

        times = new double[Steps];
        allocated = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < Steps; i++)
        {
            long start = Stopwatch.GetTimestamp();
            Physics.DefaultScene.Simulate(0.02f);
            times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        allocated = GC.GetAllocatedBytesForCurrentThread() - allocated;
        EngineObject.DestroyImmediate(root);
        Physics.DefaultScene.Simulate(0.02f); // gives the contacts back
    }

    private static void MeasureRays()
    {
        var root = new GameObject("targets");
        var random = new Random(2);
        var room = new Vector3(100, 20, 100);
        for (int i = 0; i < 2000; i++)
            AddBox(root, Point(random) * room, new Vector3(0.5f + random.NextSingle() * 2));

        const int rays = 100_000;
        // Rays are drawn before the timing, and each run casts the same ones.
        var origins = new Vector3[rays];
        var directions = new Vector3[rays];
        for (int i = 0; i < rays; i++)
        {
            origins[i] = Point(random) * room;
            // Moves the draws to between -0.5 and 0.5 and flattens the height to 0.15 either way,
            // so that most rays run along the wide, low room. The directions are not of length
            // one.
            directions[i] = (Point(random) - new Vector3(0.5f)) * new Vector3(1, 0.3f, 1);
        }

        var runs = new double[21];
        int hits = 0;
        long allocated = GC.GetAllocatedBytesForCurrentThread();
        for (int run = 0; run < runs.Length; run++)
        {
            // Counted anew in each run, so the printed share is that of the last run and not a
            // sum. It is cut to whole percent: 37,900 hits give 37.
            hits = 0;
            long start = Stopwatch.GetTimestamp();
            for (int i = 0; i < rays; i++)
            {
                if (Physics.DefaultScene.Raycast(origins[i], directions[i], out _, 100))
                    hits++;
            }
            runs[run] = Stopwatch.GetElapsedTime(start).TotalNanoseconds / rays;
        }
        allocated = GC.GetAllocatedBytesForCurrentThread() - allocated;
        Array.Sort(runs);
        Console.WriteLine($"physics: 100,000 rays into 2,000 colliders: median {runs[runs.Length / 2]:F0} ns a ray, "
            + $"{hits * 100 / rays} % hit, {allocated} bytes allocated");
        EngineObject.DestroyImmediate(root);
    }

    private static Vector3 Point(Random random) => new(random.NextSingle(), random.NextSingle(), random.NextSingle());

    private static GameObject AddBox(GameObject root, Vector3 position, Vector3 size)
    {
        var box = new GameObject("box");
        // The parent comes first, then the world position; destroying the root takes the box with
        // it.
        box.Transform.SetParent(root.Transform);
        box.Transform.Position = position;
        box.AddComponent<BoxCollider>()!.Size = size;
        return box;
    }
}
