/*
 * Builds the depth pyramid that the occlusion test reads, in three steps that share fields.
 * AddFrameGraphPass stores the frame's data and the builder, LocalSetupFunction picks the size and
 * level count and declares the textures, and LocalRenderFunction records one copy dispatch and
 * then one dispatch for each smaller level. The result reaches HiZCullingComputePass through the
 * shared HiZPassData, where a null pyramid means that there is nothing to test against this frame.
 */
using System.Numerics;
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>
/// Copies the camera's depth into a texture whose sides are powers of two, and makes its smaller levels: each texel has the
/// farthest depth of what it covers. No feature creates the pass; it comes before <see cref="HiZCullingComputePass"/>.
/// </summary>
public sealed class DepthMipmapComputePass(ComputeShader? depthMipmapComputeShader, ComputeShader? depthCopyComputeShader) : RendererBasePass
{
    /// <summary>
    /// Texels along each side of a thread group; it has to agree with the group size that both
    /// kernels declare, or Groups covers the wrong area.
    /// </summary>
    private const int GroupSize = 8;
    private static readonly int SourceId = Shader.PropertyToId("_SourceTex");
    private static readonly int DestinationId = Shader.PropertyToId("_DestTex");
    private static readonly int TexSizeId = Shader.PropertyToId("texSize");
    private static readonly int TexCountId = Shader.PropertyToId("texCount");

    private readonly ComputeShader? m_DepthMipmapComputeShader = depthMipmapComputeShader;
    private readonly ComputeShader? m_DepthCopyComputeShader = depthCopyComputeShader;
    private readonly int m_DepthMipmapKernel = FindKernel(depthMipmapComputeShader, "DepthMipmap");
    private readonly int m_DepthCopyKernel = FindKernel(depthCopyComputeShader, "DepthCopy");
    /// <summary>
    /// Stays default without the copy shader. The kernel index is -1 then, so setup returns before
    /// a pyramid exists and the keyword is not used.
    /// </summary>
    private readonly LocalKeyword _hasSamples = depthCopyComputeShader.Alive()?.FindKeyword("_DEPTH_HAS_SAMPLES") ?? default;
    private HiZPassData m_HiZData = null!;
    private TextureResource? m_PreDepthTexture;
    private int m_MipCount;

    public override void AddFrameGraphPass(FrameGraph frameGraph, RenderingData renderingData, FrameData frameData)
    {
        m_HiZData = frameData.Get<HiZPassData>();
        m_RenderingData = renderingData;
        m_Builder = frameGraph.AddPass("DepthMipmap", FGPassFlag.None, null, hasSample: true, supportRenderPass: false, this);
    }

    public override void LocalSetupFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        // Cleared before the early return, so that a skipped frame leaves null and not an earlier
        // pyramid; both passes' render functions test for it.
        m_HiZData.m_HIZDepthMipmapTexture = null;
        if (m_DepthMipmapKernel < 0 || m_DepthCopyKernel < 0 || m_RenderingData.onlyBackBuffer)
            return; // a pyramid that nothing fills would hide everything
        m_PreDepthTexture = m_Builder.ConsumeResource(m_RenderingData.rendererDepthTargetResource);
        RenderTextureDescriptor depth = m_RenderingData.rendererDepthTargetDescriptor;

        // Not the camera's size: that ignores the render scale, and is the full one again once an upscale pass is recorded.
        m_HiZData.m_PreDepthViewPort = CustomDynamicResolutionHandler.instance.ApplyScalesOnSize(new Vector2Int(depth.Width, depth.Height));

        (int width, int height) = (NearestPowerOfTwo(depth.Width), NearestPowerOfTwo(depth.Height));
        // A 2048 x 1024 pyramid gets 11 levels, the last one 2 x 1, as Log2 leaves out the 1 x 1
        // level. The lower bound of 1 is for a 1 x 1 texture, where Log2 gives 0.
        m_MipCount = Math.Max(1, BitOperations.Log2((uint)Math.Max(width, height)));
        var pyramid = new RenderTextureDescriptor(width, height, GraphicsFormat.R32Float, mipCount: m_MipCount)
        {
            EnableRandomWrite = true,
            UseMipMap = true,
            AutoGenerateMips = false,
        };
        TextureResource texture = m_Builder.CreateTexture(new TextureDesc(pyramid) { filterMode = FilterMode.Point }, "_HIZ_DepthMipmapTexture", optimized: false);
        // Registered as written and read, since each smaller level is made from the one before it.
        m_HiZData.m_HIZDepthMipmapTexture = m_Builder.ConsumeResource(m_Builder.ProduceResource(texture));
    }

    public override void LocalRenderFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        if (m_HiZData.m_HIZDepthMipmapTexture is not { } pyramid)
            return;
        CommandBufferEx cmd = context.CurrentCommandBufferEX;
        pyramid.ActualCreateTexture();
        (int width, int height) = (pyramid.descriptor.descriptor.Width, pyramid.descriptor.descriptor.Height);
        Vector2Int viewport = m_HiZData.m_PreDepthViewPort;

        ComputeShader copy = m_DepthCopyComputeShader!;
        cmd.SetKeyword(copy, _hasSamples, m_RenderingData.rendererDepthTargetDescriptor.MsaaSamples > 1);
        // Depth texels per pyramid texel on each axis: a 1920 x 1080 viewport in 2048 x 1024 gives
        // 0.9375 and about 1.05. Without the casts the integer division would cut these to 0 and
        // 1.
        cmd.SetComputeVectorParam(copy, TexSizeId, new Vector4((float)viewport.X / width, (float)viewport.Y / height, 0, 0));
        cmd.SetComputeIntParams(copy, TexCountId, width, height, viewport.X, viewport.Y);
        cmd.SetComputeTextureParam(copy, m_DepthCopyKernel, SourceId, m_PreDepthTexture!);
        cmd.SetComputeTextureParam(copy, m_DepthCopyKernel, DestinationId, pyramid);
        cmd.DispatchCompute(copy, m_DepthCopyKernel, Groups(width), Groups(height), 1);

        ComputeShader halve = m_DepthMipmapComputeShader!;
        // Must go from large to small, because each round reads what the last one wrote. The
        // kernel gets the target's size and the source's last valid texel index; a side that has
        // reached 1 stays there, with last index 0.
        for (int level = 0; level < m_MipCount - 1; level++)
        {
            (int lastX, int lastY) = (width - 1, height - 1);
            (width, height) = (Math.Max(1, width / 2), Math.Max(1, height / 2));
            cmd.SetComputeIntParams(halve, TexCountId, width, height, lastX, lastY);
            cmd.SetComputeTextureParam(halve, m_DepthMipmapKernel, SourceId, pyramid, level);
            cmd.SetComputeTextureParam(halve, m_DepthMipmapKernel, DestinationId, pyramid, level + 1);
            cmd.DispatchCompute(halve, m_DepthMipmapKernel, Groups(width), Groups(height), 1);
        }
    }

    /// <summary>-1 without the shader or the kernel.</summary>
    internal static int FindKernel(ComputeShader? shader, string name) => shader != null && shader.HasKernel(name) ? shader.FindKernel(name) : -1;

    /// <summary>
    /// Rounds up, so a partly filled group still runs: 8 texels take one group, 9 take two, and a
    /// level 1 texel wide takes one.
    /// </summary>
    private static int Groups(int texels) => (texels + GroupSize - 1) / GroupSize;

    private static int NearestPowerOfTwo(int size)
    {
        // For 1080 the candidates are 1024 and 2048, at distances 56 and 968, so 1024 wins. A tie
        // such as 1536 goes up to 2048, and a power of two returns itself.
        int above = (int)BitOperations.RoundUpToPowerOf2((uint)size);
        return size - above / 2 < above - size ? above / 2 : above;
    }
}
