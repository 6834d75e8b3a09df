// Shadows of spot and point lights: one slice of an atlas for a spot light, six in a row for a point light.
#include "shadowFilter.glsl"

#if defined(HAS_LAMPS) && defined(_ADDITIONAL_LIGHT_SHADOWS) && !defined(_RECEIVE_SHADOWS_OFF)
layout(std140) uniform LampShadows
{
    mat4 _AdditionalLightsWorldToShadow[256]; // by slice
    vec4 _AdditionalShadowParams[256];        // by lamp: strength, softness, 1 for a point light, first slice or -1
    vec4 _AdditionalShadowFadeParams;
    vec4 _AdditionalShadowmapSize;            // 1 / width, 1 / height, width, height
};
uniform sampler2DShadow _AdditionalLightsShadowmapTexture;

// In the order +x, -x, +y, -y, +z, -z.
int cubeFace(vec3 direction)
{
    vec3 size = abs(direction);
    if (size.x >= size.y && size.x >= size.z)
        return direction.x < 0.0 ? 1 : 0;
    if (size.y >= size.z)
        return direction.y < 0.0 ? 3 : 2;
    return direction.z < 0.0 ? 5 : 4;
}

// 1 in the light, 0 in full shadow.
float lampShadow(uint slot, vec3 world, vec3 toLight)
{
    vec4 settings = _AdditionalShadowParams[slot];
    if (settings.w < 0.0)
        return 1.0;
    int slice = int(settings.w) + (settings.z > 0.5 ? cubeFace(-toLight) : 0);
    vec4 projected = _AdditionalLightsWorldToShadow[slice] * vec4(world, 1.0);
    if (projected.z <= 0.0 || projected.z >= projected.w)
        return 1.0;
    float lit = filteredShadow(_AdditionalLightsShadowmapTexture, projected.xyz / projected.w, _AdditionalShadowmapSize.xy, settings.y);
    return fadedShadow(lit, settings.x, world, _AdditionalShadowFadeParams.xy);
}
#else
float lampShadow(uint slot, vec3 world, vec3 toLight) { return 1.0; }
#endif
