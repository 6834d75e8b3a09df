using System.Runtime.CompilerServices;

namespace SoundEngine;

/// <summary>Reads one channel at another pace, along a cubic through each four neighbours.</summary>
internal struct Resampler
{
    /// <summary>The samples that are carried over from block to block. They stand before the new ones.</summary>
    internal const int Overlap = 4;

    /// <summary>The fastest pace: four octaves up.</summary>
    internal const int LargestStep = 16;

    /// <summary>Places and steps are counted in so many parts of a sample, so that no error adds up.</summary>
    internal const long One = 1L << 32;

    private Carried _carried;

    [InlineArray(Overlap)]
    private struct Carried
    {
        private float _first;
    }

    /// <param name="input">Room for the overlap, then the samples that this block uses up.</param>
    /// <param name="output">Empty when nobody would hear it.</param>
    internal void Run(Span<float> input, Span<float> output, long place, long step)
    {
        ((ReadOnlySpan<float>)_carried).CopyTo(input);
        for (int i = 0; i < output.Length; i++, place += step)
        {
            ReadOnlySpan<float> near = input.Slice((int)(place >> 32), Overlap);
            float t = (place & (One - 1)) * (1f / One);
            float a = near[0], b = near[1], c = near[2], d = near[3];
            output[i] = b + 0.5f * t * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * (b - c) + d - a)));
        }
        input[^Overlap..].CopyTo(_carried);
    }
}
