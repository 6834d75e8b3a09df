using System.Numerics;
using Engine.Rendering;

namespace Engine;

/// <summary>A flat picture. Pixel (0, 0) is at the bottom left.</summary>
public sealed partial class Texture2D : PixelTexture
{
    /// <param name="mipCount">Below 1 for all levels down to a single pixel.</param>
    /// <param name="linear">The pixels are numbers, not sRGB colours.</param>
    public Texture2D(int width, int height, TextureFormat format = TextureFormat.Rgba32, int mipCount = -1, bool linear = false, TextureCreationFlags flags = TextureCreationFlags.None)
        : this(new PixelMemory(format, width, height, 1, 1, mipCount), !linear && GraphicsSettings.ColorSpace == ColorSpace.Linear, flags)
    {
    }

    /// <param name="mipCount">Below 1 leaves it to the flags: all levels with <see cref="TextureCreationFlags.MipChain"/>, else one.</param>
    public Texture2D(int width, int height, GraphicsFormat format, int mipCount, TextureCreationFlags flags = TextureCreationFlags.None)
        : this(new PixelMemory(PixelFormats.Of(format), width, height, 1, 1, mipCount < 1 && !flags.HasFlag(TextureCreationFlags.MipChain) ? 1 : mipCount), format.IsSrgb(), flags)
    {
    }

    internal Texture2D(PixelMemory pixels, bool srgb, TextureCreationFlags flags = TextureCreationFlags.None)
        : base(pixels, srgb, flags) => IgnoreMipmapLimit = flags.HasFlag(TextureCreationFlags.IgnoreMipmapLimit);

    public override TextureDimension Dimension
    {
        get => TextureDimension.Texture2D;
        set => throw new NotSupportedException("The dimension of this texture is fixed.");
    }

    public Color GetPixel(int x, int y, int mipLevel = 0) => Pixels.Get(x, y, 0, mipLevel);

    /// <summary>The blend of the nearest pixels; 0 to 1 spans the picture, and what lies beyond follows the wrap modes.</summary>
    public Color GetPixelBilinear(float u, float v, int mipLevel = 0) =>
        Pixels.Sample(new Vector3(u, v, 0), mipLevel, WrapModeU, WrapModeV, WrapModeW);

    /// <summary>A whole level, row by row from the bottom.</summary>
    public Color[] GetPixels(int mipLevel = 0) => Pixels.GetAll(mipLevel);

    public Color[] GetPixels(RectInt block, int mipLevel = 0) => Pixels.GetBlock(block, mipLevel);

    public void SetPixel(int x, int y, Color color, int mipLevel = 0) => Pixels.Set(x, y, 0, mipLevel, 0, color);

    public void SetPixels(ReadOnlySpan<Color> colors, int mipLevel = 0) => Pixels.SetAll(mipLevel, 0, colors);

    public void SetPixels(RectInt block, ReadOnlySpan<Color> colors, int mipLevel = 0) => Pixels.SetBlock(block, mipLevel, colors);

    /// <summary>The bytes of all levels, the largest first, as they are now.</summary>
    public ReadOnlySpan<byte> GetRawData() => Pixels.Bytes;

    /// <summary>Takes the bytes of all levels in the texture's format. More than they need is left over; fewer is an error.</summary>
    public void LoadRawData(ReadOnlySpan<byte> data)
    {
        Span<byte> target = Pixels.Bytes;
        if (data.Length < target.Length)
            throw new ArgumentException($"The texture '{Name}' needs {target.Length} bytes, here are {data.Length}.");
        data[..target.Length].CopyTo(target);
    }

    /// <summary>Gives the texture another size; its pixels start anew.</summary>
    public void Reinitialize(int width, int height) =>
        Replace(new PixelMemory(Pixels.Format, width, height, 1, 1, MipCount == 1 ? 1 : -1));

    /// <summary>Turns the pixels into blocks that take an eighth or a quarter of the memory. They can still be read.</summary>
    public void Compress(bool highQuality)
    {
        if (!PixelFormats.IsCompressed(Format))
            Replace(BlockCompression.Compress(Pixels, highQuality));
    }

    protected override EngineObject CopyAsset()
    {
        var copy = new Texture2D(Width, Height, GraphicsFormat, MipCount, CreationFlags)
        {
            FilterMode = FilterMode,
            WrapModeU = WrapModeU,
            WrapModeV = WrapModeV,
            AnisoLevel = AnisoLevel,
        };
        copy.LoadRawData(Pixels.Bytes);
        return copy;
    }
}
