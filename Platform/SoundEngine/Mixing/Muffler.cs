namespace SoundEngine;

/// <summary>Takes the treble out of one channel, as a wall does: two gentle low-pass stages, blended in by an amount.</summary>
internal struct Muffler
{
    private const float CornerHertz = 1000;

    /// <summary>Keeps the stages away from the tiny numbers that processors are slow with.</summary>
    private const float Floor = 1e-15f;

    private static readonly float Share = 1 - MathF.Exp(-MathF.Tau * CornerHertz / Mixer.Rate);

    private float _first;
    private float _second;

    internal void Run(Span<float> samples, float fromAmount, float toAmount)
    {
        if (fromAmount == 0)
            _first = _second = samples[0];
        float amount = fromAmount, change = (toAmount - fromAmount) / samples.Length;
        foreach (ref float sample in samples)
        {
            _first += (sample + Floor - _first) * Share;
            _second += (_first - _second) * Share;
            sample += (_second - sample) * amount;
            amount += change;
        }
    }
}
