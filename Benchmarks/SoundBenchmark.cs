using System.Numerics;
using Engine;
using SoundEngine;
using Tulk;
using Tulk.Audio;

namespace Benchmarks;

/// <summary>
/// A second of 128 looping voices that all move in each of its 60 frames: the managers' ticks, the commits and the mix,
/// on one thread. 10,000,000 ns are 1 % of a core. The media has another rate than the mixer, which is the dearer case.
/// </summary>
internal static class SoundBenchmark
{
    private const int Voices = 128;
    private const int FramesPerSecond = 60;

    internal static void Run()
    {
        Device.LocalDevice.Install();
        WwiseAudioManager audio = WwiseAudioManager.Instance;
        audio.PrintLogImplement = static _ => { };
        audio.Init(AssetSystem.LoadNow<SoundSettings>(EngineConfig.audio_settings).Result,
            AssetSystem.LoadNow<WwiseBanksManifest>(EngineConfig.audio_manifest).Result);
        audio.StopMusic();
        Transform[] emitters = [.. Enumerable.Range(0, Voices).Select(static _ => new GameObject().Transform)];
        for (int i = 0; i < Voices; i++)
            audio.PlaySound("River", emitters[i].GameObject, seekTime: 40 * i);

        float time = 0;
        Measure.Report($"a second of {Voices} moving voices", 1, () =>
        {
            for (int frame = 0; frame < FramesPerSecond; frame++, time += 1f / FramesPerSecond)
            {
                for (int i = 0; i < Voices; i++)
                    emitters[i].Position = new Vector3(MathF.Sin(time + i), 0, MathF.Cos(time + i)) * (2 + i / 8f);
                audio.Tick();
                MainLoop.RunFrame(1f / FramesPerSecond);
            }
        });
        Console.WriteLine($"voices in the mixer: {SoundOutput.Mixer.VoiceCount}");
    }
}
