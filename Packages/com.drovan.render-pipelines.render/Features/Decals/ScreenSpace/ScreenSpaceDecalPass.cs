/*
 * Draws decals as ordinary renderers over the opaque picture. SetupDecalScreenSpaceRenderPass has
 * to initialise the manager first; OnCameraPreCull then queues the camera's decals, which must
 * happen before culling because the draw takes them from cullResults. AddFrameGraphPass adds the
 * pass only when decals are queued. The setup function declares targets in one of two ways, for
 * deferred or forward rendering, and the render function sets the shader state, draws, and
 * switches most of that state off again.
 */
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>Draws the boxes of the decals that were queued for the camera, lit, over its picture.</summary>
public sealed class ScreenSpaceDecalPass : RendererBasePass
{
    private const string m_PassName = "Decal Screen Space Render";
    private const string DeferredKeyword = "_DEFERRED_RENDERING";
    private const int DepthSlot = 1;
    private const int NormalSlot = 2;
    private const int DepthCopySlot = 3;
    private const int Slots = 4;

    /// <summary>
    /// A decal material whose queue lies outside this range is not drawn, even though it was
    /// queued.
    /// </summary>
    private readonly FilteringSettings m_FilteringSettings = new(RenderQueueRange.Opaque);
    /// <summary>
    /// The tag picks the decals out of the culling results, as shaders without such a pass are
    /// passed over.
    /// </summary>
    private readonly ShaderTagId[] m_ShaderTagIdList = [new(DecalShaderPassNames.DecalScreenSpaceProjector)];
    private readonly DecalProjectorManager m_DecalProjectorManager = new();
    private readonly ObjectLighting _lighting = new();
    private CopyDepthPassData m_CopyDepthPassData = null!;
    private GBufferPassData m_GBufferPassData = null!;

    protected override TextureResource?[] resources { get; } = new TextureResource?[Slots];

    /// <summary>
    /// All slots are loaded and stored, because decals blend over what earlier passes left there.
    /// </summary>
    protected override LoadAction[] loadActions { get; } = [.. Enumerable.Repeat(LoadAction.Load, Slots)];

    protected override StoreAction[] storeActions { get; } = [.. Enumerable.Repeat(StoreAction.Store, Slots)];

    /// <summary>
    /// Room for the two inputs of the deferred path, the normals and the depth copy.
    /// </summary>
    protected override IndexArray<int> inputs { get; } = new(2);

    private ScreenSpaceDecalFeatureData Settings => (ScreenSpaceDecalFeatureData)renderFeatureData!;

    /// <summary>
    /// Looked up on each use from m_RenderingData, so it has meaning only after AddFrameGraphPass
    /// has stored that.
    /// </summary>
    private bool IsDeferred => RendererUtils.GetFeatureStatus<DeferredFeature>(m_RenderingData);

    /// <summary>Once, after the pass was made.</summary>
    public void SetupDecalScreenSpaceRenderPass() =>
        m_DecalProjectorManager.Initialize(DecalTechnique.ScreenSpace, Settings.maxDrawDistance, Settings.enableInstancedCulling);

    public void OnCameraPreCull(FrameGraphRenderer renderer, FrameData frameData)
    {
        if (renderer.cameraData.cameraType != CameraType.Preview)
            m_DecalProjectorManager.OnCameraPreCull(renderer.cameraData, Settings.maxDrawDistance);
    }

    public override void AddFrameGraphPass(FrameGraph frameGraph, RenderingData renderingData, FrameData frameData)
    {
        if (!m_DecalProjectorManager.HasQueuedDecals)
            return; // the pass alone would have the depth copied in every frame
        m_Builder = frameGraph.AddPass(m_PassName, FGPassFlag.NeverCull, null, hasSample: true, supportRenderPass: true, this);
        m_RenderingData = renderingData;
        m_CopyDepthPassData = frameData.Get<CopyDepthPassData>();
        m_GBufferPassData = frameData.Get<GBufferPassData>();
        // First of three lighting steps: the data is fetched here, declared in the setup function
        // and switched on just before the draw.
        _lighting.Fetch(frameData);
    }

    public override void LocalSetupFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        _lighting.Declare(m_Builder);
        DeclareRendererTargets();
        // Declared on both paths, so the copy is made before this pass and lives until it has run.
        resources[DepthCopySlot] = m_Builder.ConsumeResource(m_CopyDepthPassData.depthCopy);
        if (!IsDeferred)
        {
            // Forward rendering has no G-buffer normals to take as an input, so the default
            // targets are enough.
            m_Builder.CreateDefaultTargetInfo(m_RenderingData, resources, loadActions, storeActions, colors);
            return;
        }
        resources[0] = m_RenderingData.rendererColorTargetResource;
        resources[DepthSlot] = m_RenderingData.rendererDepthTargetResource;
        // The G-buffer pass must have filled gBuffers by now, as a null array would throw here.
        resources[NormalSlot] = m_Builder.ConsumeResource(m_GBufferPassData.gBuffers![m_GBufferPassData.normalAttachmentIndex]);
        (colors[0], inputs[0], inputs[1]) = (0, NormalSlot, DepthCopySlot);
        // By now output 0 is slot 0, input 0 is slot 2 and input 1 is slot 3; the shader has to
        // number its inputs in the same order.
        AttachResources(DepthSlot);
    }

    public override void LocalRenderFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        DrawingSettings drawing = CreateDrawingSettings(m_ShaderTagIdList, m_RenderingData, SortingCriteria.None);
        drawing.PerObjectData &= ~PerObjectData.LightIndices; // as in deferred lighting, a pixel asks all lamps or its cluster
        CommandBufferEx cmd = context.CurrentCommandBufferEX;
        NormalReconstruction.SetupProperties(cmd, m_RenderingData.cameraData);
        SetNormalBlend(cmd, Settings.normalBlend);
        // Written as on or off every time, so that no value from an earlier draw lingers.
        cmd.SetKeyword(DeferredKeyword, IsDeferred);
        _lighting.SwitchOn(cmd, m_RenderingData);
        // DrawRenderers goes to the context and not through the command buffer, so the state
        // recorded so far must be submitted first, or the decals would be drawn without it.
        context.ExecuteCommandBufferAutoAsync(cmd);
        context.Context.DrawRenderers(m_RenderingData.cullResults, drawing, m_FilteringSettings);
        ObjectLighting.SwitchOff(cmd);
        // Null equals none of the three values, so all three keywords go off for the draws that
        // follow.
        SetNormalBlend(cmd, null);
        cmd.DisableShaderKeyword(ShaderKeywordStrings.DecalLayers);
    }

    public override void Dispose() => m_DecalProjectorManager.Dispose();

    private static void SetNormalBlend(CommandBufferEx cmd, DecalNormalBlend? blend)
    {
        // Setting all three clears the previous choice: Medium gives off, on, off.
        cmd.SetKeyword(ShaderKeywordStrings.DecalNormalBlendLow, blend == DecalNormalBlend.Low);
        cmd.SetKeyword(ShaderKeywordStrings.DecalNormalBlendMedium, blend == DecalNormalBlend.Medium);
        cmd.SetKeyword(ShaderKeywordStrings.DecalNormalBlendHigh, blend == DecalNormalBlend.High);
    }
}
