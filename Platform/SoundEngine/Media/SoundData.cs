namespace SoundEngine;

/// <summary>
/// The samples of a media file. Its form and length are checked at once; compressed sound is then decoded in the
/// background, and can be played as far as that has got. Of more than two channels the first two are kept.
/// </summary>
internal sealed class SoundData
{
    internal const int LowestRate = 1000;
    internal const int HighestRate = 384000;
    private const int LongestSeconds = 3600;

    private volatile int _decodedFrames;
    private long _framesToSkip;

    /// <param name="skipped">How many frames the decoder gives before the first that counts.</param>
    /// <exception cref="InvalidDataException">The numbers are those of no sound that can be played.</exception>
    internal SoundData(int channels, int rate, long frames, long skipped = 0)
    {
        if (channels < 1 || rate is < LowestRate or > HighestRate || frames < 1 || frames > (long)Math.Min(rate, Mixer.Rate) * LongestSeconds)
            throw new InvalidDataException($"{frames} frames of {channels} channels at {rate} Hz cannot be played");
        _framesToSkip = skipped;
        Channels = channels;
        Rate = rate;
        Left = new float[frames];
        Right = channels > 1 ? new float[frames] : null;
    }

    /// <summary>Of the file.</summary>
    internal int Channels { get; }

    internal int Rate { get; }

    internal float[] Left { get; }

    /// <summary>Null for mono.</summary>
    internal float[]? Right { get; }

    internal int Frames => Left.Length;

    internal double Seconds => (double)Frames / Rate;

    internal int DecodedFrames => _decodedFrames;

    /// <summary>Never fails: see <see cref="Error"/>.</summary>
    internal Task Decoding { get; private set; } = Task.CompletedTask;

    /// <summary>Why decoding broke off. The rest is silence then.</summary>
    internal string? Error { get; private set; }

    /// <summary>Tells the format by the first bytes.</summary>
    /// <exception cref="InvalidDataException">The file is cut, damaged or of another kind.</exception>
    internal static SoundData Read(ReadOnlySpan<byte> file)
    {
        if (file.StartsWith("RIFF"u8))
            return WaveReader.Read(file);
        if (!file.StartsWith("OggS"u8))
            throw new InvalidDataException("this is neither WAV nor Ogg");
        var stream = OggStream.Read(file);
        return stream.Packets[0].AsSpan().StartsWith("OpusHead"u8) ? OpusReader.Read(stream) : VorbisFileReader.Read(stream);
    }

    /// <summary>Adds frames with the file's channels in turn. What lies before the start or beyond the length is dropped.</summary>
    internal void Append(ReadOnlySpan<float> samples)
    {
        int skipped = (int)Math.Min(_framesToSkip, samples.Length / Channels);
        _framesToSkip -= skipped;
        samples = samples[(skipped * Channels)..];
        int first = _decodedFrames;
        int count = Math.Min(samples.Length / Channels, Frames - first);
        for (int i = 0; i < count; i++)
        {
            Left[first + i] = SampleSource.Tame(samples[i * Channels]);
            Right?[first + i] = SampleSource.Tame(samples[i * Channels + 1]);
        }
        _decodedFrames = first + count;
    }

    internal void DecodeInBackground(Action decode) => Decoding = Task.Run(() =>
    {
        try
        {
            decode();
        }
        catch (Exception error) // the decoders raise all kinds on damaged data
        {
            Error = error.Message.TrimEnd('.');
        }
        _decodedFrames = Frames;
    });
}
