using Engine;

namespace Drovan.Rendering;

/// <summary>Lights the fog cell by cell in a grid before the camera; the height fog's pass shows the result.</summary>
public sealed class VolumetricFogFeature : FrameGraphRenderFeature<FrameGraphRenderFeatureData>
{
    public VolumetricFogFeature()
    {
        AddPassCreator<VolumetricFogPassCreator>(afterPassCreationHandler: static (pass, _) => (pass as VolumetricFogPass)?.SetupVolumetricFogPass());
        AddDependency<ExponentialHeightFogFeature>();
    }
}

public sealed class VolumetricFogPassCreator : PlainPassCreator<VolumetricFogPass>;
