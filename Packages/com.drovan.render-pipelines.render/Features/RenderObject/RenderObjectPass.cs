/*
 * Draws a filtered set of the culled objects into the renderer's targets. SetupRenderObjectPass
 * must run first, since it fills the shader tags that the drawing settings are made from. Then,
 * for each frame, AddFrameGraphPass keeps the frame's data and builds the filter,
 * LocalSetupFunction builds the states and declares what is read and written, and
 * LocalRenderFunction issues the draw. The fields carry these results from one step to the next.
 */
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>Draws chosen objects as the settings of its feature say: by layer, queue and pass, with other states or another look.</summary>
public sealed class RenderObjectPass : RendererBasePass
{
    private readonly List<ShaderTagId> _shaderTags = [];
    private readonly ObjectLighting _lighting = new();
    private DBufferPassData m_DBufferPassData = null!;
    private RenderObjectFeatureData _data = null!;
    private RenderStateBlock _states;
    private FilteringSettings _filtering;
    private DrawingSettings _drawing;
    private ClearFlags clear;

    /// <summary>Once, after the pass was made.</summary>
    public void SetupRenderObjectPass()
    {
        // Without this a second call would add the same tags twice.
        _shaderTags.Clear();
        foreach (string name in ((RenderObjectFeatureData)renderFeatureData!).filterSettings.PassNames ?? [])
            _shaderTags.Add(new ShaderTagId(name));
    }

    public void SetDepthState(bool writeEnabled, CompareFunction compareFunction)
    {
        // The mask is added to, so depth and stencil can both be overridden. LocalSetupFunction
        // starts from an empty block, so a state set before it is lost.
        _states.Mask |= RenderStateMask.Depth;
        _states.Depth = new DepthState(writeEnabled, compareFunction);
    }

    public void SetStencilState(
        int reference, CompareFunction compareFunction, StencilOperation passOp, StencilOperation failOp, StencilOperation zFailOp)
    {
        _states.Mask |= RenderStateMask.Stencil;
        _states.StencilReference = reference;
        _states.Stencil = new StencilState(true, 255, 255, new StencilFace(compareFunction, passOp, failOp, zFailOp));
    }

    public override void AddFrameGraphPass(FrameGraph frameGraph, RenderingData renderingData, FrameData frameData)
    {
        _data = (RenderObjectFeatureData)renderFeatureData!;
        _lighting.Fetch(frameData);
        m_DBufferPassData = frameData.Get<DBufferPassData>();
        m_RenderingData = renderingData;
        m_Builder = frameGraph.AddPass(_data.passName, FGPassFlag.None, null, hasSample: true, supportRenderPass: true, this);
        clear = _data.clearFlags;

        DrawObjectQueue queue = _data.filterSettings.renderQueueType;
        int layerMask = _data.filterSettings.LayerMask;
        // Here the layer mask is narrowed by WithoutUI; opaque draws keep the mask of the settings
        // as it is.
        if (queue == DrawObjectQueue.Transparent)
            layerMask = ObjectLighting.WithoutUI(layerMask, renderingData);
        _filtering = new FilteringSettings(queue == DrawObjectQueue.Opaque ? RenderQueueRange.Opaque : RenderQueueRange.Transparent, layerMask);
    }

    public override void LocalSetupFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        // Starting from Nothing drops the overrides of the frame before, so a switch turned off in
        // the settings takes effect at the next set-up.
        _states = new RenderStateBlock(RenderStateMask.Nothing);
        if (_data.overrideDepthState)
            SetDepthState(_data.enableWrite, _data.depthCompareFunction);
        StencilStateData stencil = _data.stencilSettings;
        if (stencil.overrideStencilState)
            SetStencilState(stencil.stencilReference, stencil.stencilCompareFunction, stencil.passOperation, stencil.failOperation, stencil.zFailOperation);

        SetupDrawingSettings();
        _lighting.Declare(m_Builder);
        m_DBufferPassData.DeclareRead(m_Builder);
        // Without targets there is nothing to bind, so the clear and the store actions are left
        // out as well.
        if (!DeclareRendererTargets())
            return;
        BindRendererTargets(clear);
        // Both entries are set to Store so that what is drawn here is kept for the passes that
        // follow.
        storeActions[0] = storeActions[1] = StoreAction.Store;
        m_Builder.SetStoreActions(storeActions);
    }

    public override void LocalRenderFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        CommandBufferEx cmd = context.CurrentCommandBufferEX;
        RendererUtils.SetCameraViewProjMatrices(cmd, m_RenderingData, renderingToBackBufferTarget: false);
        _lighting.SwitchOn(cmd, m_RenderingData);
        // DrawRenderers goes to the context and not through cmd, so the matrices and the lighting
        // recorded above must be handed over first, or the objects would be drawn without them.
        context.ExecuteCommandBufferAutoAsync(cmd);
        context.Context.DrawRenderers(m_RenderingData.cullResults, _drawing, _filtering, _states);
        // Recorded after the draw, so the lighting switches stay on for these objects and do not
        // reach later commands.
        ObjectLighting.SwitchOff(cmd);
        // Further opaque drawing can hook in here; with no subscriber the call is skipped.
        if (_data.filterSettings.renderQueueType == DrawObjectQueue.Opaque)
            Utils.DrawExpand_Opaque?.Invoke(cmd, true);
    }

    private void SetupDrawingSettings()
    {
        SortingCriteria sorting = _data.filterSettings.renderQueueType == DrawObjectQueue.Transparent
            ? SortingCriteria.CommonTransparent
            : DefaultOpaqueSortFlags(m_RenderingData.cameraData.camera);
        // Made anew at each set-up, so an override chosen earlier does not linger when the mode
        // goes back to None.
        _drawing = CreateDrawingSettings(_shaderTags, m_RenderingData, sorting);
        if (_data.overrideMode == OverrideMaterialMode.Shader)
        {
            _drawing.OverrideShader = _data.overrideShader;
            _drawing.OverrideShaderPass = _data.overrideShaderPassIndex;
        }
        else if (_data.overrideMode == OverrideMaterialMode.Material)
        {
            _drawing.OverrideMaterial = _data.overrideMaterial;
            _drawing.OverrideMaterialPass = _data.overrideMaterialPassIndex;
        }
    }
}
