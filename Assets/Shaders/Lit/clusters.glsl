// Which lamps can reach a part of the view. They are sorted by depth; a depth bin names the first and the last that reach
// into it, and a tile of the picture has a bit for each that touches it.
#ifdef _CLUSTERED_RENDERING
layout(std140) uniform Clusters
{
    vec4 _AdditionalLightsTileScale; // tiles over the whole target
    vec4 _ScaledScreenParams;        // the target's width and height
    int _AdditionalLightsTileCountX;
    int _AdditionalLightsWordsPerTile;
    int _AdditionalLightsZBinOffset;
    float _AdditionalLightsZBinScale;
    int _AdditionalLightsDirectionalCount;
};

#ifdef _CLUSTERS_IN_BLOCKS
layout(std140) uniform cb_AdditionalLightsZBins { uvec4 clusterBins[1024]; };
layout(std140) uniform cb_AdditionalLightsTiles { uvec4 clusterTiles[1024]; };
layout(std140) uniform cb_lightIndices { uvec4 clusterLights[8]; };
#define CLUSTER_WORD(array, index) array[(index) >> 2][(index) & 3u]
#else
layout(std430) readonly buffer _AdditionalLightsZBins { uint clusterBins[]; };
layout(std430) readonly buffer _AdditionalLightsTiles { uint clusterTiles[]; };
layout(std430) readonly buffer lightIndexBuffer { uint clusterLights[]; };
#define CLUSTER_WORD(array, index) array[index]
#endif

struct Cluster
{
    uint tile;  // its first word
    uint first; // among the sorted lamps; above the last when there are none
    uint last;
};

Cluster findCluster(vec2 pixel, float viewDepth)
{
    uvec2 tiles = uvec2(ceil(_AdditionalLightsTileScale.xy));
    uvec2 tile = min(uvec2(pixel / _ScaledScreenParams.xy * _AdditionalLightsTileScale.xy), tiles - 1u);

    // The far plane itself lies just behind the last bin.
    int lastBin = int(sqrt(_ProjectionParams.z) * _AdditionalLightsZBinScale) - _AdditionalLightsZBinOffset - 1;
    uint bin = uint(clamp(int(sqrt(max(viewDepth, 0.0)) * _AdditionalLightsZBinScale) - _AdditionalLightsZBinOffset, 0, lastBin));
    uint range = CLUSTER_WORD(clusterBins, bin);
    uint words = uint(_AdditionalLightsWordsPerTile);
    return Cluster((tile.y * uint(_AdditionalLightsTileCountX) + tile.x) * words, range & 0xFFFFu, min(range >> 16, words * 32u - 1u));
}

// A bit for each of 32 sorted lamps that can reach the cluster.
uint clusterCandidates(Cluster cluster, uint word)
{
    uint from = max(cluster.first, word * 32u) - word * 32u;
    uint to = min(cluster.last - word * 32u, 31u);
    uint index = cluster.tile + word;
    return CLUSTER_WORD(clusterTiles, index) & (0xFFFFFFFFu << from) & (0xFFFFFFFFu >> (31u - to));
}

uint slotOfSortedLamp(uint sorted)
{
    return CLUSTER_WORD(clusterLights, sorted) + uint(_AdditionalLightsDirectionalCount);
}
#endif
