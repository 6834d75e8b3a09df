// Depth as a light sees it, moved away from the light so that surfaces do not shade themselves.
#include "Engine/object.glsl"
VARYING vec2 uv;

#ifdef VERTEX_STAGE
uniform vec4 _BaseMap_ST;
uniform vec4 _ShadowBias; // along the light, along the normal
uniform vec4 _LightDirection;
uniform vec4 _LightPosition;

void main()
{
    uv = texCoord0.xy * _BaseMap_ST.xy + _BaseMap_ST.zw;
    vec3 world = objectToWorld(position);
    vec3 worldNormal = normalize(objectToWorldNormal(normal));
#ifdef _CASTING_PUNCTUAL_LIGHT_SHADOW
    vec3 toLight = normalize(_LightPosition.xyz - world);
#else
    vec3 toLight = _LightDirection.xyz;
#endif
    float slope = 1.0 - clamp(dot(toLight, worldNormal), 0.0, 1.0);
    world += toLight * _ShadowBias.x + worldNormal * (slope * _ShadowBias.y);
    gl_Position = eng_MatrixVP * vec4(world, 1.0);
#ifndef _CASTING_PUNCTUAL_LIGHT_SHADOW
    gl_Position.z = max(gl_Position.z, NEAR_CLIP_DEPTH * gl_Position.w); // casters before the near plane still count
#endif
}
#endif

#ifdef FRAGMENT_STAGE
#include "cutout.glsl"
void main()
{
    cutOut(uv);
}
#endif
