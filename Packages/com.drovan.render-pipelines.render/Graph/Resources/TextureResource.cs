/*
 * Ties a record of the frame graph to a render texture on loan from FrameGraph.texturePool.
 * GetResourceFromPool or its MoveUp variant takes the texture and applies the record's settings,
 * ReleaseResourceToPool hands it back, and Release resets the record. A private flag, not the
 * texture reference, tells whether the loan is open, because the reference outlives it.
 */
using System.Numerics;
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>A texture of the frame graph.</summary>
public class TextureResource : FrameGraphResource
{
    public TextureDesc descriptor;

    /// <summary>What stands behind the record; the reference stays after the texture went back to its pool.</summary>
    public Texture? texture;

    /// <summary>The share of the texture that is in use, per axis.</summary>
    public float DynamicResScale = 1;

    /// <summary>
    /// Opaque black. Release sets the same value again, so a new default has to be changed in both
    /// places.
    /// </summary>
    public Color clearColor = new(0, 0, 0, 1);

    private bool _holdsTexture;

    /// <summary>The texture that reading and drawing use now.</summary>
    internal virtual Texture? Current => texture;

    /// <summary>
    /// A record without a texture still needs an identifier, for instance when GetResourceFromPool
    /// has left it without memory; then its id stands in.
    /// </summary>
    internal virtual RenderTargetIdentifier Identifier =>
        texture != null ? new RenderTargetIdentifier(texture) : new RenderTargetIdentifier(ToID());

    /// <summary>In pixels.</summary>
    internal Vector2 Size => IsImporter() ? new(texture!.Width, texture.Height) : new(descriptor.descriptor.Width, descriptor.descriptor.Height);

    internal override bool HoldsMemory => _holdsTexture;

    public static implicit operator Texture?(TextureResource resource) => resource.Current;

    public static implicit operator RenderTargetIdentifier(TextureResource resource) => resource.Identifier;

    /// <summary>Makes the engine create the texture's memory now and not on first use.</summary>
    public virtual void ActualCreateTexture()
    {
        if (texture is RenderTexture target && target != null)
            target.Create();
    }

    public override void GetResourceFromPool(FrameGraphPass pass, RenderPipelineContext context, StoreAction storeAction)
    {
        // An optimized record does without a texture in two cases: its content is not stored
        // beyond a native render pass, or no pass consumes it.
        if (IsOptimized())
        {
            bool livesInRenderPass = pass.supportRenderPass && storeAction == StoreAction.DontCare && context.useRenderPass;
            if (livesInRenderPass || consumers.Count == 0)
            {
                created = false;
                return;
            }
        }
        TakeTexture();
        created = true;
    }

    public override void GetResourceFromPoolMoveUp(FrameGraphPass pass, RenderPipelineContext context, StoreAction storeAction)
    {
        // Only a target that must be stored, has no texture yet and is not created by this very
        // pass is taken here, so a second call does nothing.
        if (storeAction != StoreAction.Store || texture != null || created || pass.createResources.Contains(this))
            return;
        TakeTexture();
        created = true;
    }

    public override void ReleaseResourceToPool()
    {
        // Without an open loan there is nothing to return; this also keeps a second call from
        // handing the texture back twice.
        if (!_holdsTexture)
            return;
        _holdsTexture = false;
        // The description goes to the pool with the texture, so it must not change while the loan
        // is open.
        FrameGraph.texturePool.ReleaseResource(descriptor, (RenderTexture)texture!);
    }

    public override void Release()
    {
        base.Release();
        // These lines give nothing back: a loan still open here would lose its flag, and
        // ReleaseResourceToPool could no longer return the texture.
        descriptor = default;
        texture = null;
        _holdsTexture = false;
        DynamicResScale = 1;
        clearColor = new Color(0, 0, 0, 1);
    }

    public override string ToString() =>
        $"{name} ({descriptor.descriptor.Width}x{descriptor.descriptor.Height} {texture.Alive()?.GraphicsFormat})";

    /// <summary>A texture of the pool with the record's settings.</summary>
    private protected RenderTexture Take(string textureName)
    {
        RenderTexture taken = FrameGraph.texturePool.GetResource(descriptor, (int)lifeTime);
        taken.Name = textureName;
        taken.FilterMode = descriptor.filterMode;
        taken.WrapMode = descriptor.wrapMode;
        taken.HideFlags = descriptor.hideFlags;
        taken.AnisoLevel = descriptor.anisoLevel;
        return taken;
    }

    private void TakeTexture()
    {
        // A texture that was set from elsewhere is kept and does not count as a loan, so it never
        // goes to the pool.
        if (texture != null)
            return;
        texture = Take(name);
        _holdsTexture = true;
    }
}
