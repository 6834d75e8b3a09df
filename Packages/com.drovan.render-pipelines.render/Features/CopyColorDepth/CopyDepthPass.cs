/*
 * Copies the camera's depth target into a texture that shaders can read, either as plain numbers
 * or as real depth. AddFrameGraphPass first decides whether this pass is needed at all,
 * LocalSetupFunction picks the format and size of the copy, and LocalRenderFunction fills it with
 * one procedural draw. The format choice in copyToDepth and the downsampling method are kept in
 * fields, because the shader keywords set while drawing must agree with the texture made in setup.
 */
using System.Numerics;
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>Copies the depth of the opaque objects for shaders that read it, when no earlier pass has done so.</summary>
public sealed class CopyDepthPass : RendererBasePass
{
    private const string m_PassName = "CopyDepthPass";

    private TextureResource? m_DepthCopy;
    private CopyDepthPassData m_CopyDepthPassData = null!;
    private Downsampling m_DownsamplingMethod;
    private Material? m_CopyDepthMaterial;

    /// <summary>The copy is a depth texture and not one of numbers.</summary>
    private bool copyToDepth;

    public override void AddFrameGraphPass(FrameGraph frameGraph, RenderingData renderingData, FrameData frameData)
    {
        m_CopyDepthPassData = frameData.Get<CopyDepthPassData>();
        m_RenderingData = renderingData;
        bool isDeferred = RendererUtils.GetFeatureStatus<DeferredFeature>(renderingData);
        // Deferred rendering gets a copy of full size, whatever depthDownsampling says.
        m_DownsamplingMethod = isDeferred ? Downsampling.None : renderingData.depthDownsampling;
        if ((isDeferred && renderingData.useRenderPass) || RendererUtils.GetFeatureStatus<DepthPrepassFeature>(renderingData))
            return; // the G-buffer pass or the prepass makes the copy
        FGPassFlag flag = renderingData.forceRequireDepthTexture ? FGPassFlag.NeverCull : FGPassFlag.None;
        m_Builder = frameGraph.AddPass(m_PassName, flag, m_CopyDepthPassData, hasSample: true, supportRenderPass: false, this);
    }

    public override void LocalSetupFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        RenderTextureDescriptor descriptor = m_RenderingData.rendererColorTargetDescriptor;
        // R32Float is the first choice; a depth texture is the way out on devices that cannot
        // render to that format. With render passes in use the format is taken without asking.
        copyToDepth = !m_RenderingData.useRenderPass && !RenderingUtils.SupportsGraphicsFormat(GraphicsFormat.R32Float, FormatUsage.Render);
        if (copyToDepth)
        {
            descriptor.ColorFormat = RenderTextureFormat.Depth;
            descriptor.DepthBufferBits = DrovanRenderPipeline.use32Depth
                ? DrovanRenderPipeline.k_DepthStencilBufferBits
                : DrovanRenderPipeline.k_DepthStencilBufferBits24;
            descriptor.UseMipMap = false;
        }
        else
        {
            descriptor.GraphicsFormat = GraphicsFormat.R32Float;
        }
        // Only the copy is single-sampled. SetKeywords reads the sample count of the source from
        // the rendering data, which must still tell how many samples to read.
        descriptor.MsaaSamples = 1;
        m_DownsamplingMethod.Shrink(ref descriptor);
        // Point filtering, since a blend of a near and a far depth would be a depth at which
        // nothing stands.
        var description = new TextureDesc(descriptor) { filterMode = FilterMode.Point };
        m_Builder.ConsumeResource(m_RenderingData.rendererDepthTargetResource);
        m_DepthCopy = m_Builder.ProduceResource(m_Builder.CreateTexture(description, GlobalString.CameraDepthTexture, optimized: false));
        m_CopyDepthPassData.depthCopy = m_DepthCopy;
    }

    public override void LocalRenderFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        // The material outlives the frame and is made again if the engine has destroyed it. When
        // none can be made, nothing is drawn and the global texture is not set.
        m_CopyDepthMaterial = m_CopyDepthMaterial.Alive() ?? CreateMaterial(0);
        if (m_CopyDepthMaterial == null)
            return;
        CommandBufferEx cmd = context.CurrentCommandBufferEX;
        TextureResource copy = m_DepthCopy!;
        cmd.SetRenderTarget(copy);
        // Taken from the copy and not from the camera, because the copy may have been shrunk.
        cmd.SetViewport(new Rect(0, 0, copy.descriptor.descriptor.Width, copy.descriptor.descriptor.Height));
        SetKeywords(cmd, m_RenderingData, m_DownsamplingMethod, copyToDepth);
        cmd.SetDynamicTexture(GlobalString.CameraDepthAttachment, m_RenderingData.rendererDepthTargetResource!);
        cmd.SetGlobalVector(ShaderPropertyId._ScaleBias, m_RenderingData.cameraData.GetScaleBias(renderingToBackBufferTarget: false));
        // Three vertices and no mesh: the shader has to work out the positions from the vertex
        // index. The keywords, source texture and scale set above must be in place by now.
        cmd.DrawProcedural(Matrix4x4.Identity, m_CopyDepthMaterial, 0, MeshTopology.Triangles, 3, 1);
        copy.DynamicResScale = m_RenderingData.rendererDepthTargetResource!.DynamicResScale; // what was drawn keeps its place
        cmd.SetDynamicTexture(ShaderPropertyId._CameraDepthTexture, copy);
    }

    /// <summary>
    /// Clearing the field lets a later draw create the material anew.
    /// </summary>
    public override void Dispose()
    {
        EngineObject.Destroy(m_CopyDepthMaterial);
        m_CopyDepthMaterial = null;
    }

    /// <summary>Chooses the variant of the shader that copies depth.</summary>
    internal static void SetKeywords(CommandBufferEx cmd, RenderingData renderingData, Downsampling downsampling, bool toDepth)
    {
        // Counts as 1 where shaders cannot read multisampled textures, which turns the three MSAA
        // keywords off. A count of 4 turns on _DEPTH_MSAA_4 alone.
        int samples = GraphicsCapabilities.Current.SupportsMultisampledTextures ? renderingData.rendererColorTargetDescriptor.MsaaSamples : 1;
        cmd.SetKeyword(ShaderKeywordStrings._DEPTH_MSAA_2, samples == 2);
        cmd.SetKeyword(ShaderKeywordStrings._DEPTH_MSAA_4, samples == 4);
        cmd.SetKeyword(ShaderKeywordStrings._DEPTH_MSAA_8, samples == 8);
        // Keywords stay set on the command buffer's state, so each is written on every call, on or
        // off; otherwise the choice made for one camera would leak into the next.
        cmd.SetKeyword(ShaderKeywordStrings._BILINEAR_2, downsampling == Downsampling._2xBilinear);
        cmd.SetKeyword(ShaderKeywordStrings._BILINEAR_4, downsampling == Downsampling._4xBilinear);
        cmd.SetKeyword(ShaderKeywordStrings._BOX_4, downsampling == Downsampling._4xBox);
        cmd.SetGlobalInteger(ShaderPropertyId._DepthDownSampleFactor, downsampling.Factor());
        cmd.SetKeyword(PassKeywordStrings._OUTPUT_DEPTH, toDepth);
    }
}
