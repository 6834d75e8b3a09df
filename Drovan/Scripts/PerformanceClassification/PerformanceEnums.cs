/*
 * Names the quality choices; PerformanceLevel's names are keys in stored packs, its numbers shader
 * indices.
 */
namespace Drovan;

public enum PerformanceLevel
{
    VeryLow = 0,
    Low = 1,
    Medium = 2,
    High = 3,
    VeryHigh = 4,
}

public enum TargetPlatform
{
    Mb = 0,
    Pc = 1,
}

public enum TextureQuality
{
    FullRes = 0,
    HalfRes = 1,
    QuarterRes = 2,
    EighthRes = 3,
}
