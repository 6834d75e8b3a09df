/*
 * Names the choices for downsampling, anti-aliasing and light cookies, each with a fixed number
 * that a cast to int gives.
 */
namespace Drovan.Rendering;

public enum Downsampling
{
    None = 0,
    _2xBilinear = 1,
    _4xBox = 2,
    _4xBilinear = 3,
}

public enum AntiAliasingMethod
{
    None = 0,
    MSAA = 1,
    FXAA = 2,
    TAA = 3,
}

/// <summary>Samples of a pixel.</summary>
public enum MsaaQuality
{
    /// <summary>
    /// One and not zero, because the value is cast straight to a sample count.
    /// </summary>
    Disabled = 1,
    _2x = 2,
    _4x = 4,
    _8x = 8,
}

public enum FxaaQuality
{
    Low = 0,
    High = 1,
}

public enum LightCookieResolution
{
    _256 = 256,
    _512 = 512,
    _1024 = 1024,
    _2048 = 2048,
    _4096 = 4096,
}

public enum LightCookieFormat
{
    GrayscaleLow = 0,
    GrayscaleHigh = 1,
    ColorLow = 2,
    ColorHigh = 3,
    ColorHDR = 4,
}
