using System.Collections.Concurrent;
using System.Diagnostics;
using kelprtc;
using SoundEngine;
using Tests.VoiceChat;
using Voice;

namespace Benchmarks;

/// <summary>
/// From mouth to ear: clicks go into one member's microphone and are looked for in the other's sound stream. Counted
/// are the microphone's period, framing, the socket, the jitter buffer and the stream's queue; not what the hardware adds.
/// </summary>
internal static class VoiceBenchmark
{
    private const int Clicks = 60;

    /// <summary>Not a multiple of a frame or a period, so that clicks fall anywhere in both.</summary>
    private const int SamplesBetweenClicks = 12007;

    internal static void Run()
    {
        var devices = new ClickDevices();
        VoiceLibrary.Install();
        VoiceLibrary.Devices = devices;
        KelpRTCLog.Level = LogLevel.Warning;
        string appId = Guid.NewGuid().ToString();
        using Member mouth = new(appId, "hall"), ear = new(appId, "hall");
        RTCGameRoomCXXBridge.EnableSpeakerphone(mouth.Room, false);
        mouth.Join("mouth");
        ear.Join("ear");
        RTCGameRoomCXXBridge.EnableMicrophone(mouth.Room, true);

        Thread.Sleep(TimeSpan.FromSeconds(2));
        devices.Delays.Clear();
        long allocated = GC.GetTotalAllocatedBytes(precise: true);
        var length = TimeSpan.FromSeconds((double)Clicks * SamplesBetweenClicks / Samples.Rate);
        Thread.Sleep(length);
        allocated = GC.GetTotalAllocatedBytes(precise: true) - allocated;

        double[] delays = [.. devices.Delays.Order()];
        Console.WriteLine($"mouth to ear: median {delays[delays.Length / 2]:N0} ms, worst {delays[^1]:N0} ms (goal: under 100)");
        Console.WriteLine($"{delays.Length} of {Clicks} clicks heard; both members allocate {allocated / length.TotalSeconds:N0} bytes a second");
    }

    private sealed class ClickDevices : ISoundDevices, IMicrophone, ISpeaker
    {
        /// <summary>What a microphone hands over at a time.</summary>
        private const int Period = 1024;

        private readonly DeviceStream _stream = DeviceStream.OpenPlayback(1) ?? throw new InvalidOperationException("No sound stream.");
        private readonly Stopwatch _clock = Stopwatch.StartNew();
        private long? _recorded;

        internal ConcurrentQueue<double> Delays { get; } = new();

        public int Wanted => SystemDevices.Speaker.WantedBy(_stream);

        private long Now => (long)(_clock.Elapsed.TotalSeconds * Samples.Rate);

        public string[] ListMicrophones() => ["Clicks"];

        public string[] ListSpeakers() => ["Stream"];

        public IMicrophone OpenMicrophone(string? name) => this;

        public ISpeaker OpenSpeaker(string? name) => this;

        /// <summary>A click's height tells its number.</summary>
        public int Read(Span<float> samples)
        {
            long end = Now / Period * Period, next = _recorded ?? end;
            int count = (int)Math.Min(end - next, samples.Length);
            for (int i = 0; i < count; i++, next++)
                samples[i] = next % SamplesBetweenClicks == 0 ? Samples.FromWhole((short)(next / SamplesBetweenClicks)) : 0;
            _recorded = next;
            return count;
        }

        public void Write(ReadOnlySpan<float> samples)
        {
            if (samples.IndexOfAnyExcept(0f) is >= 0 and int place)
            {
                long spoken = (long)Samples.ToWhole(samples[place]) * SamplesBetweenClicks;
                Delays.Enqueue((double)(Now + _stream.Queued + place - spoken) / Samples.PerMillisecond);
            }
            _stream.Write(samples);
        }

        public void Dispose()
        {
        }
    }
}
