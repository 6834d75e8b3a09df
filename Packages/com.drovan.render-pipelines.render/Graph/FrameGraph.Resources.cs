using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

public partial class FrameGraph
{
    public TextureResource CreateTexture(in TextureDesc descriptor, string name, bool optimized) =>
        Remember(FrameGraphTextureResourcePool.Get(descriptor, name), optimized);

    public SwapChainResource CreateSwapChainTexture(in TextureDesc descriptor, string name, bool optimized) =>
        Remember(FrameGraphSwapChainResourcePool.Get(descriptor, name), optimized);

    public ComputeBufferResource CreateComputeBuffer(in ComputeBufferDesc descriptor, string name) =>
        Remember(FrameGraphComputeBufferResourcePool.Get(descriptor, name), optimized: false);

    public DummyResource CreateDummyResource() => Remember(DummyResourcePool.Get(), optimized: false);

    public TextureResource ImportTexture(Texture texture) => Import(FrameGraphTextureResourcePool.Get(texture));

    public SwapChainResource ImportSwapChainTexture(Texture texture) => Import(FrameGraphSwapChainResourcePool.Get(texture));

    public ComputeBufferResource ImportComputeBuffer(GraphicsBuffer computeBuffer) =>
        Import(FrameGraphComputeBufferResourcePool.Get(computeBuffer));

    /// <summary>
    /// For a base camera that clears no colours: it draws on over what earlier cameras, or its own last frame, have left in the
    /// pool's texture. So all pictures up to its own stay out of the back buffer, where the interface comes over them.
    /// </summary>
    internal void KeepPicturesInPool()
    {
        foreach (FrameGraphResource resource in resources.currentResources)
        {
            if (resource is SwapChainResource picture)
                picture.StaysInPool = true;
        }
    }

    private T Remember<T>(T resource, bool optimized) where T : FrameGraphResource
    {
        if (optimized)
            resource.MarkResourceOptimized();
        resources.Add(resource);
        return resource;
    }

    private T Import<T>(T resource) where T : FrameGraphResource
    {
        resource.MarkResourceImport();
        resources.Add(resource);
        return resource;
    }
}
