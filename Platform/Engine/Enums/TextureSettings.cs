namespace Engine;

public enum FilterMode
{
    Point = 0,
    Bilinear = 1,
    Trilinear = 2,
}

public enum TextureWrapMode
{
    Repeat = 0,
    Clamp = 1,
    Mirror = 2,
    MirrorOnce = 3,
}

public enum AnisotropicFiltering
{
    Disable = 0,
    Enable = 1,
    ForceEnable = 2,
}

public enum TextureDimension
{
    None = 0,
    Texture2D = 1,
    Texture3D = 2,
    Cube = 3,
    Texture2DArray = 4,
    CubeArray = 5,
}

/// <summary>The faces of a cube map, in the order of their layers.</summary>
public enum CubemapFace
{
    Unknown = -1,
    PositiveX = 0,
    NegativeX = 1,
    PositiveY = 2,
    NegativeY = 3,
    PositiveZ = 4,
    NegativeZ = 5,
}

[Flags]
public enum TextureCreationFlags
{
    None = 0,
    MipChain = 1,
    DontInitializePixels = 2,
    IgnoreMipmapLimit = 4,
}

/// <summary>How a render texture with a depth format answers a shader's reads.</summary>
public enum ShadowSamplingMode
{
    /// <summary>A comparison with a reference: for shadow maps.</summary>
    CompareDepths = 0,
    RawDepth = 1,
    None = 2,
}

/// <summary>Parts of a render texture that need no memory on tiled devices. Only stored.</summary>
[Flags]
public enum RenderTextureMemoryless
{
    None = 0,
    Color = 1,
    Depth = 2,
    Msaa = 4,
}

[Flags]
public enum RenderTextureCreationFlags
{
    None = 0,
    MipMap = 1,
    AutoGenerateMips = 2,
    Srgb = 4,
    EnableRandomWrite = 8,
    BindMultisampled = 16,
    DynamicScale = 32,
}

/// <summary>Which part of a render texture a shader property gets.</summary>
public enum RenderTextureSubElement
{
    Color = 0,
    Depth = 1,
    Stencil = 2,
    Default = 3,
}
