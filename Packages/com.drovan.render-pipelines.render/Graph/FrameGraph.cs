using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>
/// Collects the passes of a whole frame, for all cameras, drops those whose results nobody needs, and runs the others
/// in the order in which they were added.
/// </summary>
/// <remarks>
/// A frame: <see cref="Init"/>, passes are added, <see cref="ExecuteRenderGraph"/> once, <see cref="Clear"/>. One that
/// broke off before its end is cleared by the next <see cref="Init"/>. Main thread only.
/// </remarks>
public partial class FrameGraph
{
    private protected readonly RenderPipelineContext context = new();
    private protected readonly List<FrameGraphPass> passes = [];
    private protected FrameGraphState state;

    private readonly FrameGraphResourcesManager resources = new();

    /// <summary>Scratch space of the culling walk.</summary>
    private readonly Stack<FrameGraphPass> stack = [];

    private static TexturePool? texturePoolInstance;
    private static ComputeBufferPool? computeBufferPoolInstance;

    private uint frame;
    private bool _frameIsOpen;
    private CameraData? currentCameraData;

    /// <summary>Shared by all graphs, like the buffer pool.</summary>
    public static TexturePool texturePool => texturePoolInstance ??= new TexturePool();

    public static ComputeBufferPool computeBufferPool => computeBufferPoolInstance ??= new ComputeBufferPool();

    public uint Frame => frame;

    public bool IsNoneState => state == FrameGraphState.None;

    public bool IsSetupState => state == FrameGraphState.Setup;

    public bool IsCompileState => state == FrameGraphState.Compile;

    public bool IsPreExecuteState => state == FrameGraphState.PreExecute;

    public bool IsExecuteState => state == FrameGraphState.Execute;

    public bool IsClearState => state == FrameGraphState.Clear;

    public RenderPipelineContext Context => context;

    /// <summary>Writes down each frame that runs, when there is one.</summary>
    public FrameGraphReport? Report { get; set; }

    internal IReadOnlyList<FrameGraphPass> Passes => passes;

    /// <summary>Starts a frame.</summary>
    public void Init(RenderContext renderContext)
    {
        if (_frameIsOpen)
            DropBrokenFrame();
        state = FrameGraphState.None;
        _frameIsOpen = true;
        resources.Update((int)frame);
        context.Init(renderContext);
    }

    /// <summary>The camera whose passes are added from now on.</summary>
    public void SetCameraID(CameraData cameraData) => currentCameraData = cameraData;

    public virtual GraphBuilder AddPass(
        string name,
        FGPassFlag flag,
        RenderPassData? renderPassData,
        bool hasSample,
        bool supportRenderPass,
        RendererBasePass? rendererPass) =>
        Append(FrameGraphPassPool<FrameGraphPass>.Get(), name, flag, renderPassData, hasSample, supportRenderPass, rendererPass);

    /// <summary>Runs the frame. Once, after the last camera was recorded, also when there was none.</summary>
    public void ExecuteRenderGraph()
    {
        try
        {
            Setup();
            Compile();
            PreExecute();
            Synchronize();
            Execute();
        }
        catch
        {
            ReturnLeftovers(); // what a broken frame holds would be missing in every later one
            throw;
        }
        finally
        {
            frame++;
        }
    }

    /// <summary>Ends the frame: passes and the records of the frame before go back to their pools.</summary>
    public void Clear()
    {
        state = FrameGraphState.Clear;
        ClearPasses();
        ReturnLeftovers();
        ReleasePreviousRecords();
        texturePool.GC();
        computeBufferPool.GC();
        context.EndFrame();
        _frameIsOpen = false;
    }

    /// <summary>When the pipeline ends: destroys all pooled textures and buffers.</summary>
    public void Shutdown()
    {
        if (_frameIsOpen)
            DropBrokenFrame();
        texturePool.ClearPool();
        computeBufferPool.ClearPool();
        resources.ClearAll();
    }

    protected virtual void ClearPasses()
    {
        foreach (FrameGraphPass pass in passes)
            FrameGraphPassPool<FrameGraphPass>.Release(pass);
        passes.Clear();
    }

    /// <summary>A place for merging passes before they run.</summary>
    protected virtual void PreExecute()
    {
    }

    private protected GraphBuilder Append(
        FrameGraphPass pass,
        string name,
        FGPassFlag flag,
        RenderPassData? renderPassData,
        bool hasSample,
        bool supportRenderPass,
        RendererBasePass? rendererPass)
    {
        pass.name = name;
        pass.passFlag = flag;
        pass.RenderPassData = renderPassData;
        pass.hasSample = hasSample;
        pass.supportRenderPass = supportRenderPass;
        pass.rendererPass = rendererPass;
        pass.featureFlags = currentCameraData!.featureFlags;
        pass.idx = passes.Count;
        passes.Add(pass);
        return new GraphBuilder(this, pass);
    }

    private void DropBrokenFrame()
    {
        if (state == FrameGraphState.None)
            frame++; // it broke while cameras were recorded, and so was never counted
        SamplerStack.DropAll();
        Clear();
    }

    private void ReturnLeftovers()
    {
        foreach (FrameGraphResource resource in resources.currentResources)
            resource.ReturnLeftovers();
    }

    private void ReleasePreviousRecords()
    {
        foreach (FrameGraphResource resource in resources.previousResources)
        {
            switch (resource)
            {
                case SwapChainResource swapChain:
                    FrameGraphSwapChainResourcePool.Release(swapChain);
                    break;
                case TextureResource texture:
                    FrameGraphTextureResourcePool.Release(texture);
                    break;
                case ComputeBufferResource buffer:
                    FrameGraphComputeBufferResourcePool.Release(buffer);
                    break;
                case DummyResource dummy:
                    DummyResourcePool.Release(dummy);
                    break;
            }
        }
        resources.ClearPrevious();
    }
}

/// <summary>The idle passes of one pass type.</summary>
internal static class FrameGraphPassPool<T> where T : FrameGraphPass, new()
{
    private static readonly RecordPool<T> Pool = new();

    internal static T Get() => Pool.Get();

    internal static void Release(T pass) => Pool.Release(pass);
}
