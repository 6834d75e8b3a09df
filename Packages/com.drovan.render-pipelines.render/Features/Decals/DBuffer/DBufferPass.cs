/*
 * Prepares decals for each camera and records them into colour textures that later shaders read.
 * SetupDBufferPass has to run first, since without an initialised manager the pre-cull step
 * returns at once. Then OnCameraPreCull keeps the camera's draws, AddFrameGraphPass fetches the
 * frame's data, the setup function declares the targets, and the render function clears, draws and
 * publishes them. Resources, load actions and store actions are parallel arrays indexed by the
 * slot constants, so a change of order must be made in all of them.
 */
using System.Numerics;
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>Draws the camera's decals into the three targets of Lit/dBuffer.glsl, at the depths of the prepass.</summary>
public sealed class DBufferPass : RendererBasePass
{
    private const string m_PassName = "DBuffer Pass";
    private const int Targets = DBufferPassData.Targets;
    private const int DepthSlot = 3;
    private const int DepthCopySlot = 4;
    private const int Slots = 5;

    private static readonly GraphicsFormat[] m_RTFormat = [GraphicsFormat.Rgba8Srgb, GraphicsFormat.Rgba8UNorm, GraphicsFormat.Rgba8UNorm];
    /// <summary>
    /// Differs only in the second target, which gets 16-bit floats for finer steps at twice the
    /// memory.
    /// </summary>
    private static readonly GraphicsFormat[] m_RTFormatH = [GraphicsFormat.Rgba8Srgb, GraphicsFormat.Rgba16Float, GraphicsFormat.Rgba8UNorm];
    private static readonly Color s_DBufferClearColor = new(0, 0, 0, 1);
    /// <summary>
    /// With the usual unpacking, 0.5 * 2 - 1 = 0, so a pixel without a decal holds a normal of
    /// about zero.
    /// </summary>
    private static readonly Color s_DBufferClearColorNormal = new(0.5f, 0.5f, 0.5f, 1);
    private static readonly Color[] s_DBufferClearColors = [s_DBufferClearColor, s_DBufferClearColorNormal, s_DBufferClearColor];
    private static readonly string[] TargetNames = ["_DBuffer0", "_DBuffer1", "_DBuffer2"];
    private static readonly string[] TextureNames = ["_DBufferTexture0", "_DBufferTexture1", "_DBufferTexture2"];

    private readonly DecalProjectorManager m_DecalProjectorManager = new();
    private DBufferPassData m_DBufferPassData = null!;
    private CopyDepthPassData m_CopyDepthPassData = null!;
    private Material? m_ClearMaterial;

    protected override TextureResource?[] resources { get; } = new TextureResource?[Slots];

    /// <summary>
    /// One entry for each slot: the colours start cleared, while depth keeps what the prepass
    /// wrote, because decals are placed against it.
    /// </summary>
    protected override LoadAction[] loadActions { get; } =
        [LoadAction.Clear, LoadAction.Clear, LoadAction.Clear, LoadAction.Load, LoadAction.DontCare];

    protected override StoreAction[] storeActions { get; } =
        [StoreAction.Store, StoreAction.Store, StoreAction.Store, StoreAction.Store, StoreAction.DontCare];

    protected override IndexArray<int> colors { get; } = new(Targets);

    /// <summary>
    /// Made on first use, and again if the engine has destroyed it in the meantime.
    /// </summary>
    private Material? ClearMaterial => m_ClearMaterial = m_ClearMaterial.Alive() ?? CreateMaterial(0);

    private DBufferRenderFeatureData Settings => (DBufferRenderFeatureData)renderFeatureData!;

    /// <summary>Once, after the pass was made.</summary>
    public void SetupDBufferPass() =>
        m_DecalProjectorManager.Initialize(DecalTechnique.DBuffer, Settings.maxDrawDistance, Settings.enableInstancedCulling);

    /// <summary>
    /// The distance is read from the settings for each camera, so an edit works at once;
    /// enableInstancedCulling is handed over only in SetupDBufferPass.
    /// </summary>
    public void OnCameraPreCull(FrameGraphRenderer renderer, FrameData frameData) =>
        m_DecalProjectorManager.OnCameraPreCull(renderer.cameraData, Settings.maxDrawDistance);

    public override void AddFrameGraphPass(FrameGraph frameGraph, RenderingData renderingData, FrameData frameData)
    {
        if (!RendererUtils.GetFeatureStatus<DepthPrepassFeature>(renderingData))
            return; // a file can switch this feature on without the one that it needs
        m_RenderingData = renderingData;
        m_DBufferPassData = frameData.Get<DBufferPassData>();
        m_CopyDepthPassData = frameData.Get<CopyDepthPassData>();
        m_Builder = frameGraph.AddPass(m_PassName, FGPassFlag.None, m_DBufferPassData, hasSample: true, supportRenderPass: true, this);
    }

    public override void LocalSetupFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        GraphicsFormat[] formats = m_RenderingData.highQualityDBuffer ? m_RTFormatH : m_RTFormat;
        for (int i = 0; i < Targets; i++)
        {
            TextureResource target = m_Builder.CreateTexture(DescribeScreenTarget(formats[i]), TargetNames[i], optimized: false);
            target.clearColor = s_DBufferClearColors[i];
            resources[i] = m_Builder.ProduceResource(target);
            // Colour output i is slot i, so the shader's first output lands in _DBuffer0.
            colors[i] = i;
        }
        // Declared as read and as written, so the graph places this pass after the prepass and
        // before later readers of the depth.
        resources[DepthSlot] = m_Builder.ProduceResource(m_Builder.ConsumeResource(m_RenderingData.rendererDepthTargetResource));
        // Shaders sample this copy, because the depth itself is attached to the pass at the same
        // time.
        resources[DepthCopySlot] = m_Builder.ConsumeResource(m_CopyDepthPassData.depthCopy);
        // Inputs hold slot numbers, not resources.
        inputs[0] = DepthCopySlot;
        // The whole slot array goes out: entries 0 to 2 are the targets, 3 and 4 the depth and its
        // copy, so readers must stop at Targets.
        m_DBufferPassData.dBuffers = resources;

        AttachResources(DepthSlot);
        // The clear colours set above serve the native render pass; otherwise the render function
        // clears by drawing, and nothing is asked for here.
        m_Builder.SetClearFlag(m_RenderingData.useRenderPass ? ClearFlags.Color : ClearFlags.None);
    }

    public override void LocalRenderFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        CommandBufferEx cmd = context.CurrentCommandBufferEX;
        // This method does not turn the keyword off again, so draws that follow see it too.
        cmd.EnableShaderKeyword(ShaderKeywordStrings.DBufferMRT3);
        RendererUtils.SetCameraViewProjMatrices(cmd, m_RenderingData, renderingToBackBufferTarget: false);
        NormalReconstruction.SetupProperties(cmd, m_RenderingData.cameraData);
        // Has to come before the decals, which it would otherwise wipe out.
        SetActiveAttachmentAndDynamicViewport(cmd, ClearMaterial, m_RenderingData);
        cmd.SetDynamicTexture(ShaderPropertyId._CameraDepthTexture, resources[DepthCopySlot]!);
        context.ExecuteCommandBufferAutoAsync(cmd);
        m_DecalProjectorManager.Render(cmd);
        // Published after the drawing, when the targets are ready to be sampled under their
        // texture names.
        for (int i = 0; i < Targets; i++)
            cmd.SetDynamicTexture(TextureNames[i], resources[i]!);
    }

    public override void Dispose()
    {
        // Gives back this pass's hold on the shared decal store, which other managers may still be
        // using.
        m_DecalProjectorManager.Dispose();
        EngineObject.Destroy(m_ClearMaterial);
        m_ClearMaterial = null;
    }

    /// <summary>Clears by drawing: outside a native render pass a clearing has one colour for all targets.</summary>
    private static void SetActiveAttachmentAndDynamicViewport(CommandBufferEx cmd, Material? clearMaterial, RenderingData renderingData)
    {
        if (renderingData.useRenderPass || clearMaterial == null)
            return;
        cmd.SetGlobalVector(ShaderPropertyId._ScaleBias, new Vector4(1, 1, 0, 0));
        // There is no mesh: the vertex shader makes the three corners from the vertex index, and
        // the one triangle has to cover the screen.
        cmd.DrawProcedural(Matrix4x4.Identity, clearMaterial, 0, MeshTopology.Triangles, 3);
    }
}
