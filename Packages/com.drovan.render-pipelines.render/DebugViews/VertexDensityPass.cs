using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>Adds a spot for each corner of a triangle to a texture of its own, and shows the sums as a heat map.</summary>
public sealed class VertexDensityPass(bool opaque, ShaderTagId[] shaderTagIds, RenderQueueRange renderQueueRange)
    : DebugDrawPass("VertexDensityPass", opaque, shaderTagIds, renderQueueRange)
{
    private static readonly int StepsId = Shader.PropertyToId("_Steps");

    /// <summary>Smaller sums are not shown.</summary>
    public float cutoff = 0.15f;

    /// <summary>The number of colours, whose hues run from <see cref="min"/> to <see cref="max"/>.</summary>
    public int steps = 10;
    public float min = 0.35f;
    public float max = 1;

    /// <summary>The width of a spot, in units of the world.</summary>
    public float pointSize = 0.1f;

    /// <summary>What a spot adds; sums end at 1.</summary>
    public float contribution = 0.05f;

    /// <summary>How often the swap texture's sides are halved.</summary>
    public int downsample = 1;

    private Material? m_DensityMat;
    private Material? m_HeatmapMat;
    private Material? m_BlurMat;

    public TextureResource? effectTexture { get; private set; }

    /// <summary>For a blur, as is <see cref="BlurMat"/>. No step draws one.</summary>
    public TextureResource? swapTexture { get; private set; }

    public Material? DensityMat => Made(ref m_DensityMat, RendererResource.VertexDensityShader);

    public Material? HeatmapMat => Made(ref m_HeatmapMat, RendererResource.VertexDensityHeatmapShader);

    public Material? BlurMat => Made(ref m_BlurMat, RendererResource.VertexDensityBlurShader);

    protected override Material? OverrideMaterial => DensityMat;

    public override void AddFrameGraphPass(FrameGraph frameGraph, RenderingData renderingData, FrameData frameData)
    {
        base.AddFrameGraphPass(frameGraph, renderingData, frameData);
        if (HeatmapMat is not { } heat || DensityMat is not { } density)
            return;
        heat.SetFloat("_MinHue", min);
        heat.SetFloat("_MaxHue", max);
        heat.SetFloat("_Cutoff", cutoff);
        heat.SetInteger(StepsId, steps);
        density.SetFloat("_Contribution", contribution);
        density.SetFloat("_PointSize", pointSize);
    }

    public override void LocalSetupFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        RenderTextureDescriptor size = m_RenderingData.rendererColorTargetDescriptor with { DepthBufferBits = 0 };
        effectTexture = m_Builder.ProduceResource(m_Builder.CreateTexture(new TextureDesc(size), "_VertexDensityTexture", optimized: false));
        (size.Width, size.Height) = (Math.Max(1, size.Width >> downsample), Math.Max(1, size.Height >> downsample));
        swapTexture = m_Builder.ProduceResource(m_Builder.CreateTexture(new TextureDesc(size), "_VertexDensitySwapTexture", optimized: false));
        base.LocalSetupFunction(context, pass);
    }

    public override void LocalRenderFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        // The sums always begin at 0: a texture from the pool holds anything.
        CommandBufferEx cmd = context.CurrentCommandBufferEX;
        cmd.SetRenderTargetAndViewport(effectTexture!, m_RenderingData.rendererDepthTargetResource!);
        cmd.ClearRenderTarget(clearDepth: false, clearColor: true, Color.Black);
        DrawObjects(context);

        BindPicture(cmd, clear: BeginsPicture);
        cmd.SetDynamicTexture(ShaderPropertyId._SourceTex, effectTexture!);
        cmd.DrawFullScreen(HeatmapMat, 0);
    }
}
