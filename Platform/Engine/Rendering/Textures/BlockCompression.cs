/*
 * Reads single pixels out of compressed blocks and compresses whole pictures with all their
 * levels. ReadPixel finds the block and leaves the decoding to ReadColor and ReadValue; Compress
 * cuts each level into blocks for WriteAlpha and WriteColors. Both sides must agree on the layout:
 * blocks run row by row, alpha comes before colour, and the order of the two stored ends decides
 * how the choices are read.
 */
using System.Buffers.Binary;
using System.Numerics;

namespace Engine.Rendering;

/// <summary>
/// Blocks of 4 by 4 pixels: two colours of 5, 6 and 5 bits and a choice of four blends for each pixel; formats with
/// alpha hold a second part of two values and a choice of eight.
/// </summary>
internal static class BlockCompression
{
    internal static Color ReadPixel(TextureFormat format, ReadOnlySpan<byte> level, int width, int x, int y)
    {
        int size = PixelFormats.Size(format);
        // Sizes that are no multiple of 4 round up to whole blocks. At width 10 a row has 3
        // blocks, so pixel (5, 6) lies in block 1 * 3 + 1 = 4, as number 2 * 4 + 1 = 9 within it.
        ReadOnlySpan<byte> block = level.Slice((y / 4 * ((width + 3) / 4) + x / 4) * size, size);
        int pixel = y % 4 * 4 + x % 4;
        return format switch
        {
            TextureFormat.Bc1 => ReadColor(block, pixel, mayBeClear: true),
            TextureFormat.Bc3 => ReadColor(block[8..], pixel, mayBeClear: false) with { A = ReadValue(block, pixel) },
            TextureFormat.Bc4 => new Color(ReadValue(block, pixel), 0, 0),
            TextureFormat.Bc5 => new Color(ReadValue(block, pixel), ReadValue(block[8..], pixel), 0),
            _ => throw new NotSupportedException($"Pixels of the format {format} cannot be read."),
        };
    }

    /// <summary>Makes a compressed copy: BC3 when a pixel is not opaque, else BC1.</summary>
    internal static PixelMemory Compress(PixelMemory source, bool highQuality)
    {
        Color[] colors = source.GetAll(0);
        // The largest level alone decides for all levels. An alpha of 254/255, about 0.996,
        // already calls for BC3.
        TextureFormat format = Array.Exists(colors, static c => c.A < 0.998f) ? TextureFormat.Bc3 : TextureFormat.Bc1;
        var target = new PixelMemory(format, source.Width, source.Height, 1, 1, source.MipCount);
        Span<Color> block = stackalloc Color[16];
        for (int mip = 0; mip < source.MipCount; mip++)
        {
            if (mip > 0)
                colors = source.GetAll(mip);
            (int width, int height, _) = source.SizeOf(mip);
            Span<byte> output = target.Level(mip);
            for (int y = 0; y < height; y += 4)
            {
                for (int x = 0; x < width; x += 4)
                {
                    for (int i = 0; i < 16; i++)
                        block[i] = colors[Math.Min(y + i / 4, height - 1) * width + Math.Min(x + i % 4, width - 1)];
                    if (format == TextureFormat.Bc3)
                    {
                        WriteAlpha(block, output);
                        output = output[8..];
                    }
                    WriteColors(block, output, highQuality);
                    output = output[8..];
                }
            }
        }
        return target;
    }

    private static Color ReadColor(ReadOnlySpan<byte> block, int pixel, bool mayBeClear)
    {
        ushort first = BinaryPrimitives.ReadUInt16LittleEndian(block);
        ushort second = BinaryPrimitives.ReadUInt16LittleEndian(block[2..]);
        uint choice = BinaryPrimitives.ReadUInt32LittleEndian(block[4..]) >> (2 * pixel) & 3;
        Vector3 a = Unpack(first), b = Unpack(second);
        // In BC1 a first value that is not the greater one switches to three colours: choice 2 is
        // the middle and choice 3 is clear black. Choices 0 and 1 mean the same in both modes.
        if (mayBeClear && first <= second && choice >= 2)
            return choice == 3 ? default : ToColor((a + b) / 2);
        return ToColor(choice switch { 0 => a, 1 => b, 2 => (2 * a + b) / 3, _ => (a + 2 * b) / 3 });
    }

    private static float ReadValue(ReadOnlySpan<byte> block, int pixel)
    {
        int first = block[0], second = block[1];
        // The two ends fill the lowest 16 bits; above them stand 3 bits for each pixel, the first
        // pixel lowest.
        ulong choices = BinaryPrimitives.ReadUInt64LittleEndian(block) >> 16;
        int choice = (int)(choices >> (3 * pixel) & 7);
        // A greater first value gives six steps between the ends, otherwise there are four steps
        // plus fixed 0 and 255. Ends 255 and 0 with choice 2 give 6 * 255 / 7, about 219; ends 0
        // and 255 give 255 / 5 = 51.
        return choice switch
        {
            0 => first,
            1 => second,
            6 when first <= second => 0,
            7 when first <= second => 255,
            _ when first <= second => ((6 - choice) * first + (choice - 1) * second) / 5f,
            _ => ((8 - choice) * first + (choice - 1) * second) / 7f,
        } / 255f;
    }

    private static void WriteColors(ReadOnlySpan<Color> pixels, Span<byte> output, bool highQuality)
    {
        Vector3 min = Vector3.One, max = Vector3.Zero, mean = default;
        foreach (Color color in pixels)
        {
            Vector3 value = Vector3.Clamp(new Vector3(color.R, color.G, color.B), Vector3.Zero, Vector3.One);
            (min, max, mean) = (Vector3.Min(min, value), Vector3.Max(max, value), mean + value / 16);
        }
        (Vector3 a, Vector3 b) = (max, min);
        // The quick way takes the corners of the box around the colours; the better one uses its
        // diagonal only as a first guess at the direction.
        if (highQuality)
            (a, b) = FindEnds(pixels, mean, max - min);

        ushort first = Pack(a), second = Pack(b);
        // The greater value goes first, which keeps ReadColor in the mode with four colours. Equal
        // ends leave all choices at 0, and skipping the loop also avoids a division by zero.
        if (first < second)
            (first, second) = (second, first);
        (a, b) = (Unpack(first), Unpack(second));
        uint choices = 0;
        for (int i = 0; i < 16 && first != second; i++)
        {
            var value = new Vector3(pixels[i].R, pixels[i].G, pixels[i].B);
            float share = Vector3.Dot(value - a, b - a) / (b - a).LengthSquared();
            // The limits lie halfway between the blends at 0, 1/3, 2/3 and 1. A share of 0.4 gets
            // choice 2, which is one third of the way to b.
            uint choice = share < 1 / 6f ? 0u : share < 0.5f ? 2u : share < 5 / 6f ? 3u : 1u;
            choices |= choice << (2 * i);
        }
        BinaryPrimitives.WriteUInt16LittleEndian(output, first);
        BinaryPrimitives.WriteUInt16LittleEndian(output[2..], second);
        BinaryPrimitives.WriteUInt32LittleEndian(output[4..], choices);
    }

    /// <summary>The ends of the pixels along the direction in which they differ most.</summary>
    private static (Vector3 High, Vector3 Low) FindEnds(ReadOnlySpan<Color> pixels, Vector3 mean, Vector3 direction)
    {
        // Each round multiplies the direction by the covariance of the colours without building
        // the matrix, which turns it towards their widest spread. If nothing is left of it, it
        // becomes zero and both ends fall on the mean.
        for (int round = 0; round < 4 && direction.LengthSquared() > 1e-8f; round++)
        {
            Vector3 next = default;
            foreach (Color color in pixels)
            {
                Vector3 offset = new Vector3(color.R, color.G, color.B) - mean;
                next += offset * Vector3.Dot(offset, direction);
            }
            direction = next.LengthSquared() > 1e-12f ? Vector3.Normalize(next) : default;
        }
        float low = 0, high = 0;
        foreach (Color color in pixels)
        {
            float place = Vector3.Dot(new Vector3(color.R, color.G, color.B) - mean, direction);
            (low, high) = (Math.Min(low, place), Math.Max(high, place));
        }
        return (mean + direction * high, mean + direction * low);
    }

    private static void WriteAlpha(ReadOnlySpan<Color> pixels, Span<byte> output)
    {
        int min = 255, max = 0;
        foreach (Color color in pixels)
        {
            int alpha = ((Color32)color).A;
            (min, max) = (Math.Min(min, alpha), Math.Max(max, alpha));
        }
        ulong choices = 0;
        for (int i = 0; i < 16 && min != max; i++)
        {
            // Steps count from max down to min, but choice 1 is the min itself, so the steps
            // between move up by one. With 255 and 0, an alpha of 200 gives step 2 and choice 3,
            // read back as about 182.
            int step = (int)MathF.Round((max - ((Color32)pixels[i]).A) * 7f / (max - min));
            choices |= (ulong)(step == 0 ? 0 : step == 7 ? 1 : step + 1) << (3 * i);
        }
        // Max lands in the first byte, which selects the eight-value mode in ReadValue. When both
        // are equal, every choice is 0 and reads the first byte.
        BinaryPrimitives.WriteUInt64LittleEndian(output, choices << 16 | (uint)min << 8 | (uint)max);
    }

    private static ushort Pack(Vector3 color)
    {
        color = Vector3.Clamp(color, Vector3.Zero, Vector3.One);
        // Red takes the top 5 bits, green 6, blue the lowest 5. Unpack divides by the same 31 and
        // 63, so 0 and 1 come back exactly, while a red of 0.5 becomes 16/31.
        return (ushort)((int)MathF.Round(color.X * 31) << 11 | (int)MathF.Round(color.Y * 63) << 5 | (int)MathF.Round(color.Z * 31));
    }

    private static Vector3 Unpack(ushort color) => new((color >> 11) / 31f, (color >> 5 & 63) / 63f, (color & 31) / 31f);

    private static Color ToColor(Vector3 color) => new(color.X, color.Y, color.Z);
}
