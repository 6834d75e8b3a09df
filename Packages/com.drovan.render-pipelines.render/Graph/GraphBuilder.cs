/*
 * Serves as a pass's handle on the graph while it declares its work. Creating or importing a
 * resource registers it with the FrameGraph; consuming and producing fill the pass's own lists,
 * from which the graph later derives order, culling, fences and lifetimes. The target methods fill
 * the pass's TargetInfo, which is used to bind, clear and store attachments. They build on each
 * other: CreateTargetInfo, then SetNativeResources, then the load and store actions.
 */
using System.Diagnostics.CodeAnalysis;
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>What a pass declares in its set-up: the resources that it creates, reads and writes, and its targets.</summary>
public readonly struct GraphBuilder(FrameGraph frameGraph, FrameGraphPass pass)
{
    public FrameGraphPass Pass => pass;

    /// <summary>
    /// Reaches all swap chain resources registered in the frame so far, not just those of this
    /// pass; later ones are unaffected.
    /// </summary>
    internal void KeepPicturesInPool() => frameGraph.KeepPicturesInPool();

    public TextureResource CreateTexture(in TextureDesc descriptor, string name, bool optimized) =>
        Created(frameGraph.CreateTexture(descriptor, name, optimized));

    public SwapChainResource CreateSwapChainTexture(in TextureDesc descriptor, string name, bool optimized) =>
        Created(frameGraph.CreateSwapChainTexture(descriptor, name, optimized));

    public ComputeBufferResource CreateComputeBuffer(in ComputeBufferDesc descriptor, string name, bool optimized)
    {
        // The graph's method takes no such choice for buffers, so the mark is set here afterwards.
        ComputeBufferResource buffer = Created(frameGraph.CreateComputeBuffer(descriptor, name));
        if (optimized)
            buffer.MarkResourceOptimized();
        return buffer;
    }

    /// <summary>
    /// Imports stay out of the pass's created list: their memory exists already, and
    /// ReleaseResources leaves it alone.
    /// </summary>
    public TextureResource ImportTexture(Texture texture) => frameGraph.ImportTexture(texture);

    public SwapChainResource ImportSwapChainTexture(Texture texture) => frameGraph.ImportSwapChainTexture(texture);

    public ComputeBufferResource ImportComputeBuffer(GraphicsBuffer computeBuffer) => frameGraph.ImportComputeBuffer(computeBuffer);

    /// <summary>
    /// Takes part in ordering alone: a pass that produces it becomes a dependency of a later one
    /// that consumes it. It is not entered as created, so CreateResources does not try to back it.
    /// </summary>
    public DummyResource CreateDummyResource() => frameGraph.CreateDummyResource();

    /// <summary>The pass reads the resource.</summary>
    [return: NotNullIfNotNull(nameof(resource))]
    public T? ConsumeResource<T>(T? resource) where T : FrameGraphResource => Declare(resource, pass.consumeResources, "Consume ");

    /// <summary>The pass writes the resource. What it also reads goes through <see cref="ConsumeResource{T}"/> first.</summary>
    [return: NotNullIfNotNull(nameof(resource))]
    public T? ProduceResource<T>(T? resource) where T : FrameGraphResource => Declare(resource, pass.produceResources, "Produce ");

    /// <summary>Gives the pass targets of the size of the renderer's. Comes before every other target operation.</summary>
    public void CreateTargetInfo(RenderingData renderingData)
    {
        // The pass owns this record from here on and gives it back to its pool in Dispose.
        TargetInfo target = TargetInfoPool.Get();
        ref readonly RenderTextureDescriptor color = ref renderingData.rendererColorTargetDescriptor;
        target.renderPassDescriptor =
            new RenderPassDescriptor(color.Width, color.Height, color.MsaaSamples, renderingData.rendererDepthTargetResource);
        target.pass = pass;
        pass.targetInfo = target;
    }

    /// <summary>The attachments; the array stays the pass's own and must not change until the frame has run.</summary>
    public void SetNativeResources(TextureResource?[] resources, int count)
    {
        // The count may be smaller than the array, whose remaining slots are then ignored.
        pass.targetInfo!.resources = resources;
        pass.targetInfo.resourceCount = count;
    }

    public void SetNativeResources(TextureResource?[] resources) => SetNativeResources(resources, resources.Length);

    public void SetLoadActions(LoadAction[] loadActions)
    {
        // Needs the attachments to be set, as their count bounds the loop. Actions are given by
        // attachment index but kept by texture: for colour, null, depth, the depth takes
        // loadActions[2] and loadActions[1] is skipped. A texture may appear once, since Add does
        // not accept a key twice.
        TargetInfo target = pass.targetInfo!;
        for (int i = 0; i < target.resourceCount; i++)
        {
            if (target.resources[i] is { } resource)
                target.loadActions.Add(resource, loadActions[i]);
        }
    }

    public void SetStoreActions(StoreAction[] storeActions)
    {
        // Follows the same index rule as the load actions. StoreActionOf looks here when a created
        // texture gets its memory, and takes Store for a texture without an entry.
        TargetInfo target = pass.targetInfo!;
        for (int i = 0; i < target.resourceCount; i++)
        {
            if (target.resources[i] is { } resource)
                target.storeActions.Add(resource, storeActions[i]);
        }
    }

    /// <summary>Which attachments are colour outputs, in output order, and which one is the depth, -1 for none.</summary>
    public void SetColorDepthAttachmentIndices(IndexArray<int> colorIndices, int depthIndex)
    {
        // These are positions in the resources array, not output numbers: colours {2, 0} would
        // make attachment 2 the first output. The depth index also decides whether an attachment
        // answers to the depth or the colour clear flag.
        pass.targetInfo!.colorIndices = colorIndices;
        pass.targetInfo.depthIndex = depthIndex;
    }

    public void SetInputAttachmentIndices(IndexArray<int>? inputIndices) => pass.targetInfo!.inputIndices = inputIndices;

    public void SetClearFlag(ClearFlags clearFlag) => pass.targetInfo!.clearFlag = clearFlag;

    /// <summary>The renderer's colour and depth target, written into the arrays and handed over.</summary>
    public void CreateDefaultTargetInfo(
        RenderingData renderingData,
        TextureResource?[] resources,
        LoadAction[] loadActions,
        StoreAction[] storeActions,
        IndexArray<int> colors,
        ClearFlags clearFlags = ClearFlags.None)
    {
        // The arrays must have room for two attachments, and the colour indices for one.
        resources[0] = renderingData.rendererColorTargetResource;
        resources[1] = renderingData.rendererDepthTargetResource;
        colors[0] = 0;
        // A pass bound on its own must not count on earlier contents here. Inside a merged native
        // render pass, ReapplyLoadStore raises this to Load if a pass outside it also writes the
        // attachment.
        loadActions[0] = loadActions[1] = LoadAction.DontCare;
        storeActions[0] = storeActions[1] = StoreAction.Store;
        CreateTargetInfo(renderingData);
        SetNativeResources(resources, 2);
        SetLoadActions(loadActions);
        SetStoreActions(storeActions);
        SetColorDepthAttachmentIndices(colors, 1);
        SetInputAttachmentIndices(null);
        SetClearFlag(clearFlags);
    }

    private T Created<T>(T resource) where T : FrameGraphResource
    {
        // A second entry would make CreateResources ask for memory twice for the same resource.
        if (!pass.createResources.Contains(resource))
            pass.createResources.Add(resource);
        return resource;
    }

    [return: NotNullIfNotNull(nameof(resource))]
    private static T? Declare<T>(T? resource, List<FrameGraphResource> list, string verb) where T : FrameGraphResource
    {
        // A missing resource is logged and handed back as null, so the set-up goes on without a
        // dependency for it. The message uses the static type, as there is no instance to name.
        if (resource is null)
            Log.Warning(verb + typeof(T).FullName + " is null");
        else if (!list.Contains(resource))
            list.Add(resource);
        return resource;
    }
}
