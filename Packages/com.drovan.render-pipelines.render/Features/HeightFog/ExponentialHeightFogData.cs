using Engine;

namespace Drovan.Rendering;

/// <summary>One layer of fog.</summary>
[Serializable]
public sealed class ExponentialHeightFogData : IVolumeParameterGroup
{
    /// <summary>The height at which it has its density.</summary>
    public readonly FloatParameter fogHeightOffset = new(0);

    /// <summary>About the share of the light that is lost over ten units.</summary>
    public readonly FloatParameter fogDensity = new(0, min: 0, max: 0.05f);

    /// <summary>How often the density halves over ten units of height.</summary>
    public readonly FloatParameter fogHeightFalloff = new(0.001f, min: 0.001f, max: 2);

    public ExponentialHeightFogData(float inFogHeightOffset, float inFogDensity, float inFogHeightFalloff)
    {
        fogHeightOffset.Value = inFogHeightOffset;
        fogDensity.Value = inFogDensity;
        fogHeightFalloff.Value = inFogHeightFalloff;
    }

    /// <summary>For content files.</summary>
    private ExponentialHeightFogData()
    {
    }

    public ExponentialHeightFogRenderData GetExponentialHeightFogRenderData() =>
        new(fogHeightOffset.Value * ExponentialHeightFogUtils.StepsPerUnit, fogDensity.Value / 1000, fogHeightFalloff.Value / 1000);
}

/// <summary>A layer as shaders get it, measured in hundredths of a unit.</summary>
public readonly record struct ExponentialHeightFogRenderData(float fogHeightOffset, float fogDensity, float fogHeightFalloff)
{
    internal float DensityAt(float height) => fogDensity * MathF.Pow(2, Math.Clamp(-fogHeightFalloff * (height - fogHeightOffset), -125, 126));
}
