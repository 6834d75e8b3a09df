/*
 * Adds a single RenderObjectPass and calls its setup method once it has been created. A renderer
 * may hold this feature several times, each with its own data.
 */
namespace Drovan.Rendering;

/// <summary>Draws chosen objects once more, or in another way.</summary>
[MultipleInstances(true)]
public sealed class RenderObjectFeature : FrameGraphRenderFeature<RenderObjectFeatureData>
{
    public RenderObjectFeature() =>
        AddPassCreator<RenderObjectPassCreator>(afterPassCreationHandler: static (pass, _) => (pass as RenderObjectPass)?.SetupRenderObjectPass());

    public override bool supportOnlyBackBuffer => true;
}

public sealed class RenderObjectPassCreator : PlainPassCreator<RenderObjectPass>;
