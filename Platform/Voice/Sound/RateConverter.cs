namespace Voice;

/// <summary>
/// Changes the rate of a stream by straight lines between its samples, one sample late. Before each sample is taken,
/// as many are put in as it needs.
/// </summary>
internal struct RateConverter
{
    private float _earlier;
    private float _later;

    /// <summary>Where the next sample lies: 0 at the earlier one, 1 at the later.</summary>
    private double _place;

    internal readonly bool NeedsSample => _place >= 1;

    internal void Put(float sample)
    {
        (_earlier, _later) = (_later, sample);
        _place -= 1;
    }

    internal float Take(int fromRate, int toRate)
    {
        float sample = float.Lerp(_earlier, _later, (float)_place);
        _place += (double)fromRate / toRate;
        return sample;
    }
}
