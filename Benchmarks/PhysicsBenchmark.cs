using System.Diagnostics;
using System.Numerics;
using Engine;
using Engine.PhysicsCore;

namespace Benchmarks;

/// <summary>
/// 1,000 boxes that fall into a heap, each step timed while the heap moves; then 100,000 rays into 2,000 colliders.
/// </summary>
internal static class PhysicsBenchmark
{
    internal static void Run()
    {
        MeasureHeap();
        MeasureRays();
    }

    private static void MeasureHeap()
    {
        var root = new GameObject("heap");
        AddBox(root, new Vector3(0, -1, 0), new Vector3(60, 2, 60), isBody: false);
        var random = new Random(1);
        for (int i = 0; i < 1000; i++)
        {
            Vector3 place = new Vector3(i % 10, 2 + i / 100, i / 10 % 10) * 1.5f;
            GameObject box = AddBox(root, place, Vector3.One, isBody: true);
            box.Transform.EulerAngles = new Vector3(random.NextSingle(), random.NextSingle(), random.NextSingle()) * 360;
        }

        var world = PhysicsWorld.Default;
        const int steps = 400;
        var times = new double[steps];
        long allocated = 0;
        for (int i = 0; i < steps; i++)
        {
            if (i == steps / 2)
                allocated = GC.GetAllocatedBytesForCurrentThread();
            long start = Stopwatch.GetTimestamp();
            world.Step(0.02f);
            times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            if (i % 10 == 9)
                Console.WriteLine($"{i}: {times[i]:F2} {world.Describe()}");
        }
        allocated = GC.GetAllocatedBytesForCurrentThread() - allocated;
        Array.Sort(times);
        Console.WriteLine($"physics: 1,000 boxes fall into a heap: median step {times[steps / 2]:F2} ms, slowest tenth from {times[steps * 9 / 10]:F2} ms, {allocated} bytes allocated in the second half");
        EngineObject.DestroyImmediate(root);
    }

    private static void MeasureRays()
    {
        var root = new GameObject("targets");
        var random = new Random(2);
        for (int i = 0; i < 2000; i++)
        {
            Vector3 place = new Vector3(random.NextSingle(), random.NextSingle() * 0.2f, random.NextSingle()) * 100;
            AddBox(root, place, new Vector3(0.5f + random.NextSingle() * 2), isBody: false);
        }

        const int rays = 100_000;
        var origins = new Vector3[rays];
        var directions = new Vector3[rays];
        for (int i = 0; i < rays; i++)
        {
            origins[i] = new Vector3(random.NextSingle(), random.NextSingle() * 0.2f, random.NextSingle()) * 100;
            directions[i] = Vector3.Normalize(new Vector3(random.NextSingle() - 0.5f, (random.NextSingle() - 0.5f) * 0.3f, random.NextSingle() - 0.5f));
        }
        var filter = new QueryFilter(-1, TriggerMode.Global);
        var runs = new double[15];
        int hits = 0;
        long allocated = 0;
        for (int run = 0; run < runs.Length; run++)
        {
            hits = 0;
            allocated = GC.GetAllocatedBytesForCurrentThread();
            long start = Stopwatch.GetTimestamp();
            for (int i = 0; i < rays; i++)
            {
                if (PhysicsWorld.Default.Raycast(origins[i], directions[i], 100, filter, out _))
                    hits++;
            }
            runs[run] = Stopwatch.GetElapsedTime(start).TotalNanoseconds / rays;
            allocated = GC.GetAllocatedBytesForCurrentThread() - allocated;
        }
        Array.Sort(runs);
        Console.WriteLine($"physics: {rays} rays into 2,000 colliders: {runs[runs.Length / 2]:F0} ns a ray, {hits} hits, {allocated} bytes allocated");
        EngineObject.DestroyImmediate(root);
    }

    private static GameObject AddBox(GameObject root, Vector3 place, Vector3 size, bool isBody)
    {
        var box = new GameObject("box");
        box.Transform.SetParent(root.Transform);
        box.Transform.Position = place;
        box.AddComponent<BoxCollider>()!.Size = size;
        if (isBody)
            box.AddComponent<Rigidbody>();
        return box;
    }
}
