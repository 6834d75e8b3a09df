using Engine;

namespace Drovan.Rendering;

/// <summary>The names of the rendering layers, and whether lights and decals pick objects by them.</summary>
public sealed class DrovanRenderPipelineRenderingLayerNames : SettingsAsset
{
    public bool useRenderingLayers;
    public List<string> renderingLayerNames = ["Default", "Character"];
}
