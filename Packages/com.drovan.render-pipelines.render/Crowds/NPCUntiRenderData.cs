/*
 * Keeps a batch's shared buffers in fields and its per-crowd buffers and numbers in lists, where
 * the position stands for the crowd, so the lists must be filled in the same order.
 */
using Engine.Rendering;

namespace Drovan.RenderPipeline.NPC;

/// <summary>What a batch of crowds has on the device. The lists have an entry for each crowd.</summary>
public sealed class NPCUntiRenderData
{
    public GraphicsBuffer? traceNodeDatasBuffer;
    public GraphicsBuffer? lightProbesDataBuffer;
    public GraphicsBuffer? npcParmDatasBuffer;
    public GraphicsBuffer? cullingResultBuffer;
    public GraphicsBuffer? bufferWithArgs;
    public GraphicsBuffer? dataOffsetBuffer;
    public readonly List<GraphicsBuffer> clothColorsBuffers = [];
    public readonly List<GraphicsBuffer> animationUVsBuffers = [];
    public readonly List<GraphicsBuffer> gpuSkinBoneMatBuffers = [];
    public readonly List<int> gpuDrivenBoneCount = [];
    public readonly List<int> gpuDrivenAnimationTextureSize = [];

    /// <summary>The argument records as they were built.</summary>
    public readonly List<uint> args = [];

    /// <summary>
    /// Can be called repeatedly or before anything is filled, since null fields are skipped. Bone
    /// counts, texture sizes and argument words are not device memory and stay as they are.
    /// </summary>
    internal void Release()
    {
        GpuDrivenBuffers.Release(ref traceNodeDatasBuffer);
        GpuDrivenBuffers.Release(ref lightProbesDataBuffer);
        GpuDrivenBuffers.Release(ref npcParmDatasBuffer);
        GpuDrivenBuffers.Release(ref cullingResultBuffer);
        GpuDrivenBuffers.Release(ref bufferWithArgs);
        GpuDrivenBuffers.Release(ref dataOffsetBuffer);
        foreach (List<GraphicsBuffer> buffers in (ReadOnlySpan<List<GraphicsBuffer>>)[clothColorsBuffers, animationUVsBuffers, gpuSkinBoneMatBuffers])
        {
            buffers.ForEach(static buffer => buffer.Release());
            // Released buffers must leave the lists, or the next call would release them again.
            buffers.Clear();
        }
    }
}
