using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>
/// The base of the views that draw all objects with a material of their own. No feature creates them: a tool adds an opaque and a
/// transparent one to a renderer's passes.
/// </summary>
public abstract class DebugDrawPass(string passName, bool opaque, ShaderTagId[] shaderTagIds, RenderQueueRange renderQueueRange) : RendererBasePass
{
    private readonly string m_PassName = passName;
    private readonly bool m_IsOpaque = opaque;
    private readonly List<ShaderTagId> m_ShaderTagIdList = [.. shaderTagIds];
    private readonly FilteringSettings m_FilteringSettings = new(renderQueueRange, Layers.FromName("Everything"));
    private DrawingSettings m_DrawingSettings;

    /// <summary>Null while its shader is missing.</summary>
    protected abstract Material? OverrideMaterial { get; }

    /// <summary>The pass is the first to draw into the picture.</summary>
    protected bool BeginsPicture =>
        m_IsOpaque && m_RenderingData.cameraData is { renderType: CameraRenderType.Base } or { cameraType: CameraType.SceneView };

    public override void AddFrameGraphPass(FrameGraph frameGraph, RenderingData renderingData, FrameData frameData)
    {
        m_RenderingData = renderingData;
        m_Builder = frameGraph.AddPass(m_PassName, FGPassFlag.FeatureControl, null, hasSample: true, supportRenderPass: false, this);
    }

    public override void LocalSetupFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        SortingCriteria sorting = m_IsOpaque ? DefaultOpaqueSortFlags(m_RenderingData.cameraData.camera) : SortingCriteria.CommonTransparent;
        m_DrawingSettings = CreateDrawingSettings(m_ShaderTagIdList, m_RenderingData, sorting);
        m_DrawingSettings.OverrideMaterial = OverrideMaterial;
        DeclareRendererTargets();
    }

    /// <summary>The material, which is made on first use.</summary>
    protected static Material? Made(ref Material? material, Shader? shader) =>
        material != null ? material : material = RendererResource.CreateEngineMaterial(shader);

    protected void BindPicture(CommandBufferEx cmd, bool clear)
    {
        cmd.SetRenderTargetAndViewport(m_RenderingData.rendererColorTargetResource!, m_RenderingData.rendererDepthTargetResource!);
        cmd.ClearRenderTarget(clear, clear, Color.Black);
    }

    protected void DrawObjects(RenderPipelineContext context)
    {
        CommandBufferEx cmd = context.CurrentCommandBufferEX;
        RendererUtils.SetCameraViewProjMatrices(cmd, m_RenderingData, renderingToBackBufferTarget: false);
        context.ExecuteCommandBufferAutoAsync(cmd);
        context.Context.DrawRenderers(m_RenderingData.cullResults, m_DrawingSettings, m_FilteringSettings);
    }
}
