// What the vertex stage gets: the mesh, and the object that it belongs to.
#include "Engine/camera.glsl"

#ifdef VERTEX_STAGE
invariant gl_Position; // after a depth prepass, other passes must find the very same depths

layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec4 tangent; // w is the side of the third direction
layout(location = 3) in vec4 vertexColor;
layout(location = 4) in vec4 texCoord0;
layout(location = 5) in vec4 texCoord1;
layout(location = 6) in vec4 texCoord2;
layout(location = 7) in vec4 texCoord3;

layout(location = 8) in vec4 eng_WorldX;
layout(location = 9) in vec4 eng_WorldY;
layout(location = 10) in vec4 eng_WorldZ;
layout(location = 11) in uvec4 eng_ObjectData; // eight lights of a byte each, their number, rendering layers

vec3 objectToWorld(vec3 p)
{
    vec4 point = vec4(p, 1.0);
    return vec3(dot(eng_WorldX, point), dot(eng_WorldY, point), dot(eng_WorldZ, point));
}

// Turned and scaled, but not moved.
vec3 objectToWorldDirection(vec3 d)
{
    return vec3(dot(eng_WorldX.xyz, d), dot(eng_WorldY.xyz, d), dot(eng_WorldZ.xyz, d));
}

// -1 for an object that is mirrored, else 1.
float objectSide()
{
    return dot(cross(eng_WorldX.xyz, eng_WorldY.xyz), eng_WorldZ.xyz) < 0.0 ? -1.0 : 1.0;
}

// Stays upright on a surface that is stretched. Not of unit length.
vec3 objectToWorldNormal(vec3 n)
{
    return objectSide() * vec3(
        dot(cross(eng_WorldY.xyz, eng_WorldZ.xyz), n),
        dot(cross(eng_WorldZ.xyz, eng_WorldX.xyz), n),
        dot(cross(eng_WorldX.xyz, eng_WorldY.xyz), n));
}
#endif
