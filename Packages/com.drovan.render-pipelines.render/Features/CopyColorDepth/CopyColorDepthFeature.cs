namespace Drovan.Rendering;

/// <summary>Copies of the opaque picture and of the depth, for shaders that read them. Cannot be switched off.</summary>
public sealed class CopyColorDepthFeature : FrameGraphRenderFeature<FrameGraphRenderFeatureData>
{
    public CopyColorDepthFeature()
    {
        AddPassCreator<CopyColorPassCreator>();
        AddPassCreator<CopyDepthPassCreator>();
    }

    public override bool isActive
    {
        get => true;
        set => base.isActive = value;
    }

    public override bool supportOnlyBackBuffer => true;
}

public sealed class CopyColorPassCreator : PlainPassCreator<CopyColorPass>;

public sealed class CopyDepthPassCreator : PlainPassCreator<CopyDepthPass>;
