// The main light's shadows of characters that have maps of their own, side by side in one atlas.
#include "Engine/clipDepth.glsl"
#include "shadowFilter.glsl"

#ifdef RECEIVES_INSET_SHADOWS
layout(std140) uniform InsetShadows
{
    mat4 _WorldToInsetShadow[16];   // into the device's clip space around the character
    vec4 _InsetShadowToTexture[16]; // from there into the atlas: scale and offset
    vec4 _InsetShadowParams[16];    // the corners of its map in the atlas, with an empty border of three texels
    vec4 _InsetShadowMapParams;     // 1 / width, 1 / height, width, height
    int _InsetShadowCasterCount;
    float _InsetShadowQuality;
    float _InsetShadowStrength;
};
uniform sampler2DShadow _InsetShadowMap;

// 1 in the light, 0 in full shadow.
float insetShadow(vec3 world)
{
    float lit = 1.0;
    for (int i = 0; i < _InsetShadowCasterCount; i++)
    {
        vec3 clip = (_WorldToInsetShadow[i] * vec4(world, 1.0)).xyz;
        vec2 place = clip.xy * _InsetShadowToTexture[i].xy + _InsetShadowToTexture[i].zw;
        float depth = storedDepthOf(clip.z);
        bool isInMap = all(greaterThan(place, _InsetShadowParams[i].xy)) && all(lessThan(place, _InsetShadowParams[i].zw));

        // The map ends right behind the character; its shadow goes on.
        if (isInMap && depth > 0.0)
            lit = min(lit, filteredShadow(_InsetShadowMap, vec3(place, min(depth, 1.0)), _InsetShadowMapParams.xy, _InsetShadowQuality));
    }
    return mix(1.0, lit, _InsetShadowStrength);
}
#else
float insetShadow(vec3 world) { return 1.0; }
#endif
