// The grading table is a strip of squares: red runs to the right, green up, blue from square to square. What goes in and
// what comes out is coded alike, so that a table that changes nothing is exact however few steps it has.
#include "color.glsl"

const float TABLE_TOP = 0.9923; // light of 64 times white, squeezed

vec3 toHighRangeTable(vec3 c) { return min(squeeze(c) / TABLE_TOP, 1.0); }
vec3 fromHighRangeTable(vec3 t) { return unsqueeze(t * TABLE_TOP); }
vec3 toLowRangeTable(vec3 c) { return sqrt(clamp(c, 0.0, 1.0)); }
vec3 fromLowRangeTable(vec3 t) { return t * t; }

// sizes: 1 / width, 1 / height, the number of the last step.
vec3 lookUp(sampler2D table, vec3 sizes, vec3 coded)
{
    vec3 steps = coded * sizes.z;
    float square = min(floor(steps.b), sizes.z - 1.0);
    vec2 place = (steps.rg + 0.5) * sizes.xy + vec2(square * sizes.y, 0.0);
    return mix(textureLod(table, place, 0.0).rgb, textureLod(table, place + vec2(sizes.y, 0.0), 0.0).rgb, steps.b - square);
}
