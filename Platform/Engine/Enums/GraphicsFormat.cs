namespace Engine;

/// <summary>How the texels of a texture are stored. Names give the channels, the bits of each and their meaning.</summary>
public enum GraphicsFormat
{
    None = 0,

    R8UNorm = 1,
    RG8UNorm = 2,
    Rgba8UNorm = 3,
    Rgba8Srgb = 4,
    R8SNorm = 5,
    RG8SNorm = 6,
    Rgba8SNorm = 7,
    R8UInt = 8,
    Rgba8UInt = 9,

    /// <summary>White with an alpha.</summary>
    A8UNorm = 10,
    R5G6B5UNorm = 11,
    Rgb5A1UNorm = 12,

    R16UNorm = 20,
    RG16UNorm = 21,
    Rgba16UNorm = 22,
    R16Float = 23,
    RG16Float = 24,
    Rgba16Float = 25,
    R16UInt = 26,

    R32Float = 40,
    RG32Float = 41,
    Rgba32Float = 42,
    R32UInt = 43,
    RG32UInt = 44,
    Rgba32UInt = 45,
    R32Int = 46,

    B10G11R11Float = 60,
    Rgb10A2UNorm = 61,
    Rgb9E5Float = 62,

    D16UNorm = 80,
    D24UNorm = 81,
    D24UNormS8UInt = 82,
    D32Float = 83,
    D32FloatS8UInt = 84,
    S8UInt = 85,

    /// <summary>Blocks of 4 by 4 texels: 8 bytes a block for BC1 and BC4, 16 for the others.</summary>
    Bc1UNorm = 100,
    Bc1Srgb = 101,
    Bc3UNorm = 102,
    Bc3Srgb = 103,
    Bc4UNorm = 104,
    Bc5UNorm = 105,
    Bc7UNorm = 106,
    Bc7Srgb = 107,
    Astc4x4UNorm = 108,
    Astc4x4Srgb = 109,
}
