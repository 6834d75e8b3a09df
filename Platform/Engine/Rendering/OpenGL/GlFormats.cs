/*
 * Translates the engine's formats into the three values by which OpenGL knows them: how texels are
 * stored, which channels the pixels in memory have, and how those channels are packed. Of is the
 * single table for this, and Compressed fills in the entries for block formats, which differ only
 * in their storage. The record is a plain value without state, so lookups need no context.
 * GlCapabilities casts the storage from here to ask the driver what each format can do.
 */
using Silk.NET.OpenGL;

namespace Engine.Rendering.OpenGL;

/// <summary>How a format is called in OpenGL: the storage, and the layout of the pixels that go to and fro.</summary>
internal readonly record struct GlFormat(SizedInternalFormat Storage, PixelFormat Layout, PixelType Type)
{
    /// <summary>
    /// Storage and layout have to agree in kind: the UInt and Int formats need the Integer layouts,
    /// since OpenGL refuses transfers that mix integer and other pixels. Packed types without Rev
    /// put the first channel in the highest bits, so R5G6B5 has red in the top five; with Rev it
    /// lies in the lowest, so Rgb10A2 has red in bits 0 to 9 and alpha in bits 30 and 31. R8UNorm
    /// and A8UNorm give equal results, with the value in the red channel. None and formats without
    /// an entry throw.
    /// </summary>
    internal static GlFormat Of(GraphicsFormat format) => format switch
    {
        GraphicsFormat.R8UNorm or GraphicsFormat.A8UNorm => new(SizedInternalFormat.R8, PixelFormat.Red, PixelType.UnsignedByte),
        GraphicsFormat.RG8UNorm => new(SizedInternalFormat.RG8, PixelFormat.RG, PixelType.UnsignedByte),
        GraphicsFormat.Rgba8UNorm => new(SizedInternalFormat.Rgba8, PixelFormat.Rgba, PixelType.UnsignedByte),
        GraphicsFormat.Rgba8Srgb => new(SizedInternalFormat.Srgb8Alpha8, PixelFormat.Rgba, PixelType.UnsignedByte),
        GraphicsFormat.R8SNorm => new(SizedInternalFormat.R8SNorm, PixelFormat.Red, PixelType.Byte),
        GraphicsFormat.RG8SNorm => new(SizedInternalFormat.RG8SNorm, PixelFormat.RG, PixelType.Byte),
        GraphicsFormat.Rgba8SNorm => new(SizedInternalFormat.Rgba8SNorm, PixelFormat.Rgba, PixelType.Byte),
        GraphicsFormat.R8UInt => new(SizedInternalFormat.R8ui, PixelFormat.RedInteger, PixelType.UnsignedByte),
        GraphicsFormat.Rgba8UInt => new(SizedInternalFormat.Rgba8ui, PixelFormat.RgbaInteger, PixelType.UnsignedByte),
        GraphicsFormat.R5G6B5UNorm => new((SizedInternalFormat)GLEnum.Rgb565, PixelFormat.Rgb, PixelType.UnsignedShort565),
        GraphicsFormat.Rgb5A1UNorm => new(SizedInternalFormat.Rgb5A1, PixelFormat.Rgba, PixelType.UnsignedShort5551),
        GraphicsFormat.R16UNorm => new(SizedInternalFormat.R16, PixelFormat.Red, PixelType.UnsignedShort),
        GraphicsFormat.RG16UNorm => new(SizedInternalFormat.RG16, PixelFormat.RG, PixelType.UnsignedShort),
        GraphicsFormat.Rgba16UNorm => new(SizedInternalFormat.Rgba16, PixelFormat.Rgba, PixelType.UnsignedShort),
        GraphicsFormat.R16Float => new(SizedInternalFormat.R16f, PixelFormat.Red, PixelType.HalfFloat),
        GraphicsFormat.RG16Float => new(SizedInternalFormat.RG16f, PixelFormat.RG, PixelType.HalfFloat),
        GraphicsFormat.Rgba16Float => new(SizedInternalFormat.Rgba16f, PixelFormat.Rgba, PixelType.HalfFloat),
        GraphicsFormat.R16UInt => new(SizedInternalFormat.R16ui, PixelFormat.RedInteger, PixelType.UnsignedShort),
        GraphicsFormat.R32Float => new(SizedInternalFormat.R32f, PixelFormat.Red, PixelType.Float),
        GraphicsFormat.RG32Float => new(SizedInternalFormat.RG32f, PixelFormat.RG, PixelType.Float),
        GraphicsFormat.Rgba32Float => new(SizedInternalFormat.Rgba32f, PixelFormat.Rgba, PixelType.Float),
        GraphicsFormat.R32UInt => new(SizedInternalFormat.R32ui, PixelFormat.RedInteger, PixelType.UnsignedInt),
        GraphicsFormat.RG32UInt => new(SizedInternalFormat.RG32ui, PixelFormat.RGInteger, PixelType.UnsignedInt),
        GraphicsFormat.Rgba32UInt => new(SizedInternalFormat.Rgba32ui, PixelFormat.RgbaInteger, PixelType.UnsignedInt),
        GraphicsFormat.R32Int => new(SizedInternalFormat.R32i, PixelFormat.RedInteger, PixelType.Int),
        GraphicsFormat.B10G11R11Float => new(SizedInternalFormat.R11fG11fB10f, PixelFormat.Rgb, (PixelType)GLEnum.UnsignedInt10f11f11fRev),
        GraphicsFormat.Rgb10A2UNorm => new(SizedInternalFormat.Rgb10A2, PixelFormat.Rgba, (PixelType)GLEnum.UnsignedInt2101010Rev),
        GraphicsFormat.Rgb9E5Float => new(SizedInternalFormat.Rgb9E5, PixelFormat.Rgb, (PixelType)GLEnum.UnsignedInt5999Rev),
        GraphicsFormat.D16UNorm => new(SizedInternalFormat.DepthComponent16, PixelFormat.DepthComponent, PixelType.UnsignedShort),
        GraphicsFormat.D24UNorm => new(SizedInternalFormat.DepthComponent24, PixelFormat.DepthComponent, PixelType.UnsignedInt),
        GraphicsFormat.D24UNormS8UInt => new(SizedInternalFormat.Depth24Stencil8, PixelFormat.DepthStencil, (PixelType)GLEnum.UnsignedInt248),
        GraphicsFormat.D32Float => new(SizedInternalFormat.DepthComponent32f, PixelFormat.DepthComponent, PixelType.Float),
        GraphicsFormat.D32FloatS8UInt => new(SizedInternalFormat.Depth32fStencil8, PixelFormat.DepthStencil, (PixelType)GLEnum.Float32UnsignedInt248Rev),
        GraphicsFormat.S8UInt => new(SizedInternalFormat.StencilIndex8, PixelFormat.StencilIndex, PixelType.UnsignedByte),
        GraphicsFormat.Bc1UNorm => Compressed(SizedInternalFormat.CompressedRgbaS3TCDxt1Ext),
        GraphicsFormat.Bc1Srgb => Compressed(SizedInternalFormat.CompressedSrgbAlphaS3TCDxt1Ext),
        GraphicsFormat.Bc3UNorm => Compressed(SizedInternalFormat.CompressedRgbaS3TCDxt5Ext),
        GraphicsFormat.Bc3Srgb => Compressed(SizedInternalFormat.CompressedSrgbAlphaS3TCDxt5Ext),
        GraphicsFormat.Bc4UNorm => Compressed(SizedInternalFormat.CompressedRedRgtc1),
        GraphicsFormat.Bc5UNorm => Compressed(SizedInternalFormat.CompressedRGRgtc2),
        GraphicsFormat.Bc7UNorm => Compressed(SizedInternalFormat.CompressedRgbaBptcUnorm),
        GraphicsFormat.Bc7Srgb => Compressed(SizedInternalFormat.CompressedSrgbAlphaBptcUnorm),
        GraphicsFormat.Astc4x4UNorm => Compressed(SizedInternalFormat.CompressedRgbaAstc4x4Khr),
        GraphicsFormat.Astc4x4Srgb => Compressed(SizedInternalFormat.CompressedSrgb8Alpha8Astc4x4Khr),
        _ => throw new ArgumentOutOfRangeException(nameof(format), format, "OpenGL has no such format."),
    };

    /// <summary>
    /// Layout and type are the same for all block formats, even for Bc4, which stores a single
    /// channel, so the size of the data cannot be worked out from them. A block of 4 by 4 pixels
    /// takes 8 bytes in Bc1, while 16 pixels of four unsigned bytes would take 64. The formats that
    /// share a block layout but differ in sRGB, such as Bc7UNorm and Bc7Srgb, are told apart by the
    /// storage alone.
    /// </summary>
    private static GlFormat Compressed(SizedInternalFormat storage) => new(storage, PixelFormat.Rgba, PixelType.UnsignedByte);
}
