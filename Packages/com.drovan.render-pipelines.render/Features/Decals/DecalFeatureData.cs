namespace Drovan.Rendering;

/// <summary>The settings that both decal techniques have.</summary>
[Serializable]
public abstract class DecalFeatureData : FrameGraphRenderFeatureData
{
    /// <summary>Decals of instanced materials are left out when they lie outside the camera's view.</summary>
    public bool enableInstancedCulling;

    /// <summary>Caps every decal's own; read anew for each camera.</summary>
    public float maxDrawDistance = 1000;

    /// <summary>Only stored.</summary>
    public bool decalLayers;

    public override int GetFeatureDataHashCode() => enableInstancedCulling ? 1 : 0;
}
