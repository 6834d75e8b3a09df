/*
 * Starts a battle of the game in a window and goes through its quality levels while it plays. Run
 * then takes one of two ways: MeasureLevels gives frame and processor times for each level, and
 * Soak switches levels over and over and prints memory figures. Both change the level with
 * SetLevel and advance the game with MedianFrame. The launcher is destroyed before the graphics
 * stop, and the window is disposed last.
 */
using System.Diagnostics;
using Drovan;
using Engine;
using Engine.Rendering;
using Tulk;
using Tulk.Impl;

namespace Benchmarks;

/// <summary>
/// The game, really drawn, at each quality level. Arguments: "720" for the larger picture, "soak" to step through the levels
/// a hundred times and watch memory, and a folder that gets a picture of each level.
/// </summary>
internal static class QualityBenchmark
{
    private const int LevelCount = 5;
    private const float Step = 1 / 60f;
    private const int Frames = 30;

    internal static void Run(string[] args)
    {
        using GameWindow window = CubesBenchmark.OpenWindow();
        EngineBridge launcher = StartBattle(0, hasDevice: true, args.Contains("720") ? 720 : 360);
        for (int frame = 0; frame < 240; frame++) // until the teams meet
            MainLoop.RunFrame(Step);

        // The first argument that is an existing folder gets the pictures. A folder that does not
        // exist is not created, and then no pictures are saved.
        if (args.Contains("soak"))
            Soak();
        else
            MeasureLevels(args.FirstOrDefault(Directory.Exists));
        EngineObject.DestroyImmediate(launcher.GameObject);
        Graphics.Stop();
    }

    /// <summary>The game sets the level and warms its shaders up.</summary>
    internal static EngineBridge StartBattle(int level, bool hasDevice, int height, float step = Step) =>
        GameBenchmark.Start($"level={level} step={step}", hasDevice, height);

    /// <summary>
    /// Needs the game's settings object, so the battle must have been started before.
    /// </summary>
    private static void SetLevel(int level) => QualitySettingsImpl.scalability_settings!.SetQualityLevel(ScalabilitySettings.GetDevicePlatform(), level);

    private static void MeasureLevels(string? pictures)
    {
        var lines = new List<string> { $"{Screen.Width} x {Screen.Height}, median of {Frames} frames", "level  frame  processor time of all threads" };
        for (int level = 0; level < LevelCount; level++)
        {
            SetLevel(level);
            // These ten frames are run for their effect and their time is dropped; the processor
            // time is read after them.
            MedianFrame(10); // shaders are compiled
            TimeSpan used = Environment.CpuUsage.TotalTime;
            double median = MedianFrame(Frames);
            // Processor time adds up all threads, so it can exceed the frame time: 600 ms over 30
            // frames are 20 ms a frame. It is read before the picture is saved, which therefore
            // does not count.
            lines.Add($"{level,5}  {median,5:0.0} ms  {(Environment.CpuUsage.TotalTime - used).TotalMilliseconds / Frames,6:0.0} ms");
            if (pictures is not null)
                PictureFile.Save(BackBuffer.Texture, Path.Combine(pictures, $"level-{level}.png"));
        }
        lines.ForEach(Console.WriteLine);
    }

    private static void Soak()
    {
        var lines = new List<string> { "round  all objects  texture bytes  managed bytes  process bytes" };
        for (int round = 1; round <= 100; round++)
        {
            for (int level = 0; level < LevelCount; level++)
            {
                SetLevel(level);
                MedianFrame(1);
            }
            // Ten lines in all, each taken at the last level, so the figures can be compared; one
            // that keeps rising shows something that is not given back.
            if (round % 10 == 0)
            {
                lines.Add($"{round,5}  {ObjectRegistry.All<EngineObject>().Count,11}  {Texture.TotalMemory,13:N0}"
                    + $"  {GC.GetTotalMemory(forceFullCollection: true),13:N0}  {Environment.WorkingSet,13:N0}");
            }
        }
        lines.ForEach(Console.WriteLine);
    }

    /// <summary>
    /// Finish is inside the timed part, so waiting for the device counts. The count must be at
    /// least 1; for an even one the upper middle is returned, such as element 15 of 30.
    /// </summary>
    private static double MedianFrame(int count)
    {
        var times = new double[count];
        for (int i = 0; i < count; i++)
        {
            long start = Stopwatch.GetTimestamp();
            MainLoop.RunFrame(Step);
            GraphicsDevice.Current.Finish();
            times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        Array.Sort(times);
        return times[count / 2];
    }
}
