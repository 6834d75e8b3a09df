using Engine.Rendering;

namespace Engine;

/// <summary>
/// Copies happen on the device. The pixels in memory follow them, or the next <see cref="Apply"/> would undo them: at once
/// where the source has its own in memory, else when somebody asks for them.
/// </summary>
public abstract partial class PixelTexture
{
    /// <summary>More are fetched at once, so that a texture that nobody reads keeps no endless list.</summary>
    private const int MostCopied = 64;

    /// <summary>Parts that only the device has.</summary>
    private readonly List<Part> _copied = [];

    /// <summary>Of a layer, a face or a slice; counted in blocks where the format has some.</summary>
    private readonly record struct Part(int Element, int Mip, RectInt Blocks)
    {
        internal bool Covers(in Part other) => Element == other.Element && Mip == other.Mip
            && Blocks.X <= other.Blocks.X && Blocks.XMax >= other.Blocks.XMax && Blocks.Y <= other.Blocks.Y && Blocks.YMax >= other.Blocks.YMax;
    }

    /// <summary>Takes the arguments of the copy that the device has made. One that it must have refused changes nothing.</summary>
    internal void FollowCopy(Texture source, int sourceElement, int sourceMip, RectInt region, int element, int mip, Vector2Int place)
    {
        if (!ReadableFlag || _pixels is not { } pixels)
            return;
        if (sourceElement < 0)
        {
            for (int level = 0; level < Math.Min(source.MipCount, MipCount); level++)
            {
                for (int i = 0; i < source.ElementCount(level); i++)
                    FollowCopy(source, i, level, default, i, level, default);
            }
            return;
        }
        int from = source.GraphicsFormat.IsCompressed() ? 4 : 1, to = PixelFormats.BlockSide(Format);
        int width = region.Width > 0 ? region.Width : Math.Max(1, source.Width >> sourceMip);
        int height = region.Height > 0 ? region.Height : Math.Max(1, source.Height >> sourceMip);
        var part = new Part(element, mip, new RectInt(place.X / to, place.Y / to, (width + from - 1) / from, (height + from - 1) / from));
        if (!IsWithin(part))
            return;

        // The source may be this very texture: its parts are counted before some of them are forgotten.
        PixelMemory? sourcePixels = source is PixelTexture { ReadableFlag: true, _copied.Count: 0 } readable ? readable._pixels : null;
        for (int i = _copied.Count - 1; i >= 0; i--)
        {
            if (part.Covers(_copied[i]))
                _copied.RemoveAt(i);
        }
        if (sourcePixels is not null)
        {
            if (_copied.Count > 0)
                FetchCopied(pixels);
            CopyRows(sourcePixels, sourceElement, sourceMip, region.X / from, region.Y / from, pixels, part);
            return;
        }
        _copied.Add(part);
        if (_copied.Count > MostCopied)
            FetchCopied(pixels);
    }

    private static void CopyRows(PixelMemory source, int sourceElement, int sourceMip, int column, int row, PixelMemory target, in Part part)
    {
        bool isMovedUp = part.Blocks.Y > row; // within one picture no row may be overwritten before its turn
        for (int i = 0; i < part.Blocks.Height; i++)
        {
            int line = isMovedUp ? part.Blocks.Height - 1 - i : i;
            Span<byte> from = source.Row(sourceElement, sourceMip, column, row + line, part.Blocks.Width);
            CopyRow(from, PixelFormats.Size(source.Format), target, part, line);
        }
    }

    /// <summary>Texels of three bytes have four on the device.</summary>
    private static void CopyRow(ReadOnlySpan<byte> from, int fromSize, PixelMemory target, in Part part, int line)
    {
        Span<byte> to = target.Row(part.Element, part.Mip, part.Blocks.X, part.Blocks.Y + line, part.Blocks.Width);
        int toSize = PixelFormats.Size(target.Format), shared = Math.Min(fromSize, toSize);
        if (fromSize == toSize)
        {
            from.CopyTo(to);
            return;
        }
        to.Fill(255);
        for (int i = 0; i < part.Blocks.Width; i++)
            from.Slice(i * fromSize, shared).CopyTo(to[(i * toSize)..]);
    }

    private bool IsWithin(in Part part)
    {
        if ((uint)part.Mip >= (uint)MipCount || (uint)part.Element >= (uint)ElementCount(part.Mip))
            return false;
        int side = PixelFormats.BlockSide(Format);
        return part.Blocks is { X: >= 0, Y: >= 0 }
            && part.Blocks.XMax <= (Math.Max(1, Width >> part.Mip) + side - 1) / side
            && part.Blocks.YMax <= (Math.Max(1, Height >> part.Mip) + side - 1) / side;
    }

    private void FetchCopied(PixelMemory pixels)
    {
        int side = PixelFormats.BlockSide(Format), size = GraphicsFormat.BlockSize();
        foreach (Part part in _copied)
        {
            RectInt blocks = part.Blocks;
            byte[] texels = new byte[blocks.Width * blocks.Height * size];
            int width = Math.Min(blocks.Width * side, Math.Max(1, Width >> part.Mip) - blocks.X * side);
            int height = Math.Min(blocks.Height * side, Math.Max(1, Height >> part.Mip) - blocks.Y * side);
            GraphicsDevice.Current.ReadTexels(this, part.Element, part.Mip, new RectInt(blocks.X * side, blocks.Y * side, width, height), texels);
            for (int line = 0; line < blocks.Height; line++)
                CopyRow(texels.AsSpan(line * blocks.Width * size, blocks.Width * size), size, pixels, part, line);
        }
        _copied.Clear();
    }
}
