/*
 * Compares frames with and without particles to show what simulating and drawing them costs. Run
 * times an empty scene first, then makes the systems, lets them fill up and measures again, once
 * with the main loop alone and once with rendering too. RunFrame is the whole frame, and
 * MakeSystem sets up one system of the grid.
 */
using System.Numerics;
using Drovan.Rendering;
using Engine;
using Engine.Rendering;

namespace Benchmarks;

/// <summary>
/// Whole frames of the shipped pipeline on the null device, with 50,000 particles in 100 systems before the camera. They
/// are born and die all the time, fall, fade and grow.
/// </summary>
internal static class ParticleBenchmark
{
    private const int Systems = 100;
    private const int ParticlesEach = 500;

    internal static void Run()
    {
        GraphicsSettings.PipelineAsset = AssetSystem.LoadNow<DrovanRenderPipelineAsset>("RenderPipeline").Result;
        new GameObject("camera").AddComponent<Camera>()!.Transform.Position = new Vector3(0, 0, -60);
        Measure.Report("frame without particles", 1, RunFrame);

        ParticleSystem[] systems = [.. Enumerable.Range(0, Systems).Select(MakeSystem)];
        // 300 frames are 5 seconds, twice the longest lifetime of 2.5, so births and deaths have
        // settled before the timing.
        for (int frame = 0; frame < 300; frame++)
            RunFrame();
        Measure.Report("simulated", 1, static () => MainLoop.RunFrame(1 / 60f));
        Measure.Report("simulated, sorted and drawn", 1, RunFrame);
        // Cleared so that the printed draws are those of the single frame that follows.
        GraphicsDevice.Current.Statistics = default;
        RunFrame();
        Console.WriteLine($"{systems.Sum(static s => s.ParticleCount):N0} particles, {GraphicsDevice.Current.Statistics.Draws} draws");
    }

    private static void RunFrame()
    {
        MainLoop.RunFrame(1 / 60f);
        RenderPipelineHost.RenderFrame();
    }

    private static ParticleSystem MakeSystem(int index)
    {
        ParticleSystem system = new GameObject("particles").AddComponent<ParticleSystem>()!;
        // A grid of ten by ten, 4 apart: index 37 stands at x = 7 * 4 - 20 = 8 and y = 3 * 4 - 20
        // = -8.
        system.Transform.Position = new Vector3(index % 10 * 4 - 20, index / 10 * 4 - 20, 0);
        system.Main = new MainModule
        {
            MaxParticles = ParticlesEach,
            StartLifetime = new ParticleCurve(1.5f, 2.5f),
            StartSpeed = new ParticleCurve(1, 3),
            StartRotation = new ParticleCurve(0, 360),
            GravityModifier = 0.2f,
            SimulationSpace = index % 2 == 0 ? ParticleSimulationSpace.World : ParticleSimulationSpace.Local,
        };
        // 1,000 births a second against about 250 deaths, as 500 particles live 2 seconds on
        // average.
        system.Emission.RateOverTime = ParticlesEach * 2; // more than die, so that the limit holds their number
        system.OverLifetime.Color = new Gradient { AlphaKeys = [new(1, 0), new(0, 1)] };
        system.OverLifetime.Size = AnimationCurve.Linear(0, 0.2f, 1, 1);
        return system;
    }
}
