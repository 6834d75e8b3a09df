/*
 * Lays down opaque depth, with the depth copy bound as the single colour at slot 0 and the
 * camera's depth at slot 1. SetupDepthPrepass must have built the stencil blocks beforehand. Each
 * frame AddFrameGraphPass fetches the records and publishes the resource array, LocalSetupFunction
 * makes the copy and fills the slots, and LocalRenderFunction draws, then binds the copy for
 * shaders. GBufferPass picks the copy up through CopyDepthPassData and tests for equal depth
 * instead of writing it again.
 */
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>
/// Draws the depth of the opaque objects before anything else. On the way it makes the camera's depth texture, and marks
/// each pixel's type of material in the stencil.
/// </summary>
public sealed class DepthPrepass() : RendererBasePass
{
    private const string m_PassName = "Depth Prepass";
    /// <summary>
    /// Both numbers serve as indices into the arrays and as the attachment indices that are
    /// published to other passes.
    /// </summary>
    private const int CopySlot = 0;
    private const int DepthSlot = 1;

    /// <summary>The last one stands for shaders without a type, which count as lit.</summary>
    private static readonly ShaderTagId[] m_ShaderTagValues =
    [
        GlobalShaderTagId.ShaderTagLit, GlobalShaderTagId.ShaderTagSimpleLit, GlobalShaderTagId.ShaderTagUnlit,
        GlobalShaderTagId.ShaderTagFoliage, default,
    ];

    private RenderStateBlock[] m_RenderStateBlocks = [];
    private FilteringSettings _filtering;
    private DepthPrepassData m_DepthPrepassData = null!;
    private CopyDepthPassData m_CopyDepthPassData = null!;

    public DepthPrepass(int layerMask, StencilState stencilState, int stencilReference)
        : this()
    {
        _filtering = new FilteringSettings(RenderQueueRange.Opaque, layerMask);
        SetupDepthPrepass(stencilState, stencilReference);
    }

    /// <summary>Once, after the pass was made.</summary>
    public void SetupDepthPrepass(StencilState stencilState, int stencilReference)
    {
        RenderStateBlock common = MaterialTypeStencil.BaseOverride(stencilState, stencilReference);
        // The order follows m_ShaderTagValues, and the last block treats shaders without a type as
        // lit. Only the type bits are written here, not the lit bit.
        m_RenderStateBlocks =
        [
            Marking(MaterialTypeStencil.Lit), Marking(MaterialTypeStencil.SimpleLit), Marking(MaterialTypeStencil.Unlit),
            Marking(MaterialTypeStencil.Foliage), Marking(MaterialTypeStencil.Lit),
        ];

        RenderStateBlock Marking(int type) => DrovanRenderPipeline.OverwriteStencil(common, MaterialTypeStencil.Mask, type);
    }

    public override void AddFrameGraphPass(FrameGraph frameGraph, RenderingData renderingData, FrameData frameData)
    {
        // Read again each frame, so a changed layer mask takes effect with the next one.
        if (renderFeatureData is DrawObjectData data)
            _filtering = new FilteringSettings(RenderQueueRange.Opaque, data.layerMask);
        m_DepthPrepassData = frameData.Get<DepthPrepassData>();
        m_CopyDepthPassData = frameData.Get<CopyDepthPassData>();
        m_RenderingData = renderingData;
        m_Builder = frameGraph.AddPass(m_PassName, FGPassFlag.None, m_DepthPrepassData, hasSample: true, renderingData.useRenderPass, this);
        m_DepthPrepassData.depthAttachmentIndex = DepthSlot;
        m_DepthPrepassData.preDepthBuffer = resources;
    }

    public override void LocalSetupFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        bool isForced = m_RenderingData.forceRequireDepthTexture;
        resources[CopySlot] = CreateDepthCopy(m_CopyDepthPassData, optimized: m_RenderingData.useRenderPass);
        // Unless a depth texture is required, the copy is neither loaded nor stored: its contents
        // need not last beyond the render pass.
        loadActions[CopySlot] = isForced ? LoadAction.Clear : LoadAction.DontCare;
        storeActions[CopySlot] = isForced ? StoreAction.Store : StoreAction.DontCare;
        if (isForced)
            m_Builder.ConsumeResource(resources[CopySlot]); // shaders read it unannounced: without a reader it would get no memory
        m_DepthPrepassData.colorAttachmentIndex = CopySlot;

        // The camera's depth target exists already, so it is declared as read and written instead
        // of being created.
        resources[DepthSlot] = m_Builder.ProduceResource(m_Builder.ConsumeResource(m_RenderingData.rendererDepthTargetResource));
        loadActions[DepthSlot] = LoadAction.Load;
        storeActions[DepthSlot] = StoreAction.Store;

        colors[0] = CopySlot;
        m_Builder.CreateTargetInfo(m_RenderingData);
        m_Builder.SetNativeResources(resources);
        m_Builder.SetLoadActions(loadActions);
        m_Builder.SetStoreActions(storeActions);
        // Colour, depth and stencil all start empty, so neither old depth nor old type marks reach
        // the passes that follow.
        m_Builder.SetClearFlag(ClearFlags.All);
        m_Builder.SetColorDepthAttachmentIndices(colors, DepthSlot);
    }

    public override void LocalRenderFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        CommandBufferEx cmd = context.CurrentCommandBufferEX;
        DrawByMaterialType(context, GlobalShaderTagId.ShaderTagDepthOnly, _filtering, m_ShaderTagValues, m_RenderStateBlocks);
        // Comes after the draw, since the copy has its depths only then.
        cmd.SetDynamicTexture(ShaderPropertyId._CameraDepthTexture, resources[CopySlot]!);
        // Remains on when the method ends, so shaders drawn later can tell that a prepass ran.
        cmd.EnableShaderKeyword(PassKeywordStrings._DEPTH_PREPASS);
        // An optional hook for further depth draws; with no subscriber it is skipped.
        Utils.DrawExpand_Depth_Only?.Invoke(cmd, false);
    }
}
