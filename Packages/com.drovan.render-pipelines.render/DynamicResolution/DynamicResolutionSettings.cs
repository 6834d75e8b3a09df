namespace Drovan.Rendering;

/// <summary>How a camera's scaled picture is brought to its final size.</summary>
public enum DynamicResUpscaleFilter : byte
{
    Bilinear = 0,
    CatmullRom = 1,
    Lanczos = 2,
    ContrastAdaptiveSharpen = 3,
    EdgeAdaptiveScalingUpres = 4,
    TAAU = 5,
    FSR2 = 6,
}

/// <summary>A camera's wishes for dynamic resolution. Percentages count per axis.</summary>
public struct DynamicResolutionSettings()
{
    public bool enabled;
    public bool useMipBias;
    public float maxPercentage = 100;
    public float minPercentage = 100;
    public DynamicResUpscaleFilter upsampleFilter = DynamicResUpscaleFilter.CatmullRom;
    public bool forceResolution;
    public float forcedPercentage = 100;
}
