/*
 * Draws the culled objects of one render queue range with lighting. SetupDrawObjectPass fixes
 * queue, shader tags, name and range when the pass is made. In a frame, AddFrameGraphPass then
 * gathers the data and the filter, LocalSetupFunction declares the resources and builds the
 * drawing settings, and LocalRenderFunction draws. Each step leaves its results in fields that the
 * later ones read, so the order matters.
 */
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>
/// Decides more than the objects: Opaque alone takes the camera's clear flag, while ForwardOnly
/// clears nothing but sorts and reads the DBuffer as Opaque does.
/// </summary>
public enum DrawObjectQueue
{
    Opaque = 0,
    Transparent = 1,

    /// <summary>Opaque objects that deferred lighting cannot draw.</summary>
    ForwardOnly = 2,
}

/// <summary>Draws the visible objects of some queues, lit, into the renderer's targets.</summary>
public class DrawObjectPass : RendererBasePass
{
    private readonly List<ShaderTagId> _shaderTags = [];
    private readonly ObjectLighting _lighting = new();
    private DBufferPassData m_DBufferPassData = null!;
    private string m_PassName = "";
    private DrawObjectQueue m_IsOpaque;
    private RenderQueueRange m_RenderQueueRange;
    private FilteringSettings _filtering;
    private DrawingSettings _drawing;
    private ClearFlags clear;

    /// <summary>Only stored: the shaders' own stencil settings hold for the draw.</summary>
    public RenderStateBlock renderStateBlock { get; private set; }

    /// <summary>Once, after the pass was made.</summary>
    public void SetupDrawObjectPass(
        DrawObjectQueue queue, ShaderTagId[]? shaderTagIds, string passName, RenderQueueRange renderQueueRange,
        StencilState stencilState = default, int stencilReference = 0)
    {
        renderStateBlock = stencilState.Enabled
            ? new RenderStateBlock(RenderStateMask.Stencil) { Stencil = stencilState, StencilReference = stencilReference }
            : default;
        m_PassName = passName;
        m_IsOpaque = queue;
        // Appends, so a second call would keep the tags of the first; null adds none.
        _shaderTags.AddRange(shaderTagIds ?? []);
        m_RenderQueueRange = renderQueueRange;
    }

    public override void AddFrameGraphPass(FrameGraph frameGraph, RenderingData renderingData, FrameData frameData)
    {
        _lighting.Fetch(frameData);
        m_DBufferPassData = frameData.Get<DBufferPassData>();
        m_RenderingData = renderingData;
        m_Builder = frameGraph.AddPass(m_PassName, FGPassFlag.None, null, hasSample: true, supportRenderPass: true, this);
        clear = m_IsOpaque == DrawObjectQueue.Opaque ? RendererUtils.GetCameraClearFlag(renderingData.cameraData) : ClearFlags.None;
        // CreateRenderPasses hands the feature's data to the pass, and it has to be a
        // DrawObjectData: another type or null throws here.
        int layerMask = ((DrawObjectData)renderFeatureData!).layerMask;
        if (m_IsOpaque == DrawObjectQueue.Transparent)
            layerMask = ObjectLighting.WithoutUI(layerMask, renderingData);
        _filtering = new FilteringSettings(m_RenderQueueRange, layerMask);
    }

    public override void LocalSetupFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        SortingCriteria sorting = m_IsOpaque == DrawObjectQueue.Transparent
            ? SortingCriteria.CommonTransparent
            : DefaultOpaqueSortFlags(m_RenderingData.cameraData.camera);
        _drawing = CreateDrawingSettings(_shaderTags, m_RenderingData, sorting);
        _lighting.Declare(m_Builder);
        if (m_IsOpaque != DrawObjectQueue.Transparent)
            m_DBufferPassData.DeclareRead(m_Builder);
        // The target info is made only if the base class reports that the targets were declared.
        if (DeclareRendererTargets())
            m_Builder.CreateDefaultTargetInfo(m_RenderingData, resources, loadActions, storeActions, colors, clear);
    }

    public override void LocalRenderFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        CommandBufferEx cmd = context.CurrentCommandBufferEX;
        RendererUtils.SetCameraViewProjMatrices(cmd, m_RenderingData, renderingToBackBufferTarget: false);
        _lighting.SwitchOn(cmd, m_RenderingData);
        // DrawRenderers goes to the context and not into the command buffer, so the matrices and
        // lighting recorded above must be executed first to hold for the draw.
        context.ExecuteCommandBufferAutoAsync(cmd);
        context.Context.DrawRenderers(m_RenderingData.cullResults, _drawing, _filtering);
        ObjectLighting.SwitchOff(cmd);
        // This tests the range and not the queue, so the hook also runs for a ForwardOnly pass
        // that was set up with the whole opaque range.
        if (m_RenderQueueRange == RenderQueueRange.Opaque)
            Utils.DrawExpand_Opaque?.Invoke(cmd, true);
    }
}
