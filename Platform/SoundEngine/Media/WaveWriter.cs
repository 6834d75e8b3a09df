namespace SoundEngine;

/// <summary>Writes a WAV file of 16-bit samples. Disposing enters the sizes and closes the stream, which must be able to seek.</summary>
public sealed class WaveWriter : IDisposable
{
    private const int HeaderBytes = 44;
    private const int FormatBytes = 16;
    private const short Pcm = 1;

    private readonly BinaryWriter _writer;
    private readonly uint _channels;
    private readonly uint _sampleRate;
    private long _dataBytes;

    public WaveWriter(Stream stream, uint channels, uint sampleRate)
    {
        _writer = new BinaryWriter(stream);
        _channels = channels;
        _sampleRate = sampleRate;
        WriteHeader();
    }

    /// <summary>The channels of each frame in turn, from -1 to 1. What is no number becomes silence.</summary>
    public void Write(ReadOnlySpan<float> samples)
    {
        foreach (float sample in samples)
            _writer.Write(float.IsNaN(sample) ? (short)0 : (short)MathF.Round(Math.Clamp(sample, -1, 1) * short.MaxValue));
        _dataBytes += samples.Length * (long)sizeof(short);
    }

    public void Dispose()
    {
        using (_writer)
        {
            _writer.Seek(0, SeekOrigin.Begin);
            WriteHeader();
        }
    }

    private void WriteHeader()
    {
        uint dataBytes = (uint)Math.Min(_dataBytes, uint.MaxValue - HeaderBytes);
        _writer.Write("RIFF"u8);
        _writer.Write(dataBytes + HeaderBytes - 8);
        _writer.Write("WAVEfmt "u8);
        _writer.Write(FormatBytes);
        _writer.Write(Pcm);
        _writer.Write((short)_channels);
        _writer.Write(_sampleRate);
        _writer.Write(_sampleRate * _channels * sizeof(short));
        _writer.Write((short)(_channels * sizeof(short)));
        _writer.Write((short)16);
        _writer.Write("data"u8);
        _writer.Write(dataBytes);
    }
}
