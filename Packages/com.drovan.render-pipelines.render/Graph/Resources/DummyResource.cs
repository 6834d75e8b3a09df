using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>Nothing stands behind it: it only links passes, so that a later reader keeps earlier writers alive.</summary>
public sealed class DummyResource : FrameGraphResource
{
    public override void GetResourceFromPool(FrameGraphPass pass, RenderPipelineContext context, StoreAction storeAction) =>
        throw Unbacked();

    public override void ReleaseResourceToPool() => throw Unbacked();

    public override void GetResourceFromPoolMoveUp(FrameGraphPass pass, RenderPipelineContext context, StoreAction storeAction) =>
        throw Unbacked();

    private static NotSupportedException Unbacked() => new("A dummy resource has no texture or buffer behind it.");
}
