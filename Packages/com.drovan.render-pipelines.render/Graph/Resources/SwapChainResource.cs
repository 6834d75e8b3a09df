using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>
/// A camera's colour target: two textures, of which one is current, so that a pass can read the picture and write the
/// next one. In back-buffer-only mode it stands for the camera's own target and has no texture.
/// </summary>
public sealed class SwapChainResource : TextureResource
{
    public Texture? texture2;

    /// <summary>The second texture is the current one.</summary>
    public bool swap;

    public bool onlyBackBuffer;
    public RenderTargetIdentifier cameraTarget;

    private bool _holdsSecond;
    private bool _borrowsBackBuffer;

    /// <summary>
    /// The pass that would copy the picture, as it is, over the whole back buffer. When nothing needs the picture after that
    /// pass, the first texture is the back buffer's colours and not one of the pool.
    /// </summary>
    internal FrameGraphPass? CopyToBackBuffer { get; set; }

    /// <summary>Somebody draws on over what the pool's texture holds.</summary>
    internal bool StaysInPool { get; set; }

    /// <summary>The picture is where <see cref="CopyToBackBuffer"/> would bring it.</summary>
    internal bool LiesInBackBuffer => _borrowsBackBuffer && !swap;

    public bool Swap => swap;

    internal override Texture? Current => swap ? texture2 : texture;

    internal override bool HoldsMemory => base.HoldsMemory || _holdsSecond;

    internal override RenderTargetIdentifier Identifier
    {
        get
        {
            if (onlyBackBuffer)
                return cameraTarget;
            return swap ? new RenderTargetIdentifier(texture2!) : base.Identifier;
        }
    }

    /// <summary>Makes the other texture current; it comes from the pool on first use.</summary>
    public SwapChainResource SwapResource()
    {
        if (onlyBackBuffer)
            return this;
        swap = !swap;
        TakeSecond();
        return this;
    }

    public void SetBackBuffer(RenderingData renderingData) => cameraTarget = renderingData.cameraData.Target;

    public override void ActualCreateTexture()
    {
        if (onlyBackBuffer)
            return;
        base.ActualCreateTexture();
        TakeSecond();
        ((RenderTexture)texture2!).Create();
    }

    public override void GetResourceFromPool(FrameGraphPass pass, RenderPipelineContext context, StoreAction storeAction)
    {
        if (onlyBackBuffer)
            return;
        BorrowBackBuffer();
        base.GetResourceFromPool(pass, context, storeAction);
    }

    public override void GetResourceFromPoolMoveUp(FrameGraphPass pass, RenderPipelineContext context, StoreAction storeAction)
    {
        if (!onlyBackBuffer)
            base.GetResourceFromPoolMoveUp(pass, context, storeAction);
    }

    public override void ReleaseResourceToPool()
    {
        base.ReleaseResourceToPool();
        if (!_holdsSecond)
            return;
        _holdsSecond = false;
        FrameGraph.texturePool.ReleaseResource(descriptor, (RenderTexture)texture2!);
    }

    public override void Release()
    {
        base.Release();
        texture2 = null;
        swap = false;
        onlyBackBuffer = false;
        _holdsSecond = false;
        _borrowsBackBuffer = false;
        CopyToBackBuffer = null;
        StaysInPool = false;
    }

    private void BorrowBackBuffer()
    {
        if (StaysInPool || CopyToBackBuffer is not { } copy || texture != null)
            return;
        foreach (FrameGraphPass reader in consumers)
        {
            if (reader.idx > copy.idx && reader.rendererPass is not SubmitPass)
                return;
        }
        texture = BackBuffer.ColorsAs(descriptor.descriptor);
        _borrowsBackBuffer = texture != null;
    }

    private void TakeSecond()
    {
        if (texture2 != null)
            return;
        texture2 = Take(GlobalString.ColorRenderTarget_2);
        _holdsSecond = true;
    }
}
