// The pictures that lights throw: the main light's own texture, and one atlas for all lamps.
#include "Engine/octahedron.glsl"

#ifdef _LIGHT_COOKIES
uniform sampler2D _MainLightCookieTexture;
uniform mat4 _MainLightWorldToLight;
uniform float _MainLightCookieTextureFormat;

// The formats: -1 none, 0 colours, 1 alpha, 2 red.
vec3 cookieColor(vec4 texel, float format)
{
    return format < -0.5 ? vec3(1.0) : format < 0.5 ? texel.rgb : format < 1.5 ? texel.aaa : texel.rrr;
}

vec3 mainLightCookie(vec3 world)
{
    vec2 place = (_MainLightWorldToLight * vec4(world, 1.0)).xy * 0.5 + 0.5;
    return cookieColor(texture(_MainLightCookieTexture, place), _MainLightCookieTextureFormat);
}
#else
vec3 mainLightCookie(vec3 world) { return vec3(1.0); }
#endif

#if defined(_LIGHT_COOKIES) && defined(HAS_LAMPS)
layout(std140) uniform LampCookies
{
    mat4 _AdditionalLightsWorldToLights[256];
    vec4 _AdditionalLightsCookieAtlasUVRects[256]; // scale and offset
    float _AdditionalLightsLightTypes[256];        // 0 spot, 2 point
    float _AdditionalLightsCookieEnableBits[8];    // whole numbers, bit for bit
    float _AdditionalLightsCookieAtlasTextureFormat;
};
uniform sampler2D _AdditionalLightsCookieAtlasTexture;

vec3 lampCookie(uint slot, vec3 world)
{
    if ((floatBitsToUint(_AdditionalLightsCookieEnableBits[slot >> 5]) >> (slot & 31u) & 1u) == 0u)
        return vec3(1.0);
    vec4 local = _AdditionalLightsWorldToLights[slot] * vec4(world, 1.0);
    vec2 place = _AdditionalLightsLightTypes[slot] > 1.0 ? toOctahedron(local.xyz) : local.xy / max(local.w, 1e-6);
    vec4 region = _AdditionalLightsCookieAtlasUVRects[slot];
    place = clamp(place * 0.5 + 0.5, 0.0, 1.0) * region.xy + region.zw;
    return cookieColor(textureLod(_AdditionalLightsCookieAtlasTexture, place, 0.0), _AdditionalLightsCookieAtlasTextureFormat);
}
#else
vec3 lampCookie(uint slot, vec3 world) { return vec3(1.0); }
#endif
