/*
 * Draws opaque objects into a fixed row of attachment slots: surfaces at 0 to 3, the picture at 4,
 * then the depth copy if the render pass is native, and the depth last. SetupGBufferPass must have
 * built the state blocks before anything is drawn. Each frame AddFrameGraphPass decides what to
 * clear, LocalSetupFunction fills the slots with their load and store actions, and
 * LocalRenderFunction draws with the states that suit the presence of a depth prepass. The slot
 * numbers and the resource array go into GBufferPassData, from which DeferredPass takes its
 * inputs.
 */
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>
/// Writes the surfaces of the opaque objects into four targets, what needs no light into the picture, and each pixel's
/// type of material into the stencil.
/// </summary>
public sealed class GBufferPass() : RendererBasePass
{
    internal const int SurfaceTargets = 4;
    internal const int ColorSlot = 4;

    /// <summary>Only in a native render pass; otherwise the depth stands here.</summary>
    internal const int DepthCopySlot = 5;

    private const string m_PassName = "GBufferPass";
    /// <summary>
    /// Four surfaces, picture, depth copy and depth. Outside a native render pass the seventh slot
    /// stays out of use.
    /// </summary>
    private const int Slots = 7;

    /// <summary>The last one stands for shaders without a type, which count as lit.</summary>
    private static readonly ShaderTagId[] m_ShaderTagValues =
    [
        GlobalShaderTagId.ShaderTagLit, GlobalShaderTagId.ShaderTagSimpleLit, GlobalShaderTagId.ShaderTagUnlit,
        GlobalShaderTagId.ShaderTagFoliage, GlobalShaderTagId.ShaderTagClearCoat, default,
    ];

    /// <summary>
    /// One block for each entry of m_ShaderTagValues, in the same order, as the two arrays are
    /// handed over together.
    /// </summary>
    private RenderStateBlock[] m_RenderStateBlocks = [];

    /// <summary>After a depth prepass: only what lies at its depth is drawn.</summary>
    private RenderStateBlock[] m_RenderStateBlocksPreZ = [];

    private FilteringSettings _filtering;
    private GBufferPassData m_GBufferPassData = null!;
    private DBufferPassData m_DBufferPassData = null!;
    private CopyDepthPassData m_CopyDepthPassData = null!;
    private bool _hasPrepass;
    private bool clear;
    private bool clearDepth;

    /// <summary>
    /// The layer mask given here holds until AddFrameGraphPass finds feature data, whose mask then
    /// replaces it.
    /// </summary>
    public GBufferPass(int layerMask, StencilState stencilState, int stencilReference)
        : this()
    {
        _filtering = new FilteringSettings(RenderQueueRange.Opaque, layerMask);
        SetupGBufferPass(stencilState, stencilReference);
    }

    protected override TextureResource?[] resources { get; } = new TextureResource?[Slots];

    protected override LoadAction[] loadActions { get; } = new LoadAction[Slots];

    protected override StoreAction[] storeActions { get; } = new StoreAction[Slots];

    /// <summary>
    /// Has room for six colours; the setup shortens it to the number that is bound.
    /// </summary>
    protected override IndexArray<int> colors { get; } = new(DepthCopySlot + 1);

    /// <summary>Once, after the pass was made.</summary>
    public void SetupGBufferPass(StencilState stencilState, int stencilReference)
    {
        RenderStateBlock common = MaterialTypeStencil.BaseOverride(stencilState, stencilReference);
        // Unlit is the exception: its mask omits IsLitBit, so the block neither sets nor resets
        // that bit. The last block repeats Lit for shaders without a type.
        m_RenderStateBlocks =
        [
            Marking(MaterialTypeStencil.Lit), Marking(MaterialTypeStencil.SimpleLit),
            DrovanRenderPipeline.OverwriteStencil(common, MaterialTypeStencil.Mask, MaterialTypeStencil.Unlit),
            Marking(MaterialTypeStencil.Foliage), Marking(MaterialTypeStencil.ClearCoat), Marking(MaterialTypeStencil.Lit),
        ];
        m_RenderStateBlocksPreZ = Array.ConvertAll(
            m_RenderStateBlocks, static block => DrovanRenderPipeline.OverwriteDepth(block, writeEnable: false, CompareFunction.Equal));

        // Type and lit bit are written together, under a mask that covers both.
        RenderStateBlock Marking(int type) => DrovanRenderPipeline.OverwriteStencil(
            common, MaterialTypeStencil.Mask | MaterialTypeStencil.IsLitBit, type | MaterialTypeStencil.IsLitBit);
    }

    public override void AddFrameGraphPass(FrameGraph frameGraph, RenderingData renderingData, FrameData frameData)
    {
        m_GBufferPassData = frameData.Get<GBufferPassData>();
        m_DBufferPassData = frameData.Get<DBufferPassData>();
        m_CopyDepthPassData = frameData.Get<CopyDepthPassData>();
        m_RenderingData = renderingData;
        m_Builder = frameGraph.AddPass(m_PassName, FGPassFlag.None, m_GBufferPassData, hasSample: true, supportRenderPass: true, this);
        if (renderFeatureData is DrawObjectData data)
            _filtering = new FilteringSettings(RenderQueueRange.Opaque, data.layerMask);
        m_GBufferPassData.useRenderPass = renderingData.useRenderPass;
        // The array is handed over while its slots still await this frame's setup, so that setup
        // has to run before a reader's.
        m_GBufferPassData.gBuffers = resources;

        CameraData camera = renderingData.cameraData;
        _hasPrepass = RendererUtils.GetFeatureStatus<DepthPrepassFeature>(renderingData);
        // After a prepass the depth must stay, or the Equal test would find nothing to match.
        clearDepth = !_hasPrepass;
        // An overlay camera keeps the picture beneath it. A base camera without a prepass clears
        // in any case; with one, its own clear flags decide.
        clear = camera.renderType == CameraRenderType.Base
            && (!_hasPrepass || (RendererUtils.GetCameraClearFlag(camera) & ClearFlags.Color) != 0);
    }

    public override void LocalSetupFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        m_DBufferPassData.DeclareRead(m_Builder);
        bool isNative = m_RenderingData.useRenderPass;
        CreateSurfaceTargets();

        // In a native render pass that the prepass opens, only a load action can clear, and the depth copy must stay.
        bool clearsOnLoad = clear && isNative && _hasPrepass;
        m_GBufferPassData.colorAttachmentIndex = ColorSlot;
        Attach(ColorSlot, DrawOn(m_RenderingData.rendererColorTargetResource), clearsOnLoad ? LoadAction.Clear : LoadAction.Load, StoreAction.Store);
        if (isNative)
            AttachDepthCopy();
        // Without a copy the depth moves up to slot 5; in a native render pass it stands at 6.
        // Readers must use the stored index.
        int depthSlot = m_GBufferPassData.depthAttachmentIndex = isNative ? DepthCopySlot + 1 : DepthCopySlot;
        Attach(depthSlot, DrawOn(m_RenderingData.rendererDepthTargetResource), LoadAction.Load, StoreAction.Store);

        // The copy is a sixth colour only if this pass has to write it, in a native render pass
        // without a prepass. Otherwise colours 0 to 4 are bound.
        colors.Length = isNative && !_hasPrepass ? DepthCopySlot + 1 : ColorSlot + 1;
        for (int i = 0; i < colors.Length; i++)
            colors[i] = i;
        m_Builder.CreateTargetInfo(m_RenderingData);
        m_Builder.SetNativeResources(resources, depthSlot + 1);
        m_Builder.SetLoadActions(loadActions);
        m_Builder.SetStoreActions(storeActions);
        // Colour is left out where the load action already clears it.
        m_Builder.SetClearFlag(ClearFlags.Stencil | (clear && !clearsOnLoad ? ClearFlags.Color : 0) | (clearDepth ? ClearFlags.Depth : 0));
        m_Builder.SetColorDepthAttachmentIndices(colors, depthSlot);
    }

    public override void LocalRenderFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        CommandBufferEx cmd = context.CurrentCommandBufferEX;
        RenderStateBlock[] states = _hasPrepass ? m_RenderStateBlocksPreZ : m_RenderStateBlocks;
        DrawByMaterialType(context, GlobalShaderTagId.ShaderTagGBuffer, _filtering, m_ShaderTagValues, states);
        // A native render pass hands the surfaces on as input attachments, so only the depth copy
        // is bound as a texture. Otherwise the four surfaces are bound by name.
        if (m_RenderingData.useRenderPass)
        {
            cmd.SetDynamicTexture(ShaderPropertyId._CameraDepthTexture, resources[DepthCopySlot]!);
            return;
        }
        for (int i = 0; i < SurfaceTargets; i++)
            cmd.SetDynamicTexture(GlobalString.GBufferNames[i], resources[i]!);
    }

    private void CreateSurfaceTargets()
    {
        GBufferPassData record = m_GBufferPassData;
        bool isLinear = GraphicsSettings.ColorSpace == ColorSpace.Linear;
        // In linear colour space albedo is stored as sRGB, which spends more of its 8 bits on dark
        // tones.
        record.albedoAttachmentIndex = Create(0, isLinear ? GraphicsFormat.Rgba8Srgb : GraphicsFormat.Rgba8UNorm);
        record.specularAttachmentIndex = Create(1, GraphicsFormat.Rgba8UNorm);
        record.normalAttachmentIndex = Create(2, m_RenderingData.accurateGbufferNormals ? GraphicsFormat.Rgba8UNorm : GraphicsFormat.Rgba8SNorm);
        record.customDataAttachmentIndex = Create(3, GraphicsFormat.Rgba8UNorm);

        // Outside a native render pass all targets are cleared to the first one's colour, the picture too.
        resources[0]!.clearColor = m_RenderingData.cameraData.camera.BackgroundColor.ToProject();

        // Returns its slot, so the indices in the record become 0 to 3. Old contents are not
        // loaded, since these targets are new each frame.
        int Create(int slot, GraphicsFormat format)
        {
            TextureResource target =
                m_Builder.CreateTexture(DescribeScreenTarget(format), GlobalString.GBufferNames[slot], m_RenderingData.useRenderPass);
            Attach(slot, m_Builder.ProduceResource(target), LoadAction.DontCare, StoreAction.DontCare);
            return slot;
        }
    }

    private void AttachDepthCopy()
    {
        // The prepass's copy is reused only if there was a prepass and its record is valid;
        // otherwise a new one is made.
        TextureResource? drawn = _hasPrepass && m_CopyDepthPassData.IsDataValid() ? m_CopyDepthPassData.depthCopy : null;
        TextureResource? copy = drawn is not null ? DrawOn(drawn) : CreateDepthCopy(m_CopyDepthPassData, optimized: true);
        // A required depth texture must outlive the render pass, so it is stored. It is loaded if
        // the prepass drew it and cleared if it is new.
        if (m_RenderingData.forceRequireDepthTexture)
            Attach(DepthCopySlot, copy, drawn is not null ? LoadAction.Load : LoadAction.Clear, StoreAction.Store);
        else if (drawn is null && !clear) // an overlay camera clears no colours, but fog may read its copy where nothing is drawn
            Attach(DepthCopySlot, copy, LoadAction.Clear, StoreAction.DontCare);
        else
            Attach(DepthCopySlot, copy, LoadAction.DontCare, StoreAction.DontCare);
    }

    /// <summary>
    /// Declares a read as well as a write, because what is already in the target must survive where
    /// this pass draws nothing.
    /// </summary>
    private TextureResource? DrawOn(TextureResource? target) => m_Builder.ProduceResource(m_Builder.ConsumeResource(target));

    /// <summary>
    /// Sets all three arrays at once, so that a slot's actions belong to its current target.
    /// </summary>
    private void Attach(int slot, TextureResource? target, LoadAction load, StoreAction store)
    {
        resources[slot] = target;
        loadActions[slot] = load;
        storeActions[slot] = store;
    }
}
