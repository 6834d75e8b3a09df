// Finds the lights beside the main one that can reach a point:
//     LampWalk walk = lampsAt(pixel, world, objectData);
//     for (uint slot; nextLamp(walk, slot);) ...
#include "lights.glsl"
#include "clusters.glsl"

#ifdef HAS_LAMPS
struct LampWalk
{
    uint next;  // first come those that need no cluster
    uint count;
#ifdef _CLUSTERED_RENDERING
    Cluster cluster;
    uint word;  // the next one to read
    uint bits;  // what is left of the one before
#else
    uvec4 object;
#endif
};

// The pixel is one of the camera's target. Where no object is drawn (IGNORES_OBJECT_LIGHTS) its list is not read.
LampWalk lampsAt(vec2 pixel, vec3 world, uvec4 object)
{
#ifdef _CLUSTERED_RENDERING
    Cluster cluster = findCluster(pixel, -(eng_MatrixV * vec4(world, 1.0)).z);
    return LampWalk(0u, uint(_AdditionalLightsDirectionalCount), cluster, cluster.first >> 5, 0u);
#else
    uint count = usesObjectLights() ? object.z : uint(_AdditionalLightsInUse);
    return LampWalk(0u, min(count, uint(_AdditionalLightsCount.x)), object);
#endif
}

bool nextLamp(inout LampWalk walk, out uint slot)
{
    slot = walk.next;
    if (walk.next < walk.count)
    {
#ifndef _CLUSTERED_RENDERING
        slot = usesObjectLights() ? objectLight(walk.object, walk.next) : slot;
#endif
        walk.next++;
        return true;
    }
#ifdef _CLUSTERED_RENDERING
    while (walk.bits != 0u || walk.word <= walk.cluster.last >> 5)
    {
        if (walk.bits == 0u)
            walk.bits = clusterCandidates(walk.cluster, walk.word++);
        if (walk.bits == 0u)
            continue;
        slot = slotOfSortedLamp((walk.word - 1u) * 32u + uint(findLSB(walk.bits)));
        walk.bits &= walk.bits - 1u;
        if (slot < uint(_AdditionalLightsInUse)) // a camera can see more lamps than there are slots
            return true;
    }
#endif
    return false;
}
#endif
