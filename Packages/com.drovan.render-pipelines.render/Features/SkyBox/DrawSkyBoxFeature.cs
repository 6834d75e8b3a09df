/*
 * Registers the creator that makes DrawSkyBoxPass, and answers true when asked about
 * supportOnlyBackBuffer.
 */
namespace Drovan.Rendering;

public sealed class DrawSkyBoxFeature : FrameGraphRenderFeature<FrameGraphRenderFeatureData>
{
    public DrawSkyBoxFeature() => AddPassCreator<DrawSkyBoxPassCreator>();

    public override bool supportOnlyBackBuffer => true;
}

public sealed class DrawSkyBoxPassCreator : PlainPassCreator<DrawSkyBoxPass>;
