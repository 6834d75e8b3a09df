using System.Diagnostics;
using System.Globalization;
using Drovan.Rendering;
using Engine;
using Engine.Rendering;
using Silk.NET.OpenGL;

namespace Benchmarks;

/// <summary>
/// Separately moving lit cubes through the whole pipeline, from the scene's transforms to the window. With a number it
/// measures as the programs do that it is compared with, and prints their line:
/// name, cubes, frames, median ms, 95th percentile ms, processor ms and allocated bytes for each frame.
/// </summary>
internal static class CubesBenchmark
{
    private const int WarmUpFrames = 30;
    private const int Frames = 300;

    internal static int Run(string[] args)
    {
        if (Array.Find(args, static a => char.IsAsciiDigit(a[0])) is { } number)
            return Compare(int.Parse(number, CultureInfo.InvariantCulture), args.Contains("shadow"), Array.Find(args, static a => a.EndsWith(".png", StringComparison.Ordinal)));
        Console.WriteLine($"{"cubes",8} {"device",-8} {"median ms",10} {"processor ms",13} {"bytes",7} {"draws",6}");
        foreach (int count in (int[])[1000, 5000])
        {
            Report(count, "null", RunFrames(count, finish: null, drawn: null));
            using var window = OpenWindow();
            GL gl = GL.GetApi(window.GetProcAddress);
            Report(count, "window", RunFrames(count, gl.Finish, drawn: null));
            Graphics.Stop();
            Screen.Window = null;
        }
        return 0;
    }

    private static int Compare(int count, bool shadow, string? picture)
    {
        if (shadow)
        {
            Console.Error.WriteLine("ours: there are no shadows yet");
            return 1;
        }
        using var window = OpenWindow();
        GL gl = GL.GetApi(window.GetProcAddress);
        Result result = RunFrames(count, gl.Finish, () => SavePicture(picture));
        Console.Error.WriteLine($"ours: {gl.GetStringS(StringName.Renderer)}, GL {gl.GetStringS(StringName.Version)}");
        Console.WriteLine(string.Create(
            CultureInfo.InvariantCulture,
            $"ours {count} {Frames} {result.Median:F2} {result.Slow:F2} {result.Processor:F2} {result.Bytes}"));
        Graphics.Stop();
        return 0;
    }

    private readonly record struct Result(double Median, double Slow, double Processor, long Bytes, int Draws);

    private static GameWindow OpenWindow()
    {
        var window = new GameWindow(new WindowOptions { Title = "cubes", Width = CubesScene.Width, Height = CubesScene.Height });
        Screen.Window = window;
        window.SwapInterval = 0;
        Graphics.Start(window);
        return window;
    }

    /// <summary>A frame lasts from one end of all drawing to the next, so everything that the engine does counts.</summary>
    private static Result RunFrames(int count, Action? finish, Action? drawn)
    {
        GraphicsSettings.ColorSpace = ColorSpace.Gamma;
        AssetHandle<DrovanRenderPipelineAsset> asset = AssetSystem.LoadNow<DrovanRenderPipelineAsset>("RenderPipeline");
        GraphicsSettings.PipelineAsset = asset.Result ?? throw asset.Error!;
        if (finish is null)
        {
            Screen.SetResolution(CubesScene.Width, CubesScene.Height, FullScreenMode.Windowed, default);
            MainLoop.Add(LoopPhase.Render, RenderPipelineHost.RenderFrame);
        }
        using var scene = new CubesScene(count);

        var times = new double[Frames];
        long last = 0;
        long bytes = 0;
        TimeSpan processor = default;
        for (int frame = -WarmUpFrames; frame < Frames; frame++)
        {
            if (frame == 0)
            {
                processor = Environment.CpuUsage.TotalTime;
                bytes = GC.GetTotalAllocatedBytes(precise: true);
                last = Stopwatch.GetTimestamp();
            }
            Screen.Window?.ProcessEvents();
            scene.Move((frame + WarmUpFrames) / 60f);
            GraphicsDevice.Current.Statistics = default;
            MainLoop.RunFrame(1 / 60f);
            finish?.Invoke();
            long now = Stopwatch.GetTimestamp();
            if (frame >= 0)
                times[frame] = Stopwatch.GetElapsedTime(last, now).TotalMilliseconds;
            last = now;
        }
        processor = Environment.CpuUsage.TotalTime - processor;
        bytes = GC.GetTotalAllocatedBytes(precise: true) - bytes;
        int draws = GraphicsDevice.Current.Statistics.Draws;
        drawn?.Invoke();

        if (finish is null)
            MainLoop.Remove(LoopPhase.Render, RenderPipelineHost.RenderFrame);
        GraphicsSettings.PipelineAsset = null;
        RenderPipelineHost.Reset();
        asset.Release();
        Array.Sort(times);
        return new Result(times[Frames / 2], times[Frames * 95 / 100], processor.TotalMilliseconds / Frames, bytes / Frames, draws);
    }

    private static void Report(int count, string device, in Result result) => Console.WriteLine(string.Create(
        CultureInfo.InvariantCulture,
        $"{count,8} {device,-8} {result.Median,10:F2} {result.Processor,13:F2} {result.Bytes,7} {result.Draws,6}"));

    private static void SavePicture(string? path)
    {
        if (path is null)
            return;
        CommandBuffer commands = CommandBuffer.Get();
        commands.RequestAsyncReadback(BackBuffer.Texture, 0, readback =>
        {
            StbImageWriteSharp.StbImageWrite.stbi_flip_vertically_on_write(1);
            using FileStream file = File.Create(path);
            new StbImageWriteSharp.ImageWriter().WritePng(
                readback.GetData<byte>().ToArray(), readback.Width, readback.Height, StbImageWriteSharp.ColorComponents.RedGreenBlueAlpha, file);
        });
        commands.WaitAllAsyncReadbackRequests();
        Graphics.Execute(commands);
        commands.Release();
    }
}
