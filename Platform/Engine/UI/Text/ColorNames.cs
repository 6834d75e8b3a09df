/*
 * Turns a colour written as a name or as hexadecimal digits into a Color32. Both ways lead to one
 * number with red in the highest byte and alpha in the lowest, which is split into its bytes at
 * the end. Anything else gives false and the default colour.
 */
using System.Globalization;

namespace Engine.UI;

/// <summary>Colours as texts write them.</summary>
internal static class ColorNames
{
    private static readonly Dictionary<string, uint> Names = new(StringComparer.OrdinalIgnoreCase)
    {
        ["aqua"] = 0x00FFFFFF, ["black"] = 0x000000FF, ["blue"] = 0x0000FFFF, ["brown"] = 0xA52A2AFF, ["cyan"] = 0x00FFFFFF,
        ["darkblue"] = 0x0000A0FF, ["fuchsia"] = 0xFF00FFFF, ["green"] = 0x008000FF, ["grey"] = 0x808080FF, ["lightblue"] = 0xADD8E6FF,
        ["lime"] = 0x00FF00FF, ["magenta"] = 0xFF00FFFF, ["maroon"] = 0x800000FF, ["navy"] = 0x000080FF, ["olive"] = 0x808000FF,
        ["orange"] = 0xFFA500FF, ["purple"] = 0x800080FF, ["red"] = 0xFF0000FF, ["silver"] = 0xC0C0C0FF, ["teal"] = 0x008080FF,
        ["white"] = 0xFFFFFFFF, ["yellow"] = 0xFFFF00FF,
    };

    /// <summary>A name, or # with 3, 4, 6 or 8 hexadecimal digits: red, green, blue, alpha.</summary>
    internal static bool TryParse(ReadOnlySpan<char> text, out Color32 color)
    {
        color = default;
        uint value;
        if (text.StartsWith("#"))
        {
            ReadOnlySpan<char> digits = text[1..];
            if (digits.Length is not (3 or 4 or 6 or 8) || !uint.TryParse(digits, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out value))
                return false;
            if (digits.Length <= 4)
            {
                uint wide = 0;
                // Writes each digit twice, from the highest down, since a digit times 17 is that
                // digit doubled: #f80 is read as 0xF80 and becomes 0xFF8800.
                for (int i = digits.Length - 1; i >= 0; i--)
                    wide = wide << 8 | (value >> i * 4 & 15) * 17;
                value = wide;
            }
            // Without alpha digits the colour is opaque: 0xFF8800 becomes 0xFF8800FF. The short
            // forms must have been widened by then.
            if (digits.Length is 3 or 6)
                value = value << 8 | 255;
        }
        else if (!Names.TryGetValue(text.ToString(), out value))
        {
            return false;
        }
        color = new Color32((byte)(value >> 24), (byte)(value >> 16), (byte)(value >> 8), (byte)value);
        return true;
    }
}
