using Engine;

namespace SoundEngine;

/// <summary>What the default microphone hears, in one channel at 48 kHz. Several can be open at a time, each used by one thread.</summary>
public sealed class MicrophoneStream : IDisposable
{
    public const int SampleRate = Mixer.Rate;
    private const float ToneAmplitude = 0.5f;

    private readonly DeviceStream? _device;
    private readonly float _tone;
    private readonly long _openedAt = SteadyClock.Ticks;
    private long _toneSamples;

    private MicrophoneStream(DeviceStream? device, float tone) => (_device, _tone) = (device, tone);

    /// <summary>
    /// Hertz of a tone that streams opened from now on hear in place of the device, at the pace of the
    /// <see cref="SteadyClock"/>; null for the device.
    /// </summary>
    public static float? StandInTone { get; set; }

    /// <inheritdoc cref="DeviceStream.HasLostItsDevice"/>
    public bool HasLostItsDevice => _device is { HasLostItsDevice: true };

    /// <summary>Null when there is no microphone, or no permission to use it.</summary>
    /// <param name="name">One of <see cref="DeviceStream.List"/>; any other means the default microphone.</param>
    public static MicrophoneStream? Open(string? name = null)
    {
        if (!Permissions.IsGranted(Permissions.Microphone))
            return null;
        if (StandInTone is { } tone)
            return new MicrophoneStream(null, tone);
        return DeviceStream.OpenRecording(name) is { } device ? new MicrophoneStream(device, 0) : null;
    }

    /// <summary>Takes what has been heard since the last time, as far as it fits, and answers the count. Never waits.</summary>
    public int Read(Span<float> samples)
    {
        if (_device is not null)
            return _device.Read(samples);
        long due = (SteadyClock.Ticks - _openedAt) * SampleRate / TimeSpan.TicksPerSecond;
        int count = (int)Math.Clamp(due - _toneSamples, 0, samples.Length);
        for (int i = 0; i < count; i++)
            samples[i] = ToneAmplitude * (float)Math.Sin(Math.Tau * _tone * _toneSamples++ / SampleRate);
        return count;
    }

    public void Dispose() => _device?.Dispose();
}
