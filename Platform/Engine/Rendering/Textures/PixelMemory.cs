/*
 * Holds the levels of a texture in one byte array and gives access by pixel, row, block, whole
 * level or sampled point. The constructor fixes the sizes and level starts; afterwards nothing but
 * the bytes changes. Level turns a level and a layer into a span of the array, Offset turns
 * checked coordinates into a position within it, and PixelFormats converts what lies there.
 * Compressed formats are read through BlockCompression and cannot be written by colour. MakeMips
 * derives the smaller levels from the largest, so it must run again after that one changes.
 */
using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine.Rendering;

/// <summary>
/// The pixels of a texture in memory: for each layer or cube face all its levels, largest first, each with its slices
/// and rows from the bottom up, without padding. Every access is checked against the level's size.
/// </summary>
internal sealed class PixelMemory
{
    /// <summary>Without compression, however narrow the format: the smaller levels are made pixel by pixel.</summary>
    private const int MostPixels = 8192 * 8192;

    /// <summary>In one array, at 16 bytes each.</summary>
    private const int MostColors = 4096 * 4096;

    /// <summary>
    /// Byte offsets within a layer, with one entry more than there are levels, so that the next
    /// entry marks the end of the last level too. For 4 x 4 pixels in Rgba32 they are 0, 64, 80 and
    /// 84.
    /// </summary>
    private readonly int[] _levelStarts;
    /// <summary>
    /// The bytes of one layer with its levels, and so the distance between the same level of two
    /// neighbouring layers.
    /// </summary>
    private readonly int _layerSize;
    private readonly byte[] _bytes;

    internal PixelMemory(TextureFormat format, int width, int height, int depth, int layers, int mipCount)
    {
        int largest = Math.Max(width, Math.Max(height, depth));
        if (width < 1 || height < 1 || depth < 1 || largest > (depth > 1 ? Texture.LongestVolumeSide : GraphicsCapabilities.Current.MaxTextureSize))
            throw new ArgumentException($"A texture cannot be {width} x {height} x {depth} pixels large.");
        // The longest side decides: 256 gives 1 + 8 = 9 levels, and 5 gives 3, with sides of 5, 2
        // and 1.
        int fullChain = 1 + BitOperations.Log2((uint)largest);
        (Format, Width, Height, Depth, Layers) = (format, width, height, depth, layers);
        // Zero or less asks for the full chain, and a larger number than that is cut down to it.
        // This and the sizes must be set before the loop below, because LevelSize reads them
        // through SizeOf.
        MipCount = mipCount < 1 ? fullChain : Math.Min(mipCount, fullChain);

        _levelStarts = new int[MipCount + 1];
        // The limit holds for the sum of levels and layers, so an R8 texture of 8192 x 8192 pixels
        // with a second level is refused.
        long size = 0, most = PixelFormats.IsCompressed(format) ? Texture.MostBytes : Math.Min(Texture.MostBytes, (long)MostPixels * PixelFormats.Size(format));
        for (int mip = 0; mip < MipCount; mip++)
        {
            size += LevelSize(mip);
            // Compared as long and before the array is made, so that an oversized texture fails
            // with this message and not by an overflow in the int values below.
            if (size * layers > most)
                throw new ArgumentException($"A texture of {width} x {height} x {depth} pixels does not fit into memory.");
            _levelStarts[mip + 1] = (int)size;
        }
        _layerSize = (int)size;
        _bytes = new byte[_layerSize * layers];
    }

    internal TextureFormat Format { get; }

    internal int Width { get; }

    internal int Height { get; }

    internal int Depth { get; }

    internal int Layers { get; }

    internal int MipCount { get; }

    /// <summary>
    /// All layers at once, as a view: writing to it changes the texture.
    /// </summary>
    internal Span<byte> Bytes => _bytes;

    /// <summary>
    /// Sides are halved and rounded down but stay at least 1: 5 x 1 becomes 2 x 1, then 1 x 1. As
    /// an unsigned number a negative level is huge, so one comparison refuses both ends.
    /// </summary>
    internal (int Width, int Height, int Depth) SizeOf(int mip)
    {
        if ((uint)mip >= MipCount)
            throw new ArgumentOutOfRangeException(nameof(mip), mip, $"The texture has {MipCount} levels.");
        return (Math.Max(1, Width >> mip), Math.Max(1, Height >> mip), Math.Max(1, Depth >> mip));
    }

    internal Span<byte> Level(int mip, int layer = 0)
    {
        // Called for its check of the level alone; the result is not needed.
        SizeOf(mip);
        if ((uint)layer >= Layers)
            throw new ArgumentOutOfRangeException(nameof(layer), layer, $"The texture has {Layers} layers.");
        // In the example of 4 x 4 pixels in Rgba32, level 1 of layer 1 starts at 84 + 64 = 148 and
        // is 80 - 64 = 16 bytes long.
        return _bytes.AsSpan(layer * _layerSize + _levelStarts[mip], _levelStarts[mip + 1] - _levelStarts[mip]);
    }

    internal Color Get(int x, int y, int z, int mip, int layer = 0)
    {
        Color color = default;
        if (PixelFormats.IsCompressed(Format))
            return BlockCompression.ReadPixel(Format, Level(mip, layer), SizeOf(mip).Width, Check(x, SizeOf(mip).Width, "x"), Check(y, SizeOf(mip).Height, "y"));
        // The span covers one colour, so a single pixel is read although the bytes run on to the
        // end of the level.
        PixelFormats.Read(Format, Level(mip, layer)[Offset(x, y, z, mip)..], new Span<Color>(ref color));
        return color;
    }

    /// <summary>
    /// The coordinates are checked by Offset before anything is written. A compressed format ends
    /// in the exception of PixelFormats.Write, as a lone pixel cannot be replaced in a block.
    /// </summary>
    internal void Set(int x, int y, int z, int mip, int layer, Color color) =>
        PixelFormats.Write(Format, new ReadOnlySpan<Color>(ref color), Level(mip, layer)[Offset(x, y, z, mip)..]);

    /// <summary>
    /// A part of a row as bytes, of a layer, a face or a slice. Column, row and count are those of the blocks in a compressed
    /// format.
    /// </summary>
    internal Span<byte> Row(int element, int mip, int column, int row, int count)
    {
        (int width, int height, _) = SizeOf(mip);
        int side = PixelFormats.BlockSide(Format), size = PixelFormats.Size(Format);
        // Rounded up, as a partly filled block is stored whole: 10 pixels at a side of 4 make 3
        // columns.
        int columns = (width + side - 1) / side, rows = (height + side - 1) / side;
        (int layer, int slice) = Layers > 1 ? (element, 0) : (0, element);
        // The slice is bounded by the level and not by the row, so callers have to keep column
        // plus count within the columns.
        return Level(mip, layer).Slice(((slice * rows + row) * columns + column) * size, count * size);
    }

    /// <summary>All pixels of a level, slice after slice.</summary>
    internal Color[] GetAll(int mip, int layer = 0)
    {
        (int width, int height, int depth) = SizeOf(mip);
        Color[] colors = NewColors(width * height * depth);
        if (PixelFormats.IsCompressed(Format))
        {
            for (int i = 0; i < colors.Length; i++)
                colors[i] = BlockCompression.ReadPixel(Format, Level(mip, layer), width, i % width, i / width);
        }
        else
            PixelFormats.Read(Format, Level(mip, layer), colors);
        return colors;
    }

    internal void SetAll(int mip, int layer, ReadOnlySpan<Color> colors)
    {
        (int width, int height, int depth) = SizeOf(mip);
        // Write takes its count from the colours, so too few would leave the end of the level as
        // it was without any notice.
        if (colors.Length != width * height * depth)
            throw new ArgumentException($"{width * height * depth} colours are expected for level {mip}, here are {colors.Length}.");
        PixelFormats.Write(Format, colors, Level(mip, layer));
    }

    /// <summary>
    /// Reads from layer 0 and slice 0, with the rows of the result in the order of the texture.
    /// </summary>
    internal Color[] GetBlock(RectInt block, int mip)
    {
        // Has to come first: it refuses negative sides before they are multiplied into the length
        // of an array.
        CheckBlock(block, mip);
        Color[] colors = NewColors(block.Width * block.Height);
        for (int row = 0; row < block.Height; row++)
        {
            Span<Color> target = colors.AsSpan(row * block.Width, block.Width);
            if (PixelFormats.IsCompressed(Format))
            {
                for (int x = 0; x < target.Length; x++)
                    target[x] = Get(block.X + x, block.Y + row, 0, mip);
            }
            else if (!target.IsEmpty)
                PixelFormats.Read(Format, Level(mip)[Offset(block.X, block.Y + row, 0, mip)..], target);
        }
        return colors;
    }

    internal void SetBlock(RectInt block, int mip, ReadOnlySpan<Color> colors)
    {
        CheckBlock(block, mip);
        if (colors.Length != block.Width * block.Height)
            throw new ArgumentException($"{block.Width * block.Height} colours are expected for the block, here are {colors.Length}.");
        // A block without width may lie right at the edge, at X = 8 in a level 8 wide. CheckBlock
        // allows that but Offset would refuse the column, hence the second condition.
        for (int row = 0; row < block.Height && block.Width > 0; row++)
            PixelFormats.Write(Format, colors.Slice(row * block.Width, block.Width), Level(mip)[Offset(block.X, block.Y + row, 0, mip)..]);
    }

    /// <summary>The blend of the pixels around a point; 0 to 1 spans the texture.</summary>
    internal Color Sample(Vector3 point, int mip, TextureWrapMode wrapU, TextureWrapMode wrapV, TextureWrapMode wrapW)
    {
        (int width, int height, int depth) = SizeOf(mip);
        (int x0, int x1, float x) = Neighbours(point.X, width, wrapU);
        (int y0, int y1, float y) = Neighbours(point.Y, height, wrapV);
        (int z0, int z1, float z) = depth == 1 ? (0, 0, 0) : Neighbours(point.Z, depth, wrapW);
        Color near = Plane(z0);
        // At a clamped edge, or with a depth of 1, both slices are the same and the second plane
        // need not be read.
        return z0 == z1 ? near : Color.Lerp(near, Plane(z1), z);

        // Blends four pixels along x and then the two results along y; for a volume two such
        // planes are blended along z.
        Color Plane(int slice) => Color.Lerp(
            Color.Lerp(Get(x0, y0, slice, mip), Get(x1, y0, slice, mip), x),
            Color.Lerp(Get(x0, y1, slice, mip), Get(x1, y1, slice, mip), x), y);
    }

    /// <summary>Fills each smaller level with the mean of the one above it.</summary>
    internal void MakeMips()
    {
        if (PixelFormats.IsCompressed(Format))
            return; // compressed textures come with their levels
        for (int layer = 0; layer < Layers; layer++)
        {
            // The order matters: each level is read back as the source of the next.
            for (int mip = 1; mip < MipCount; mip++)
            {
                if (Format == TextureFormat.Rgba32 && Depth == 1)
                    HalveBytes(mip, layer);
                else
                    Halve(mip, layer);
            }
        }
    }

    private static Color[] NewColors(int count) =>
        count <= MostColors ? new Color[count] : throw new ArgumentException($"{count} colours are too many at once: read them in blocks.");

    /// <summary>Row by row, so that no whole level is ever held as floats.</summary>
    private void Halve(int mip, int layer)
    {
        (int width, int height, int depth) = SizeOf(mip);
        (int fullWidth, int fullHeight, int fullDepth) = SizeOf(mip - 1);
        Color[] full = new Color[fullWidth], half = new Color[width];
        // Both views share memory with the arrays, so adding to sum fills half. This needs Color
        // and Vector4 to be the same four floats.
        Span<Vector4> source = MemoryMarshal.Cast<Color, Vector4>(full.AsSpan()), sum = MemoryMarshal.Cast<Color, Vector4>(half.AsSpan());
        // A volume takes 2 rows from each of 2 slices, which makes 8 pixels to a mean instead of
        // 4.
        int rows = fullDepth > 1 ? 4 : 2;
        for (int line = 0; line < height * depth; line++)
        {
            (int z, int y) = Math.DivRem(line, height);
            // The row is reused, so sums of the previous line would otherwise be added in.
            sum.Clear();
            for (int row = 0; row < rows; row++)
            {
                // row % 2 picks the row and row / 2 the slice. The minimum repeats the sole row or
                // slice when a side is already 1. With an odd side above 1 the last one is left
                // out: of 5 rows, 0 to 3 are used.
                int start = Offset(0, Math.Min(2 * y + row % 2, fullHeight - 1), Math.Min(2 * z + row / 2, fullDepth - 1), mip - 1);
                PixelFormats.Read(Format, Level(mip - 1, layer)[start..], full);
                // Dividing by twice the number of rows, 4 or 8, makes the finished sum a mean
                // without another pass.
                for (int x = 0; x < width; x++)
                    sum[x] += (source[2 * x] + source[Math.Min(2 * x + 1, fullWidth - 1)]) / (2 * rows);
            }
            PixelFormats.Write(Format, half, Level(mip, layer)[Offset(0, y, z, mip)..]);
        }
    }

    /// <summary>The common format without a detour over floats.</summary>
    private void HalveBytes(int mip, int layer)
    {
        (int width, int height, _) = SizeOf(mip);
        (int fullWidth, int fullHeight, _) = SizeOf(mip - 1);
        ReadOnlySpan<byte> full = Level(mip - 1, layer);
        Span<byte> half = Level(mip, layer);
        // Byte steps to the right and upper neighbour. A step of 0 on a side of 1 counts the same
        // pixel twice, so the divisor of 4 stays right.
        int right = fullWidth > 1 ? 4 : 0;
        int up = fullHeight > 1 ? fullWidth * 4 : 0;
        for (int y = 0; y < height; y++)
        {
            ReadOnlySpan<byte> rows = full[(y * 2 * fullWidth * 4)..];
            Span<byte> target = half.Slice(y * width * 4, width * 4);
            for (int i = 0; i < target.Length; i++)
            {
                // i >> 2 is the column and i & 3 the channel. Byte 5 is column 1, channel 1, and
                // reads from 1 * 8 + 1 = 9, the same channel of column 2.
                int at = (i >> 2) * 8 + (i & 3);
                // Adding 2 before the shift rounds to the nearest, halves upwards: 0, 0, 1 and 1
                // give (2 + 2) >> 2 = 1.
                target[i] = (byte)((rows[at] + rows[at + right] + rows[at + up] + rows[at + up + right] + 2) >> 2);
            }
        }
    }

    private long LevelSize(int mip)
    {
        (int width, int height, int depth) = SizeOf(mip);
        // Blocks are counted rounded up, so 10 x 10 pixels in Bc1 take 3 * 3 * 8 = 72 bytes and a
        // level of one pixel still takes 8. The arithmetic is in long, as the size has not been
        // limited yet.
        long pixels = PixelFormats.IsCompressed(Format) ? (width + 3L) / 4 * ((height + 3L) / 4) * depth : (long)width * height * depth;
        return pixels * PixelFormats.Size(Format);
    }

    /// <summary>
    /// Bytes from the start of a level to a pixel: x = 1, y = 2 in a level 4 wide of Rgba32 is (2 *
    /// 4 + 1) * 4 = 36. The result is a pixel's position in uncompressed formats alone, since Size
    /// otherwise counts a block.
    /// </summary>
    private int Offset(int x, int y, int z, int mip)
    {
        (int width, int height, int depth) = SizeOf(mip);
        return ((Check(z, depth, "z") * height + Check(y, height, "y")) * width + Check(x, width, "x")) * PixelFormats.Size(Format);
    }

    private static int Check(int value, int size, string axis) => (uint)value < size
        ? value
        : throw new ArgumentOutOfRangeException(axis, value, $"The level has {size} pixels in this direction.");

    private void CheckBlock(RectInt block, int mip)
    {
        (int width, int height, _) = SizeOf(mip);
        // Subtracting from the size avoids the sum of X and Width, which could overflow and pass.
        // Empty blocks are allowed.
        if (block.X < 0 || block.Y < 0 || block.Width < 0 || block.Height < 0
            || block.Width > width - block.X || block.Height > height - block.Y)
            throw new ArgumentOutOfRangeException(nameof(block), block, $"The block reaches out of the level of {width} x {height} pixels.");
    }

    private static (int Low, int High, float Share) Neighbours(float coordinate, int size, TextureWrapMode mode)
    {
        // Pixel centres lie at halves. With size 4, a coordinate of 0.5 gives 1.5: pixels 1 and 2
        // in equal shares. A coordinate of 0 gives -0.5, so the lower neighbour is -1 and is left
        // to Wrap.
        float place = coordinate * size - 0.5f;
        float low = MathF.Floor(place);
        if (!float.IsFinite(place))
            throw new ArgumentOutOfRangeException(nameof(coordinate), coordinate, "A coordinate must be a number.");
        return (Wrap(low, size, mode), Wrap(low + 1, size, mode), place - low);
    }

    /// <summary>
    /// Takes a whole number, possibly far outside, to a pixel of the level. For size 4, index -1
    /// becomes 3 with Repeat and 0 with Mirror, whose pattern recurs after 8. MirrorOnce reflects
    /// below 0 and otherwise stops at the edge.
    /// </summary>
    private static int Wrap(float index, int size, TextureWrapMode mode)
    {
        float wrapped = mode switch
        {
            TextureWrapMode.Repeat => index - MathF.Floor(index / size) * size,
            TextureWrapMode.Mirror => Mirror(index - MathF.Floor(index / (2 * size)) * 2 * size, size),
            TextureWrapMode.MirrorOnce => index < 0 ? -1 - index : index,
            _ => index,
        };
        // Clamped while still a float, so that a huge index cannot overflow the int.
        return (int)Math.Clamp(wrapped, 0, size - 1);
    }

    /// <summary>
    /// Expects an index from 0 to 2 * size - 1 and runs its upper half backwards: for size 4, 4
    /// becomes 3 and 7 becomes 0.
    /// </summary>
    private static float Mirror(float index, int size) => index < size ? index : 2 * size - 1 - index;
}
