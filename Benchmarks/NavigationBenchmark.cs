/*
 * Times path queries and moving agents on a generated ground. Run builds the ground, measures
 * single paths through the local function FindPaths, and then adds the agents and measures frames
 * of the main loop. One random generator serves the ground, the paths and the agents, so each draw
 * shifts the points that come after it.
 */
using System.Diagnostics;
using System.Numerics;
using Engine;
using Engine.Navigation;
using Tests.Paths;

namespace Benchmarks;

/// <summary>Paths over 5,000 polygons with holes between them, and 500 agents that walk there from one place to the next.</summary>
internal static class NavigationBenchmark
{
    internal static void Run()
    {
        var random = new Random(1);
        bool[,] open = Ground.RandomCells(random, 77, holes: 0.15);
        using Ground ground = Ground.OfCells(open);
        Console.WriteLine($"{NavWorld.SlotCount} polygons");

        var path = new NavMeshPath();
        // An odd count has a true middle: the median is element 1000 of 2001. The measured batches
        // fill just the first 200 places; the later full pass overwrites them all.
        var times = new double[2001];
        Measure.Report("a path, mean", 200, () => FindPaths(200));
        FindPaths(times.Length);
        Console.WriteLine($"a path, median {times.Order().ElementAt(times.Length / 2):N0} ns");

        NavMeshAgent[] agents = [.. Enumerable.Range(0, 500).Select(_ => ground.AddAgent(Ground.RandomPoint(random, open)))];
        Measure.Report("a frame of 500 agents", 10, () =>
        {
            foreach (NavMeshAgent agent in agents)
            {
                // An agent that has arrived gets its next goal before the next ten frames, so the
                // crowd keeps walking. One whose path is still being worked out is left alone.
                if (!agent.HasPath && !agent.PathPending)
                    agent.SetDestination(Ground.RandomPoint(random, open));
            }
            for (int frame = 0; frame < 10; frame++)
                MainLoop.RunFrame(1 / 60f);
        });

        void FindPaths(int count)
        {
            // The tuple is evaluated from left to right, so the clock starts after both points are
            // drawn. The mean from Measure includes the drawing, the median does not.
            for (int i = 0; i < count; i++)
            {
                (Vector3 from, Vector3 to, long start) = (Ground.RandomPoint(random, open), Ground.RandomPoint(random, open), Stopwatch.GetTimestamp());
                NavMesh.CalculatePath(from, to, new NavMeshQueryFilter(NavMesh.AllAreas), path);
                times[i] = Stopwatch.GetElapsedTime(start).TotalNanoseconds;
            }
        }
    }
}
