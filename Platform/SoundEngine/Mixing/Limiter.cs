namespace SoundEngine;

/// <summary>
/// Keeps the sum below full scale. It holds one block back, so that the gain is down by the time a peak comes and never
/// has to jump.
/// </summary>
internal sealed class Limiter
{
    private const float Ceiling = 0.98f;

    /// <summary>Of the way back to 1, in each block: two thirds of it in a quarter of a second.</summary>
    private const float Recovery = 0.01f;

    private readonly float[] _held = new float[Mixer.BlockFrames * Mixer.Channels];
    private float _heldAllows = 1;
    private float _gain = 1;

    /// <summary>Takes a block and gives out the one before it, left and right in turn.</summary>
    internal void Run(ReadOnlySpan<float> left, ReadOnlySpan<float> right, Span<float> output)
    {
        float peak = Ceiling;
        for (int i = 0; i < Mixer.BlockFrames; i++)
            peak = MathF.Max(peak, MathF.Max(MathF.Abs(left[i]), MathF.Abs(right[i])));
        float allows = Ceiling / peak;
        float recovered = _gain > 0.9999f ? 1 : _gain + (1 - _gain) * Recovery;
        float target = MathF.Min(recovered, MathF.Min(allows, _heldAllows));

        for (int i = 0; i < Mixer.BlockFrames; i++)
        {
            float gain = _gain + (target - _gain) * i / Mixer.BlockFrames;
            output[2 * i] = _held[2 * i] * gain;
            output[2 * i + 1] = _held[2 * i + 1] * gain;
            _held[2 * i] = left[i];
            _held[2 * i + 1] = right[i];
        }
        (_gain, _heldAllows) = (target, allows);
    }
}
