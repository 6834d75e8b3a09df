/*
 * Times the main loop with crowds of 0, 100 and 10,000 figures and prints the best round for each
 * size. Run sets up screen, pipeline, camera and crowd once, then swaps the crowd's list and
 * rebuilds it before each call of Measure. The row for no figures shows what the frame costs
 * without a crowd.
 */
using System.Diagnostics;
using System.Globalization;
using Drovan.Rendering;
using Drovan.RenderPipeline.NPC;
using Engine;
using Engine.Rendering;

namespace Benchmarks;

/// <summary>What a crowd costs the processor in a frame, without a device: the same for few figures and for many.</summary>
internal static class CrowdBenchmark
{
    private const int Frames = 2000;
    private const int Rounds = 7;

    internal static void Run()
    {
        Screen.SetResolution(640, 360, FullScreenMode.Windowed, default);
        GraphicsSettings.PipelineAsset = AssetSystem.LoadNow<DrovanRenderPipelineAsset>("RenderPipeline").Result;
        MainLoop.Add(LoopPhase.Render, RenderPipelineHost.RenderFrame);
        new GameObject("camera", typeof(Camera)).Tag = "MainCamera";
        GpuDrivenNpc crowd = EngineObject.Instantiate(AssetSystem.LoadNow<GameObject>("Templates/Spectators").Result!).GetComponent<GpuDrivenNpc>()!;
        // Keeps the loaded list, since the crowd's own is replaced in each round.
        List<NpcData> routes = crowd.npcDatas!;

        // In turns, so that warming up and a busy machine count for all alike.
        int[] counts = [0, 100, 10_000];
        List<(double Microseconds, long Bytes, int Draws)>[] results = [.. counts.Select(static _ => new List<(double, long, int)>())];
        for (int round = 0; round < Rounds; round++)
        {
            for (int i = 0; i < counts.Length; i++)
            {
                // Repeats the loaded routes until the count is reached: with 3 routes, figure 7
                // takes route 1. At least one route must exist, or the remainder would divide by
                // zero.
                crowd.npcDatas = [.. Enumerable.Range(0, counts[i]).Select(figure => routes[figure % routes.Count])];
                crowd.Build();
                results[i].Add(Measure());
            }
        }

        Console.WriteLine(" figures  median µs a frame  bytes  draws");
        // Tuples compare by their first item, so Min picks the round with the lowest median and
        // takes bytes and draws from that same round.
        for (int i = 0; i < counts.Length; i++)
        {
            (double microseconds, long bytes, int draws) = results[i].Min(); // the round that others have disturbed least
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{counts[i],8} {microseconds,18:F1} {bytes,6} {draws,6}"));
        }
    }

    private static (double Microseconds, long Bytes, int Draws) Measure()
    {
        double[] times = new double[Frames];
        // The first frame after a rebuild runs before the counters start, so its one-time work is
        // not measured.
        MainLoop.RunFrame(1 / 60f);
        GraphicsDevice.Current.Statistics = default;
        long bytes = GC.GetAllocatedBytesForCurrentThread();
        for (int frame = 0; frame < Frames; frame++)
        {
            long start = Stopwatch.GetTimestamp();
            MainLoop.RunFrame(1 / 60f);
            times[frame] = Stopwatch.GetElapsedTime(start).TotalMicroseconds;
        }
        bytes = GC.GetAllocatedBytesForCurrentThread() - bytes;
        Array.Sort(times);
        // The median keeps single slow frames out of the result. Bytes and draws are averages in
        // whole numbers: fewer than 2,000 bytes over the 2,000 frames show as 0.
        return (times[Frames / 2], bytes / Frames, GraphicsDevice.Current.Statistics.Draws / Frames);
    }
}
