/*
 * Backs a frame graph buffer with one from the shared compute buffer pool, or carries a buffer
 * that was put into the record directly. The flag _holdsBuffer tells the two apart, so only a
 * pooled buffer is given back. ReleaseResourceToPool has to come before Release, which drops the
 * reference without returning it.
 */
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>A compute buffer of the frame graph.</summary>
public sealed class ComputeBufferResource : FrameGraphResource
{
    public ComputeBufferDesc descriptor;
    public GraphicsBuffer? computeBuffer;

    private bool _holdsBuffer;

    internal override bool HoldsMemory => _holdsBuffer;

    public static implicit operator GraphicsBuffer?(ComputeBufferResource resource) => resource.computeBuffer;

    public override void GetResourceFromPool(FrameGraphPass pass, RenderPipelineContext context, StoreAction storeAction)
    {
        if (IsOptimized() && consumers.Count == 0)
        {
            created = false;
            return;
        }
        // A buffer that is already set, such as an outside one, is kept and the pool is not asked.
        if (computeBuffer is null)
        {
            computeBuffer = FrameGraph.computeBufferPool.GetResource(descriptor, (int)lifeTime);
            computeBuffer.Name = name;
            _holdsBuffer = true;
        }
        created = true;
    }

    public override void ReleaseResourceToPool()
    {
        if (!_holdsBuffer)
            return;
        _holdsBuffer = false;
        // The pool finds its entry by the descriptor's hash, so the descriptor must not change
        // while the buffer is held.
        FrameGraph.computeBufferPool.ReleaseResource(descriptor, computeBuffer!);
    }

    public override void GetResourceFromPoolMoveUp(FrameGraphPass pass, RenderPipelineContext context, StoreAction storeAction) =>
        throw new NotSupportedException("A compute buffer is no attachment of a native render pass.");

    public override void Release()
    {
        base.Release();
        computeBuffer = null;
        descriptor = default;
        _holdsBuffer = false;
    }

    public override string ToString() => $"{name} ({descriptor.count} x {descriptor.stride} bytes)";
}
