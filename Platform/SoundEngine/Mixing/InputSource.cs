namespace SoundEngine;

/// <summary>How the samples of an audio input are laid out. Rate and channel count are used; the rest is only stored.</summary>
public sealed class InputFormat
{
    public uint SampleRate { get; set; } = Mixer.Rate;

    /// <summary>The speakers that the channels are meant for. Setting it sets the count too; a count set later holds over it.</summary>
    public uint ChannelMask
    {
        get;
        set
        {
            field = value;
            ChannelCount = uint.PopCount(value);
        }
    }

    public uint ChannelCount { get; set; } = 1;

    public uint BitsPerSample { get; set; } = 32;

    public uint BlockAlign { get; set; } = sizeof(float);

    public bool IsInterleaved { get; set; }

    public bool IsFloat { get; set; } = true;
}

/// <summary>Fills one channel of a block, on the audio thread. False: no block follows this one.</summary>
public delegate bool InputSamplesCallback(uint playingId, Span<float> samples, uint channel);

/// <summary>Once before the first block, on the audio thread.</summary>
public delegate void InputFormatCallback(uint playingId, InputFormat format);

/// <summary>The source of an event whose samples the application makes as it plays.</summary>
internal sealed class InputSource(uint playingId, InputSamplesCallback? samples, InputFormatCallback? format) : BlockSource(BlockFrames)
{
    private const int BlockFrames = SoundSystem.InputBlockFrames;
    private const int MostChannels = 32;

    private readonly InputFormat _format = new();
    private readonly float[] _channel = new float[BlockFrames];
    private uint _channels;

    internal override void Open()
    {
        format?.Invoke(playingId, _format);
        if (_format.ChannelCount is 0 or > MostChannels || _format.SampleRate is < SoundData.LowestRate or > SoundData.HighestRate)
            throw new InvalidDataException($"An audio input cannot have {_format.ChannelCount} channels at {_format.SampleRate} Hz.");
        _channels = _format.ChannelCount;
        Rate = (int)_format.SampleRate;
        IsStereo = _channels > 1;
    }

    /// <summary>The first two channels are left and right; all others are heard from the middle.</summary>
    private protected override bool Fill(Span<float> left, Span<float> right)
    {
        if (samples is null)
            return false;
        bool goesOn = true;
        for (uint channel = 0; channel < _channels; channel++)
        {
            Array.Clear(_channel);
            goesOn &= samples(playingId, _channel, channel);
            (float toLeft, float toRight) = channel switch { 0 => (1f, 0f), 1 => (0f, 1f), _ => (Mixer.Centre, Mixer.Centre) };
            for (int i = 0; i < BlockFrames; i++)
            {
                float sample = Tame(_channel[i]);
                left[i] += sample * toLeft;
                right[i] += sample * toRight;
            }
        }
        return goesOn;
    }
}
