namespace Engine;

/// <summary>The checksum that a zip holds for each of its files.</summary>
internal static class Crc32
{
    private static readonly uint[] Table = [.. Enumerable.Range(0, 256).Select(static value =>
    {
        uint rest = (uint)value;
        for (int bit = 0; bit < 8; bit++)
            rest = (rest >> 1) ^ (rest & 1) * 0xEDB88320;
        return rest;
    })];

    /// <param name="sum">Of the bytes before these; 0 at the start.</param>
    internal static uint Add(uint sum, ReadOnlySpan<byte> bytes)
    {
        sum = ~sum;
        foreach (byte value in bytes)
            sum = (sum >> 8) ^ Table[(byte)sum ^ value];
        return ~sum;
    }
}
