namespace SoundEngine;

/// <summary>Writes the mix of every frame to a WAV file until it is disposed. For runs without a sound device.</summary>
public sealed class SoundRecording : IDisposable
{
    private readonly WaveWriter _writer;

    /// <param name="file">Closed with the recording.</param>
    public SoundRecording(Stream file)
    {
        _writer = new WaveWriter(file, SoundOutput.Channels, SoundOutput.SampleRate);
        SoundOutput.Mixed += _writer.Write;
    }

    public void Dispose()
    {
        SoundOutput.Mixed -= _writer.Write;
        _writer.Dispose();
    }
}
