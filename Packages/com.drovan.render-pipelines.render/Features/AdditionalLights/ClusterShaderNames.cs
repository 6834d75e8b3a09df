namespace Drovan.Rendering;

/// <summary>Under these names both ways of clustering hand their results to shaders.</summary>
internal static class ClusterShaderNames
{
    /// <summary>The keyword that makes shaders read uniform blocks and not storage buffers.</summary>
    internal const string InBlocks = "_CLUSTERS_IN_BLOCKS";

    internal static readonly int Tiles = PropertyID.PropertyToID("_AdditionalLightsTiles");
    internal static readonly int LightIndices = PropertyID.PropertyToID("lightIndexBuffer");
    internal static readonly int ZBinsBlock = PropertyID.PropertyToID("cb_AdditionalLightsZBins");
    internal static readonly int TilesBlock = PropertyID.PropertyToID("cb_AdditionalLightsTiles");
    internal static readonly int LightIndicesBlock = PropertyID.PropertyToID("cb_lightIndices");
    internal static readonly int DirectionalCount = PropertyID.PropertyToID("_AdditionalLightsDirectionalCount");
    internal static readonly int TileScale = PropertyID.PropertyToID("_AdditionalLightsTileScale");
    internal static readonly int TileCountX = PropertyID.PropertyToID("_AdditionalLightsTileCountX");
    internal static readonly int WordsPerTile = PropertyID.PropertyToID("_AdditionalLightsWordsPerTile");
}
