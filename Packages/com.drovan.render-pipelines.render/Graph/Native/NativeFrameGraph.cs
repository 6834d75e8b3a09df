namespace Drovan.Rendering;

/// <summary>
/// The frame graph for devices with native render passes: passes that follow one another on the same attachments become
/// sub-passes of one, and what none of the others reads needs no memory.
/// </summary>
public sealed class NativeFrameGraph : FrameGraph
{
    public override GraphBuilder AddPass(
        string name,
        FGPassFlag flag,
        RenderPassData? renderPassData,
        bool hasSample,
        bool supportRenderPass,
        RendererBasePass? rendererPass)
    {
        FrameGraphNativePass pass = FrameGraphPassPool<FrameGraphNativePass>.Get();
        pass.cameraUsesRenderPass = context.useRenderPass;
        return Append(pass, name, flag, renderPassData, hasSample, supportRenderPass, rendererPass);
    }

    protected override void ClearPasses()
    {
        foreach (FrameGraphPass pass in passes)
            FrameGraphPassPool<FrameGraphNativePass>.Release((FrameGraphNativePass)pass);
        passes.Clear();
    }

    protected override void PreExecute()
    {
        state = FrameGraphState.PreExecute;
        if (!passes.Exists(static pass => ((FrameGraphNativePass)pass).cameraUsesRenderPass))
            return;
        foreach (FrameGraphPass pass in passes)
        {
            if (!pass.isCulled)
                pass.ExecuteRecodingRenderPassInfo(context);
        }
        context.NativeRenderPassCompiler.Compile();
    }
}
