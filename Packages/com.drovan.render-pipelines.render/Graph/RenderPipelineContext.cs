using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>What passes record into: the engine's context of the frame, and a command buffer for each of the two queues.</summary>
public sealed class RenderPipelineContext
{
    /// <summary>The camera being recorded uses native render passes.</summary>
    public bool useRenderPass;

    private RenderContext? m_Context;
    private NativeRenderPassDispatcher? dispatcher;
    private NativeRenderPassCompiler? compiler;
    private CommandBufferEx? commandBufferEx;
    private CommandBufferEx? commandBufferExAsync;

    /// <summary>The pass being run belongs to the compute queue.</summary>
    public bool CurrentPassAsync { get; private set; }

    public RenderContext Context
    {
        get => m_Context!;
        set => m_Context = value;
    }

    public NativeRenderPassDispatcher NativeRenderPassDispatcher => dispatcher ??= new NativeRenderPassDispatcher();

    public NativeRenderPassCompiler NativeRenderPassCompiler => compiler ??= new NativeRenderPassCompiler();

    /// <summary>The buffer of the queue on which the pass being run belongs.</summary>
    public CommandBufferEx CurrentCommandBufferEX => (CurrentPassAsync ? commandBufferExAsync : commandBufferEx)!;

    public void SetCurrentPassAsync(bool isAsync) => CurrentPassAsync = isAsync;

    /// <summary>Starts a frame.</summary>
    public void Init(RenderContext renderContext)
    {
        m_Context = renderContext;
        commandBufferEx = CommandBufferExPool.Get();
        commandBufferExAsync = CommandBufferExPool.Get(isAsyncCompute: true);
        if (DrovanRenderPipeline.asset is { useRenderPass: true })
        {
            NativeRenderPassDispatcher.Clear();
            NativeRenderPassCompiler.Clear();
            NativeRenderPassDispatcher.Init(renderContext);
        }
        RenderTargetComparer.Init();
    }

    /// <summary>Ends the frame: the buffers go back to their pool.</summary>
    public void EndFrame()
    {
        CommandBufferExPool.Release(commandBufferEx!);
        CommandBufferExPool.Release(commandBufferExAsync!);
    }

    /// <summary>
    /// Hands over what a buffer holds and empties it. Needed before each call on <see cref="Context"/> that must come
    /// after what was recorded.
    /// </summary>
    public void ExecuteCommandBufferAutoAsync(CommandBufferEx commandBuffer)
    {
        if (commandBuffer.isAsyncCompute)
            commandBuffer.ExecuteCommandBufferAsync(m_Context!);
        else
            commandBuffer.ExecuteCommandBuffer(m_Context!);
        commandBuffer.Clear();
    }
}
