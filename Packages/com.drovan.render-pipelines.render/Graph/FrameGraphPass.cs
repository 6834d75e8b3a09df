using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>One pass of a frame: what it reads, writes and creates, and who runs it.</summary>
public class FrameGraphPass : IPooledRecord
{
    public readonly List<FrameGraphPass> dependencies = new(32);
    public readonly List<FrameGraphResource> consumeResources = new(16);
    public readonly List<FrameGraphResource> produceResources = new(16);
    public readonly List<FrameGraphResource> createResources = new(8);

    /// <summary>Also the label of the pass's profiling sample.</summary>
    public string name = "";

    public FGPassFlag passFlag;
    public ulong featureFlags;
    public bool hasSample = true;

    /// <summary>The pass may run inside a native render pass.</summary>
    public bool supportRenderPass;

    public RenderPassData? RenderPassData;
    public bool isCulled;

    /// <summary>Without one the pass only puts resources in order.</summary>
    public RendererBasePass? rendererPass;

    public TargetInfo? targetInfo;

    /// <summary>The place in the frame's list; -1 while the record is idle.</summary>
    public int idx = -1;

    /// <summary>A pass on the other queue waits for this one.</summary>
    public bool needSetFence;

    public GraphicsFence fence;
    public int waitFencePassIndex = -1;

    public bool IsNeverCull => (passFlag & FGPassFlag.NeverCull) != 0;

    public bool IsFeatureControl => (passFlag & FGPassFlag.FeatureControl) != 0;

    public bool IsEarlySubmit => (passFlag & FGPassFlag.EarlySubmit) != 0;

    public bool IsAsyncCompute => (passFlag & FGPassFlag.AsyncCompute) != 0;

    bool IPooledRecord.IsPooled { get; set; }

    void IPooledRecord.ResetForPool() => Dispose();

    /// <summary>The pass declares its resources. Runs for every pass, also for those that will be culled.</summary>
    public void ExecuteSetupFunction(RenderPipelineContext context)
    {
        RenderPassData?.Valid();
        rendererPass?.LocalSetupFunction(context, this);
    }

    /// <summary>Backs what the pass creates.</summary>
    public virtual void CreateResources(RenderPipelineContext context)
    {
        foreach (FrameGraphResource resource in createResources)
            resource.GetResourceFromPool(this, context, StoreActionOf(resource));
    }

    /// <summary>Opens the sample, binds and clears the target, and waits for the other queue.</summary>
    public virtual void PreExecuteRenderFunction(RenderPipelineContext context, GraphicsFence waitFence)
    {
        if (rendererPass is not null)
            Begin(context, targetInfo, waitFence);
    }

    public void ExecuteRenderFunction(RenderPipelineContext context)
    {
        CommandBufferEx commands = context.CurrentCommandBufferEX;
        if (rendererPass is not null)
        {
            rendererPass.LocalRenderFunction(context, this);
            if (hasSample)
                commands.EndSample(name);
        }
        if (IsEarlySubmit)
        {
            commands.EndSampleEarlySubmit();
            context.ExecuteCommandBufferAutoAsync(commands);
            context.Context.Submit();
            commands.BeginSampleEarlySubmit();
        }
        if (needSetFence)
            fence = commands.CreateAsyncGraphicsFence();
        context.ExecuteCommandBufferAutoAsync(commands);
    }

    /// <summary>Returns what this pass was the last to read, and what it created for nobody.</summary>
    public void ReleaseResources()
    {
        foreach (FrameGraphResource resource in consumeResources)
        {
            if (resource.lastConsumer == this && !resource.IsImporter() && resource.created)
                resource.ReleaseResourceToPool();
        }
        foreach (FrameGraphResource resource in createResources)
        {
            if ((resource.lastConsumer is not { } last || last == this) && !resource.IsImporter() && resource.created)
                resource.ReleaseResourceToPool();
        }
    }

    /// <summary>Tells the compiler of native render passes about the targets, where there is one.</summary>
    public virtual void ExecuteRecodingRenderPassInfo(RenderPipelineContext context)
    {
    }

    /// <summary>Resets the record for its pool.</summary>
    public void Dispose()
    {
        dependencies.Clear();
        consumeResources.Clear();
        produceResources.Clear();
        createResources.Clear();
        if (targetInfo is not null)
            TargetInfoPool.Release(targetInfo);
        targetInfo = null;
        name = "";
        RenderPassData = null;
        passFlag = FGPassFlag.None;
        hasSample = true;
        supportRenderPass = false;
        needSetFence = false;
        fence = default;
        idx = -1;
        waitFencePassIndex = -1;
    }

    /// <param name="target">None for a pass whose attachments are bound in another way.</param>
    private protected void Begin(RenderPipelineContext context, TargetInfo? target, GraphicsFence waitFence)
    {
        CommandBufferEx commands = context.CurrentCommandBufferEX;
        if (hasSample)
            commands.BeginSample(name);
        if (target is not null)
        {
            commands.SetActiveRenderTargetAndDynamicViewport(target);
            if (target.clearFlag != ClearFlags.None)
                commands.ClearRenderTarget(target.clearFlag, target.ClearColor, 1, 0);
        }
        if (waitFencePassIndex >= 0)
        {
            commands.WaitOnAsyncGraphicsFence(waitFence);
            context.ExecuteCommandBufferAutoAsync(commands);
        }
    }

    private protected StoreAction StoreActionOf(FrameGraphResource resource) =>
        targetInfo is not null && resource is TextureResource texture
            ? targetInfo.storeActions.GetValueOrDefault(texture, StoreAction.Store)
            : StoreAction.Store;
}
