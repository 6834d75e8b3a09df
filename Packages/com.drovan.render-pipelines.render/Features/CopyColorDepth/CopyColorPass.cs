/*
 * Copies the camera's colour target into a single-sampled texture and binds it under a global name
 * for later shaders. AddFrameGraphPass stores the frame's data and adds the pass,
 * LocalSetupFunction declares what is read and written, and LocalRenderFunction does the copy. The
 * copy's handle passes from setup to drawing through m_ColorCopy, while the sampling material is
 * kept between frames until Dispose.
 */
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>Copies the opaque picture, smaller if wanted, for shaders that look through things.</summary>
public sealed class CopyColorPass : RendererBasePass
{
    private const string m_PassName = "CopyColorPass";
    private const int SamplingShader = 1;

    private static readonly int m_SampleOffsetShaderHandle = ShaderPropertyId._SampleOffset;

    private TextureResource? m_ColorCopy;
    private Downsampling m_DownsamplingMethod;
    private CopyColorPassData m_CopyColorPassData = null!;
    private Material? m_SamplingMaterial;

    public override void AddFrameGraphPass(FrameGraph frameGraph, RenderingData renderingData, FrameData frameData)
    {
        m_CopyColorPassData = frameData.Get<CopyColorPassData>();
        m_RenderingData = renderingData;
        m_DownsamplingMethod = renderingData.downsampling;
        // Without NeverCull the graph may drop the pass when nothing reads the copy; the forced
        // case keeps it for readers the graph does not know of.
        FGPassFlag flag = renderingData.forceRequiresOpaqueTexture ? FGPassFlag.NeverCull : FGPassFlag.None;
        m_Builder = frameGraph.AddPass(m_PassName, flag, m_CopyColorPassData, hasSample: true, supportRenderPass: false, this);
    }

    public override void LocalSetupFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        RenderTextureDescriptor descriptor = m_RenderingData.rendererColorTargetDescriptor;
        descriptor.MsaaSamples = 1;
        // Shrinking changes the descriptor in place, so it has to come before the texture is
        // created from it.
        m_DownsamplingMethod.Shrink(ref descriptor);
        m_Builder.ConsumeResource(m_RenderingData.rendererColorTargetResource);
        m_ColorCopy = m_Builder.ProduceResource(m_Builder.CreateTexture(new TextureDesc(descriptor), GlobalString.CopyColorTexture, optimized: false));
        m_CopyColorPassData.colorCopy = m_ColorCopy;
    }

    public override void LocalRenderFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        CommandBufferEx cmd = context.CurrentCommandBufferEX;
        Material? material = null;
        if (m_DownsamplingMethod == Downsampling._4xBox)
        {
            // Made only once the box filter is first wanted, and made again if the engine has
            // destroyed it. The other methods leave the local material null, even when the field
            // holds one.
            material = m_SamplingMaterial = m_SamplingMaterial.Alive() ?? CreateMaterial(SamplingShader);
            material.Alive()?.SetFloat(m_SampleOffsetShaderHandle, 2);
        }
        cmd.DBlit(m_RenderingData.rendererColorTargetResource, m_ColorCopy!, material, 0);
        cmd.SetDynamicTexture(GlobalString.CopyColorTexture, m_ColorCopy!);
    }

    public override void Dispose()
    {
        EngineObject.Destroy(m_SamplingMaterial);
        m_SamplingMaterial = null;
    }
}
