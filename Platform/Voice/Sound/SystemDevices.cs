using SoundEngine;

namespace Voice;

/// <summary>The machine's own devices, through the streams that the sound engine uses too.</summary>
internal sealed class SystemDevices : ISoundDevices
{
    public string[] ListMicrophones() => MicrophoneStream.StandInTone is null ? DeviceStream.List(recording: true) : ["Stand-in tone"];

    public string[] ListSpeakers() => DeviceStream.List(recording: false);

    public IMicrophone? OpenMicrophone(string? name) => MicrophoneStream.Open(name) is { } stream ? new Microphone(stream) : null;

    public ISpeaker? OpenSpeaker(string? name) => DeviceStream.TryOpenPlayback(1, name) is { } stream ? new Speaker(stream) : null;

    private sealed class Microphone(MicrophoneStream stream) : IMicrophone
    {
        public bool IsLost => stream.HasLostItsDevice;

        public int Read(Span<float> samples) => stream.Read(samples);

        public void Dispose() => stream.Dispose();
    }

    internal sealed class Speaker(DeviceStream stream) : ISpeaker
    {
        /// <summary>Queued beyond what the device takes at a time, in case the engine's thread is late.</summary>
        private const int Reserve = 10 * Samples.PerMillisecond;

        public bool IsLost => stream.HasLostItsDevice;

        public int Wanted => WantedBy(stream);

        internal static int WantedBy(DeviceStream stream) => stream.PeriodFrames + Reserve - stream.Queued;

        public void Write(ReadOnlySpan<float> samples) => stream.Write(samples);

        public void Dispose() => stream.Dispose();
    }
}
