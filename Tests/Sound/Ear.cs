using Engine;
using SoundEngine;

namespace Tests.Sound;

/// <summary>Runs frames and hears what they mix.</summary>
internal sealed class Ear : IDisposable
{
    private readonly List<float> _heard = [];
    private readonly ManualTime _time = new();

    internal Ear()
    {
        SoundOutput.Pump(3); // the test before may have left fades, and the limiter turned down
        SoundOutput.Mixed += Hear;
    }

    internal int FramesPerSecond { get; set; } = 50;

    /// <summary>Everything since the start.</summary>
    internal Heard All => new([.. _heard]);

    internal Heard Listen(double seconds)
    {
        int first = _heard.Count;
        for (int frame = 0; frame < Math.Round(seconds * FramesPerSecond); frame++)
        {
            _time.Advance(1.0 / FramesPerSecond);
            MainLoop.RunFrame(1f / FramesPerSecond);
        }
        return new Heard([.. _heard[first..]]);
    }

    /// <summary>A tenth of a second, after another in which changes arrive.</summary>
    internal Heard Settled()
    {
        Listen(0.1);
        return Listen(0.1);
    }

    /// <summary>Lets much game time pass in few frames, and in little time of the sound's own.</summary>
    internal void Skip(int gameSeconds)
    {
        Time.TimeScale = FramesPerSecond;
        Listen((double)gameSeconds / FramesPerSecond);
        Time.TimeScale = 1;
    }

    public void Dispose()
    {
        SoundOutput.Mixed -= Hear;
        Time.TimeScale = 1;
        _time.Dispose();
    }

    private void Hear(ReadOnlySpan<float> piece) => _heard.AddRange(piece);
}
