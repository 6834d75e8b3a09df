using Engine;
using Engine.Rendering;
using Tulk;

namespace Benchmarks;

/// <summary>
/// With a quality level as argument: how many shader variants a battle still compiles after that level's warm-up. With a
/// folder after it (Assets/Quality): plays without a device, and writes what was used there as the level's collection.
/// </summary>
internal static class VariantsBenchmark
{
    /// <summary>Longer than a battle that plays itself, in frames that no effect is shorter than.</summary>
    private const float Seconds = 180, Step = 0.1f;

    internal static void Run(string[] args)
    {
        int level = args.Length > 0 ? int.Parse(args[0]) : 0;
        if (args is [_, var folder])
            Record(level, folder);
        else
            Count(level);
    }

    private static void Count(int level)
    {
        using GameWindow window = CubesBenchmark.OpenWindow();
        EngineBridge launcher = QualityBenchmark.StartBattle(level, hasDevice: true, height: 90, Step);
        int warm = GraphicsDevice.Current.Statistics.Compiles;
        Play();
        int later = GraphicsDevice.Current.Statistics.Compiles - warm;
        EngineObject.DestroyImmediate(launcher.GameObject);
        Graphics.Stop();
        Console.WriteLine($"Level {level}: {warm} variants up to the end of the warm-up, {later} more in {Seconds} seconds of battle");
    }

    private static void Record(int level, string folder)
    {
        EngineBridge launcher = QualityBenchmark.StartBattle(level, hasDevice: false, height: 720, Step);
        VariantRecorder recorder = ((NullDevice)GraphicsDevice.Current).Recorder = new VariantRecorder();
        Play();
        File.WriteAllText(Path.Combine(folder, $"variants-{level}.asset"), $$"""
            // Written by the benchmark "variants".
            {
              "class": "ShaderVariantCollection",
              "Variants": [
            {{string.Join(",\n", recorder.Entries.Select(Describe).Order(StringComparer.Ordinal))}}
              ]
            }

            """);
        EngineObject.DestroyImmediate(launcher.GameObject);
    }

    private static string Describe(ShaderVariantEntry entry)
    {
        string part = entry.Kernel.Length > 0 ? $"\"Kernel\": \"{entry.Kernel}\"" : $"\"Pass\": \"{entry.Pass}\"";
        return $$"""    { "Shader": "{{entry.Shader}}", {{part}}, "Keywords": [{{string.Join(", ", entry.Keywords.Select(static name => $"\"{name}\""))}}] }""";
    }

    private static void Play()
    {
        for (int frame = 0; frame < Seconds / Step; frame++)
            MainLoop.RunFrame(Step);
    }
}
