using Engine;

namespace Drovan.Rendering;

/// <summary>
/// One renderer of a character with a shadow map of its own. While it is drawn into that map it stands on the inset layer
/// in place of the default one, which keeps it out of the cascades.
/// </summary>
public sealed class InsetShadowCasterRendererData
{
    public const uint InsetShadowLayer = 1u << 31;
    private const uint DefaultLayer = 1;

    public readonly Renderer renderer;

    /// <summary>It exists and is shown, as of the last update of the caster's bounds.</summary>
    public bool validRenderer;

    public InsetShadowCasterRendererData(Renderer renderer)
    {
        this.renderer = renderer;
        Refresh();
        EnableInsetShadow();
    }

    internal bool CastsShadow => validRenderer && renderer != null && renderer.ShadowCastingMode != ShadowCastingMode.Off;

    public void EnableInsetShadow()
    {
        if (!CastsShadow)
            return;
        EnableInsetShadowLayer();
        DisableDefaultLayer();
    }

    /// <summary>Also for one that was hidden meanwhile: it would throw no shadow when it is shown again.</summary>
    public void DisableInsetShadow()
    {
        if (renderer == null || !(validRenderer || (renderer.RenderingLayerMask & InsetShadowLayer) != 0))
            return;
        DisableInsetShadowLayer();
        EnableDefaultLayer();
    }

    public void Clear() => DisableInsetShadow();

    internal void Refresh() =>
        validRenderer = renderer != null && renderer.GameObject.ActiveInHierarchy && renderer.Enabled && !renderer.ForceRenderingOff;

    private void EnableInsetShadowLayer() => renderer.RenderingLayerMask |= InsetShadowLayer;

    private void DisableInsetShadowLayer() => renderer.RenderingLayerMask &= ~InsetShadowLayer;

    private void EnableDefaultLayer() => renderer.RenderingLayerMask |= DefaultLayer;

    private void DisableDefaultLayer() => renderer.RenderingLayerMask &= ~DefaultLayer;
}
