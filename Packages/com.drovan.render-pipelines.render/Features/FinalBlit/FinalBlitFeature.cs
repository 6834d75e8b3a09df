/*
 * Registers FinalBlitPass. The feature is allowed when the camera draws only into the back buffer,
 * and the pass then leaves itself out.
 */
namespace Drovan.Rendering;

public sealed class FinalBlitFeature : FrameGraphRenderFeature<FrameGraphRenderFeatureData>
{
    public FinalBlitFeature() => AddPassCreator<FinalBlitPassCreator>();

    public override bool supportOnlyBackBuffer => true;
}

public sealed class FinalBlitPassCreator : PlainPassCreator<FinalBlitPass>;
