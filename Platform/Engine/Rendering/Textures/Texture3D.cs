/*
 * Keeps the colours of a volume in a PixelMemory and reads or writes them there by pixel, by
 * filtered sample or by whole level; both public constructors build that memory and pass it to the
 * internal one, which refuses compressed formats.
 */
using System.Numerics;
using Engine.Rendering;

namespace Engine;

/// <summary>A volume of pixels. Pixel (0, 0, 0) is at the left, bottom and front.</summary>
public sealed class Texture3D : PixelTexture
{
    private readonly int _depth;

    /// <param name="mipCount">Below 1 for all levels down to a single pixel.</param>
    public Texture3D(int width, int height, int depth, TextureFormat format, int mipCount = -1, TextureCreationFlags flags = TextureCreationFlags.None)
        : this(new PixelMemory(format, width, height, depth, 1, mipCount), srgb: false, flags)
    {
    }

    /// <summary>
    /// Here the format itself decides whether the colours count as sRGB; the constructor that takes
    /// a TextureFormat passes false for every format.
    /// </summary>
    public Texture3D(int width, int height, int depth, GraphicsFormat format, int mipCount, TextureCreationFlags flags = TextureCreationFlags.None)
        : this(new PixelMemory(PixelFormats.Of(format), width, height, depth, 1, mipCount), format.IsSrgb(), flags)
    {
    }

    internal Texture3D(PixelMemory pixels, bool srgb, TextureCreationFlags flags = TextureCreationFlags.None)
        : base(pixels, srgb, flags)
    {
        // Both public constructors chain to this check, which runs only after the memory is built
        // and the base constructor is done.
        if (PixelFormats.IsCompressed(pixels.Format))
            throw new NotSupportedException("A volume cannot have a compressed format.");
        _depth = pixels.Depth;
    }

    public override TextureDimension Dimension
    {
        get => TextureDimension.Texture3D;
        // Throws for any value, even the Texture3D that the getter returns.
        set => throw new NotSupportedException("The dimension of this texture is fixed.");
    }

    public override int Depth => _depth;

    public Color GetPixel(int x, int y, int z, int mipLevel = 0) => Pixels.Get(x, y, z, mipLevel);

    /// <summary>
    /// Each axis follows its own wrap mode, so u may repeat while w clamps.
    /// </summary>
    public Color GetPixelBilinear(float u, float v, float w, int mipLevel = 0) =>
        Pixels.Sample(new Vector3(u, v, w), mipLevel, WrapModeU, WrapModeV, WrapModeW);

    /// <summary>A whole level, slice by slice from the front.</summary>
    public Color[] GetPixels(int mipLevel = 0) => Pixels.GetAll(mipLevel);

    public void SetPixel(int x, int y, int z, Color color, int mipLevel = 0) => Pixels.Set(x, y, z, mipLevel, 0, color);

    public void SetPixels(ReadOnlySpan<Color> colors, int mipLevel = 0) => Pixels.SetAll(mipLevel, 0, colors);
}
