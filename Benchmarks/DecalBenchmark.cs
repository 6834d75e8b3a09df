/*
 * Lays out a field of decals and times the main loop under two ways of drawing them, one after the
 * other. Run builds the scene once and enables a technique by name; Measure then moves a tenth of
 * the decals in each frame and returns the median time with the averages of bytes and draws.
 */
using System.Diagnostics;
using System.Globalization;
using System.Numerics;
using Drovan.Rendering;
using Engine;
using Engine.Rendering;

namespace Benchmarks;

/// <summary>What 5,000 decals, 500 of them moving, cost the processor in a frame, without a device.</summary>
internal static class DecalBenchmark
{
    private const int Decals = 5000;
    private const int Moving = 500;
    private const int Frames = 3000;

    internal static void Run()
    {
        Screen.SetResolution(640, 360, FullScreenMode.Windowed, default);
        DrovanRenderPipelineAsset asset = AssetSystem.LoadNow<DrovanRenderPipelineAsset>("RenderPipeline").Result!;
        GraphicsSettings.PipelineAsset = asset;
        MainLoop.Add(LoopPhase.Render, RenderPipelineHost.RenderFrame);
        new GameObject("camera", typeof(Camera)).Transform.Position = new Vector3(50, 20, -60);
        var material = new Material(Shader.Find("Drovan/Decal")!);
        var decals = new Transform[Decals];
        for (int i = 0; i < Decals; i++)
        {
            DecalProjector projector = new GameObject("decal").AddComponent<DecalProjector>()!;
            projector.material = material;
            decals[i] = projector.Transform;
            // Rows of 100: decal 250 lies at x = 50, z = 2, and the field has 50 rows.
            decals[i].Position = new Vector3(i % 100, 0, i / 100);
        }
        MainLoop.RunFrame(1 / 60f);

        Console.WriteLine("technique                 median µs a frame  bytes  draws");
        // The type names serve both to find the feature and to label the row.
        foreach (string technique in (string[])[nameof(DBufferRenderFeature), nameof(ScreenSpaceDecalFeature)])
        {
            asset.rendererDataList[0]!.EnableRenderFeature(technique);
            Measure(decals); // warms up
            (double microseconds, long bytes, int draws) = Measure(decals);
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{technique,-24} {microseconds,18:F1} {bytes,6} {draws,6}"));
        }
    }

    private static (double Microseconds, long Bytes, int Draws) Measure(Transform[] decals)
    {
        double[] times = new double[Frames];
        // Cleared here, so that the draws of the warm-up call do not count.
        GraphicsDevice.Current.Statistics = default;
        long bytes = GC.GetTotalAllocatedBytes(precise: true);
        for (int frame = 0; frame < Frames; frame++)
        {
            long start = Stopwatch.GetTimestamp();
            // A step of 5000 / 500 = 10 picks decals 0, 10, 20 up to 4990, the same ones in each
            // frame. The moves lie inside the timed span.
            for (int i = 0; i < Decals; i += Decals / Moving)
                decals[i].Position = decals[i].Position with { Y = frame % 2 };
            MainLoop.RunFrame(1 / 60f);
            times[frame] = Stopwatch.GetElapsedTime(start).TotalMicroseconds;
        }
        // Counts what all threads allocated, and must be read before the sort and the return.
        bytes = GC.GetTotalAllocatedBytes(precise: true) - bytes;
        Array.Sort(times);
        return (times[Frames / 2], bytes / Frames, GraphicsDevice.Current.Statistics.Draws / Frames);
    }
}
