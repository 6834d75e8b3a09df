namespace Engine;

/// <summary>The formats in which textures are made from pixels. Whether the colours are sRGB is said beside them.</summary>
public enum TextureFormat
{
    Alpha8 = 0,
    Rgb24 = 1,
    Rgba32 = 2,
    R16 = 3,
    R8 = 4,
    RG16 = 5,
    RHalf = 6,
    RGHalf = 7,
    RgbaHalf = 8,
    RFloat = 9,
    RGFloat = 10,
    RgbaFloat = 11,
    Bc1 = 12,
    Bc3 = 13,
    Bc4 = 14,
    Bc5 = 15,
    Bc7 = 16,

    /// <summary>Not every driver has it.</summary>
    Astc4x4 = 17,
}

/// <summary>Formats named by their use; the device tells which they are.</summary>
public enum DefaultFormat
{
    LowRange = 0,
    HighRange = 1,
    DepthStencil = 2,
    Shadow = 3,
}

/// <summary>The formats of render textures by their channels. Depth formats have no colour.</summary>
public enum RenderTextureFormat
{
    Argb32 = 0,
    Depth = 1,
    ArgbHalf = 2,
    Shadowmap = 3,
    Default = 4,
    DefaultHighRange = 5,
    Argb64 = 6,
    ArgbFloat = 7,
    RGFloat = 8,
    RGHalf = 9,
    RFloat = 10,
    RHalf = 11,
    R8 = 12,
    RInt = 13,
    Rgb111110Float = 14,
    RG32 = 15,
    RG16 = 16,
    R16 = 17,
}

/// <summary>Whether a render texture's colours are stored as sRGB.</summary>
public enum RenderTextureReadWrite
{
    Default = 0,
    Linear = 1,
    Srgb = 2,
}
