using Engine;

namespace Drovan.Rendering;

/// <summary>The attachments of the G-buffer, and which of them plays which part.</summary>
public sealed class GBufferPassData : RenderPassData
{
    public TextureResource?[]? gBuffers;
    public int colorAttachmentIndex;
    public int depthAttachmentIndex;
    public int albedoAttachmentIndex;
    public int specularAttachmentIndex;
    public int normalAttachmentIndex;
    public int customDataAttachmentIndex;
    public bool useRenderPass;
}

public sealed class GBufferNativeRenderPassData : RenderPassData;

public sealed class DepthPrepassData : RenderPassData
{
    public TextureResource?[]? preDepthBuffer;
    public int colorAttachmentIndex;
    public int depthAttachmentIndex;
    public bool useRenderPass;
}

/// <summary>The targets that decals write before the objects are drawn.</summary>
public sealed class DBufferPassData : RenderPassData
{
    internal const int Targets = 3;

    public TextureResource?[]? dBuffers;
    public bool useRenderPass;

    /// <summary>For every pass that draws opaque surfaces: without it the targets could be back in the pool by then.</summary>
    internal void DeclareRead(GraphBuilder builder)
    {
        if (!IsDataValid())
            return;
        foreach (TextureResource? target in dBuffers.AsSpan(0, Targets))
            builder.ConsumeResource(target);
    }
}

/// <summary>The depth at ever smaller sizes, for occlusion tests.</summary>
public sealed class HiZPassData : RenderPassData
{
    public Vector2Int m_PreDepthViewPort;
    public TextureResource? m_HIZDepthMipmapTexture;
    public bool openframedebugger;
}

public sealed class DynamicWaterRipplePassData : RenderPassData
{
    public TextureResource? rippleHeight;
    public TextureResource? rippleNormal;
}
