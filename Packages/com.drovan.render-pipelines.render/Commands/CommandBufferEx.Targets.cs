/*
 * Binds render targets, sets the viewports that go with them, and clears. Each bind first asks
 * RenderTargetComparer whether the targets are already current, and if so records nothing;
 * otherwise it notes the use and then records the command. Where the caller names no load action,
 * it depends on whether the comparer knows the target: known content is loaded, and a first use
 * follows the device's default. Binds of several colours pass their identifiers through shared
 * arrays picked by count, which are filled just before BindAll reads them.
 */
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

public sealed partial class CommandBufferEx
{
    /// <summary>What happens to a target's old content on its first use in a frame; other devices do not care for it.</summary>
    public static readonly Dictionary<GraphicsApi, LoadAction> defaultLoadActions = new()
    {
        [GraphicsApi.Vulkan] = LoadAction.Load,
        [GraphicsApi.Metal] = LoadAction.Load,
        [GraphicsApi.Direct3D12] = LoadAction.Load,
    };

    /// <summary>
    /// Looked up on each use, so a change to the dictionary takes hold at the next bind. With the
    /// entries above, Vulkan, Metal and Direct3D12 load, and any other device gets DontCare.
    /// </summary>
    private static LoadAction FirstUseLoadAction =>
        defaultLoadActions.GetValueOrDefault(GraphicsCapabilities.Current.Api, LoadAction.DontCare);

    public void SetRenderTarget(TextureResource color) => SetRenderTargetIdentifier(color);

    public void SetRenderTarget(TextureResource color, LoadAction loadAction, StoreAction storeAction) =>
        SetRenderTargetIdentifier(color, loadAction, storeAction);

    public void SetRenderTarget(TextureResource color, TextureResource depth)
    {
        // Converted once, because each identifier is needed both for its load action and for the
        // bind. The load actions are worked out before Bind notes the use, so they reflect earlier
        // uses and not this one.
        RenderTargetIdentifier colorId = color;
        RenderTargetIdentifier depthId = depth;
        Bind(colorId, LoadActionFor(colorId), StoreAction.Store, depthId, LoadActionFor(depthId), StoreAction.Store);
    }

    /// <summary>
    /// One pair of actions serves both colour and depth.
    /// </summary>
    public void SetRenderTarget(TextureResource color, TextureResource depth, LoadAction loadAction, StoreAction storeAction) =>
        Bind(color, loadAction, storeAction, depth, loadAction, storeAction);

    /// <summary>
    /// The actions count only if a bind is recorded: when these targets are already current, Bind
    /// returns and the actions have no effect.
    /// </summary>
    public void SetRenderTarget(
        TextureResource color, LoadAction colorLoadAction, StoreAction colorStoreAction,
        TextureResource depth, LoadAction depthLoadAction, StoreAction depthStoreAction) =>
        Bind(color, colorLoadAction, colorStoreAction, depth, depthLoadAction, depthStoreAction);

    public void SetRenderTarget(TextureResource[] colors, TextureResource depth)
    {
        // A shared array chosen by the number of colours, not a new one. Its content holds only
        // until the next bind with the same count, so do not keep it.
        RenderTargetIdentifier[] identifiers = CommandBufferExtensions.RenderTargetIdentifierArray[colors.Length];
        for (int i = 0; i < colors.Length; i++)
            identifiers[i] = colors[i];
        if (!RenderTargetComparer.Compare(identifiers, depth))
            BindAll(colors.Length, depth);
    }

    /// <summary>Binds the attachments of a pass.</summary>
    public void SetRenderTarget(TargetInfo targetInfo)
    {
        // Null indices mean a pass without colour: count is 0 and only the depth is bound.
        int count = targetInfo.colorIndices?.Length ?? 0;
        RenderTargetIdentifier[] identifiers = CommandBufferExtensions.RenderTargetIdentifierArray[count];
        for (int i = 0; i < count; i++)
            identifiers[i] = targetInfo.ColorAttachment(i);
        // A pass without depth gets the default identifier, which then stands for no depth in the
        // comparison as well.
        RenderTargetIdentifier depth = targetInfo.DepthAttachment?.Identifier ?? default;
        if (RenderTargetComparer.Compare(identifiers, depth))
            return;
        // A camera that draws straight into its own target uses the depth that belongs to it.
        if (count == 1 && targetInfo.resources[0] is SwapChainResource { onlyBackBuffer: true } backBuffer)
            depth = backBuffer;
        BindAll(count, depth);
    }

    /// <summary>
    /// The load action is settled here, before the overload below notes the use of rt.
    /// </summary>
    public void SetRenderTargetIdentifier(RenderTargetIdentifier rt) => SetRenderTargetIdentifier(rt, LoadActionFor(rt), StoreAction.Store);

    public void SetRenderTargetIdentifier(RenderTargetIdentifier rt, LoadAction colorLoadAction, StoreAction colorStoreAction)
    {
        // A target that is already current is left alone, whatever actions were passed.
        if (RenderTargetComparer.Compare(rt))
            return;
        RenderTargetComparer.RecordUse(rt);
        cmd.SetRenderTarget(rt, colorLoadAction, colorStoreAction);
    }

    /// <summary>Binds a target together with the depth that belongs to it.</summary>
    public void SetRenderTargetIdentifier(
        RenderTargetIdentifier rt, LoadAction colorLoadAction, StoreAction colorStoreAction,
        LoadAction depthLoadAction, StoreAction depthStoreAction)
    {
        if (RenderTargetComparer.Compare(rt))
            return;
        RenderTargetComparer.RecordUse(rt);
        // The same identifier fills the colour and the depth attachment, each with its own
        // actions.
        cmd.SetRenderTarget(
            [new RenderTargetAttachment(rt, colorLoadAction, colorStoreAction)],
            new RenderTargetAttachment(rt, depthLoadAction, depthStoreAction));
    }

    public void SetRenderTargetAndViewport(TextureResource destination)
    {
        SetRenderTarget(destination);
        // Runs even if the bind was skipped, so the viewport is set anew for a target that was
        // already current.
        SetScaledViewport(destination, null);
    }

    public void SetRenderTargetAndViewport(TextureResource color, TextureResource depth)
    {
        SetRenderTarget(color, depth);
        SetScaledViewport(color, depth);
    }

    public void SetRenderTargetAndViewport(
        TextureResource color, LoadAction colorLoadAction, StoreAction colorStoreAction,
        TextureResource depth, LoadAction depthLoadAction, StoreAction depthStoreAction)
    {
        SetRenderTarget(color, colorLoadAction, colorStoreAction, depth, depthLoadAction, depthStoreAction);
        SetScaledViewport(color, depth);
    }

    public void SetActiveRenderTargetAndDynamicViewport(TargetInfo targetInfo)
    {
        SetRenderTarget(targetInfo);
        SetDynamicViewport(targetInfo);
    }

    public void SetDynamicViewport(TargetInfo targetInfo)
    {
        // The size comes from the pass descriptor, not from a texture, so it is there for a pass
        // with depth only. Each attachment is then given its scale.
        DynamicResolutionUtils.SetDynamicViewport(this, targetInfo.renderPassDescriptor.width, targetInfo.renderPassDescriptor.height);
        int count = targetInfo.colorIndices?.Length ?? 0;
        for (int i = 0; i < count; i++)
            DynamicResolutionUtils.SetAttachmentDynamicScale(targetInfo.ColorAttachment(i));
        if (targetInfo.DepthAttachment is { } depth)
            DynamicResolutionUtils.SetAttachmentDynamicScale(depth);
    }

    /// <summary>The viewport for a texture, which is drawn to in full or by the camera's dynamic resolution.</summary>
    public void SetDynamicResolutionParams(TextureResource destination, bool targetUseDynamicRes)
    {
        Texture? texture = destination;
        // With no texture behind the resource there is no size to use, so viewport, scale and
        // companion all stay as they are.
        if (texture == null)
            return;
        if (targetUseDynamicRes)
        {
            SetScaledViewport(destination, null);
        }
        else
        {
            SetViewport(new Rect(0, 0, texture.Width, texture.Height));
            // Drawn in full, so the scale goes back to 1; SetDynamicTexture later hands this value
            // to the shaders.
            destination.DynamicResScale = 1;
        }
        SetCompanionScale(destination.ToID(), CustomDynamicResolutionHandler.instance.GetCurrentScale());
    }

    public void ClearRenderTarget(ClearFlags clearFlags, Color color, float depth, int stencil)
    {
        // Nothing to clear means no command at all, so callers can pass their flags without a
        // check.
        if (clearFlags != ClearFlags.None)
            cmd.ClearRenderTarget(clearFlags, color, depth, stencil);
    }

    /// <summary>
    /// Depth, if flagged, is cleared to 1 and stencil to 0.
    /// </summary>
    public void ClearRenderTarget(ClearFlags clearFlag, Color color) => ClearRenderTarget(clearFlag, color, 1, 0);

    /// <summary>
    /// Depth and stencil go together: clearDepth alone gives DepthStencil and also sets the stencil
    /// to 0.
    /// </summary>
    public void ClearRenderTarget(bool clearDepth, bool clearColor, Color color, float depth = 1) =>
        ClearRenderTarget((clearDepth ? ClearFlags.DepthStencil : 0) | (clearColor ? ClearFlags.Color : 0), color, depth, 0);

    public void SetViewport(Rect pixelRect) => cmd.SetViewport(pixelRect);

    public void EnableScissorRect(Rect scissor) => cmd.EnableScissorRect(scissor);

    public void DisableScissorRect() => cmd.DisableScissorRect();

    /// <summary>No slice stands for all of them, but a cube face is one: then it is slice 0.</summary>
    public static int FixupDepthSlice(int depthSlice, int cubemapFace) => cubemapFace != -1 && depthSlice == -1 ? 0 : depthSlice;

    /// <summary>
    /// Must be asked before RecordUse for the same target, or a first use could pass for a later
    /// one and load content that is not needed.
    /// </summary>
    private static LoadAction LoadActionFor(in RenderTargetIdentifier target) =>
        RenderTargetComparer.Contains(target) ? LoadAction.Load : FirstUseLoadAction;

    private void Bind(
        in RenderTargetIdentifier color, LoadAction colorLoadAction, StoreAction colorStoreAction,
        in RenderTargetIdentifier depth, LoadAction depthLoadAction, StoreAction depthStoreAction)
    {
        // Colour and depth are compared as a pair, so a new depth under the same colour still
        // leads to a bind.
        if (RenderTargetComparer.Compare(color, depth))
            return;
        RenderTargetComparer.RecordUse(color, depth);
        cmd.SetRenderTarget(
            [new RenderTargetAttachment(color, colorLoadAction, colorStoreAction)],
            new RenderTargetAttachment(depth, depthLoadAction, depthStoreAction));
    }

    /// <summary>Binds the colour targets whose identifiers stand in the array for their number.</summary>
    private void BindAll(int count, in RenderTargetIdentifier depth)
    {
        // The callers have just filled this array for the same count and have done the comparison,
        // so there is none here.
        RenderTargetIdentifier[] identifiers = CommandBufferExtensions.RenderTargetIdentifierArray[count];
        LoadAction[] loadActions = CommandBufferExtensions.LoadActionsArray[count];
        StoreAction[] storeActions = CommandBufferExtensions.StoreActionsArray[count];
        // Sized by the array, not by count. The shared load and store arrays must be at least as
        // long, or the loop runs out of range.
        Span<RenderTargetAttachment> attachments = stackalloc RenderTargetAttachment[identifiers.Length];
        for (int i = 0; i < identifiers.Length; i++)
        {
            // Entries past count, if the array is longer, get Load without a lookup, since they
            // hold no target of this bind.
            loadActions[i] = i < count ? LoadActionFor(identifiers[i]) : LoadAction.Load;
            storeActions[i] = StoreAction.Store;
            attachments[i] = new RenderTargetAttachment(identifiers[i], loadActions[i], storeActions[i]);
        }
        var depthAttachment = new RenderTargetAttachment(depth, LoadActionFor(depth), StoreAction.Store);
        // Comes after the load actions are settled, as these depend on what was noted before this
        // bind.
        RenderTargetComparer.RecordUse(identifiers, depth);
        cmd.SetRenderTarget(attachments, depthAttachment);
    }

    private void SetScaledViewport(TextureResource color, TextureResource? depth)
    {
        // The colour alone decides the size. If it has no texture, the depth gets no scale either.
        Texture? texture = color;
        if (texture == null)
            return;
        DynamicResolutionUtils.SetDynamicViewport(this, texture.Width, texture.Height);
        DynamicResolutionUtils.SetAttachmentDynamicScale(color);
        if (depth is not null)
            DynamicResolutionUtils.SetAttachmentDynamicScale(depth);
    }
}
