// Shadows of the main light: up to four cascades in one map.
#include "shadowFilter.glsl"

#ifdef RECEIVES_MAIN_SHADOWS
layout(std140) uniform MainLightShadows
{
    mat4 _MainLightWorldToShadow[5]; // those of unused cascades, and the last one, put every point outside the map
    vec4 _CascadeShadowSplitSpheres0;
    vec4 _CascadeShadowSplitSpheres1;
    vec4 _CascadeShadowSplitSpheres2;
    vec4 _CascadeShadowSplitSpheres3;
    vec4 _CascadeShadowSplitSphereRadii; // squared
    vec4 _MainLightShadowParams;         // strength, softness, and scale and offset of the fade with distance
    vec4 _MainLightShadowmapSize;        // 1 / width, 1 / height, width, height
};
uniform sampler2DShadow _MainLightShadowmapTexture;

// As a constant, not from the parameters: a filter whose loops are written out is much faster.
#if !defined(_SHADOWS_SOFT)
const float MainLightSoftness = 0.0;
#elif defined(_SHADOWS_SOFT_HIGH)
const float MainLightSoftness = 3.0;
#elif defined(_SHADOWS_SOFT_MEDIUM)
const float MainLightSoftness = 2.0;
#else
const float MainLightSoftness = 1.0;
#endif

// The first sphere that holds the point. Those of unused cascades may lie anywhere.
int shadowCascade(vec3 world)
{
#ifdef _MAIN_LIGHT_SHADOWS_CASCADE
    vec3 d0 = world - _CascadeShadowSplitSpheres0.xyz;
    vec3 d1 = world - _CascadeShadowSplitSpheres1.xyz;
    vec3 d2 = world - _CascadeShadowSplitSpheres2.xyz;
    vec3 d3 = world - _CascadeShadowSplitSpheres3.xyz;
    bvec4 inside = lessThan(vec4(dot(d0, d0), dot(d1, d1), dot(d2, d2), dot(d3, d3)), _CascadeShadowSplitSphereRadii);
    return inside.x ? 0 : inside.y ? 1 : inside.z ? 2 : inside.w ? 3 : 4;
#else
    return 0;
#endif
}

// 1 in the light, 0 in full shadow.
float mainLightShadow(vec3 world)
{
    vec3 place = (_MainLightWorldToShadow[shadowCascade(world)] * vec4(world, 1.0)).xyz;
    if (place.z <= 0.0 || place.z >= 1.0)
        return 1.0;
    float lit = filteredShadow(_MainLightShadowmapTexture, place, _MainLightShadowmapSize.xy, MainLightSoftness);
    return fadedShadow(lit, _MainLightShadowParams.x, world, _MainLightShadowParams.zw);
}
#else
float mainLightShadow(vec3 world) { return 1.0; }
#endif
