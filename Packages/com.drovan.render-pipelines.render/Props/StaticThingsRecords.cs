using System.Numerics;
using Engine;
using Engine.Rendering;

namespace Drovan.RenderPipeline.NPC;

/// <summary>Where one prop stands.</summary>
public struct StaticThingsNodeData
{
    public Matrix4x4 transform;
}

/// <summary>What all props of a batch share. The buffers are those of a batch without a manager.</summary>
[Serializable]
public sealed class StaticThingsRenderData
{
    public Mesh? mesh;
    public Material? material;
    public GraphicsBuffer? staticThingsNodeDataBuffer;
    public GraphicsBuffer? lightProbesDataBuffer;
}

/// <summary>Placements with one light each, as they go to the device.</summary>
public class StaticThingsNativeData
{
    public readonly List<StaticThingsNodeData> thingsNodeDatas = [];
    public readonly List<LightProbesData> lightProbesData = [];

    /// <summary>Missing or spare lights cannot shift those of later batches.</summary>
    internal void Append(GPUDrivenStaticThings batch)
    {
        thingsNodeDatas.AddRange(batch.staticThingsNodeDatas);
        GpuDrivenBuffers.AppendExactly(
            lightProbesData, System.Runtime.InteropServices.CollectionsMarshal.AsSpan(batch.lightProbesData), batch.staticThingsNodeDatas.Count);
    }
}

public sealed class StaticThingsMgrNativeData : StaticThingsNativeData
{
    /// <summary>The first placement of each batch.</summary>
    public readonly List<int> dataOffset = [];
}

/// <summary>What a manager has on the device.</summary>
public sealed class StaticThingsMgrRenderData
{
    public GraphicsBuffer? staticThingsNodeDataBuffer;
    public GraphicsBuffer? lightProbesDataBuffer;
    public GraphicsBuffer? dataOffsetBuffer;
    public GraphicsBuffer? bufferWithArgs;
    public GraphicsBuffer? cullingResultBufferStatic;

    /// <summary>How far each batch's mesh reaches from its origin.</summary>
    public GraphicsBuffer? cullingRadiusBuffer;
}
