using System.Numerics;
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>Brings a picture that was drawn small to the camera's size, sharper than stretching would.</summary>
public sealed class UpsampleFeature : FrameGraphRenderFeature<UpsampleFeatureData>
{
    public UpsampleFeature() => AddPassCreator<UpsamplePassCreator>(ShouldPCreatePass);

    private static bool ShouldPCreatePass(RendererPassCreator passCreator, FrameGraphRenderer renderer) =>
        GraphicsCapabilities.Current.ShaderLevel > 44;
}

public sealed class UpsamplePassCreator : PlainPassCreator<UpsamplePass>;

[Serializable]
public sealed class UpsampleFeatureData : FrameGraphRenderFeatureData
{
    public UpsampleMethod upsampleMethod;
    public SgsrParameters sgsrParameters = new();
    public FsrParameters fsrParameters = new();
}

public enum UpsampleMethod
{
    /// <summary>One draw.</summary>
    SGSR = 0,

    /// <summary>One draw that makes the picture larger, and one that sharpens it.</summary>
    FSR = 1,
}

[Serializable]
public sealed class SgsrParameters
{
    /// <summary>Edges are smoothed along their direction, not only sharpened.</summary>
    public bool enableEdgeDirection = true;

    /// <summary>What lies outside <see cref="partialRegion"/> is only stretched.</summary>
    public bool enablePartialUpsample;

    /// <summary>The region and what lies around it are drawn one after the other.</summary>
    public bool useSeparatePass = true;

    /// <summary>Left, right, bottom and top, from 0 to 1.</summary>
    public Vector4 partialRegion = new(0.1f, 0.9f, 0.15f, 0.85f);

    /// <summary>Tints the region.</summary>
    public bool displayUpsampleRegion;
}

[Serializable]
public sealed class FsrParameters
{
    /// <summary>From 0 to 1.</summary>
    public float sharpness = 1;
}
