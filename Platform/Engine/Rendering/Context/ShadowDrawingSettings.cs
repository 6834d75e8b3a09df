using System.Numerics;

namespace Engine.Rendering;

/// <summary>The part of a view that one shadow map covers.</summary>
public record struct ShadowSplitData
{
    /// <summary>A ball around all that gets its shadows from this map: its middle, and its radius in w.</summary>
    public Vector4 CullingSphere { get; set; }

    /// <summary>Only stored: each cascade draws all that throws shadows into it.</summary>
    public float CascadeBlendCullingFactor { get; set; }
}

/// <summary>Which light's shadows are drawn.</summary>
public record struct ShadowDrawingSettings(CullingResults Results, int LightIndex)
{
    public ShadowSplitData Split { get; set; }

    /// <summary>Only objects throw shadows that share a rendering layer with the light.</summary>
    public bool UseRenderingLayerMaskTest { get; set; }
}
