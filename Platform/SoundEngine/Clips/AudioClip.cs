using SoundEngine;

namespace Engine;

/// <summary>One channel of sound that is not in a bank: what a microphone records, or what a reader gives as it plays.</summary>
public sealed class AudioClip : EngineObject
{
    /// <summary>Memory is taken in pieces of so many samples, as they are written: most long recordings end early.</summary>
    private const int PieceSamples = 1 << 16;

    private readonly float[]?[] _pieces;

    internal AudioClip(string name, int samples, int frequency, Action<float[]>? reader = null)
    {
        ArgumentOutOfRangeException.ThrowIfLessThan(samples, 1);
        ArgumentOutOfRangeException.ThrowIfLessThan(frequency, SoundData.LowestRate);
        ArgumentOutOfRangeException.ThrowIfGreaterThan(frequency, SoundData.HighestRate);
        Name = name;
        Samples = samples;
        Frequency = frequency;
        Reader = reader;
        _pieces = new float[]?[(samples - 1) / PieceSamples + 1];
    }

    public int Samples { get; }

    /// <summary>Samples a second.</summary>
    public int Frequency { get; }

    public override long RuntimeMemorySize => _pieces.Count(static piece => piece is not null) * (long)PieceSamples * sizeof(float);

    internal Action<float[]>? Reader { get; }

    /// <param name="reader">
    /// Fills an array of zeros, on the audio thread, at the moment when the mix needs those samples and never earlier.
    /// </param>
    public static AudioClip CreateStreamed(string name, int samples, int frequency, Action<float[]> reader) => new(name, samples, frequency, reader);

    /// <summary>Copies samples from a place on; behind the clip's end it goes on from its start. What was never written is silence.</summary>
    public void GetData(Span<float> target, int offset)
    {
        ThrowIfDestroyed();
        ArgumentOutOfRangeException.ThrowIfNegative(offset);
        Read(target, offset);
    }

    /// <summary>Any thread.</summary>
    internal void Read(Span<float> target, long offset)
    {
        foreach (ref float sample in target)
        {
            int at = (int)(offset++ % Samples);
            sample = _pieces[at / PieceSamples]?[at % PieceSamples] ?? 0;
        }
    }

    internal void Write(ReadOnlySpan<float> samples, long offset)
    {
        foreach (float sample in samples)
        {
            int at = (int)(offset++ % Samples);
            (_pieces[at / PieceSamples] ??= new float[PieceSamples])[at % PieceSamples] = sample;
        }
    }

    protected override void OnAssetDestroyed() => Array.Clear(_pieces);
}
