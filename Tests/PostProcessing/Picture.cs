using System.Numerics;
using Engine;
using Engine.Rendering;
using Xunit;

namespace Tests.PostProcessing;

/// <summary>What the window showed in one frame, in rows from the bottom.</summary>
internal sealed record Picture(int Width, int Height, Color32[] Pixels)
{
    internal Color32 this[int x, int y] => Pixels[y * Width + x];

    internal Color32 Middle => this[Width / 2, Height / 2];

    internal static int Difference(Color32 a, Color32 b) => Math.Max(Math.Abs(a.R - b.R), Math.Max(Math.Abs(a.G - b.G), Math.Abs(a.B - b.B)));

    internal static void AssertNear(Color32 expected, Color32 actual, int tolerance = 2) =>
        Assert.True(Difference(expected, actual) <= tolerance, $"{actual} is not within {tolerance} of {expected}");

    internal int LargestDifference(Picture other) => Pixels.Zip(other.Pixels, Difference).Max();

    internal double MeanDifference(Picture other) => Pixels.Zip(other.Pixels, Difference).Average();

    /// <summary>The root of the mean square, in which edges count more than the rounding of flat parts.</summary>
    internal double Deviation(Picture other) => Math.Sqrt(Pixels.Zip(other.Pixels, Difference).Average(static d => d * d));

    /// <summary>Each square of pixels as one, mixed as light.</summary>
    internal Picture Shrink(int factor)
    {
        var sums = new Vector4[Pixels.Length / (factor * factor)];
        for (int i = 0; i < Pixels.Length; i++)
            sums[i / Width / factor * (Width / factor) + i % Width / factor] += ((Color)Pixels[i]).ToLinear().ToVector4() / (factor * factor);
        return new Picture(Width / factor, Height / factor, [.. sums.Select(static sum => (Color32)Color.FromVector4(sum).ToSrgb())]);
    }
}
