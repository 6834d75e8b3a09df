using Engine;

namespace SoundEngine;

/// <summary>What the default microphone hears, in one channel at 48 kHz. Several can be open at a time, each used by one thread.</summary>
public sealed class MicrophoneStream : IDisposable
{
    public const int SampleRate = Mixer.Rate;
    private const float ToneAmplitude = 0.5f;

    private readonly DeviceStream? _device;
    private readonly float _tone;
    private readonly Func<double> _clock;
    private readonly double _openedAt;
    private long _toneSamples;

    private MicrophoneStream(DeviceStream? device, float tone, Func<double> clock) =>
        (_device, _tone, _clock, _openedAt) = (device, tone, clock, clock());

    /// <summary>Hertz of a tone that streams opened from now on hear in place of the device; null for the device.</summary>
    public static float? StandInTone { get; set; }

    /// <inheritdoc cref="DeviceStream.HasLostItsDevice"/>
    public bool HasLostItsDevice => _device is { HasLostItsDevice: true };

    /// <summary>Null when there is no microphone, or no permission to use it.</summary>
    /// <param name="name">One of <see cref="DeviceStream.List"/>; any other means the default microphone.</param>
    /// <param name="clock">The seconds that a stand-in tone keeps step with; without it those of the <see cref="SteadyClock"/>.</param>
    public static MicrophoneStream? Open(string? name = null, Func<double>? clock = null)
    {
        clock ??= static () => (double)SteadyClock.Ticks / TimeSpan.TicksPerSecond;
        if (!Permissions.IsGranted(Permissions.Microphone))
            return null;
        if (StandInTone is { } tone)
            return new MicrophoneStream(null, tone, clock);
        return DeviceStream.OpenRecording(name) is { } device ? new MicrophoneStream(device, 0, clock) : null;
    }

    /// <summary>Takes what has been heard since the last time, as far as it fits, and answers the count. Never waits.</summary>
    public int Read(Span<float> samples)
    {
        if (_device is not null)
            return _device.Read(samples);
        long due = (long)Math.Round((_clock() - _openedAt) * SampleRate);
        int count = (int)Math.Clamp(due - _toneSamples, 0, samples.Length);
        for (int i = 0; i < count; i++)
            samples[i] = ToneAmplitude * (float)Math.Sin(Math.Tau * _tone * _toneSamples++ / SampleRate);
        return count;
    }

    /// <summary>While it rests, the device hears nothing.</summary>
    internal void SetResting(bool rests) => _device?.SetResting(rests);

    public void Dispose() => _device?.Dispose();
}
