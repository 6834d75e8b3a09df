using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>A pass that can run as a sub-pass of a native render pass.</summary>
public sealed class FrameGraphNativePass : FrameGraphPass
{
    /// <summary>As it was while the pass's camera was recorded: the cameras of one frame can differ.</summary>
    internal bool cameraUsesRenderPass;

    internal bool IsInRenderPass => TakesPart && rendererPass is not null && targetInfo is not null;

    private bool TakesPart => supportRenderPass && cameraUsesRenderPass;

    /// <summary>A pass that runs outside counts as one without a target: it ends a run, and what it reads is stored.</summary>
    public override void ExecuteRecodingRenderPassInfo(RenderPipelineContext context) =>
        context.NativeRenderPassCompiler.AddCompileTargetInfo(IsInRenderPass ? targetInfo : null);

    /// <summary>Also backs the stored attachments that later sub-passes create, since the native render pass binds them first.</summary>
    public override void CreateResources(RenderPipelineContext context)
    {
        context.useRenderPass = cameraUsesRenderPass;
        if (targetInfo is not null && (targetInfo.markMergeState & MergeState.BackToFront) != 0)
        {
            for (int i = 0; i < targetInfo.resourceCount; i++)
            {
                TextureResource attachment = targetInfo.resources[i]!;
                attachment.GetResourceFromPoolMoveUp(this, context, StoreActionOf(attachment));
            }
        }
        base.CreateResources(context);
    }

    public override void PreExecuteRenderFunction(RenderPipelineContext context, GraphicsFence waitFence)
    {
        if (!TakesPart)
        {
            context.NativeRenderPassDispatcher.EndRenderPass();
            base.PreExecuteRenderFunction(context, waitFence);
            return;
        }
        if (rendererPass is null)
            return;
        if (targetInfo is not null)
        {
            context.NativeRenderPassDispatcher.Execute(targetInfo);
            context.CurrentCommandBufferEX.SetDynamicViewport(targetInfo);
        }
        Begin(context, target: null, waitFence); // the load actions clear
    }
}
