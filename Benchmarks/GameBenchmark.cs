/*
 * Plays a demo of the game for 600 frames, then measures 600 more and prints medians for the whole
 * frame and its parts. Start brings the game up and runs it until its display exists; RunFrames
 * steps the main loop and can record times and bytes. It splits a frame by hanging a clock mark on
 * the phases listed in Parts, which must stand in the order in which the loop runs them.
 */
using System.Diagnostics;
using Device;
using Engine;
using Engine.Rendering;
using Tulk;

namespace Benchmarks;

/// <summary>
/// The game as it is played, with some 200 soldiers in the field, on a device that draws nothing: what a frame costs the
/// processor, and which part of the frame takes it. With the argument "window" it is really drawn. Other arguments are
/// options of the game, such as "level=0".
/// </summary>
internal static class GameBenchmark
{
    private const int WaveSize = 55; // two waves of both teams are in the field
    /// <summary>
    /// Start passes this to the game as an option, so that game and loop advance by the same time.
    /// </summary>
    internal const float Step = 1 / 60f;
    private const int Frames = 600;

    private static readonly (string Name, LoopPhase End)[] Parts =
    [
        ("input and loads", LoopPhase.EarlyUpdate),
        ("physics", LoopPhase.PhysicsStep),
        ("script and animation", LoopPhase.Animation),
        ("user interface", LoopPhase.PreRender),
        ("drawing", LoopPhase.Render),
        ("end of frame", LoopPhase.EndOfFrame),
    ];

    internal static void Run(string[] args)
    {
        bool hasDevice = args.Contains("window");
        using GameWindow? window = hasDevice ? CubesBenchmark.OpenWindow() : null;
        EngineBridge launcher = Start($"wave={WaveSize} {string.Join(' ', args)}", hasDevice);
        // No arrays, so nothing is recorded: 600 steps are ten seconds of play.
        RunFrames(600, null, null); // until the teams meet

        // One row for each part and a last one for the whole frame.
        var times = new double[Parts.Length + 1][];
        for (int i = 0; i < times.Length; i++)
            times[i] = new double[Frames];
        var bytes = new long[Frames];
        long allocated = GC.GetTotalAllocatedBytes(precise: true);
        RunFrames(Frames, times, bytes);
        allocated = GC.GetTotalAllocatedBytes(precise: true) - allocated;

        int soldiers = ObjectRegistry.All<GameObject>().Count(static o => o.Name.StartsWith("Soldier", StringComparison.Ordinal) && !o.IsTemplate);
        Console.WriteLine($"{soldiers} soldiers, median of {Frames} frames, {allocated / Frames:N0} bytes a frame");
        // After sorting, the middle is the median and the last item the largest frame.
        Array.Sort(bytes);
        Console.WriteLine($"  {bytes[Frames / 2]:N0} bytes in the median frame, {bytes[^1]:N0} in the one that sends a wave,"
            + $" none in {bytes.Count(0L)} frames");
        for (int i = 0; i < times.Length; i++)
        {
            Array.Sort(times[i]);
            Console.WriteLine($"  {(i < Parts.Length ? Parts[i].Name : "whole frame"),-20} {times[i][Frames / 2],6:0.00} ms");
        }
        EngineObject.DestroyImmediate(launcher.GameObject);
    }

    internal static EngineBridge Start(string options, bool hasDevice = false, int height = 360)
    {
        LocalDevice.Install();
        Voice.VoiceLibrary.Install();
        // Whole numbers: a height of 360 gives 360 * 16 / 9 = 640.
        Screen.SetResolution(height * 16 / 9, height, FullScreenMode.Windowed, default);
        GraphicsSettings.PipelineAsset = AssetSystem.LoadNow<RenderPipelineAsset>("RenderPipeline").Result;
        // With a device, OpenWindow has already started the graphics, so rendering is added by
        // hand only without one.
        if (!hasDevice)
            MainLoop.Add(LoopPhase.Render, RenderPipelineHost.RenderFrame);
        SceneManager.Load("launch");
        EngineBridge launcher = GameObject.Find("/Launcher")!.GetComponent<EngineBridge>()!;
        // Set after the scene has loaded, but before the first frame runs. The caller's options
        // come last.
        launcher.game_config = $"step={Step} seed=1 demo=1 {options}";
        while (GameObject.Find("Hud(Clone)") == null)
            MainLoop.RunFrame(Step);
        return launcher;
    }

    private static void RunFrames(int count, double[][]? times, long[]? bytes)
    {
        // Declared outside the loop because the marks share frame and last with it.
        int frame = 0;
        long last = 0;
        var marks = new Action[Parts.Length];
        for (int i = 0; i < marks.Length; i++)
        {
            // A copy for each mark. The marks would otherwise share i, which ends at 6, the row of
            // the whole frame.
            int part = i;
            marks[i] = () =>
            {
                long now = Stopwatch.GetTimestamp();
                // Adds the time since the previous mark, so a phase that ends more than once in a
                // frame is summed.
                if (times != null)
                    times[part][frame] += Stopwatch.GetElapsedTime(last, now).TotalMilliseconds;
                last = now;
            };
            MainLoop.Add(Parts[i].End, marks[i]);
        }
        for (; frame < count; frame++)
        {
            long allocated = GC.GetAllocatedBytesForCurrentThread();
            // The first part counts from the start of the frame.
            long start = last = Stopwatch.GetTimestamp();
            MainLoop.RunFrame(Step);
            if (times != null)
                times[^1][frame] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            // Without an array the right side is not evaluated.
            bytes?[frame] = GC.GetAllocatedBytesForCurrentThread() - allocated;
        }
        // Removes the very delegates that were added; left in place, they would still run in the
        // next call.
        for (int i = 0; i < marks.Length; i++)
            MainLoop.Remove(Parts[i].End, marks[i]);
    }
}
