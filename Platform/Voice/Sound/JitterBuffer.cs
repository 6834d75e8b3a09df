namespace Voice;

/// <summary>
/// The voice of one member between its arrival and its turn. It begins one frame late, so that a frame may be late by as
/// much without a gap. What has piled up after a hold-up is dropped, or the delay would stay for good.
/// </summary>
internal sealed class JitterBuffer
{
    private const int Reserve = Samples.PerFrame;
    private const int Capacity = 15 * Samples.PerFrame;

    /// <summary>So many samples are played between two looks at the delay.</summary>
    private const int Window = Samples.Rate / 2;

    private readonly short[] _ring = new short[Capacity];
    private int _first;
    private int _count;
    private bool _ranDry = true;
    private int _playedInWindow;
    private int _leastInWindow = Capacity;

    internal void Write(ReadOnlySpan<short> frame)
    {
        if (_ranDry)
        {
            _ranDry = false;
            for (int i = 0; i < Reserve; i++)
                Append(0);
        }
        foreach (short sample in frame)
            Append(sample);
    }

    internal void AddTo(Span<float> mix, float gain)
    {
        int count = Math.Min(mix.Length, _count);
        for (int i = 0; i < count; i++)
            mix[i] += gain * Samples.FromWhole(_ring[(_first + i) % Capacity]);
        Skip(count);
        _ranDry |= count < mix.Length;

        _leastInWindow = Math.Min(_leastInWindow, _count);
        _playedInWindow += mix.Length;
        if (_playedInWindow < Window)
            return;
        if (_leastInWindow > Reserve + Samples.PerFrame / 2)
            Skip(_leastInWindow - Reserve);
        (_playedInWindow, _leastInWindow) = (0, Capacity);
    }

    internal void Clear() => (_count, _leastInWindow, _ranDry) = (0, 0, true);

    private void Append(short sample)
    {
        if (_count == Capacity)
            Skip(1);
        _ring[(_first + _count++) % Capacity] = sample;
    }

    private void Skip(int count)
    {
        _first = (_first + count) % Capacity;
        _count -= count;
    }
}
