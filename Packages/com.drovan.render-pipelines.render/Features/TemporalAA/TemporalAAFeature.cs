using Engine;

namespace Drovan.Rendering;

/// <summary>Smooths edges with what earlier frames have seen, and can make the picture larger with it.</summary>
public sealed class TemporalAAFeature : FrameGraphRenderFeature<TemporalAAFeatureData>
{
    public TemporalAAFeature()
    {
        AddPassCreator<TemporalAAPassCreator>(ShouldCreatePasses);
        AddPassCreator<MotionVectorPassCreator>(ShouldCreatePasses);
    }

    private static bool ShouldCreatePasses(RendererPassCreator passCreator, FrameGraphRenderer renderer) =>
        renderer.rendererData.antiAliasingMethod == AntiAliasingMethod.TAA;
}

public sealed class TemporalAAPassCreator : PlainPassCreator<TemporalAAPass>;

public sealed class MotionVectorPassCreator : PlainPassCreator<MotionVectorPass>;

[Serializable]
public sealed class TemporalAAFeatureData : FrameGraphRenderFeatureData
{
    public TemporalAAMethod taaMethod;
    public SGSR2Mode mode;
    public TemporalAAQuality quality;

    /// <summary>How much of a pixel the newest frame gives.</summary>
    public float taaBlend = 0.05f;

    /// <summary>How many standard deviations of its neighbours an old colour may lie away from their mean.</summary>
    public float varianceClampScale = 1.5f;

    /// <summary>From 0, off, to 1.</summary>
    public float taaSharpen;
}

public enum TemporalAAMethod
{
    /// <summary>The picture keeps its size.</summary>
    TAA = 0,

    /// <summary>The picture gets the camera's full size.</summary>
    SGSR2 = 1,
}

/// <summary>Whether the temporal upscaler draws or computes.</summary>
public enum SGSR2Mode
{
    _2PassPS = 0,
    _2PassCS = 1,
}

/// <summary>Each is a pass of the shader.</summary>
public enum TemporalAAQuality
{
    VeryLow = 0,
    Low = 1,
    Medium = 2,
    High = 3,
    VeryHigh = 4,
}
