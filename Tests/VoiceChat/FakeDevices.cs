using System.Diagnostics;
using Voice;

namespace Tests.VoiceChat;

/// <summary>Devices that a test plugs in and out. They run in real time: microphones hear a tone, speakers keep what they play.</summary>
internal sealed class FakeDevices : ISoundDevices
{
    internal const float Hertz = 300;

    private readonly List<float> _played = [];

    internal string[] Microphones { get; set; } = ["Desk"];

    internal string[] Speakers { get; set; } = ["Box"];

    /// <summary>The devices are listed and open, but neither give nor take samples.</summary>
    internal bool AreStalled { get; set; }

    /// <summary>The device that is open, or null.</summary>
    internal string? OpenedMicrophone { get; private set; }

    /// <inheritdoc cref="OpenedMicrophone"/>
    internal string? OpenedSpeaker { get; private set; }

    public string[] ListMicrophones() => Microphones;

    public string[] ListSpeakers() => Speakers;

    public IMicrophone OpenMicrophone(string? name)
    {
        OpenedMicrophone = name ?? "default";
        return new Stream(this, () => OpenedMicrophone = null);
    }

    public ISpeaker OpenSpeaker(string? name)
    {
        OpenedSpeaker = name ?? "default";
        return new Stream(this, () => OpenedSpeaker = null);
    }

    /// <summary>Waits until the speaker has played so much more, and answers that.</summary>
    internal short[] Listen(int milliseconds)
    {
        lock (_played)
            _played.Clear();
        VoiceTest.Until(() => _played.Count >= milliseconds * Samples.PerMillisecond, "The speaker is not fed.");
        lock (_played)
            return [.. _played.Select(Samples.ToWhole)];
    }

    private sealed class Stream(FakeDevices devices, Action closed) : IMicrophone, ISpeaker
    {
        private readonly long _openedAt = Stopwatch.GetTimestamp();
        private long _done;

        public int Wanted => devices.AreStalled ? 0 : (int)(Stopwatch.GetElapsedTime(_openedAt).TotalSeconds * Samples.Rate - _done);

        public int Read(Span<float> samples)
        {
            int count = Wanted >= Samples.PerMillisecond ? Math.Min(Wanted, samples.Length) : 0;
            for (int i = 0; i < count; i++)
                samples[i] = 0.5f * (float)Math.Sin(Math.Tau * Hertz * _done++ / Samples.Rate);
            return count;
        }

        public void Write(ReadOnlySpan<float> samples)
        {
            _done += samples.Length;
            lock (devices._played)
                devices._played.AddRange(samples);
        }

        public void Dispose() => closed();
    }
}
