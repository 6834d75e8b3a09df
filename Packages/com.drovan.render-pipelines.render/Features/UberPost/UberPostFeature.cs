using Engine;

namespace Drovan.Rendering;

/// <summary>All effects that work pixel by pixel, in one draw, and the table by which it grades the colours.</summary>
public sealed class UberPostFeature : FrameGraphRenderFeature<UberPostFeatureData>
{
    public UberPostFeature()
    {
        AddPassCreator<UberPassCreator>();
        AddPassCreator<ColorGradingPassCreator>();
    }

    public void SetPostProcessStatus(PostProcessFeature feature, bool status)
    {
        if (featureData is UberPostFeatureData data)
            data.postProcessStatus[feature] = status;
    }
}

public sealed class UberPassCreator : PlainPassCreator<UberPass>;

public sealed class ColorGradingPassCreator : PlainPassCreator<ColorGradingLutPass>;

[Serializable]
public sealed class UberPostFeatureData : FrameGraphRenderFeatureData
{
    public PostProcessStatus postProcessStatus = new();
}

public enum PostProcessFeature
{
    Vignette = 0,
    FilmGrain = 1,
    LensDistortion = 2,
    ChromaticAberration = 3,
    ColorGradingAndToneMapping = 4,
}

/// <summary>Which effects a renderer allows, whatever the volumes ask for. What nobody has switched off is allowed.</summary>
[Serializable]
public sealed class PostProcessStatus
{
    public List<PostProcessFeature> switchedOff = [];

    public bool this[PostProcessFeature feature]
    {
        get => !switchedOff.Contains(feature);
        set
        {
            switchedOff.Remove(feature);
            if (!value)
                switchedOff.Add(feature);
        }
    }
}
