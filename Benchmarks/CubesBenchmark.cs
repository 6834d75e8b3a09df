using System.Diagnostics;
using System.Globalization;
using Drovan.Rendering;
using Engine;
using Engine.Rendering;

namespace Benchmarks;

/// <summary>
/// Separately moving lit cubes through the whole engine, from their transforms to the window.
/// </summary>
/// <remarks>
/// Without arguments: a table for 1,000 and 5,000 cubes, with and without a device. With a number it measures so many
/// and prints one line: name, cubes, frames, median ms, 95th percentile ms, processor ms and allocated bytes a frame. More
/// arguments: "null" draws without a device, "plain" without the render pipeline, "direct" with the pipeline but straight
/// into the back buffer, "shadow" with the sun's shadows, and a name that ends in .png gets the last picture.
/// </remarks>
internal static class CubesBenchmark
{
    private const int WarmUpFrames = 30;
    private const int Frames = 300;

    private enum Way
    {
        Pipeline,
        Direct,
        Plain,
    }

    private readonly record struct Result(double Median, double Slow, double Processor, long Bytes, int Draws);

    internal static void Run(string[] arguments)
    {
        GraphicsSettings.ColorSpace = ColorSpace.Gamma;
        DrovanRenderPipeline.use32Depth = false; // the plainest frame: 24 bits of depth, and no smoothing
        if (!Array.Exists(arguments, static a => char.IsAsciiDigit(a[0])))
        {
            PrintTable();
            return;
        }
        int count = int.Parse(Array.Find(arguments, static a => char.IsAsciiDigit(a[0]))!, CultureInfo.InvariantCulture);
        Way way = arguments.Contains("plain") ? Way.Plain : arguments.Contains("direct") ? Way.Direct : Way.Pipeline;
        string name = way == Way.Pipeline ? "ours" : $"ours-{way}".ToLowerInvariant();
        bool hasShadows = arguments.Contains("shadow") && way != Way.Plain;
        if (hasShadows)
            name += "+shadow";
        Result result = Measure(
            count, !arguments.Contains("null"), way, hasShadows,
            Array.Find(arguments, static a => a.EndsWith(".png", StringComparison.Ordinal)));
        Console.WriteLine(string.Create(
            CultureInfo.InvariantCulture,
            $"{name} {count} {Frames} {result.Median:F2} {result.Slow:F2} {result.Processor:F2} {result.Bytes}"));
    }

    private static void PrintTable()
    {
        Console.WriteLine("   cubes  device   median ms  processor ms   bytes  draws");
        foreach (int count in (int[])[1000, 5000])
        {
            foreach (bool hasDevice in (bool[])[false, true])
            {
                Result result = Measure(count, hasDevice, Way.Pipeline, hasShadows: false, picture: null);
                Console.WriteLine(string.Create(
                    CultureInfo.InvariantCulture,
                    $"{count,8}  {(hasDevice ? "window" : "null"),-6} {result.Median,11:F2} {result.Processor,13:F2} {result.Bytes,7} {result.Draws,6}"));
            }
        }
    }

    internal static DrovanRenderPipelineAsset LoadPipeline()
    {
        AssetHandle<DrovanRenderPipelineAsset> asset = AssetSystem.LoadNow<DrovanRenderPipelineAsset>("RenderPipeline");
        DrovanRenderPipelineAsset pipeline = asset.Result ?? throw asset.Error!;
        pipeline.rendererDataList[0]!.AAMethod = AntiAliasingMethod.None;
        return pipeline;
    }

    /// <summary>The camera gets no target of its own, which saves a copy of the picture. Lamps and decals cannot be had so.</summary>
    private static void DrawIntoBackBuffer(DrovanRenderPipelineAsset pipeline)
    {
        pipeline.enableOnlyBackBuffer = true;
        FrameGraphRendererData renderer = pipeline.rendererDataList[0]!;
        foreach (FrameGraphRenderFeature feature in renderer.renderFeatures.OfType<FrameGraphRenderFeature>().Where(static f => !f.supportOnlyBackBuffer))
            renderer.DisableRenderFeature(feature);
    }

    /// <summary>One map of 1024 that reaches over the whole ground, filtered over 3 by 3 texels.</summary>
    private static void SwitchOnShadows(DrovanRenderPipelineAsset pipeline, Light sun)
    {
        sun.Shadows = LightShadows.Soft;
        sun.GetDrovanAdditionalLightData().softShadowQuality = SoftShadowQuality.Low;
        pipeline.maxShadowCascades = 1;
        pipeline.maxShadowMapResolution = ShadowMapResolution._1024;
        pipeline.maxShadowDistance = 150;
        pipeline.MainLightShadowCascadeBorder = 0;
        FrameGraphRendererData renderer = pipeline.rendererDataList[0]!;
        renderer.EnableRenderFeature(renderer.renderFeatures.OfType<MainLightShadowFeature>().Single());
    }

    private static Result Measure(int count, bool hasDevice, Way way, bool hasShadows, string? picture)
    {
        using GameWindow? window = hasDevice ? OpenWindow() : null;
        if (window is null)
        {
            Screen.SetResolution(CubesScene.Width, CubesScene.Height, FullScreenMode.Windowed, default);
            MainLoop.Add(LoopPhase.Render, RenderPipelineHost.RenderFrame);
        }
        GraphicsSettings.PipelineAsset = way == Way.Plain ? new PlainPipelineAsset() : LoadPipeline();
        if (way == Way.Direct)
            DrawIntoBackBuffer(DrovanRenderPipeline.asset!);
        using var scene = new CubesScene(count);
        if (hasShadows)
            SwitchOnShadows(DrovanRenderPipeline.asset!, scene.Sun);
        Result result = RunFrames(scene, window);
        if (hasDevice)
            Console.Error.WriteLine($"ours: {GraphicsCapabilities.Current.DeviceName}, GL {GraphicsCapabilities.Current.Version}");
        if (picture is not null)
            PictureFile.Save(BackBuffer.Texture, picture);

        GraphicsSettings.PipelineAsset = null;
        RenderPipelineHost.Reset();
        MainLoop.Remove(LoopPhase.Render, RenderPipelineHost.RenderFrame);
        Graphics.Stop();
        Screen.Window = null;
        return result;
    }

    internal static GameWindow OpenWindow()
    {
        var window = new GameWindow(new WindowOptions { Title = "cubes", Width = CubesScene.Width, Height = CubesScene.Height, Offscreen = Environment.GetEnvironmentVariable("DISPLAY") is null });
        Screen.Window = window;
        window.SwapInterval = 0;
        Graphics.Start(window);
        return window;
    }

    /// <summary>A frame lasts from one end of all drawing to the next, so everything that the engine does counts.</summary>
    private static Result RunFrames(CubesScene scene, GameWindow? window)
    {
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
                GraphicsDevice.Current.Statistics = default;
            }
            window?.ProcessEvents();
            scene.Move((frame + WarmUpFrames) / 60f);
            MainLoop.RunFrame(1 / 60f);
            GraphicsDevice.Current.Finish();
            long now = Stopwatch.GetTimestamp();
            if (frame >= 0)
                times[frame] = Stopwatch.GetElapsedTime(last, now).TotalMilliseconds;
            last = now;
        }
        processor = Environment.CpuUsage.TotalTime - processor;
        bytes = GC.GetTotalAllocatedBytes(precise: true) - bytes;
        Array.Sort(times);
        return new Result(
            times[Frames / 2], times[Frames * 95 / 100], processor.TotalMilliseconds / Frames, bytes / Frames,
            GraphicsDevice.Current.Statistics.Draws / Frames);
    }
}
