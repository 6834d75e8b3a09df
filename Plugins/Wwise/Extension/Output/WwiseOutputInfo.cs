using SoundEngine;

namespace Tulk.Audio;

/// <summary>An output of the sound engine, and what has been captured of it.</summary>
public sealed class WwiseOutputInfo(ulong outputID, string outputName, SpeakerLayout? channelConfig) : IDisposable
{
    private bool m_disposed;

    public ulong OutputID { get; private set; } = outputID;

    public string OutputName => outputName;

    public SpeakerLayout? ChannelConfig { get; private set; } = channelConfig;

    public bool IsCapturing { get; internal set; }

    /// <summary>Grows until it is taken. Null once the output has been released.</summary>
    public List<float>? CapturedAudioSamples { get; private set; } = [];

    public void Dispose()
    {
        if (m_disposed)
            return;
        m_disposed = true;
        (OutputID, IsCapturing, CapturedAudioSamples, ChannelConfig) = (0, false, null, null);
    }
}
