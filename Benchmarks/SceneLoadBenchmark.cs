using System.Diagnostics;
using Engine;
using Engine.Rendering;
using Engine.Rendering.OpenGL;
using Tests.Assets;

namespace Benchmarks;

/// <summary>
/// Loads and unloads a scene with 500 objects, 20 pictures of 512 x 512 pixels and 5 models of 10,000 triangles fifty
/// times: how long that takes, how long the longest frame meanwhile, and what stays in memory.
/// </summary>
/// <remarks>
/// Memory grows by some hundred KB with each worker thread that reads its first model, since the runtime keeps a buffer for
/// each; with DOTNET_ThreadPool_ForceMaxWorkerThreads=1 it stays the same from the tenth load on. On a busy machine the
/// worst frames are collections of garbage and waits for a processor: the loads themselves take 4 ms of a frame. Where a
/// software driver draws, set MALLOC_TOP_PAD_ as .ci/prepare does.
/// </remarks>
internal static class SceneLoadBenchmark
{
    private const int Rounds = 50;
    private const float FrameTime = 1 / 60f;

    internal static void Run()
    {
        string folder = Directory.CreateTempSubdirectory("content").FullName;
        LargeScene.Write(folder, pictureSize: 512, gridSize: 71);
        AssetSystem.Open(folder);
        MainLoop.Add(LoopPhase.Render, RenderPipelineHost.RenderFrame);
        try
        {
            Measure("without a device");
            using var window = new GameWindow(new WindowOptions { Width = 64, Height = 64, Offscreen = true });
            GraphicsDevice before = GraphicsDevice.Current;
            using var device = new OpenGLDevice(window.GetProcAddress);
            GraphicsDevice.Current = device;
            Measure("with OpenGL");
            GraphicsDevice.Current = before;
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    private static void Measure(string title)
    {
        var loads = new List<double>();
        var loadFrames = new List<double>();
        var unloadFrames = new List<double>();
        long early = 0;
        for (int round = 0; round < Rounds; round++)
        {
            if (round == 10)
                early = MemoryInUse();
            long start = Stopwatch.GetTimestamp();
            SceneOperation load = SceneManager.LoadAsync("large", LoadSceneMode.Additive)!;
            loadFrames.Add(LongestFrameUntil(load));
            loads.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            if (load.Scene.RootCount != LargeScene.Objects)
                throw load.Error ?? new InvalidOperationException("The scene is not whole.");
            unloadFrames.Add(LongestFrameUntil(SceneManager.UnloadAsync(load.Scene)!));
        }
        long late = MemoryInUse();

        Console.WriteLine($"{title}: load {Median(loads):N0} ms; longest frame of a load {Median(loadFrames):N1} ms, of an unload {Median(unloadFrames):N1} ms (medians; worst {loadFrames.Skip(5).Max():N1} and {unloadFrames.Skip(5).Max():N1})");
        Console.WriteLine($"    memory after 10 loads {early >> 10:N0} KB, after {Rounds} {late >> 10:N0} KB; textures on the device {Texture.TotalMemory >> 10:N0} KB");
    }

    /// <summary>Frames as a game has them: the loads go on while the program waits for the next one.</summary>
    private static double LongestFrameUntil(AsyncOperation operation)
    {
        double longest = 0;
        while (!operation.IsDone)
        {
            long start = Stopwatch.GetTimestamp();
            MainLoop.RunFrame(FrameTime);
            double time = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            longest = Math.Max(longest, time);
            Thread.Sleep(Math.Max(0, (int)(FrameTime * 1000 - time)));
        }
        return longest;
    }

    private static long MemoryInUse()
    {
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect();
        return GC.GetTotalMemory(forceFullCollection: true);
    }

    private static double Median(List<double> values) => values.Order().ElementAt(values.Count / 2);
}
