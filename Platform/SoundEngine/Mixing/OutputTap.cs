namespace SoundEngine;

/// <summary>Carries the mix from the audio thread to the main thread without a lock. What is not fetched in time is lost.</summary>
internal sealed class OutputTap
{
    /// <summary>Ten seconds, and a whole number of blocks.</summary>
    private const int Capacity = 1 << 20;

    private readonly float[] _ring = new float[Capacity];
    private long _written;
    private long _read;

    internal int Count => (int)(Volatile.Read(ref _written) - Volatile.Read(ref _read));

    internal void Write(ReadOnlySpan<float> block)
    {
        if (Count + block.Length > Capacity)
            return;
        block.CopyTo(_ring.AsSpan((int)(_written % Capacity)));
        Volatile.Write(ref _written, _written + block.Length);
    }

    internal int Read(Span<float> samples)
    {
        int count = Math.Min(samples.Length, Count);
        for (int i = 0; i < count; i++)
            samples[i] = _ring[(_read + i) % Capacity];
        Volatile.Write(ref _read, _read + count);
        return count;
    }
}
