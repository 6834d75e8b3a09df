namespace Drovan.Rendering;

public enum ColorGradingLutSizeEnum
{
    _16 = 16,
    _32 = 32,
    _64 = 64,
}

public enum ColorGradingModeEnum
{
    LowDynamicRange = 0,
    HighDynamicRange = 1,
}

public enum ShadowMapResolution
{
    _64 = 64,
    _128 = 128,
    _256 = 256,
    _512 = 512,
    _1024 = 1024,
    _2048 = 2048,
    _4096 = 4096,
}

public enum ShadowMapDepthBufferBits
{
    _16 = 16,
    _24 = 24,
    _32 = 32,
}

public enum SoftShadowQuality
{
    UsePipelineSettings = 0,
    Low = 1,
    Medium = 2,
    High = 3,
}

public enum DefaultMaterialType
{
    Standard = 0,
    Particle = 1,
    Terrain = 2,
    Sprite = 3,

    /// <summary>What the engine asks for when nothing else fits: the material of the user interface.</summary>
    BuiltinDefault = 4,

    SpriteMask = 5,
    Decal = 6,
}
