using System.Text;

namespace Tulk;

/// <summary>
/// Text as it crosses to the script and back. Every UTF-16 unit is coded by itself, so a character beyond 16 bits
/// leaves as two sequences of three bytes; both that form and the usual one of four bytes are read.
/// </summary>
public static class Utf8Text
{
    public const int MaxBytesPerUnit = 3;

    /// <summary>Returns the number of bytes written.</summary>
    public static int Encode(ReadOnlySpan<char> text, Span<byte> target)
    {
        int written = 0;
        while (true)
        {
            int plain = text.IndexOfAnyInRange('\uD800', '\uDFFF');
            if (plain < 0)
                return written + Encoding.UTF8.GetBytes(text, target[written..]);

            written += Encoding.UTF8.GetBytes(text[..plain], target[written..]);
            int unit = text[plain];
            target[written++] = (byte)(0xE0 | unit >> 12);
            target[written++] = (byte)(0x80 | unit >> 6 & 0x3F);
            target[written++] = (byte)(0x80 | unit & 0x3F);
            text = text[(plain + 1)..];
        }
    }

    public static string Decode(ReadOnlySpan<byte> bytes)
    {
        int pair = FindPair(bytes);
        if (pair < 0)
            return Encoding.UTF8.GetString(bytes);

        var text = new StringBuilder(bytes.Length);
        while (pair >= 0)
        {
            text.Append(Encoding.UTF8.GetString(bytes[..pair]));
            text.Append(UnitAt(bytes[pair..])).Append(UnitAt(bytes[(pair + 3)..]));
            bytes = bytes[(pair + 6)..];
            pair = FindPair(bytes);
        }
        return text.Append(Encoding.UTF8.GetString(bytes)).ToString();
    }

    /// <summary>The place of the next surrogate pair that is coded unit by unit, or -1.</summary>
    private static int FindPair(ReadOnlySpan<byte> bytes)
    {
        int searched = 0;
        while (true)
        {
            int next = bytes[searched..].IndexOf((byte)0xED);
            if (next < 0)
                return -1;
            searched += next;
            if (bytes[searched..] is [0xED, >= 0xA0 and <= 0xAF, >= 0x80 and <= 0xBF, 0xED, >= 0xB0 and <= 0xBF, >= 0x80 and <= 0xBF, ..])
                return searched;
            searched++;
        }
    }

    private static char UnitAt(ReadOnlySpan<byte> bytes) => (char)(0xD000 | (bytes[1] & 0x3F) << 6 | bytes[2] & 0x3F);
}
