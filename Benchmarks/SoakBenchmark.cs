using System.Text.RegularExpressions;
using Drovan.Rendering;
using Engine;
using Engine.Rendering;
using Ferrow;
using SoundEngine;
using Tulk;

namespace Benchmarks;

/// <summary>
/// Ten minutes of battles on the highest level, with their sound mixed, and what they leave behind. A minute's line counts
/// whoever is in the field just then; the lines for the start of each battle can be compared exactly. Arguments: a number for
/// other minutes, "window" to really draw, and options of the game. In its first minutes the process grows by the code that
/// the runtime compiles a second time; with DOTNET_TieredCompilation=0 it does not.
/// </summary>
internal static class SoakBenchmark
{
    /// <summary>About what a software driver draws of the highest level: ten minutes then take ten minutes or less.</summary>
    private const int DrawnFramesPerSecond = 10;
    private const int HighestLevel = 4;

    /// <summary>The passes that ran in the frames of the lines: they show that the level is at work, also when nothing is drawn.</summary>
    private static readonly SortedSet<string> Passes = [];
    private static readonly FrameGraphReport Report = new();

    /// <summary>Of the mix since the last line.</summary>
    private static float _peak;

    internal static void Run(string[] args)
    {
        int minutes = args.Select(static word => int.TryParse(word, out int number) ? number : 0).FirstOrDefault(static number => number > 0, 10);
        bool hasDevice = args.Contains("window");
        using GameWindow? window = hasDevice ? CubesBenchmark.OpenWindow() : null;
        float step = hasDevice ? 1f / DrawnFramesPerSecond : GameBenchmark.Step;
        int framesPerMinute = (int)MathF.Round(60 / step);
        EngineBridge launcher = GameBenchmark.Start($"level={HighestLevel} step={step} {string.Join(' ', args)}", hasDevice);
        SoundOutput.Mixed += Listen;
        ((DrovanRenderPipeline)RenderPipelineHost.Current!).FrameGraph.Report = Report;

        Console.WriteLine("           scene objects  all objects  handles  native values  voices  sound objects  sound peak"
            + "  texture bytes  managed bytes  process bytes");
        GameObject hero = FindHero();
        for (int frame = 1, battle = 1; frame <= minutes * framesPerMinute; frame++)
        {
            MainLoop.RunFrame(step);
            if (hero == null)
            {
                hero = FindHero();
                WriteLine($"battle {++battle}");
            }
            if (frame % framesPerMinute == 0)
                WriteLine($"minute {frame / framesPerMinute}");
        }
        Console.WriteLine("passes: " + string.Join(", ", Passes));
        EngineObject.DestroyImmediate(launcher.GameObject);
    }

    /// <summary>Each battle has its own.</summary>
    private static GameObject FindHero() => GameObject.Find("HeroBlue(Clone)")!;

    private static void Listen(ReadOnlySpan<float> mix)
    {
        foreach (float sample in mix)
            _peak = MathF.Max(_peak, MathF.Abs(sample));
    }

    private static void WriteLine(string moment)
    {
        int handles = Enumerable.Range(1, 100_000).Count(static handle => BindingObjectManager.Find(handle) != null);
        int nativeValues = DataLinkValue.Dump()?.Split('\n', StringSplitOptions.RemoveEmptyEntries).Length ?? 0;
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true); // gives free memory back to the system
        Console.WriteLine($"{moment,-9}  {ObjectRegistry.All<GameObject>().Count,13}  {ObjectRegistry.All<EngineObject>().Count,11}  {handles,7}"
            + $"  {nativeValues,13}  {SoundOutput.Mixer.VoiceCount,6}  {SoundSystem.ObjectCount,13}  {_peak,10:0.00}"
            + $"  {Texture.TotalMemory,13:N0}  {GC.GetTotalMemory(forceFullCollection: true),13:N0}  {Environment.WorkingSet,13:N0}");
        _peak = 0;
        Passes.UnionWith(Regex.Matches(Report.ToString(), @"\d  (.+): runs").Select(static match => match.Groups[1].Value));
    }
}
