/*
 * Lights the picture from the surfaces that GBufferPass left behind, for a directional main light.
 * InitStencilDeferredMaterial must have made the material first. Each frame AddFrameGraphPass
 * fetches the shared records, LocalSetupFunction declares the reads and attachments by the slots
 * stored in GBufferPassData, and LocalRenderFunction sets the light's constants and draws the full
 * screen once per lit type. The stencil tells these draws which pixels are theirs, so its type
 * bits must still be intact when this pass runs.
 */
using System.Numerics;
using Engine;
using Engine.Rendering;
using static Drovan.Rendering.ShaderPropertyId;

namespace Drovan.Rendering;

/// <summary>Lights the G-buffer with all lights at once: one draw over the whole picture for each type of material.</summary>
public sealed class DeferredPass : RendererBasePass
{
    /// <summary>
    /// The names stand in the order of StencilDeferredPasses, and their number sizes the table of
    /// pass indices. A new entry has to go to the same place in both.
    /// </summary>
    public static readonly string[] k_StencilDeferredPassNames =
    [
        "Stencil Volume",
        "Deferred Directional Light (Lit)",
        "Deferred Directional Light (SimpleLit)",
        "Deferred Directional Light (Foliage)",
        "Deferred Directional Light (ClearCoat)",
        "ClearStencilPartial",
        "Fog",
        "SSAOOnly",
        "Debug Light Count",
    ];

    private const string m_PassName = "Deferred Pass";

    /// <summary>The stencil bit in which the volume of a single light would be marked.</summary>
    private const int LightVolumeBit = 16;

    /// <summary>
    /// Translates a StencilDeferredPasses value into a pass index of the material. Until the
    /// material has been made all entries are zero.
    /// </summary>
    private readonly int[] m_StencilDeferredPasses = new int[k_StencilDeferredPassNames.Length];
    private readonly ObjectLighting _lighting = new();
    private GBufferPassData m_GBufferPassData = null!;
    private CopyDepthPassData m_CopyDepthPassData = null!;
    private SSAOPassData m_SsaoPassData = null!;
    private GTAOPassData m_GTAOPassData = null!;
    /// <summary>
    /// Null before the initialisation, after Dispose, and when no material could be made; rendering
    /// checks for this.
    /// </summary>
    private Material? m_StencilDeferredMaterial;

    /// <summary>The passes of the shader, in its order.</summary>
    public enum StencilDeferredPasses
    {
        StencilVolume,
        DirectionalLit,
        DirectionalSimpleLit,
        DirectionalFoliage,
        ClearCoat,
        ClearStencilPartial,
        Fog,
        SSAOOnly,
        DebugLightCount,
    }

    public enum LightFlag
    {
        SubtractiveMixedLighting = 4,
    }

    /// <summary>The four targets of the surface, then the depth copy.</summary>
    protected override IndexArray<int> inputs { get; } = new(GBufferPass.SurfaceTargets + 1);

    /// <summary>Once, after the pass was made. Without its shader the pass draws nothing.</summary>
    public void InitStencilDeferredMaterial()
    {
        // A second call keeps the existing material and only writes its values again.
        if (m_StencilDeferredMaterial == null)
            m_StencilDeferredMaterial = CreateMaterial(0);
        if (m_StencilDeferredMaterial == null)
            return;
        // Shader passes are taken by position, so the table is the identity: DirectionalLit, value
        // 1, maps to pass 1.
        for (int i = 0; i < m_StencilDeferredPasses.Length; i++)
            m_StencilDeferredPasses[i] = i;
        // This pass may write the volume bit alone. The four directional ones below keep the
        // default write mask of 0 and so cannot alter the types that later draws compare with.
        SetStencil(_StencilRef, _StencilReadMask, _StencilWriteMask, MaterialTypeStencil.Unlit, LightVolumeBit);
        SetStencil(_LitDirStencilRef, _LitDirStencilReadMask, _LitDirStencilWriteMask, MaterialTypeStencil.Lit);
        SetStencil(_SimpleLitDirStencilRef, _SimpleLitDirStencilReadMask, _SimpleLitDirStencilWriteMask, MaterialTypeStencil.SimpleLit);
        SetStencil(_FoliageDirStencilRef, _FoliageDirStencilReadMask, _FoliageDirStencilWriteMask, MaterialTypeStencil.Foliage);
        SetStencil(_ClearCoatDirStencilRef, _ClearCoatDirStencilReadMask, _ClearCoatDirStencilWriteMask, MaterialTypeStencil.ClearCoat);
        // Its write mask covers the type bits, so it can set them back to the unlit type and leave
        // other bits as they are.
        SetStencil(_ClearStencilRef, _ClearStencilReadMask, _ClearStencilWriteMask, MaterialTypeStencil.Unlit, MaterialTypeStencil.Mask);
    }

    public override void AddFrameGraphPass(FrameGraph frameGraph, RenderingData renderingData, FrameData frameData)
    {
        m_Builder = frameGraph.AddPass(m_PassName, FGPassFlag.None, null, hasSample: true, supportRenderPass: true, this);
        // The records are only fetched here; their slots and textures are read in
        // LocalSetupFunction, when the G-buffer pass has filled them.
        _lighting.Fetch(frameData);
        m_GBufferPassData = frameData.Get<GBufferPassData>();
        m_CopyDepthPassData = frameData.Get<CopyDepthPassData>();
        m_SsaoPassData = frameData.Get<SSAOPassData>();
        m_GTAOPassData = frameData.Get<GTAOPassData>();
        m_RenderingData = renderingData;
    }

    public override void LocalSetupFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        TextureResource?[] gBuffers = m_GBufferPassData.gBuffers!;
        for (int i = 0; i < GBufferPass.SurfaceTargets; i++)
        {
            m_Builder.ConsumeResource(gBuffers[i]);
            inputs[i] = i;
        }
        m_Builder.ConsumeResource(m_CopyDepthPassData.depthCopy);
        // Slot 4 is the picture, which is drawn to and not read, so the inputs are 0, 1, 2, 3, 5.
        inputs[GBufferPass.SurfaceTargets] = GBufferPass.DepthCopySlot;
        // Occlusion textures are optional. Declaring one that was not made this frame is avoided
        // by asking its record first.
        if (m_SsaoPassData.IsDataValid())
            m_Builder.ConsumeResource(m_SsaoPassData.m_SSAOTextureFinalTarget);
        if (m_GTAOPassData.IsDataValid())
            m_Builder.ConsumeResource(m_GTAOPassData.ambientOcclusionTexture);
        DeclareRendererTargets();
        _lighting.Declare(m_Builder);

        // Light goes into the same picture that the G-buffer pass wrote to, at slot 4.
        colors[0] = m_GBufferPassData.colorAttachmentIndex;
        m_Builder.CreateTargetInfo(m_RenderingData);
        // The depth stands last, so its index plus one is the number of slots in use: 7 in a
        // native render pass, 6 otherwise.
        m_Builder.SetNativeResources(gBuffers, m_GBufferPassData.depthAttachmentIndex + 1);
        m_Builder.SetInputAttachmentIndices(inputs);
        m_Builder.SetColorDepthAttachmentIndices(colors, m_GBufferPassData.depthAttachmentIndex);
    }

    public override void LocalRenderFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        CommandBufferEx cmd = context.CurrentCommandBufferEX;
        // This comes before the early return, so the matrices are set even when nothing is lit.
        RendererUtils.SetCameraViewProjMatrices(cmd, m_RenderingData, renderingToBackBufferTarget: false);
        int mainLight = m_RenderingData.lightData.mainLightIndex;
        if (mainLight < 0 || m_StencilDeferredMaterial == null)
            return;
        cmd.EnableShaderKeyword(ShaderKeywordStrings._DIRECTIONAL);
        cmd.EnableShaderKeyword(ShaderKeywordStrings._DEFERRED_MAIN_LIGHT);
        // A main light of another type gets no draw here; the picture then keeps what it had.
        if (m_RenderingData.lightData.visibleLights[mainLight].LightType == LightType.Directional)
            DrawLighting(cmd, m_StencilDeferredMaterial, mainLight);
        cmd.DisableShaderKeyword(ShaderKeywordStrings._DIRECTIONAL);
    }

    public override void Dispose()
    {
        EngineObject.Destroy(m_StencilDeferredMaterial);
        m_StencilDeferredMaterial = null;
    }

    private void DrawLighting(CommandBufferEx cmd, Material material, int mainLight)
    {
        ReadOnlySpan<VisibleLight> lights = m_RenderingData.lightData.visibleLights;
        // Of the light's constants only direction, colour and layer mask are needed; the discarded
        // ones do not enter the directional passes.
        DrovanRenderPipeline.InitializeLightConstants_Common(
            lights, mainLight, out Vector4 direction, out Vector4 color, out _, out _, out _, out uint layerMask);
        Light? light = lights[mainLight].Light;
        cmd.SetGlobalVector(_LightColor, color);
        cmd.SetGlobalVector(_LightDirection, direction);
        // A light without a component counts as not mixed, which gives 0 instead of 4.
        cmd.SetGlobalInt(_LightFlags, light != null && light.IsMixed ? (int)LightFlag.SubtractiveMixedLighting : 0);
        cmd.SetGlobalInt(_LightLayerMask, (int)layerMask);

        cmd.EnableShaderKeyword(ShaderKeywordStrings._DEFERRED_FIRST_LIGHT);
        cmd.SetKeyword(PassKeywordStrings._GBUFFER_MULTISAMPLED, m_RenderingData.rendererColorTargetDescriptor.MsaaSamples > 1);
        _lighting.SwitchOn(cmd, m_RenderingData);
        // Runs over values 1 to 4, so the four lit types must stay adjacent in the enum. Unlit
        // pixels get no draw, as their colour is already in the picture.
        for (var type = StencilDeferredPasses.DirectionalLit; type <= StencilDeferredPasses.ClearCoat; type++)
            cmd.DrawMesh(RendererResource.fullscreenMesh, Matrix4x4.Identity, material, 0, m_StencilDeferredPasses[(int)type]);
        // Keywords outlast the draw, so clustered lighting is switched off before other passes
        // record theirs.
        cmd.DisableShaderKeyword(ShaderKeywordStrings._CLUSTERED_RENDERING);
    }

    /// <summary>
    /// Needs the material to exist. Comparison is limited to the type bits, so other bits in the
    /// stencil do not disturb it, and a write mask of 0 leaves the stencil unchanged.
    /// </summary>
    private void SetStencil(int referenceId, int readMaskId, int writeMaskId, int reference, int writeMask = 0)
    {
        m_StencilDeferredMaterial!.SetFloat(referenceId, reference);
        m_StencilDeferredMaterial.SetFloat(readMaskId, MaterialTypeStencil.Mask);
        m_StencilDeferredMaterial.SetFloat(writeMaskId, writeMask);
    }
}
