/*
 * Supplies the type-specific steps of the two pools: how a resource is made from its description,
 * how it is destroyed, and what is said about a release that the pool cannot match. Lending and
 * bookkeeping come from the base class.
 */
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>Owns every render texture of the frame graphs.</summary>
public sealed class TexturePool : ResourcesPool<TextureDesc, RenderTexture>
{
    /// <summary>
    /// Answers for the whole list under the hash: false when the hash is unknown or its entries are
    /// idle.
    /// </summary>
    public override bool ReturnPoolinfo(int hash) =>
        pool.TryGetValue(hash, out List<Entry>? entries) && entries.Exists(static entry => entry.State.isUsed);

    /// <summary>
    /// Takes only the engine's part of the description; TextureResource.Take applies the filter,
    /// wrap and other settings on each loan.
    /// </summary>
    private protected override RenderTexture Create(in TextureDesc descriptor) => new(descriptor.descriptor);

    private protected override void Destroy(RenderTexture resource) => EngineObject.DestroyImmediate(resource);

    private protected override string DescribeUnknown(RenderTexture resource) => "Cannot Release Resource : " + resource.Name;
}

/// <summary>Owns every compute buffer of the frame graphs.</summary>
public sealed class ComputeBufferPool : ResourcesPool<ComputeBufferDesc, GraphicsBuffer>
{
    public override bool ReturnPoolinfo(int hash) => throw new NotSupportedException("The buffer pool has no such query.");

    private protected override GraphicsBuffer Create(in ComputeBufferDesc descriptor) =>
        new(descriptor.count, descriptor.stride, descriptor.type, descriptor.usage);

    private protected override void Destroy(GraphicsBuffer resource) => resource.Dispose();

    private protected override string DescribeUnknown(GraphicsBuffer resource) => "Cannot Release Resource";
}
