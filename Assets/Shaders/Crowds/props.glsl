// Puts a vertex of a prop in its place, in the light that was baked for it.
#include "placed.glsl"

#ifdef VERTEX_STAGE
#include "placements.glsl"
layout(std430) readonly buffer cullingResultBufferStatic { int seenPlacements[]; };
uniform int drawIndex;

PlacedVertex placeVertex()
{
    int index = firstPlacements[drawIndex] + gl_InstanceID;
#ifdef COMPUTER_CULLING
    index = seenPlacements[index];
#endif
    mat4 world = placements[index];
    vec3 n = normalize(transpose(inverse(mat3(world))) * normal);
    return PlacedVertex((world * vec4(position, 1.0)).xyz, n, vec4(0.0), probeLight(index, n));
}
#endif
