using System.Numerics;

namespace Drovan.Rendering;

/// <summary>The edge of a character's shadow map in pixels.</summary>
public enum InsetShadowMapResolutionEnum
{
    Low = 256,
    Medium = 512,
    High = 1024,
    Ultra = 2048,
}

/// <summary>How the main light sees one character.</summary>
public sealed class InsetShadowRenderData
{
    /// <summary>Around the character's box and no further.</summary>
    public Matrix4x4 projectionMatrix;

    public Matrix4x4 viewMatrix;

    /// <summary>Into the device's clip space.</summary>
    public Matrix4x4 viewProjectionMatrix;

    /// <summary>Along the light and along the normal, in texels.</summary>
    public Vector2 shadowBias;

    public int InsetShadowMapResolution;

    /// <summary>The caster's own list.</summary>
    public List<InsetShadowCasterRendererData> rendererData = [];

    public InsetShadowRenderData() => Clear();

    /// <summary>The list stays.</summary>
    public void Clear()
    {
        projectionMatrix = viewMatrix = viewProjectionMatrix = Matrix4x4.Identity;
        shadowBias = Vector2.Zero;
        InsetShadowMapResolution = 0;
    }
}
