namespace Engine;

/// <summary>Turns a letter's picture into distances to its edge.</summary>
internal static class DistanceField
{
    private const float Far = 1e10f;

    /// <param name="coverage">How much of each pixel the letter covers.</param>
    /// <param name="spread">The distance in pixels at which the result reaches 0 outside and 255 inside.</param>
    internal static byte[] From(ReadOnlySpan<byte> coverage, int width, int height, int spread)
    {
        // Squared distances to the letter and to its surroundings. A pixel on the edge has a distance below one, which
        // its coverage tells.
        var outside = new float[coverage.Length];
        var inside = new float[coverage.Length];
        for (int i = 0; i < coverage.Length; i++)
        {
            float depth = coverage[i] / 255f - 0.5f;
            outside[i] = coverage[i] == 0 ? Far : depth < 0 ? depth * depth : 0;
            inside[i] = coverage[i] == 255 ? Far : depth > 0 ? depth * depth : 0;
        }
        Spread(outside, width, height);
        Spread(inside, width, height);

        var field = new byte[coverage.Length];
        for (int i = 0; i < field.Length; i++)
        {
            float distance = MathF.Sqrt(inside[i]) - MathF.Sqrt(outside[i]);
            field[i] = (byte)Math.Clamp(MathF.Round(127.5f + distance / spread * 127.5f), 0, 255);
        }
        return field;
    }

    /// <summary>For each pixel the least sum of another pixel's value and the squared distance to it.</summary>
    private static void Spread(float[] values, int width, int height)
    {
        var line = new float[Math.Max(width, height)];
        var peaks = new int[line.Length];
        var borders = new float[line.Length + 1];
        for (int x = 0; x < width; x++)
            SpreadLine(values, x, width, height, line, peaks, borders);
        for (int y = 0; y < height; y++)
            SpreadLine(values, y * width, 1, width, line, peaks, borders);
    }

    /// <summary>
    /// Each value stands for a parabola over the line; the answer is their lower edge. <paramref name="peaks"/> holds
    /// the parabolas that take part in it, <paramref name="borders"/> where one takes over from the one before.
    /// </summary>
    private static void SpreadLine(float[] values, int start, int step, int length, float[] line, int[] peaks, float[] borders)
    {
        for (int i = 0; i < length; i++)
            line[i] = values[start + i * step];
        int last = 0;
        peaks[0] = 0;
        borders[0] = float.NegativeInfinity;
        for (int i = 1; i < length; i++)
        {
            float border = Meet(i, peaks[last]);
            while (border <= borders[last])
                border = Meet(i, peaks[--last]);
            peaks[++last] = i;
            borders[last] = border;
        }
        for (int i = 0, k = 0; i < length; i++)
        {
            while (k < last && borders[k + 1] < i)
                k++;
            int offset = i - peaks[k];
            values[start + i * step] = line[peaks[k]] + offset * offset;
        }

        float Meet(int right, int left) => (line[right] - line[left] + right * right - left * left) / (2 * (right - left));
    }
}
