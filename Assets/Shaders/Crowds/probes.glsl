// The light that was baked for a place: harmonics packed into seven vectors.
#include "Lit/lights.glsl"

layout(std430) readonly buffer lightProbesDataBuffer { vec4 packedProbes[]; };

// A record that was never filled stands for the scene's ambient light.
vec3 probeLight(int record, vec3 n)
{
    int first = record * 7;
    vec4 last = packedProbes[first + 6];
    if (last.w == 0.0)
        return ambientLight(n);
    vec3 linear = vec4(n, 1.0) * mat3x4(packedProbes[first], packedProbes[first + 1], packedProbes[first + 2]);
    vec3 quadratic = (n.xyzz * n.yzzx) * mat3x4(packedProbes[first + 3], packedProbes[first + 4], packedProbes[first + 5]);
    return max(linear + quadratic + last.rgb * (n.x * n.x - n.y * n.y), vec3(0.0));
}
