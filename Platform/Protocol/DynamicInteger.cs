namespace Tulk;

/// <summary>
/// The variable-length integer of the call protocol: zigzag, 7 bits a byte, low bits first. An int32 takes at most
/// 5 bytes, an int64 at most 10.
/// </summary>
public static class DynamicInteger
{
    public const int MaxBytes = 10;

    /// <summary>Returns the number of bytes written; the target needs room for <see cref="MaxBytes"/>.</summary>
    public static int Encode(long value, Span<byte> target)
    {
        ulong bits = (ulong)(value << 1) ^ (ulong)(value >> 63);
        int used = 0;
        while (bits >= 0x80)
        {
            target[used++] = (byte)(bits | 0x80);
            bits >>= 7;
        }

        target[used++] = (byte)bits;
        return used;
    }

    /// <summary>A cut or overlong code uses nothing.</summary>
    public static bool TryDecode(ReadOnlySpan<byte> source, out long value, out int used)
    {
        ulong bits = 0;
        for (int i = 0; i < source.Length && i < MaxBytes; i++)
        {
            byte b = source[i];
            if (i == MaxBytes - 1 && b > 1)
                break; // more than 64 bits

            bits |= (ulong)(b & 0x7F) << (7 * i);
            if (b < 0x80)
            {
                value = (long)(bits >> 1) ^ -(long)(bits & 1);
                used = i + 1;
                return true;
            }
        }

        value = 0;
        used = 0;
        return false;
    }
}
