// What the forward and G-buffer passes of all lit shaders share. After this a shader defines, for the fragment stage,
// Surface readSurface(), from the values below, and then includes forwardLighting.glsl or gBufferOutput.glsl.
#include "Engine/object.glsl"
#include "Engine/colors.glsl"
#include "Engine/fog.glsl"
#include "surface.glsl"
#include "lights.glsl"

#ifdef NEEDS_OBJECT_DATA
flat VARYING uvec4 objectData; // eight lights of a byte each, their number, rendering layers
#endif
#ifdef _NORMALMAP
VARYING vec4 worldTangent;
#endif
#ifdef _VERTEX_COLORS
VARYING vec4 tint;
#endif
VARYING vec3 worldPosition;
VARYING vec3 worldNormal;
VARYING vec3 vertexAmbient;
VARYING vec2 uv;

#ifdef VERTEX_STAGE
uniform vec4 _BaseMap_ST;

void main()
{
    worldPosition = objectToWorld(position);
    worldNormal = normalize(objectToWorldNormal(normal));
    vertexAmbient = ambientLight(worldNormal);
    uv = texCoord0.xy * _BaseMap_ST.xy + _BaseMap_ST.zw;
#ifdef _NORMALMAP
    worldTangent = vec4(normalize(objectToWorldDirection(tangent.xyz)), tangent.w * objectSide());
#endif
#ifdef _VERTEX_COLORS
    tint = vec4(toProjectColor(vertexColor.rgb), vertexColor.a);
#ifdef _ALPHATEST_ON
    tint.a = 1.0; // the passes without colours would not cut the same
#endif
#endif
#ifdef NEEDS_OBJECT_DATA
    objectData = eng_ObjectData;
#endif
    measureFog(worldPosition);
    gl_Position = eng_MatrixVP * vec4(worldPosition, 1.0);
}
#endif

#ifdef FRAGMENT_STAGE
// At the highest quality a surface gets rougher where it turns within a pixel, so that its highlights do not flicker.
Surface steadied(Surface s)
{
#ifdef SHADERQUALITY_PC
    vec3 across = dFdx(s.normal), up = dFdy(s.normal);
    float roughness = (1.0 - s.smoothness) * (1.0 - s.smoothness);
    float spread = min(0.5 * (dot(across, across) + dot(up, up)), 0.18);
    s.smoothness = 1.0 - sqrt(sqrt(min(roughness * roughness + spread, 1.0)));
#endif
    return s;
}

vec3 normalFromMap(vec3 mapped)
{
#ifdef _NORMALMAP
    vec3 across = cross(worldNormal, worldTangent.xyz) * worldTangent.w;
    vec3 front = mapped.x * worldTangent.xyz + mapped.y * across + mapped.z * worldNormal;
#else
    vec3 front = worldNormal;
#endif
    return normalize(gl_FrontFacing ? front : -front);
}
#endif
