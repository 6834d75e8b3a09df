/*
 * Converts between raw pixel bytes and Color values, and tells how many bytes a pixel or block of
 * a format takes. Read and Write mirror each other: both switch on the format, take the number of
 * pixels from the colour span and expect the byte span to begin at the first pixel. Formats of 8
 * bits go byte by byte or as Color32, R16 goes as ushort, and the float formats share the generic
 * ReadChannels and WriteChannels. Compressed formats have a size here but no conversion, so Read
 * and Write throw for them. No state is held.
 */
using System.Runtime.InteropServices;
using static Engine.TextureFormat;

namespace Engine.Rendering;

/// <summary>
/// Turns pixels in memory into colours and back. Channels that a format lacks read as 0 and alpha as 1; a format of
/// alpha alone reads as white.
/// </summary>
internal static class PixelFormats
{
    /// <summary>
    /// Rests on the order of the enum: Bc1 and whatever has a higher value count as compressed, so
    /// a new uncompressed format needs a value below Bc1.
    /// </summary>
    internal static bool IsCompressed(TextureFormat format) => format >= Bc1;

    /// <summary>The pixels along a side of what is stored as one piece.</summary>
    internal static int BlockSide(TextureFormat format) => IsCompressed(format) ? 4 : 1;

    /// <summary>Bytes of a pixel; of a block of 4 by 4 pixels in a compressed format.</summary>
    internal static int Size(TextureFormat format) => format switch
    {
        Alpha8 or R8 => 1,
        R16 or RG16 or RHalf => 2,
        Rgb24 => 3,
        Rgba32 or RGHalf or RFloat => 4,
        RgbaHalf or RGFloat or Bc1 or Bc4 => 8,
        RgbaFloat or Bc3 or Bc5 or Bc7 or Astc4x4 => 16,
        _ => throw new ArgumentOutOfRangeException(nameof(format), format, "There is no such texture format."),
    };

    /// <summary>The format in which pixels lie in memory for a texture of a device format.</summary>
    internal static TextureFormat Of(GraphicsFormat format) => format.ToLinear() switch
    {
        GraphicsFormat.R8UNorm => R8,
        GraphicsFormat.RG8UNorm => RG16,
        GraphicsFormat.Rgba8UNorm => Rgba32,
        GraphicsFormat.R16UNorm => R16,
        GraphicsFormat.R16Float => RHalf,
        GraphicsFormat.RG16Float => RGHalf,
        GraphicsFormat.Rgba16Float => RgbaHalf,
        GraphicsFormat.R32Float => RFloat,
        GraphicsFormat.RG32Float => RGFloat,
        GraphicsFormat.Rgba32Float => RgbaFloat,
        GraphicsFormat.Bc1UNorm => Bc1,
        GraphicsFormat.Bc3UNorm => Bc3,
        GraphicsFormat.Bc4UNorm => Bc4,
        GraphicsFormat.Bc5UNorm => Bc5,
        GraphicsFormat.Bc7UNorm => Bc7,
        GraphicsFormat.Astc4x4UNorm => Astc4x4,
        _ => throw new ArgumentException($"A texture cannot be made from pixels of the format {format}."),
    };

    /// <summary>Reads as many pixels as there are colours.</summary>
    internal static void Read(TextureFormat format, ReadOnlySpan<byte> pixels, Span<Color> colors)
    {
        // The bytes may run on past what is needed, since callers pass a level from some offset to
        // its end. Too few bytes end in an exception from the span.
        switch (format)
        {
            case Alpha8:
                for (int i = 0; i < colors.Length; i++)
                    colors[i] = new Color(1, 1, 1, pixels[i] / 255f);
                break;
            case R8:
                for (int i = 0; i < colors.Length; i++)
                    colors[i] = new Color(pixels[i] / 255f, 0, 0);
                break;
            // Red comes before green: pixel 3 takes bytes 6 and 7.
            case RG16:
                for (int i = 0; i < colors.Length; i++)
                    colors[i] = new Color(pixels[2 * i] / 255f, pixels[2 * i + 1] / 255f, 0);
                break;
            case Rgb24:
                for (int i = 0; i < colors.Length; i++)
                    colors[i] = new Color32(pixels[3 * i], pixels[3 * i + 1], pixels[3 * i + 2]);
                break;
            case Rgba32:
                // The cast views the same bytes as Color32 without copying, so it needs the fields
                // of Color32 to lie in the order in which the format stores its channels.
                ReadOnlySpan<Color32> bytes = MemoryMarshal.Cast<byte, Color32>(pixels);
                for (int i = 0; i < colors.Length; i++)
                    colors[i] = bytes[i];
                break;
            case R16:
                // Two bytes form one ushort in the byte order of the machine, and the largest,
                // 65535, reads as 1.
                ReadOnlySpan<ushort> shorts = MemoryMarshal.Cast<byte, ushort>(pixels);
                for (int i = 0; i < colors.Length; i++)
                    colors[i] = new Color(shorts[i] / 65535f, 0, 0);
                break;
            case RHalf or RGHalf or RgbaHalf:
                ReadOnlySpan<Half> halves = MemoryMarshal.Cast<byte, Half>(pixels);
                // A Half has two bytes, so the size gives the channels: 2 / 2 = 1 for RHalf, 4 / 2
                // = 2 for RGHalf, 8 / 2 = 4 for RgbaHalf.
                ReadChannels(halves, Size(format) / 2, colors, static h => (float)h);
                break;
            case RFloat or RGFloat or RgbaFloat:
                ReadOnlySpan<float> floats = MemoryMarshal.Cast<byte, float>(pixels);
                ReadChannels(floats, Size(format) / 4, colors, static f => f);
                break;
            default:
                // Compressed formats end here; PixelMemory sends them to BlockCompression before
                // it would call this method.
                throw new NotSupportedException($"Pixels of the format {format} cannot be read.");
        }
    }

    /// <summary>
    /// Stores the channels that the format has and drops the others silently. Bytes past the last
    /// colour stay untouched, which lets callers write one pixel or part of a row into a larger
    /// level.
    /// </summary>
    internal static void Write(TextureFormat format, ReadOnlySpan<Color> colors, Span<byte> pixels)
    {
        switch (format)
        {
            case Alpha8:
                // The cast to Color32 reduces the channels to bytes, so a colour read back can
                // differ slightly from the one written.
                for (int i = 0; i < colors.Length; i++)
                    pixels[i] = ((Color32)colors[i]).A;
                break;
            case R8:
                for (int i = 0; i < colors.Length; i++)
                    pixels[i] = ((Color32)colors[i]).R;
                break;
            case RG16:
                for (int i = 0; i < colors.Length; i++)
                    (pixels[2 * i], pixels[2 * i + 1]) = (((Color32)colors[i]).R, ((Color32)colors[i]).G);
                break;
            case Rgb24:
                // Color32 is taken apart into four values, and the alpha is discarded because the
                // format has no place for it.
                for (int i = 0; i < colors.Length; i++)
                    (pixels[3 * i], pixels[3 * i + 1], pixels[3 * i + 2], _) = (Color32)colors[i];
                break;
            case Rgba32:
                Span<Color32> bytes = MemoryMarshal.Cast<byte, Color32>(pixels);
                for (int i = 0; i < colors.Length; i++)
                    bytes[i] = (Color32)colors[i];
                break;
            case R16:
                Span<ushort> shorts = MemoryMarshal.Cast<byte, ushort>(pixels);
                // Clamped first, because a ushort cannot hold a value below 0 or above 65535.
                // Rounding picks the nearest step: 0.5 gives 32767.5, which becomes 32768.
                for (int i = 0; i < colors.Length; i++)
                    shorts[i] = (ushort)MathF.Round(Math.Clamp(colors[i].R, 0, 1) * 65535);
                break;
            case RHalf or RGHalf or RgbaHalf:
                // Nothing is clamped, so values outside 0 to 1 survive; one too large for a Half,
                // such as 100000, becomes infinity.
                WriteChannels(colors, Size(format) / 2, MemoryMarshal.Cast<byte, Half>(pixels), static f => (Half)f);
                break;
            case RFloat or RGFloat or RgbaFloat:
                WriteChannels(colors, Size(format) / 4, MemoryMarshal.Cast<byte, float>(pixels), static f => f);
                break;
            default:
                throw new NotSupportedException($"Pixels of the format {format} cannot be set one by one.");
        }
    }

    /// <summary>
    /// Serves 1, 2 or 4 channels of one element type; the delegate is the sole difference between
    /// Half and float.
    /// </summary>
    private static void ReadChannels<T>(ReadOnlySpan<T> source, int channels, Span<Color> colors, Func<T, float> convert)
    {
        for (int i = 0; i < colors.Length; i++)
        {
            // With 2 channels, pixel 3 is made of the elements 6 and 7. The indices below are
            // tested against the number of channels, since the slice holds no more than those.
            ReadOnlySpan<T> pixel = source.Slice(i * channels, channels);
            colors[i] = new Color(
                convert(pixel[0]),
                channels > 1 ? convert(pixel[1]) : 0,
                channels > 2 ? convert(pixel[2]) : 0,
                channels > 3 ? convert(pixel[3]) : 1);
        }
    }

    /// <summary>
    /// The counterpart of ReadChannels: the leading channels of a colour are kept and the rest
    /// skipped.
    /// </summary>
    private static void WriteChannels<T>(ReadOnlySpan<Color> colors, int channels, Span<T> target, Func<float, T> convert)
    {
        // Seeing the colours as plain floats lets a channel be picked by index. This needs Color
        // to be exactly four floats, red first and alpha last.
        ReadOnlySpan<float> values = MemoryMarshal.Cast<Color, float>(colors);
        for (int i = 0; i < colors.Length; i++)
        {
            // With 2 channels, colour 3 goes from the values 12 and 13 to the elements 6 and 7.
            for (int channel = 0; channel < channels; channel++)
                target[i * channels + channel] = convert(values[i * 4 + channel]);
        }
    }
}
