/*
 * Answers questions about graphics formats and translates between them and the formats of render
 * textures and pixel textures. Nearly everything is a fixed table; only the default render texture
 * formats are asked from the current GraphicsCapabilities. Both ToGraphicsFormat methods first
 * pick a linear format and then let ToSrgb swap it. The size methods build on IsCompressed and
 * BlockSize. Most tables end in a general case, so a format that is missing from one gets that
 * answer without an error.
 */
using static Engine.GraphicsFormat;

namespace Engine.Rendering;

/// <summary>What is known about formats apart from the device.</summary>
public static class GraphicsFormats
{
    /// <summary>
    /// Relies on the order of the enum: everything from Bc1UNorm on counts as blocks. ImageSize
    /// depends on it: 5 by 5 pixels of Bc1UNorm are 2 * 2 blocks of 8 bytes, 32 in all, not 25 * 8.
    /// </summary>
    public static bool IsCompressed(this GraphicsFormat format) => format >= Bc1UNorm;

    /// <summary>
    /// Also a range over the enum's order, so a value put between these two ends becomes a depth
    /// format.
    /// </summary>
    public static bool IsDepth(this GraphicsFormat format) => format is >= D16UNorm and <= D32FloatS8UInt;

    /// <summary>
    /// S8UInt has a stencil but no depth, for which DepthBits gives 0; the other two have both.
    /// </summary>
    public static bool HasStencil(this GraphicsFormat format) => format is D24UNormS8UInt or D32FloatS8UInt or S8UInt;

    /// <summary>Numbers that shaders read and write as they are, and no filter blends.</summary>
    internal static bool IsInteger(this GraphicsFormat format) => format is R8UInt or Rgba8UInt or R16UInt or R32UInt or RG32UInt or Rgba32UInt or R32Int;

    /// <summary>
    /// Stencil is asked apart from depth because of formats that hold a stencil alone.
    /// </summary>
    internal static bool IsDrawnAsColor(this GraphicsFormat format) => !format.IsDepth() && !format.HasStencil() && !format.IsInteger();

    /// <summary>
    /// A8UNorm is left out although it has a single channel too, since that channel is alpha.
    /// </summary>
    public static bool IsRedOnly(this GraphicsFormat format) =>
        format is R8UNorm or R8SNorm or R8UInt or R16UNorm or R16Float or R16UInt or R32Float or R32UInt or R32Int or Bc4UNorm;

    /// <summary>
    /// These five are the results of ToSrgb and the inputs of ToLinear; a new pair has to be
    /// entered in all three.
    /// </summary>
    public static bool IsSrgb(this GraphicsFormat format) => format is Rgba8Srgb or Bc1Srgb or Bc3Srgb or Bc7Srgb or Astc4x4Srgb;

    /// <summary>The same storage, read with sRGB decoding where there is such a format.</summary>
    public static GraphicsFormat ToSrgb(this GraphicsFormat format) => format switch
    {
        Rgba8UNorm => Rgba8Srgb,
        Bc1UNorm => Bc1Srgb,
        Bc3UNorm => Bc3Srgb,
        Bc7UNorm => Bc7Srgb,
        Astc4x4UNorm => Astc4x4Srgb,
        _ => format,
    };

    /// <summary>
    /// Undoes ToSrgb. Formats without a partner come back unchanged, so calling it on a linear
    /// format does no harm.
    /// </summary>
    public static GraphicsFormat ToLinear(this GraphicsFormat format) => format switch
    {
        Rgba8Srgb => Rgba8UNorm,
        Bc1Srgb => Bc1UNorm,
        Bc3Srgb => Bc3UNorm,
        Bc7Srgb => Bc7UNorm,
        Astc4x4Srgb => Astc4x4UNorm,
        _ => format,
    };

    /// <summary>Bytes of a texel, or of a block of 4 by 4 in a compressed format.</summary>
    public static int BlockSize(this GraphicsFormat format) => format switch
    {
        None => 0,
        R8UNorm or R8SNorm or R8UInt or A8UNorm or S8UInt => 1,
        RG8UNorm or RG8SNorm or R16UNorm or R16Float or R16UInt or R5G6B5UNorm or Rgb5A1UNorm or D16UNorm => 2,
        RG32Float or RG32UInt or Rgba16UNorm or Rgba16Float or D32FloatS8UInt or Bc1UNorm or Bc1Srgb or Bc4UNorm => 8,
        Rgba32Float or Rgba32UInt or Bc3UNorm or Bc3Srgb or Bc5UNorm or Bc7UNorm or Bc7Srgb or Astc4x4UNorm or Astc4x4Srgb => 16,
        _ => 4,
    };

    /// <summary>Bytes of one picture without padding.</summary>
    public static int ImageSize(this GraphicsFormat format, int width, int height) => format.IsCompressed()
        ? (width + 3) / 4 * ((height + 3) / 4) * format.BlockSize()
        : width * height * format.BlockSize();

    /// <summary>0 for a format without depth.</summary>
    public static int DepthBits(this GraphicsFormat format) => format switch
    {
        D16UNorm => 16,
        D24UNorm or D24UNormS8UInt => 24,
        D32Float or D32FloatS8UInt => 32,
        _ => 0,
    };

    /// <summary>The depth and stencil format of at least as many bits; 0 gives none.</summary>
    public static GraphicsFormat FromDepthBits(int bits) => bits switch
    {
        <= 0 => None,
        <= 16 => D16UNorm,
        <= 24 => D24UNormS8UInt,
        _ => D32FloatS8UInt,
    };

    /// <summary>
    /// Gives the colour storage only. Depth and Shadowmap have none and yield None, whatever the
    /// flag says; a depth format comes from FromDepthBits.
    /// </summary>
    public static GraphicsFormat ToGraphicsFormat(this RenderTextureFormat format, bool srgb = false)
    {
        GraphicsFormat linear = format switch
        {
            RenderTextureFormat.Depth or RenderTextureFormat.Shadowmap => None,
            RenderTextureFormat.Default => GraphicsCapabilities.Current.GetFormat(DefaultFormat.LowRange).ToLinear(),
            RenderTextureFormat.DefaultHighRange => GraphicsCapabilities.Current.GetFormat(DefaultFormat.HighRange),
            RenderTextureFormat.ArgbHalf => Rgba16Float,
            RenderTextureFormat.Argb64 => Rgba16UNorm,
            RenderTextureFormat.ArgbFloat => Rgba32Float,
            RenderTextureFormat.RGFloat => RG32Float,
            RenderTextureFormat.RGHalf => RG16Float,
            RenderTextureFormat.RFloat => R32Float,
            RenderTextureFormat.RHalf => R16Float,
            RenderTextureFormat.R8 => R8UNorm,
            RenderTextureFormat.RInt => R32Int,
            RenderTextureFormat.Rgb111110Float => B10G11R11Float,
            RenderTextureFormat.RG32 => RG16UNorm,
            RenderTextureFormat.RG16 => RG8UNorm,
            RenderTextureFormat.R16 => R16UNorm,
            _ => Rgba8UNorm,
        };
        // The flag works only where a partner exists: Rgba8UNorm becomes Rgba8Srgb, but
        // Rgba16Float stays as it is.
        return srgb ? linear.ToSrgb() : linear;
    }

    /// <summary>
    /// Not a full way back: None becomes Depth even if it came from Shadowmap, and Rgba8Srgb
    /// becomes Argb32, which no longer tells that it was sRGB. A caller who needs that must keep
    /// the answer of IsSrgb.
    /// </summary>
    public static RenderTextureFormat ToRenderTextureFormat(this GraphicsFormat format) => format switch
    {
        None => RenderTextureFormat.Depth,
        Rgba16Float => RenderTextureFormat.ArgbHalf,
        Rgba16UNorm => RenderTextureFormat.Argb64,
        Rgba32Float => RenderTextureFormat.ArgbFloat,
        RG32Float => RenderTextureFormat.RGFloat,
        RG16Float => RenderTextureFormat.RGHalf,
        R32Float => RenderTextureFormat.RFloat,
        R16Float => RenderTextureFormat.RHalf,
        R8UNorm => RenderTextureFormat.R8,
        R32Int => RenderTextureFormat.RInt,
        B10G11R11Float => RenderTextureFormat.Rgb111110Float,
        RG16UNorm => RenderTextureFormat.RG32,
        RG8UNorm => RenderTextureFormat.RG16,
        R16UNorm => RenderTextureFormat.R16,
        _ => RenderTextureFormat.Argb32,
    };

    /// <summary>The storage of a texture made from pixels; channels that it lacks read as 0, alpha as 1.</summary>
    public static GraphicsFormat ToGraphicsFormat(this TextureFormat format, bool srgb)
    {
        // Formats that are not listed are stored as Rgba8UNorm, with 4 bytes for each pixel.
        GraphicsFormat linear = format switch
        {
            TextureFormat.Alpha8 => A8UNorm,
            TextureFormat.R8 => R8UNorm,
            TextureFormat.R16 => R16UNorm,
            TextureFormat.RG16 => RG8UNorm,
            TextureFormat.RHalf => R16Float,
            TextureFormat.RGHalf => RG16Float,
            TextureFormat.RgbaHalf => Rgba16Float,
            TextureFormat.RFloat => R32Float,
            TextureFormat.RGFloat => RG32Float,
            TextureFormat.RgbaFloat => Rgba32Float,
            TextureFormat.Bc1 => Bc1UNorm,
            TextureFormat.Bc3 => Bc3UNorm,
            TextureFormat.Bc4 => Bc4UNorm,
            TextureFormat.Bc5 => Bc5UNorm,
            TextureFormat.Bc7 => Bc7UNorm,
            TextureFormat.Astc4x4 => Astc4x4UNorm,
            _ => Rgba8UNorm,
        };
        // Bc1, Bc3, Bc7, Astc4x4 and the general case can turn into sRGB. Bc5 with the flag set
        // still gives Bc5UNorm, so its numbers are read undecoded.
        return srgb ? linear.ToSrgb() : linear;
    }
}
